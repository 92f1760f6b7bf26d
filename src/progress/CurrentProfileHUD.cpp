#include "progress/CurrentProfileHUD.h"

#include "engine/Engine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "progress/UserManager.h"

namespace game {

ENGINE_REGISTER(CurrentProfileHUD);

void CurrentProfileHUD::OnCreated() {
    UserManager::OnUserChanged.Add(this, &CurrentProfileHUD::HandleChangeUser);
    UserManager::OnUserPropertiesChanged.Add(this, &CurrentProfileHUD::HandleChangeUser);
    HandleChangeUser(UserManager::Instance() ? UserManager::Instance()->CurrentUser() : nullptr);
}

void CurrentProfileHUD::HandleChangeUser(const User* user) {
    ProfileName->Content = user ? user->Name : "";
    ProfilePic->Sprite = user ? user->ProfilePic : nullptr;
    ProfilePic->Owner().SetActive(ProfilePic->Sprite != nullptr);
    Owner().SetActive(user != nullptr);
}

}  // namespace game
