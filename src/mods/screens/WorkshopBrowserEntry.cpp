#include "mods/screens/WorkshopBrowserEntry.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/Text.h"
#include "engine/time/Tween.h"
#include "menus/widgets/RightToLeft.h"
#include "mods/screens/ModManagerScreenManager.h"
#include "mods/screens/SteamWorkshopUtil.h"

namespace game {

ENGINE_REGISTER(WorkshopBrowserEntry);

void WorkshopBrowserEntry::OnCreated() {
    MirrorForLanguage(Owner());
    NeedComponent<Selectable>().OnInteract.Add(this, [this] { return OnInteract(); });
}

void WorkshopBrowserEntry::SetData(const ModInfo& info) {
    modInfo = info;
    Title->Content = SteamWorkshopUtil::AsLine(info.TitleOrID());
    SteamWorkshopUtil::SetPreviewImagePreservingAspectRatio(PreviewImage, nullptr);
    PreviewImage->Tint = engine::BLACK;
    engine::Tween::CancelAll(Owner());
}

bool WorkshopBrowserEntry::OnInteract() const {
    ModManagerScreenManager::Instance().OpenModDetailScreen(modInfo);
    return false;
}

}  // namespace game
