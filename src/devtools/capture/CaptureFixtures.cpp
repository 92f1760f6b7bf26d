#include "devtools/capture/CaptureFixtures.h"

#include <boost/core/demangle.hpp>

#include "core/Bomb.h"
#include "core/interaction/FloatingHoldable.h"
#include "devtools/Cheats.h"
#include "devtools/capture/Screenshots.h"
#include "devtools/defuser/DefuseBot.h"
#include "devtools/defuser/Whereabouts.h"
#include "engine/Engine.h"
#include "engine/localization/Localize.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/light/Light.h"
#include "flow/props/EmergencyLight.h"
#include "manual/viewer/InGameManual.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/viewer/InteractiveManualLargePageView.h"
#include "manual/web/ManualHoldable.h"
#include "menus/freeplay/FreeplayDevice.h"
#include "menus/screens/VerificationDigitBacking.h"
#include "menus/screens/VerificationScreen.h"
#include "modules/keypad/KeypadComponent.h"
#include "platform/localization/Localization.h"
#include "progress/ProgressionManager.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

using engine::Ptr;
using engine::Seconds;
using engine::Task;
using Marketing = CaptureMarketingScreenshotsTestFixture;

constexpr glm::ivec2 MARKETING_SIZE{4432, 2048}, BOMBY_SIZE{3840, 2160}, VERIFICATION_SIZE{1920, 1080};
/// The only one that the template dev/BombyCamera sees.
constexpr int WATER_LAYER = 4;
/// How far one push of the stick turns the bomb depends on it: about 22 degrees.
constexpr float TIME_SCALE_OF_A_TURN = 2.4f;

constexpr Framing WHOLE_BOMB{0.06f, 1.6f}, IN_RED_LIGHT{0.07f, 2.8f}, BOMB_ALONE{0, 1.5f}, ONE_MODULE{0.005f, 1.25f};
constexpr Framing WHOLE_DEVICE{-0.05f, 1.15f}, WHOLE_SCREEN{-0.2f, 1.25f};

template <class T>
T& FindInScene() {
    T* found = engine::World::FindComponent<T>();
    if (!found) throw std::logic_error("The picture needs a " + boost::core::demangle(typeid(T).name()));
    return *found;
}

FloatingHoldable& HoldableOf(const engine::Component& thing) {
    return thing.NeedComponent<FloatingHoldable>();
}

void SetResolution(glm::ivec2 size) {
    engine::Screen::RequestSize(Screenshots::Scaled(size).x, Screenshots::Scaled(size).y);
}

void SetLayer(engine::GameObject& object, int layer) {
    object.Layer = layer;
    for (engine::GameObject* child : object.Children()) SetLayer(*child, layer);
}

/// As if the code of its manual had been entered.
Task UnlockLanguage(std::string code) {
    Localization::ChangeLanguageByLanguageCode(code, /*savePlayerSettings=*/true);
    RuleManager::Instance().Initialize();
    ProgressionManager::Instance().RecordUnlockedBombClass(RuleManager::Instance().GetManualVersion());
    co_await engine::EndOfFrame();
}

/// For as long as it lives, since the main camera outlives the round.
class Framed {
public:
    explicit Framed(Framing framing) {
        eye->SetLocalPosition({place.x, place.y, framing.Closer});
        if (light) light->Exposure *= framing.Brighter;
    }
    ~Framed() {
        if (eye) eye->SetLocalPosition(place);
        if (light) light->Exposure = exposure;
    }

private:
    const Ptr<engine::GameObject> eye = &Ptr(engine::Camera::Main())->Owner();
    const engine::Vec3 place = eye->LocalPosition();
    const Ptr<engine::AmbientLight> light = engine::World::FindComponent<engine::AmbientLight>();
    const float exposure = light ? light->Exposure : 0;
};

}  // namespace

ENGINE_REGISTER(CaptureMarketingScreenshotsTestFixture);
ENGINE_REGISTER(CaptureVerificationScreenshotsTestFixture);

