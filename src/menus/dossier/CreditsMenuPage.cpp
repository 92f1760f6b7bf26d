#include "menus/dossier/CreditsMenuPage.h"

#include "core/interaction/InteractiveObject.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/text/Text.h"
#include "menus/dossier/MenuEntry.h"
#include "menus/dossier/TextScroller.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

using Tags = std::vector<std::string_view>;

const engine::Logger creditsMenuPageLog("MenuPage");

constexpr const char* CREDITS_TERM = "Dossier/title_credits";
constexpr const char* LICENSES_TERM = "Dossier/title_licenses";
constexpr float CREDITS_SPEED = 0.5f;
constexpr float LICENSES_SPEED = 0.7f;

constexpr std::string_view PLATFORM_TAGS[] = {"daydream", "gearvr", "mobile", "oculus", "pc", "ps4", "switch", "xbox"};

Tags TagsOfThisPlatform() {
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    switch (AbstractPlatformUtil::Instance().PlatformSubtype) {
        case GearVR:
        case OculusGo:
        case OculusQuest:
        case OculusQuest2: return {"gearvr", "oculus"};
        case Daydream: return {"daydream", "mobile"};
        default: return {"mobile"};
    }
}

/// The length of the marker of one of these tags with which the text begins, or 0. `opening` is "<" or "</".
std::size_t MarkerLength(std::string_view text, std::string_view opening, const Tags& tags) {
    if (!text.starts_with(opening)) return 0;
    const std::string_view rest = text.substr(opening.size());
    for (const std::string_view tag : tags)
        if (rest.starts_with(tag) && rest.substr(tag.size()).starts_with('>')) return opening.size() + tag.size() + 1;
    return 0;
}

/// The length of the passage with which the text begins, with the line breaks after it, or 0. It ends at the first
/// closing marker of any of the tags, not only of the one that opened it.
std::size_t PassageLength(std::string_view text, const Tags& tags) {
    if (MarkerLength(text, "<", tags) == 0) return 0;
    for (std::string_view rest = text; !rest.empty(); rest.remove_prefix(1)) {
        const std::size_t closing = MarkerLength(rest, "</", tags);
        if (closing == 0) continue;
        rest.remove_prefix(closing);
        while (rest.starts_with('\n') || rest.starts_with("\r\n")) rest.remove_prefix(rest.find('\n') + 1);
        return text.size() - rest.size();
    }
    return 0;
}

}  // namespace

ENGINE_REGISTER(CreditsMenuPage);

std::string CreditsMenuPage::RemovePlatformSpecificText(std::string_view text) {
    const Tags kept = TagsOfThisPlatform();
    Tags removed;
    for (const std::string_view tag : PLATFORM_TAGS)
        if (std::ranges::count(kept, tag) == 0) removed.push_back(tag);

    std::string result;
    while (!text.empty()) {
        const std::size_t skipped =
            std::max({PassageLength(text, removed), MarkerLength(text, "<", kept), MarkerLength(text, "</", kept)});
        if (skipped == 0) result += text.front();
        text.remove_prefix(std::max<std::size_t>(skipped, 1));
    }
    return result;
}

std::string CreditsMenuPage::LocalizeSectionTitles(std::string_view text) {
    std::string result;
    while (true) {
        const std::size_t open = text.find('[');
        const std::size_t close = text.find_first_of("]\n", open);
        if (close == std::string_view::npos) return result.append(text);

        const std::string_view term = text.substr(open + 1, close - open - 1);
        const std::string translation = text[close] == ']' ? Localization::GetLocalizedString(term) : "";
        if (text[close] == ']' && translation.empty())
            creditsMenuPageLog.Error("No translation for credits term {0}", term);
        if (translation.empty())
            result.append(text.substr(0, close + 1));
        else
            result.append(text.substr(0, open)).append(translation);
        text.remove_prefix(close + 1);
    }
}

void CreditsMenuPage::CreateEntries() {
    entryList = {BackEntry, ToggleEntry};
    BackEntry->OnInteract.Add(this, [this] { return BackDelegate(); });
    ToggleEntry->OnInteract.Add(this, &CreditsMenuPage::ToggleDisplay);
    for (const MenuEntry* entry : entryList)
        entry->Owner().AddComponent<InteractiveObject>().OnHandleAnalog.Add(TextScroller.Get(),
                                                                            &game::TextScroller::HandleAnalog);
    Localization::OnLocalizeEvent.Add(this, &CreditsMenuPage::OnLocalize);
}

void CreditsMenuPage::SetupSelectionHierarchy() {
    const std::vector<MenuEntry*> entries = VisibleEntries();
    SetGrid({entries.begin(), entries.end()}, 2);
}

void CreditsMenuPage::Show(float titleTypeDelay, bool playSound) {
    ShowCredits();
    MenuPage::Show(titleTypeDelay, playSound);
}

// The texts are read when they are asked for: most dossiers never show them.
void CreditsMenuPage::ShowCredits() {
    CreditsText->Content = LocalizeSectionTitles(RemovePlatformSpecificText(engine::Resources::Read(CreditsFile)));
    Roll(*CreditsText, CREDITS_SPEED, CREDITS_TERM, LICENSES_TERM);
}

void CreditsMenuPage::ShowLicenses() {
    LicenseText->Content = RemovePlatformSpecificText(engine::Resources::Read(LicenseFile));
    Roll(*LicenseText, LICENSES_SPEED, LICENSES_TERM, CREDITS_TERM);
}

bool CreditsMenuPage::ToggleDisplay() {
    if (TextScroller->Text == LicenseText)
        ShowCredits();
    else
        ShowLicenses();
    TypeTitle(0);
    return false;
}

void CreditsMenuPage::Roll(engine::Text& text, float speed, const std::string& titleTerm,
                           const std::string& toggleTerm) {
    for (const engine::Text* each : {CreditsText.Get(), LicenseText.Get()}) each->Owner().SetActive(each == &text);
    TextScroller->Text = &text;
    TextScroller->ScrollSpeedModifier = speed;
    TextScroller->Reset();
    ToggleEntry->SetTerm(toggleTerm);
    menuTerm = titleTerm;
}

void CreditsMenuPage::OnLocalize() {
    if (TextScroller->Text == CreditsText) ShowCredits();
}

}  // namespace game
