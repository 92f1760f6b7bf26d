#include "flow/ScreenFaderUtil.h"

#include "engine/Engine.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

using engine::Color;

const engine::Logger screenFaderLog("ScreenFaderUtil");

engine::Ptr<ScreenFaderUtil> stateChangeFader;
engine::Ptr<ScreenFaderUtil> cosmeticFader;

ScreenFaderUtil& GetOrCreate(engine::Ptr<ScreenFaderUtil>& fader, const char* name) {
    if (!fader) {
        fader = &engine::GameObject::Create(name).AddComponent<ScreenFaderUtil>();
        engine::World::KeepAcrossScenes(fader->Owner());
    }
    return *fader;
}

Color DrawnBy(const ScreenFaderUtil* fader) {
    return fader && fader->IsFading() ? fader->CurrentColor() : engine::CLEAR;
}

}  // namespace

ScreenFaderUtil& ScreenFaderUtil::StateChangeFader() {
    return GetOrCreate(stateChangeFader, "ScreenFadeUtil_StateChange");
}

ScreenFaderUtil& ScreenFaderUtil::CosmeticFader() {
    return GetOrCreate(cosmeticFader, "ScreenFadeUtil_Cosmetic");
}

Color ScreenFaderUtil::OverlayColor() {
    const Color a = DrawnBy(stateChangeFader), b = DrawnBy(cosmeticFader);
    return {std::max(a.R, b.R), std::max(a.G, b.G), std::max(a.B, b.B), std::max(a.A, b.A)};
}

void ScreenFaderUtil::FadeToBlack(float duration, bool hold, Action onComplete) {
    Fade(currentColor, engine::BLACK, duration, hold, std::move(onComplete));
    OnStartFadeToBlack();
}

void ScreenFaderUtil::FlashWhiteFadeToBlack(float duration, bool hold, Action onComplete) {
    if (QvInputManager::Instance) QvInputManager::Instance->Flash();
    FadeToBlack(duration, hold, std::move(onComplete));
}

void ScreenFaderUtil::FadeIn(Color from, float duration, bool hold, Action onComplete) {
    Fade(from, from.WithAlpha(0), duration, hold, std::move(onComplete));
}

void ScreenFaderUtil::Fade(Color from, Color to, float duration, bool hold, Action onComplete) {
    // A completion may itself start a fade, and so leave another.
    while (const Action pending = std::exchange(lastOnComplete, {})) {
        pending();
        screenFaderLog.Warn(
            "Starting a fade but lastOnComplete is not null! Calling lastOnComplete early since you were "
            "relying on it! {0} {1}",
            Name(), engine::SimpleNameOf(pending.target_type()));
    }
    StopAllTasks();
    lastOnComplete = std::move(onComplete);
    StartTask(RunFade(duration > 0 ? from : to, to, duration, hold));
}

engine::Task ScreenFaderUtil::RunFade(Color from, Color to, float duration, bool hold) {
    isFading = true;
    currentColor = from;
    for (float t = 0; t < 1;) {
        co_await engine::EndOfFrame();
        t = duration > 0 ? t + engine::Time::Delta() / duration : 1;
        currentColor = engine::Lerp(from, to, t);
    }
    co_await engine::EndOfFrame();
    co_await engine::NextFrame();
    isFading = hold;
    if (const Action onComplete = std::exchange(lastOnComplete, {})) onComplete();
}

}  // namespace game
