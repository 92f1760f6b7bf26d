#include "menus/dossier/MenuEntry.h"

#include "core/interaction/Highlightable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/scene/PrototypeCheck.h"
#include "engine/text/Text.h"
#include "input/QvInputManager.h"
#include "platform/localization/Localization.h"
#include "progress/UserManager.h"

namespace game {
namespace {

// In metres.
constexpr float LINE_HEIGHT = 0.025f;
constexpr float TOUCH_LINE_HEIGHT = 0.034f;
constexpr engine::Vec2 MARKER_OVERRUN{0.014f, 0.008f};
constexpr float MARKER_HEIGHT = 0.016f;  ///< of its mesh
constexpr float UNDERLINE_GAP = 0.0035f;
constexpr float SIGN_DISTANCE = 0.016f;  ///< of its middle from the words

}  // namespace

ENGINE_REGISTER(MenuEntry);
ENGINE_REGISTER(MenuEntryPlusMinus);
ENGINE_REGISTER(MenuEntryCurrentProfile);

const bool CHECKS_MENU_ENTRY = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (const auto* entry = object.GetComponent<MenuEntry>(); entry && entry->Marker)
        engine::RequireReference(entry->EntryText, "MenuEntry", "EntryText");
});

void MenuEntry::OnCreated() {
    Selectable::OnCreated();
    OnHighlight.Add(this, [this] { Mark(true); });
    OnHighlightEnded.Add(this, [this] { Mark(false); });
    if (!Highlight || !Highlight->HitBox) return;
    float& height = Highlight->HitBox->Size.z;
    height = std::max(height, MenuEntry::GetHeight());
}

void MenuEntry::OnStarted() {
    Selectable::OnStarted();
    if (QvInputManager::CurrentControlType() != ControlType::Touch) return engine::Destroy(Underline);
    if (EntryText) EntryText->Colour = mobileTextColor;
    if (Underline) Underline->SetActive(true);
}

// The words change with their term and with the language.
void MenuEntry::OnLateStep() {
    if (!EntryText || EntryText->Content.empty()) return;
    const engine::Vec2 size = EntryText->Layout().Bounds.Size;
    if (std::exchange(fittedSize, size) == size) return;

    const engine::Vec2 stroke = size + MARKER_OVERRUN;
    if (Marker) Marker->SetLocalScale({stroke.x, 1, stroke.y / MARKER_HEIGHT});
    if (Sign) Sign->SetLocalPosition({-size.x / 2 - SIGN_DISTANCE, Sign->LocalPosition().y, 0});
    if (!Underline) return;
    Underline->SetLocalScale({size.x, 1, 1});
    Underline->SetLocalPosition({0, Underline->LocalPosition().y, -size.y / 2 - UNDERLINE_GAP});
}

float MenuEntry::GetHeight() const {
    return QvInputManager::CurrentControlType() == ControlType::Touch ? TOUCH_LINE_HEIGHT : LINE_HEIGHT;
}

bool MenuEntry::IsChosen() const {
    const QvInputManager* input = QvInputManager::Instance;
    return input && input->HighlightOnInteraction() && input->GetCurrentSelectable() == this;
}

void MenuEntry::Mark(bool marked) const {
    if (Marker) Marker->SetActive(marked);
}

void MenuEntry::SetTerm(const std::string& term, const std::string& literalText) {
    if (term.empty())
        SetLocalizedText(literalText);
    else
        Localization::SetTerm(term, EntryText->Owner());
}

void MenuEntry::SetLocalizedText(const std::string& text) {
    Localization::SetTerm("", EntryText->Owner());
    EntryText->Content = text;
}

void MenuEntry::Push(const engine::Event<void()>& action) const {
    if (!action) return;
    action();
    if (auto* sound = GetComponent<engine::AudioSource>()) sound->Play();
}

bool MenuEntry::HandleDirection(Direction direction) {
    const bool wasTakenByPart = Selectable::HandleDirection(direction);
    if (wasTakenByPart && direction == Direction::Left) HandleLeftPush();
    if (wasTakenByPart && direction == Direction::Right) HandleRightPush();
    return false;
}

void MenuEntryCurrentProfile::OnCreated() {
    MenuEntry::OnCreated();
    UserManager::OnUserChanged.Add(this, &MenuEntryCurrentProfile::HandleChangeUser);
    UserManager::OnUserPropertiesChanged.Add(this, &MenuEntryCurrentProfile::HandleChangeUser);
    HandleChangeUser(UserManager::Instance() ? UserManager::Instance()->CurrentUser() : nullptr);
}

void MenuEntryCurrentProfile::HandleChangeUser(const User* user) {
    ProfileName->Content = user ? user->Name : "";
    ProfilePic->OwnMaterial().Texture = user ? user->ProfilePic : nullptr;
    ProfilePic->Owner().SetActive(user != nullptr);
    Owner().SetActive(user != nullptr);
}

}  // namespace game
