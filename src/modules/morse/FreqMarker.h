#pragma once

#include "engine/scene/Component.h"

namespace game {

class MorseCodeComponent;

/// The needle on the Morse module's scale, which glides after the frequency that is tuned.
class FreqMarker : public engine::Component {
public:
    engine::Ptr<MorseCodeComponent> MorseComponent;
    engine::Ptr<engine::GameObject> StartPoint, EndPoint;  ///< siblings of the needle
    int StartFreq = 500;
    int EndFreq = 600;
    float Speed = 0.25f;  ///< lengths of the scale in a second

private:
    void OnCreated() override;
    void OnStep() override;

    float currentValue = 0;  ///< from 0 at the start to 1 at the end

    BOOST_DESCRIBE_CLASS(FreqMarker, (engine::Component),
                         (MorseComponent, StartPoint, EndPoint, StartFreq, EndFreq, Speed), (), ())
};

}  // namespace game
