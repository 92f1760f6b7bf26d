#pragma once

#include <boost/describe/enum.hpp>

#include "engine/scene/Component.h"

namespace game {

/// One of the things that ride on the rhythm's carriage. Its object also has an `InteractiveObject` and a `Selectable`.
class RhythmSubComponent : public engine::Component {
public:
    enum class SubComponentType { None, StartButton, WarmUpButton1, WarmUpButton2, Wire, Fuse, Switch, Knob };
    BOOST_DESCRIBE_NESTED_ENUM(SubComponentType, None, StartButton, WarmUpButton1, WarmUpButton2, Wire, Fuse, Switch,
                               Knob)

    bool Removable = false;  ///< is thrown off the carriage when it is acted on

    bool Interacted() const { return interacted; }
    void SetInteracted(bool value);

private:
    virtual void HandleInteraction() {}
    virtual void HandleReset() {}

    bool interacted = false;

    BOOST_DESCRIBE_CLASS(RhythmSubComponent, (engine::Component), (Removable), (), ())
};

class KnobRhythmSubComponent : public RhythmSubComponent {
public:
    engine::Vec3 OnRotation{0}, OffRotation{0};
    engine::Ptr<engine::GameObject> Knob;

    void SetOn(bool on) { Knob->SetLocalEulerAngles(on ? OnRotation : OffRotation); }

private:
    void HandleInteraction() override { SetOn(true); }
    void HandleReset() override { SetOn(false); }
    void OnCreated() override { SetOn(false); }

    BOOST_DESCRIBE_CLASS(KnobRhythmSubComponent, (RhythmSubComponent), (OnRotation, OffRotation, Knob), (), ())
};

class SwitchRhythmSubComponent : public RhythmSubComponent {
public:
    engine::Vec3 OnRotation{0}, OffRotation{0};
    engine::Ptr<engine::GameObject> Switch;

    void SetOn(bool on) { Switch->SetLocalEulerAngles(on ? OnRotation : OffRotation); }

private:
    void HandleInteraction() override { SetOn(true); }
    void HandleReset() override { SetOn(false); }
    void OnCreated() override { SetOn(false); }

    BOOST_DESCRIBE_CLASS(SwitchRhythmSubComponent, (RhythmSubComponent), (OnRotation, OffRotation, Switch), (), ())
};

/// Its `SnippableWire` lies below it and is only shown: one that took the presses itself would be cut during a slide,
/// and would take none from a finger.
class WireRhythmSubComponent : public RhythmSubComponent {
private:
    void HandleInteraction() override { ShowSnipped(true); }
    void HandleReset() override { ShowSnipped(false); }

    void ShowSnipped(bool snipped) const;

    BOOST_DESCRIBE_CLASS(WireRhythmSubComponent, (RhythmSubComponent), (), (), ())
};

}  // namespace game
