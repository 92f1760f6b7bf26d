#pragma once

#include "core/interaction/Selectable.h"
#include "engine/math/Color.h"

namespace engine {
class MeshRenderer;
class Text;
}  // namespace engine

namespace game {

struct User;

/// A line of a dossier page. It lies flat, like its text. While it is chosen, a stroke of the marker lies under it.
class MenuEntry : public Selectable {
public:
    /// These three are empty in a line that only holds other entries. The last two are 1 wide, and are stretched.
    engine::OptionalPtr<engine::Text> EntryText;
    engine::OptionalPtr<engine::GameObject> Marker;
    engine::OptionalPtr<engine::GameObject> Underline;  ///< tells a finger what it can press
    engine::Ptr<engine::GameObject> Sign;               ///< if there is one, it is kept to the left of the words
    engine::Color mobileTextColor = engine::WHITE;
    /// Takes no place on the page and no cell in its grid.
    bool IsHidden = false;

    /// Without a term it shows the literal text.
    void SetTerm(const std::string& term, const std::string& literalText = {});
    void SetLocalizedText(const std::string& text);

    void HandleLeftPush() override { Push(OnLeft); }
    void HandleRightPush() override { Push(OnRight); }
    /// Never uses the direction up.
    bool HandleDirection(Direction direction) override;

    int GetSelectableCount() { return static_cast<int>(GetSelectables().size()); }
    /// What can be chosen in this line, from left to right.
    virtual std::vector<Selectable*> GetSelectables() { return {this}; }
    /// In metres.
    virtual float GetHeight() const;

protected:
    void OnCreated() override;
    void OnStarted() override;
    /// A screen's entrance hides the page for a frame, with its first line already chosen.
    void OnEnabled() override { Mark(IsChosen()); }
    void OnDisabled() override { Mark(false); }

private:
    void OnLateStep() override;

    void Push(const engine::Event<void()>& action) const;
    /// Only with controls that highlight what is chosen.
    bool IsChosen() const;
    void Mark(bool marked) const;

    engine::Vec2 fittedSize{0};  ///< of the words, when marker and underline were last stretched

    BOOST_DESCRIBE_CLASS(MenuEntry, (Selectable), (EntryText, Marker, Underline, mobileTextColor), (), ())
};

/// A named value between two entries that step it.
class MenuEntryPlusMinus : public MenuEntry {
public:
    engine::Ptr<MenuEntry> MinusEntry;
    engine::Ptr<engine::Text> Label;
    engine::Ptr<engine::Text> Value;
    engine::Ptr<MenuEntry> PlusEntry;

    std::vector<Selectable*> GetSelectables() override { return {MinusEntry, PlusEntry}; }
    float GetHeight() const override { return 0.045f; }

    BOOST_DESCRIBE_CLASS(MenuEntryPlusMinus, (MenuEntry), (MinusEntry, Label, Value, PlusEntry), (), ())
};

/// The signed-in user's name and picture, above an entry that changes the user.
class MenuEntryCurrentProfile : public MenuEntry {
public:
    engine::Ptr<MenuEntry> ChangeProfileEntry;
    engine::Ptr<engine::Text> ProfileName;
    engine::Ptr<engine::MeshRenderer> ProfilePic;

    std::vector<Selectable*> GetSelectables() override { return {ChangeProfileEntry}; }
    float GetHeight() const override { return 0.055f; }

private:
    void OnCreated() override;
    void HandleChangeUser(const User* user);

    BOOST_DESCRIBE_CLASS(MenuEntryCurrentProfile, (MenuEntry), (ChangeProfileEntry, ProfileName, ProfilePic), (), ())
};

}  // namespace game
