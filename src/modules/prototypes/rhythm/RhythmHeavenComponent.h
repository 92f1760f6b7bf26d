#pragma once

#include <deque>
#include <optional>

#include "core/BombComponent.h"
#include "engine/audio/AudioClip.h"
#include "modules/prototypes/rhythm/RhythmMaker.h"
#include "modules/prototypes/rhythm/RhythmSubComponent.h"
#include "rules/sets/RhythmHeavenRuleSet.h"

namespace engine {
class Animator;
}

namespace game {

class ScrollingIndicator;
class SubComponentMachine;
class VertexColor;

/// Played to a beat: each cycle brings a sub-component, to be acted on at the hit beat. A miss ends the run; an act on
/// the one that the rules forbid, which is always the last, is also a strike.
class RhythmHeavenComponent : public BombComponent {
public:
    using SubComponentType = RhythmSubComponent::SubComponentType;

    static constexpr double HIT_POSITION = 2.0 / 3;

    engine::Ptr<SubComponentMachine> SubComponents;
    engine::Ptr<ScrollingIndicator> Indicator;
    engine::Ptr<engine::Animator> ActionFeedback;  ///< has the states "FlashGreen" and "FlashRed"
    engine::Ptr<VertexColor> ActionFeedbackGlow;
    engine::Ptr<engine::Animator> LightGlowAnimator;  ///< has the state "GlowScale"
    double TimePerCycle = 0;
    /// Each is as loud as the sound group of its name.
    engine::AudioClip TickClip, QuarterTickClip, HitClip, FillerClip;
    /// Seconds from the start of the clip to its beat. The carriage slides during the tick's.
    double TickLeadInTime = 0, QuarterTickLeadInTime = 0, HitLeadInTime = 0, FillerLeadInTime = 0;
    double ValidRegion = 0;  ///< the window round the hit beat, as a share of the cycle

    bool IsValidTime() const { return isValidTime; }
    /// What is still to come.
    const std::deque<SubComponentType>& ActionQueue() const { return actionQueue; }

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnStarted() override;
    void OnLateStep() override;

    void RegisterBeat();
    void RegisterSound(const engine::AudioClip& clip, double leadInTime, std::initializer_list<double> positions);
    void RegisterEvent(double position, void (RhythmHeavenComponent::*handler)());
    void SetVolumes() const;

    void OnStartButtonPress();
    void PopulateQueue();
    void StopAndReset();
    void OnSubComponentInteract(SubComponentType type);
    SubComponentType GetNextSubCompoent();
    /// Whether the rules allow the act.
    bool CountInteraction(SubComponentType type);

    void OpenWindow();
    void CloseWindow();
    void SwitchToNext();

    RhythmHeavenRuleSet rules;
    bool isValidTime = false;
    std::optional<RhythmMaker> rhythmMaker;
    std::deque<SubComponentType> actionQueue;
    std::vector<SubComponentType> counted;  ///< acted on in this run, without the warm-up

    BOOST_DESCRIBE_CLASS(RhythmHeavenComponent, (BombComponent),
                         (SubComponents, Indicator, ActionFeedback, ActionFeedbackGlow, LightGlowAnimator, TimePerCycle,
                          TickClip, TickLeadInTime, QuarterTickClip, QuarterTickLeadInTime, HitClip, HitLeadInTime,
                          FillerClip, FillerLeadInTime, ValidRegion),
                         (), ())
};

}  // namespace game
