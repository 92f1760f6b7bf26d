#pragma once

#include <cstdint>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace game {

/// Has the text on its object count down to a date, for a kiosk. Past that date every figure is zero or negative.
class ReleaseDateCountdown : public engine::Component {
public:
    // In local time.
    int Year = 2030;
    int Month = 1;
    int Day = 1;
    int Hour = 0;

    static std::string Format(std::int64_t secondsLeft);

private:
    void OnStarted() override;
    void OnStep() override;

    engine::Ptr<engine::Text> text;
    std::int64_t moment = 0;

    BOOST_DESCRIBE_CLASS(ReleaseDateCountdown, (engine::Component), (Year, Month, Day, Hour), (), ())
};

}  // namespace game