std::vector<TestFixture::MethodRole> Marketing::Roles() const {
    std::vector<MethodRole> roles{
        {"GoToSetupRoom", Role::OneTimeSetup}, {"GoToSetupRoom", Role::Setup}, {"Teardown", Role::Teardown}};
    for (const char* test :
         {"CaptureFreeplayDevice", "CaptureBombyMcBombfaceRightSide", "CaptureBombyMcBombfaceLeftSide", "CaptureBomb",
          "CaptureBomb2", "CaptureEmergencyLightBomb", "CaptureZoomedSimon", "CaptureZoomedMaze",
          "CaptureZoomedComplexWires", "CaptureInGameManual"})
        roles.push_back({test, Role::Test});
    return roles;
}

void Marketing::OnCreated() {
    TestFixture::OnCreated();
    Localization::ChangeLanguageByLanguageCode("en", /*savePlayerSettings=*/true);
    SetResolution(MARKETING_SIZE);
}

Task Marketing::GoToSetupRoom() {
    Cheats::Instance().EnableCheat(Cheats::CheatEnum::UnlockAllMissions);
    Cheats::Instance().EnableCheat(Cheats::CheatEnum::AllowInGameManual);
    defuseBot->ScreenshotCapture.TransparentBackground = false;
    co_await defuseBot->GoToSetupRoomRegardlessOfSaveData();
    if (engine::World::FindComponent<FreeplayDevice>()) co_return;
    // The table was laid for an earlier fixture, without the cheats.
    SceneManager::Instance->ReturnToSetupState();
    co_await defuseBot->GoToSetupRoom();
}

Task Marketing::Teardown() {
    co_await defuseBot->GoToSetupRoom();
    defuseBot->ScreenshotCapture.TransparentBackground = true;
}

Task Marketing::CaptureFreeplayDevice() {
    co_await defuseBot->PickupHoldable(HoldableOf(FindInScene<FreeplayDevice>()));
    co_await Seconds(2);
    const Framed framed(WHOLE_DEVICE);
    co_await CaptureInAllLanguages("Screenshots/marketing/LANG/LANG_freeplaydevice.png");
}

Task Marketing::CaptureBombyMcBombface(bool rightSide) {
    defuseBot->ScreenshotCapture.TransparentBackground = true;
    co_await StartBomb({.ModuleCount = 11, .Time = 300}, rightSide ? 1884797099 : 5);
    co_await PickUpBomb();
    if (rightSide) {
        co_await defuseBot->ChangeToFace(bomb->GetFace(FaceEnum::Rear));
        co_await Regrip();
    }
    co_await defuseBot->WaitForLightsOn();
    co_await Seconds(0.9);
    SetLayer(bomb->Owner(), WATER_LAYER);
    const Framed framed(BOMB_ALONE);

    const engine::GameObject& reference =
        engine::Templates::Get(rightSide ? "dev/BombyCameraRight" : "dev/BombyCamera");
    const ScreenshotRequest request{
        .CustomFilename = fmt::format("Screenshots/marketing/Bomby McBombface/LANG/LANG_Bomby McBombface {0}.png",
                                      rightSide ? "right side" : "left side"),
        .RenderSize = BOMBY_SIZE,
        .CameraToCopy = &reference.NeedComponentInChildren<engine::Camera>(),
        .Antialiasing = false};
    co_await defuseBot->TakeScreenshot(request, /*disableHighlights=*/true, /*allLanguages=*/true);
}

Task Marketing::CaptureBomb() {
    return CaptureBombAllLanguages(&Marketing::CaptureBombSetup, WHOLE_BOMB,
                                   "Screenshots/marketing/LANG/LANG_gameplay.png");
}

Task Marketing::CaptureBombSetup() {
    co_await StartBomb({.ModuleCount = 11, .Time = 260, .HasNeedy = true}, 4);
    co_await SolveModules(3);
    co_await Regrip();
    co_await TurnBomb(Direction::Left);
    co_await Seconds(20);
}

Task Marketing::CaptureBomb2() {
    return CaptureBombAllLanguages(&Marketing::CaptureBomb2Setup, WHOLE_BOMB,
                                   "Screenshots/marketing/LANG/LANG_gameplay2.png");
}

