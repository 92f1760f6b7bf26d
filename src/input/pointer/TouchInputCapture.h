#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Time.h"
#include "engine/ui/Pointer.h"

namespace game {

/// Lies behind the whole screen interface, and so hears of just those touches that are meant for the room.
class TouchInputCapture : public engine::Component, public engine::PointerHandler {
public:
    // Each holds for the frame of its event.
    bool IsPointerDown() const { return downFrame == engine::Time::FrameCount(); }
    bool IsPointerUp() const { return upFrame == engine::Time::FrameCount(); }

private:
    void OnPointerDown() override { downFrame = engine::Time::FrameCount(); }
    void OnPointerUp() override { upFrame = engine::Time::FrameCount(); }

    std::int64_t downFrame = -1, upFrame = -1;

    BOOST_DESCRIBE_CLASS(TouchInputCapture, (engine::Component), (), (), ())
};

}  // namespace game
