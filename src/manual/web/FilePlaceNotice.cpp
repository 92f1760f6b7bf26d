#include "manual/web/FilePlaceNotice.h"

#include "engine/Engine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

ENGINE_REGISTER(FilePlaceNotice);

void FilePlaceNotice::Show(const std::filesystem::path& path) {
    if (const auto* earlier = engine::World::FindComponent<FilePlaceNotice>()) engine::Destroy(&earlier->Owner());
    const auto& notice =
        engine::Instantiate(engine::Templates::Get("manual/FilePlaceNotice")).NeedComponent<FilePlaceNotice>();
    notice.Place->Content = (path.parent_path() / "").string() + "\n" + path.filename().string();
}

void FilePlaceNotice::OnCreated() {
    Dismiss->OnClick.Add(this, [this] { engine::Destroy(&Owner()); });
    StartTask(LeaveInTime());
}

engine::Task FilePlaceNotice::LeaveInTime() {
    co_await engine::RealSeconds(Seconds);
    engine::Destroy(&Owner());
}

}  // namespace game
