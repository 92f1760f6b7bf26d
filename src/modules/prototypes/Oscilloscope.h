#pragma once

#include "core/BombComponent.h"
#include "core/interaction/InteractiveObject.h"
#include "engine/render/assets/Assets.h"

namespace game {

class OscilloscopeComponent;

/// A screen that shows the sum of two waves. A stick shifts the phase of one, and every release judges that phase.
class Oscilloscope : public InteractiveObject {
public:
    int MaxX = 0, MaxY = 0;  ///< the size of its picture
    int Samples = 0;         ///< one to a column
    float ErrorMargin = 0.1f;
    engine::Ptr<OscilloscopeComponent> ParentComponent;

    /// The player's phase, in radians.
    float Offset() const { return offset; }

    void Interact() override {}
    /// Tells only the bomb: no record is made, and no status light changes.
    void InteractEnded() override;
    void HandleAnalog(float horizontal, float vertical) override;

private:
    static constexpr float CORRECT_OFFSET = 0.4f;

    void OnStarted() override;

    void Draw();

    float offset = CORRECT_OFFSET;
    engine::TexturePtr picture;

    BOOST_DESCRIBE_CLASS(Oscilloscope, (InteractiveObject), (MaxX, MaxY, Samples, ErrorMargin, ParentComponent), (), ())
};

/// The module round an `Oscilloscope`.
class OscilloscopeComponent : public BombComponent {
public:
    engine::Ptr<Oscilloscope> Display;

    BOOST_DESCRIBE_CLASS(OscilloscopeComponent, (BombComponent), (Display), (), ())
};

}  // namespace game
