#include "manual/binder/DetailPage.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/states/SetupState.h"
#include "input/QvInputManager.h"
#include "manual/binder/BinderForms.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/MissionIdentifierText.h"
#include "platform/localization/Localization.h"
#include "progress/missions/Mission.h"

namespace game {

ENGINE_REGISTER(DetailPage);

void DetailPage::OnCreated() {
    StartButton->OnInteract.Add(this, &DetailPage::StartMission);
    BackButton->OnInteract.Add(this, &DetailPage::Back);
    for (Selectable* node : {&NeedComponent<Selectable>(), StartButton.Get(), BackButton.Get()})
        node->OnCancel.Add(this, &DetailPage::OnExit);
}

void DetailPage::SetMission(std::shared_ptr<Mission> mission, Selectable& parent, int curToCIndex, int curTOCPage) {
    currentMission = std::move(mission);
    currentTOCIndex = curToCIndex;
    currentTOCPage = curTOCPage;
    if (!currentMission || !ShowMission(*currentMission)) ResetText();
    SetupSelectable(parent);
}

void DetailPage::SetupSelectable(const Selectable& parent) const {
    Selectable& page = NeedComponent<Selectable>();
    page.Parent = parent.Parent;
    const auto [left, right] = forms::InReadingOrder(BackButton, StartButton);
    page.Children = {left, right};
    page.DefaultSelectableIndex = right == StartButton ? 1 : 0;
    page.Init();
    QvInputManager::Instance->Select(page.GetDefaultChild());
}

void DetailPage::ShowStory(const Mission& mission) const {
    TextTitle->SetTerm(mission.DisplayNameTerm);
    Localization::SetTerm(mission.DescriptionTerm, TextDescription->Owner());
}

void DetailPage::ResetText() {
    TextTitle->SetTerm("General/EMPTY");
    Localization::SetTerm("General/EMPTY", TextDescription->Owner());
}

void DetailPage::PlayStartPress() const {
    engine::Audio::PlayAt("menubuttonpressed", Owner().Position());
    QvInputManager::Instance->AddInteractionPunch(StartButton->Owner().Position(), HapticType::BombBinderButton);
}

void DetailPage::RememberPosition() const {
    SetupState::LastBombBinderTOCIndex = currentTOCIndex;
    SetupState::LastBombBinderTOCPage = currentTOCPage;
}

// Tracked hands have no selection that could climb. For all others the cancel happens inside this handler.
bool DetailPage::Back() {
    if (QvInputManager::IsMotionControlMode()) return OnExit();
    QvInputManager::Instance->HandleCancel();
    return false;
}

bool DetailPage::OnExit() {
    BombBinder->PlayPageTurn(game::BombBinder::Turn::Back);
    BombBinder->HasShownMissionDetailOnce = true;
    BombBinder->ShowInitialPage(/*select=*/true);
    return false;
}

}  // namespace game