Task Marketing::CaptureBomb2Setup() {
    co_await StartBomb({.ModuleCount = 8, .Time = 130, .IsHardCore = true}, 10);
    co_await SolveModules(1);
    co_await Regrip();
    co_await Seconds(13);
}

Task Marketing::CaptureEmergencyLightBomb() {
    return CaptureBombAllLanguages(&Marketing::CaptureEmergencyLightBombSetup, IN_RED_LIGHT,
                                   "Screenshots/marketing/LANG/LANG_gameplay-red.png");
}

Task Marketing::CaptureEmergencyLightBombSetup() {
    co_await StartBomb({.ModuleCount = 11, .Time = 60, .HasNeedy = true}, 8);
    FindInScene<EmergencyLight>().OnDutyCycle = 99999;
    co_await SolveModules(2);
    co_await Regrip();
    co_await TurnBomb(Direction::Right);
    co_await Seconds(6);
}

Task Marketing::CaptureBombAllLanguages(SingleLangBombSetup bombSetup, Framing framing, std::string filePath) {
    const std::string language = Localization::GetCurrentLanguageCode();
    const std::vector<std::string> codes = Screenshots::Languages();
    for (const std::string& code : codes) {
        co_await UnlockLanguage(code);
        Task setup = (this->*bombSetup)();
        co_await setup;
        co_await CaptureHeldBomb(framing, Screenshots::InLanguage(filePath, code));
        co_await GoToSetupRoom();
    }
    co_await UnlockLanguage(language);
}

Task Marketing::CaptureHeldBomb(Framing framing, std::string filePath) {
    const Framed framed(framing);
    const ScreenshotRequest request{filePath, MARKETING_SIZE};
    co_await defuseBot->TakeScreenshot(request, /*disableHighlights=*/true, /*allLanguages=*/false);
}

Task Marketing::CaptureZoomedSimon() {
    co_await StartBomb({.ModuleCount = 11, .Time = 300}, 380277429);
    co_await PickUpBomb();
    co_await CaptureZoomed(ComponentTypeEnum::Simon, "Screenshots/marketing/LANG/LANG_ZoomedSimon.png");
}

Task Marketing::CaptureZoomedMaze() {
    co_await StartBomb({.ModuleCount = 10, .Time = 300}, 1685370559);
    engine::Time::Scale = 1;
    co_await SolveModules(2);
    co_await CaptureZoomed(ComponentTypeEnum::Maze, "Screenshots/marketing/LANG/LANG_ZoomedMaze.png");
}

Task Marketing::CaptureZoomedComplexWires() {
    co_await StartBomb({.ModuleCount = 10, .Time = 240}, 1942602731);
    engine::Time::Scale = 1;
    co_await PickUpBomb();
    bomb->OnStrike(bomb->BombComponents.front());
    co_await SolveModules(2);
    co_await CaptureZoomed(ComponentTypeEnum::Venn, "Screenshots/marketing/LANG/LANG_ZoomedComplexWires.png");
}

Task Marketing::CaptureZoomed(ComponentTypeEnum kind, std::string filePath) {
    const auto module = std::ranges::find_if(bomb->BombComponents, [kind](const BombComponent* one) {
        return one->ComponentType == kind && !one->IsSolved;
    });
    if (module == bomb->BombComponents.end())
        throw std::logic_error(
            fmt::format("The bomb has no {} left to picture: choose another seed for it", engine::NameOf(kind)));
    co_await defuseBot->SelectComponent(**module);

    const float timeScale = std::exchange(engine::Time::Scale, 1);
    co_await defuseBot->WaitForLightsOn();
    co_await Seconds(2.3);
    const Framed framed(ONE_MODULE);
    co_await CaptureInAllLanguages(filePath);
    engine::Time::Scale = timeScale;
}

