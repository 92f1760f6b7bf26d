#include "input/ControlHints.h"

#include "core/Bomb.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/ui/Canvas.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "input/QvInputManager.h"
#include "platform/localization/Localization.h"
#include "progress/ProgressionManager.h"

namespace game {
namespace {

constexpr const char* LESSON_NAMES[] = {"manual", "pickUp", "turn", "focus", "stepBack", "putDown"};
/// Degrees of spin or tilt that show that the player has found out how.
constexpr float TURNED = 40;

const SelectableManager& Selection() {
    return *QvInputManager::Instance->SelectableManager;
}

}  // namespace

ENGINE_REGISTER(ControlHints);

void ControlHints::OnStep() {
    NoteProgress(CurrentPlace());
    FadeTo(WantedTerm());
}

ControlHints::Place ControlHints::CurrentPlace() {
    const SceneManager* scene = SceneManager::Instance;
    if (!scene || scene->CurrentState() != SceneManager::State::Gameplay) return Place::Elsewhere;
    const FloatingHoldable* held = Selection().GetCurrentFloatingHoldable();
    if (!held) return Place::AtTable;
    if (!held->GetComponent<Bomb>()) return Place::Elsewhere;
    const Selectable* parent = Selection().GetCurrentParent();
    return parent && parent->FocusOnInteraction ? Place::AtModule : Place::AtBomb;
}

void ControlHints::NoteProgress(Place now) {
    const Place before = std::exchange(place, now);
    const auto known = learned;
    if (now == Place::AtBomb) {
        const engine::Vec3 tilt = Selection().GetHeldObjectTiltEulerAngles();
        learned[PICK_UP] = true;
        if (std::abs(tilt.x) > TURNED || std::abs(engine::DeltaAngle(0, tilt.z)) > TURNED) learned[TURN] = true;
    }
    if (now == Place::AtModule) learned[FOCUS] = true;
    if (before == Place::AtModule && now == Place::AtBomb) learned[STEP_BACK] = true;
    if (before == Place::AtBomb && now == Place::AtTable) learned[PUT_DOWN] = true;
    if (now != before || learned != known) quietUntil = engine::Time::Now() + Patience;
}

ControlHints::Lesson ControlHints::NextLesson() const {
    if (place == Place::AtModule) return STEP_BACK;
    if (place == Place::AtBomb) return !learned[TURN] ? TURN : !learned[FOCUS] ? FOCUS : PUT_DOWN;
    return SceneManager::Instance->GameplayState->RoundStarted() ? PICK_UP : MANUAL;
}

std::string ControlHints::WantedTerm() const {
    if (place == Place::Elsewhere || engine::Time::Now() < quietUntil) return {};
    const ControlType type = QvInputManager::CurrentControlType();
    const AbstractControls* scheme = QvInputManager::Instance->Scheme(type);
    if (!scheme || !scheme->IsInteractionAllowed) return {};

    const Lesson lesson = NextLesson();
    if (lesson != MANUAL && !SceneManager::Instance->GameplayState->RoundStarted()) return {};
    if (lesson == MANUAL && !ProgressionManager::Instance().GetDisarmedComponentTypes().empty()) return {};
    // Putting down is one more step back, and no round needs it: it is not worth nagging about.
    if (learned[lesson] || (lesson == PUT_DOWN && engine::Time::Now() > quietUntil + 2 * Patience)) return {};
    const std::string term = fmt::format("Controls/{}{}", LESSON_NAMES[lesson], engine::NameOf(type));
    return Localization::TermExists(term) ? term : "";
}

void ControlHints::FadeTo(const std::string& term) {
    if (Panel->Alpha == 0 && term != shownTerm) {
        shownTerm = term;
        Panel->Owner().SetActive(!term.empty());
        if (!term.empty()) Localization::SetTerm(term, *Line);
    }
    const float wanted = !term.empty() && term == shownTerm ? 1 : 0;
    Panel->Alpha = engine::MoveTowards(Panel->Alpha, wanted, engine::Time::RealDelta() / FadeSeconds);
}

}  // namespace game
