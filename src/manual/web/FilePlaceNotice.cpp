#include "manual/web/FilePlaceNotice.h"

#include "engine/Engine.h"
#include "engine/desktop/Desktop.h"
#include "engine/render/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

ENGINE_REGISTER(FilePlaceNotice);

FilePlaceNotice& FilePlaceNotice::Show(const std::filesystem::path& path) {
    if (const auto* earlier = engine::World::FindComponent<FilePlaceNotice>()) engine::Destroy(&earlier->Owner());
    auto& notice =
        engine::Instantiate(engine::Templates::Get("manual/FilePlaceNotice")).NeedComponent<FilePlaceNotice>();
    notice.Place->Content = (path.parent_path() / "").string() + "\n" + path.filename().string();
    return notice;
}

void FilePlaceNotice::ShowUnlessOpened(const std::filesystem::path& path) {
    if (engine::Desktop::Opener.empty()) return;
    FilePlaceNotice& notice = Show(path);
    notice.StartTask(notice.AwaitViewer());
}

void FilePlaceNotice::OnCreated() {
    Dismiss->OnClick.Add(this, [this] { engine::Destroy(&Owner()); });
    StartTask(LeaveInTime());
}

engine::Task FilePlaceNotice::AwaitViewer() {
    constexpr double SECONDS_TO_COME_UP = 4;
    const double deadline = engine::Time::RealNow() + SECONDS_TO_COME_UP;
    for (; engine::Screen::HasKeyboard; co_await engine::NextFrame())
        Dismiss->Owner().SetActive(engine::Time::RealNow() > deadline);
    engine::Destroy(&Owner());
}

engine::Task FilePlaceNotice::LeaveInTime() {
    co_await engine::RealSeconds(Seconds);
    engine::Destroy(&Owner());
}

}  // namespace game
