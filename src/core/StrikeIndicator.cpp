#include "core/StrikeIndicator.h"

#include "core/Bomb.h"
#include "core/BombEvents.h"
#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "flow/visuals/VertexColor.h"

namespace game {
namespace {

const engine::Logger strikeIndicatorLog("StrikeIndicator");

void ShowMesh(const engine::GameObject& object, bool shown) {
    if (auto* renderer = object.GetComponent<engine::MeshRenderer>()) renderer->SetEnabled(shown);
}

}  // namespace

ENGINE_REGISTER(StrikeIndicator);

void StrikeIndicator::OnCreated() {
    if (InactiveStrikeIndicators.size() != ActiveStrikeIndicators.size())
        strikeIndicatorLog.Error("InactiveStrikeIndicators is not the same length as ActiveStrikeIndicators!");
    SetAllIndicatorsOff();
}

void StrikeIndicator::OnEnabled() {
    BombEvents::OnBombSolved.Add(this, &StrikeIndicator::OnBombSolved);
}

void StrikeIndicator::OnDisabled() {
    BombEvents::OnBombSolved.Remove(this);
}

void StrikeIndicator::SetNumIndicators(int count) {
    numIndicators = std::clamp(count, 0, LampCount());
    WithStrikesMesh->SetActive(numIndicators > 0);
    WithoutStrikesMesh->SetActive(numIndicators == 0);
    for (int i = 0; i < LampCount(); ++i) {
        InactiveStrikeIndicators[i]->SetActive(i < numIndicators);
        ActiveStrikeIndicators[i]->Owner().SetActive(i < numIndicators);
    }
}

void StrikeIndicator::SetStrikeCount(int count) {
    strikeCount = std::clamp(count, 0, numIndicators);
    LightLamps(strikeCount, RedColour);
    if (strikeCount == numIndicators)
        StartPanic();
    else
        StopPanic();
}

void StrikeIndicator::SetAllIndicatorsOff() {
    LightLamps(0, RedColour);
}

void StrikeIndicator::SetAllIndicatorsOn(engine::Color colour) {
    LightLamps(LampCount(), colour);
}

void StrikeIndicator::OnBombSolved() {
    const auto* bomb = Owner().GetComponentInParent<Bomb>();
    if (!bomb || bomb->IsSolved()) StopPanic();  // the event tells of any bomb
}

void StrikeIndicator::StartPanic() {
    StartTask(PanicBlink());
}

int StrikeIndicator::LampCount() const {
    return std::min(InactiveStrikeIndicators.size(), ActiveStrikeIndicators.size());
}

void StrikeIndicator::LightLamps(int count, engine::Color colour) {
    for (int i = 0; i < LampCount(); ++i) {
        const bool isLit = i < count;
        ShowMesh(*InactiveStrikeIndicators[i], !isLit);
        ShowMesh(ActiveStrikeIndicators[i]->Owner(), isLit);
        if (isLit) ActiveStrikeIndicators[i]->VertColor = colour;
    }
}

engine::Task StrikeIndicator::PanicBlink() {
    for (;;) {
        SetAllIndicatorsOn(RedColour);
        co_await engine::Seconds(PanicBlinkRate);
        SetAllIndicatorsOff();
        co_await engine::Seconds(PanicBlinkRate);
    }
}

}  // namespace game
