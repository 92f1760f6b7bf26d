#pragma once

#include "core/interaction/InteractiveObject.h"
#include "engine/text/Text.h"

namespace game {

/// One wheel of a combination lock: a digit that steps up and down, and wraps.
class LockSpinner : public InteractiveObject {
public:
    engine::Ptr<engine::Text> Text;
    int Value = 0;  ///< shown at the next direction

    engine::Event<void()> OnValueChanged;

    /// Never uses the direction up.
    bool HandleDirection(Direction direction) override;

private:
    void OnCreated() override { Show(); }
    void Show() const { Text->Content = std::to_string(Value); }

    BOOST_DESCRIBE_CLASS(LockSpinner, (InteractiveObject), (Text), (), ())
};

}  // namespace game