Task Marketing::CaptureInGameManual() {
    const ManualHoldable& booklet = FindInScene<ManualHoldable>();
    co_await defuseBot->PickupHoldable(HoldableOf(booklet));
    while (Whereabouts::IsFading()) co_await engine::EndOfFrame();
    co_await defuseBot->ChangeToAndSelect(booklet.ShownViewButton());
    co_await Seconds(1);
    co_await defuseBot->Select();
    for (int page = 0; page < 12; ++page) co_await defuseBot->ChangeSelectionRight();
    const InGameManual& viewer = FindInScene<InGameManual>();
    viewer.InteractiveManual->LargePageView->ToggleSideBySideView();  // one page would leave most of the picture empty
    co_await Seconds(1);

    const ScreenshotRequest request{.CustomFilename = "Screenshots/marketing/LANG/in-game-manual.png",
                                    .RenderSize = MARKETING_SIZE,
                                    .CameraToCopy = &viewer.NeedComponentInChildren<engine::Camera>()};
    co_await defuseBot->TakeScreenshot(request, /*disableHighlights=*/true, /*allLanguages=*/true);
}

Task Marketing::StartBomb(FreeplaySettings settings, int seed) {
    const MissionData mission = FromFreeplay(settings, seed);
    co_await EnterRound(mission);
    DisableKeypadLoc();
    bomb = &FindInScene<Bomb>();
}

Task Marketing::PickUpBomb() {
    return defuseBot->PickupHoldable(HoldableOf(*bomb));
}

Task Marketing::SolveModules(int count) {
    for (int solved = 0; solved < count; ++solved) co_await defuseBot->SolveSingleModule();
}

Task Marketing::Regrip() {
    co_await defuseBot->DropHoldable();
    co_await PickUpBomb();
}

Task Marketing::TurnBomb(Direction direction) {
    const float timeScale = std::exchange(engine::Time::Scale, TIME_SCALE_OF_A_TURN);
    Task push = direction == Direction::Left ? defuseBot->RotateLeft() : defuseBot->RotateRight();
    co_await push;
    engine::Time::Scale = timeScale;
}

Task Marketing::CaptureInAllLanguages(std::string filePath) {
    return defuseBot->TakeScreenshot({std::move(filePath), MARKETING_SIZE}, /*disableHighlights=*/true,
                                     /*allLanguages=*/true);
}

void Marketing::DisableKeypadLoc() const {
    for (const KeypadComponent* keypad : engine::World::FindComponents<KeypadComponent>())
        for (engine::Localize* label : keypad->GetComponentsInChildren<engine::Localize>()) label->SetEnabled(false);
}

void CaptureVerificationScreenshotsTestFixture::OnCreated() {
    TestFixture::OnCreated();
    SetResolution(VERIFICATION_SIZE);
}

Task CaptureVerificationScreenshotsTestFixture::CaptureVerificationScreen() {
    co_await defuseBot->ProgressPastTitleScreen();
    co_await defuseBot->HandleModWarningScreen(/*permitNoModWarningScreen=*/true);
    co_await defuseBot->WaitForState(SceneManager::State::Unlock);
    co_await defuseBot->HandleGameOverview();
    co_await defuseBot->WaitForScreen<VerificationScreen>();
    co_await CaptureStillScreen();
    co_await defuseBot->HandleVerificationScreen();
    co_await defuseBot->HandleGamepadTutorial();
    co_await defuseBot->WaitForState(SceneManager::State::Setup);
}

Task CaptureVerificationScreenshotsTestFixture::CaptureStillScreen() {
    const Framed framed(WHOLE_SCREEN);
    for (VerificationDigitBacking* backing : FindInScene<VerificationScreen>().DigitBackings) {
        backing->SetAnimation(VerificationDigitBacking::AnimationState::Idle);
        backing->SetOpacity(backing->MinOpacity);
    }

    defuseBot->ScreenshotCapture.ImageType = DefuseBotScreenshotCapture::ImageTypeEnum::JPEG;
    const ScreenshotRequest request{.CustomFilename = "Screenshots/codexaweb/img/lang/LANG/verification-screen.jpg",
                                    .RenderSize = VERIFICATION_SIZE,
                                    .ViewRect = {{0.2f, 0.03f}, {0.6f, 0.94f}}};
    co_await defuseBot->TakeScreenshot(request, /*disableHighlights=*/true, /*allLanguages=*/true);
}

}  // namespace game
