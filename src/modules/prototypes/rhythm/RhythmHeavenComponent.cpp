#include "modules/prototypes/rhythm/RhythmHeavenComponent.h"

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "flow/visuals/VertexColor.h"
#include "modules/prototypes/rhythm/ScrollingIndicator.h"
#include "modules/prototypes/rhythm/SubComponentMachine.h"
#include "rules/Lists.h"
#include "rules/RuleManager.h"

namespace game {

ENGINE_REGISTER(RhythmHeavenComponent);

void RhythmHeavenComponent::OnCreated() {
    BombComponent::OnCreated();
    rules = RhythmHeavenRuleSetGenerator().GenerateRuleSet(RuleManager::Instance().CurrentManualMetaData().Seed);

    engine::Vec3 markerScale = Indicator->IndicatorMarker->LocalScale();
    markerScale.y =
        Indicator->Owner().LocalScale().y * (static_cast<float>(ValidRegion) / ScrollingIndicator::CYCLES_SHOWN);
    Indicator->IndicatorMarker->SetLocalScale(markerScale);

    Indicator->Init(rhythmMaker.emplace(TimePerCycle, RhythmMaker::SchedulingType::None));
    RegisterBeat();
}

void RhythmHeavenComponent::RegisterBeat() {
    const double switchPosition = 1 - rhythmMaker->TimeToValue(TickLeadInTime);
    const double closePosition = HIT_POSITION + ValidRegion / 2;
    RegisterSound(FillerClip, FillerLeadInTime, {0, 1.0 / 6, 1.0 / 3, 1.0 / 2, 2.0 / 3, 5.0 / 6});
    RegisterSound(TickClip, TickLeadInTime, {0});
    RegisterEvent(switchPosition, &RhythmHeavenComponent::SwitchToNext);
    RegisterSound(QuarterTickClip, QuarterTickLeadInTime, {1.0 / 3, 1.0 / 2});
    RegisterSound(HitClip, HitLeadInTime, {HIT_POSITION});
    RegisterEvent(HIT_POSITION - ValidRegion / 2, &RhythmHeavenComponent::OpenWindow);
    RegisterEvent(closePosition, &RhythmHeavenComponent::CloseWindow);
    if (switchPosition <= closePosition)
        logger.Error(
            "Switching components will occur before we know if the user has made an incorrect interaction because the "
            "end of valid input is {0} and the components will be scheduled to switch at {1}",
            closePosition, switchPosition);
}

void RhythmHeavenComponent::RegisterSound(const engine::AudioClip& clip, double leadInTime,
                                          std::initializer_list<double> positions) {
    for (const double position : positions) {
        auto& source = Owner().AddComponent<engine::AudioSource>();
        source.Clip = clip;
        rhythmMaker->RegisterSound(position, {.LeadInTime = leadInTime, .Source = &source});
    }
}

void RhythmHeavenComponent::RegisterEvent(double position, void (RhythmHeavenComponent::*handler)()) {
    rhythmMaker->AddRhythmEvent(position, [this, handler](double, double, double, double) {
        // After a long frame the beat can go on for a cycle beyond the end of the run.
        if (!actionQueue.empty()) (this->*handler)();
    });
}

void RhythmHeavenComponent::SetVolumes() const {
    for (engine::AudioSource* source : Owner().GetComponents<engine::AudioSource>()) {
        const engine::SoundGroup* group = source->Clip ? engine::Audio::FindGroup(source->Clip.Name()) : nullptr;
        source->Volume = engine::Audio::MasterVolume * (group ? group->Volume : 1);
    }
}

void RhythmHeavenComponent::OnEnabled() {
    BombComponent::OnEnabled();
    SubComponents->OnInteract.Add(this, &RhythmHeavenComponent::OnSubComponentInteract);
}

void RhythmHeavenComponent::OnDisabled() {
    BombComponent::OnDisabled();
    if (SubComponents) SubComponents->OnInteract.Remove(this);
}

void RhythmHeavenComponent::OnStarted() {
    BombComponent::OnStarted();
    SubComponents->SwitchToComponent(SubComponentType::StartButton, /*animated=*/false);
}

void RhythmHeavenComponent::OnLateStep() {
    if (!rhythmMaker) return;
    rhythmMaker->UpdateRhythm();
    Indicator->UpdateScroll(static_cast<float>(rhythmMaker->Value()));
}

void RhythmHeavenComponent::OnStartButtonPress() {
    counted.clear();
    isValidTime = false;
    SetVolumes();
    const double start = rhythmMaker->StartRhythm();
    SubComponents->SwitchToComponent(SubComponentType::WarmUpButton1, /*animated=*/true, TickLeadInTime,
                                     std::max(0.0, start - engine::Audio::Clock() - TickLeadInTime));
    PopulateQueue();
}

void RhythmHeavenComponent::PopulateQueue() {
    using enum RhythmSubComponent::SubComponentType;
    const struct Kind {
        SubComponentType Type;
        int Threshold, DontTouchNumber;
    } kinds[] = {{Wire, rules.WireThreshold, rules.WireDontCutNumber},
                 {Fuse, rules.FuseThreshold, rules.FuseDontCutNumber},
                 {Switch, rules.SwitchThreshold, rules.SwitchDontCutNumber},
                 {Knob, rules.KnobThreshold, rules.KnobDontCutNumber}};
    const Kind& chosen = kinds[engine::Random::Logic().Index(std::size(kinds))];

    // Only the chosen kind reaches its threshold, and does so before the last place, which its rule then forbids.
    std::vector<SubComponentType> run;
    for (const Kind& kind : kinds)
        if (&kind != &chosen) run.insert(run.end(), std::max(kind.Threshold - 1, 0), kind.Type);
    Shuffle(run);
    run.resize(std::clamp<int>(chosen.DontTouchNumber - chosen.Threshold, 0, std::ssize(run)));
    run.insert(run.end(), chosen.Threshold, chosen.Type);
    Shuffle(run);
    const auto other = std::ranges::find_if(run, [&chosen](SubComponentType type) { return type != chosen.Type; });
    if (other != run.end() && run.back() == chosen.Type) std::swap(run.back(), *other);

    actionQueue = {WarmUpButton2};
    actionQueue.insert(actionQueue.end(), run.begin(), run.end());
    actionQueue.push_back(None);

    std::string contents;
    for (const SubComponentType type : actionQueue) contents += fmt::format("\n{}", engine::NameOf(type));
    logger.Info("Populated queue for threshold of subcomponent {0}: Queue contents: {1}", engine::NameOf(chosen.Type),
                contents);
}

void RhythmHeavenComponent::StopAndReset() {
    rhythmMaker->StopRhythm(0);
    actionQueue = {SubComponentType::StartButton};
}

void RhythmHeavenComponent::OnSubComponentInteract(SubComponentType type) {
    if (type == SubComponentType::None) return;
    if (type == SubComponentType::StartButton) return OnStartButtonPress();

    Indicator->Freeze();
    const bool isAllowed = CountInteraction(type);
    if (!isAllowed) {
        logger.Info("Should not have interacted!");
        HandleStrike(InteractionTypeEnum::Rhythm);
    }
    const bool isHit = isAllowed && isValidTime;
    if (!isHit) StopAndReset();
    ActionFeedback->Play(isHit ? "FlashGreen" : "FlashRed");
    ActionFeedbackGlow->VertColor = isHit ? engine::Color{0, 1, 0} : engine::Color{1, 0, 0};
    LightGlowAnimator->Play("GlowScale");
}

bool RhythmHeavenComponent::CountInteraction(SubComponentType type) {
    using enum RhythmSubComponent::SubComponentType;
    if (type != WarmUpButton1 && type != WarmUpButton2) counted.push_back(type);
    const auto count = [this](SubComponentType kind) { return std::ranges::count(counted, kind); };
    return rules.ShouldInteract(std::ssize(counted), count(Wire), count(Fuse), count(Switch), count(Knob));
}

RhythmHeavenComponent::SubComponentType RhythmHeavenComponent::GetNextSubCompoent() {
    const SubComponentType next = actionQueue.front();
    actionQueue.pop_front();
    return next;
}

void RhythmHeavenComponent::OpenWindow() {
    isValidTime = true;
}

void RhythmHeavenComponent::CloseWindow() {
    if (!SubComponents->CurrentSubComponent().Interacted() && actionQueue.front() != SubComponentType::None) {
        logger.Info("Failed to interact. Stopping.");
        StopAndReset();
    }
    isValidTime = false;
}

void RhythmHeavenComponent::SwitchToNext() {
    const SubComponentType next = GetNextSubCompoent();
    SubComponents->SwitchToComponent(next, /*animated=*/true, TickLeadInTime);
    if (next != SubComponentType::None) return;
    HandlePass();
    rhythmMaker->StopRhythm(0);
}

}  // namespace game
