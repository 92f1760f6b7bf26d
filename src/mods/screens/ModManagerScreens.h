#pragma once

#include "menus/screens/ButtonScreen.h"
#include "mods/loading/ModManager.h"

namespace engine {
class Text;
}

namespace game {

/// Base of the mod manager's screens that have buttons.
class ModButtonScreen : public ButtonScreen {
protected:
    /// What the cancel button and Escape do, wherever the selection is.
    void OnBack(Action action);
    void OnStep() override;

private:
    Action back;

    BOOST_DESCRIBE_CLASS(ModButtonScreen, (ButtonScreen), (), (), ())
};

/// Tells what a mod can do, and asks whether to go on. Backing out is a no.
class ModWarningScreen : public ModButtonScreen {
public:
    engine::Ptr<Selectable> EnableModsButton, DisableModsButton;

private:
    void OnCreated() override;
    static void EnableMods();
    void DisableMods();

    BOOST_DESCRIBE_CLASS(ModWarningScreen, (ModButtonScreen), (EnableModsButton, DisableModsButton), (), ())
};

/// Stands for a second before the main menu.
class ModManagerLoadingScreen : public MenuScreen {
public:
    engine::Ptr<engine::GameObject> LoadingText;

    void EnterScreenComplete() override;

    BOOST_DESCRIBE_CLASS(ModManagerLoadingScreen, (MenuScreen), (LoadingText), (), ())
};

class ModManagerMainMenuScreen : public ModButtonScreen {
public:
    engine::Ptr<Selectable> SteamWorkshopBrowserButton;  ///< hidden: there is no browser
    engine::Ptr<Selectable> ManageModsButton, ReturnToGameButton;
    engine::Ptr<engine::GameObject> DescriptionBox, DescriptionText;  ///< tell of the button that was highlighted last
    engine::Ptr<engine::GameObject> SummaryText;

    void SetDescriptionBoxTerm(const std::string& term) const;

private:
    void OnCreated() override;
    void OnEnabled() override;

    BOOST_DESCRIBE_CLASS(ModManagerMainMenuScreen, (ModButtonScreen),
                         (SteamWorkshopBrowserButton, ManageModsButton, ReturnToGameButton, DescriptionBox,
                          DescriptionText, SummaryText),
                         (), ())
};

/// Says what went wrong, and below that a code or a name.
class ModManagerErrorScreen : public ModButtonScreen {
public:
    engine::Ptr<engine::GameObject> ErrorText;
    engine::Ptr<engine::Text> ErrorCode;
    engine::Ptr<Selectable> BackButton;

    void SetData(const std::string& errorTerm, const std::string& errorCode) const;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ModManagerErrorScreen, (ModButtonScreen), (ErrorText, ErrorCode, BackButton), (), ())
};

/// Tells, once in a run, that the mods' modules have pages of their own, and where.
class ModManagerManualInstructionScreen : public ModButtonScreen {
public:
    static inline bool HasShownOnce = false;

    engine::Ptr<Selectable> OpenManualFolderButton, ContinueButton;

    void EnterScreenComplete() override { HasShownOnce = true; }

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ModManagerManualInstructionScreen, (ModButtonScreen), (OpenManualFolderButton, ContinueButton),
                         (), ())
};

/// Starts the loading run when it has entered, and follows it.
class ModLoadingScreen : public MenuScreen {
public:
    engine::Ptr<engine::GameObject> LoadingText, RestartWarningText;
    engine::Ptr<engine::Text> ModNameText, FilePathText;
    engine::Ptr<engine::GameObject> ProgressBar;  ///< grows along its x

    void EnterScreenComplete() override;
    void UpdateText(const ModManager::LoadingStatus& status);

private:
    void OnEnabled() override;

    BOOST_DESCRIBE_CLASS(ModLoadingScreen, (MenuScreen),
                         (LoadingText, RestartWarningText, ModNameText, FilePathText, ProgressBar), (), ())
};

}  // namespace game
