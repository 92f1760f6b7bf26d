#pragma once

#include "devtools/fixtures/PlayerTestFixture.h"
#include "progress/missions/ComponentTypeEnum.h"
#include "rules/Direction.h"

namespace game {

class Bomb;

/// How a picture differs from the player's view: it is wider than a screen, and is seen by daylight.
struct Framing {
    float Closer;    ///< metres
    float Brighter;  ///< a factor
};

/// Poses bombs of fixed seeds, the freeplay device and the manual, and pictures them in every language.
class CaptureMarketingScreenshotsTestFixture : public PlayerTestFixture {
public:
    engine::Task GoToSetupRoom();
    engine::Task Teardown();

    engine::Task CaptureFreeplayDevice();
    engine::Task CaptureBombyMcBombfaceRightSide() { return CaptureBombyMcBombface(/*rightSide=*/true); }
    engine::Task CaptureBombyMcBombfaceLeftSide() { return CaptureBombyMcBombface(/*rightSide=*/false); }
    engine::Task CaptureBomb();
    engine::Task CaptureBomb2();
    engine::Task CaptureEmergencyLightBomb();
    engine::Task CaptureZoomedSimon();
    engine::Task CaptureZoomedMaze();
    engine::Task CaptureZoomedComplexWires();
    engine::Task CaptureInGameManual();

private:
    using SingleLangBombSetup = engine::Task (CaptureMarketingScreenshotsTestFixture::*)();

    std::vector<MethodRole> Roles() const override;
    void OnCreated() override;

    /// The bomb alone, on a clear background.
    engine::Task CaptureBombyMcBombface(bool rightSide);
    /// Each language plays the bomb by its own rules.
    engine::Task CaptureBombAllLanguages(SingleLangBombSetup bombSetup, Framing framing, std::string filePath);
    engine::Task CaptureBombSetup();
    engine::Task CaptureBomb2Setup();
    engine::Task CaptureEmergencyLightBombSetup();
    engine::Task CaptureHeldBomb(Framing framing, std::string filePath);
    engine::Task CaptureZoomed(ComponentTypeEnum kind, std::string filePath);

    engine::Task StartBomb(FreeplaySettings settings, int seed);
    engine::Task PickUpBomb();
    engine::Task SolveModules(int count);
    /// Puts it down and takes it again, so that it is held straight and no module is in focus.
    engine::Task Regrip();
    engine::Task TurnBomb(Direction direction);
    engine::Task CaptureInAllLanguages(std::string filePath);
    void DisableKeypadLoc() const;

    engine::Ptr<Bomb> bomb;

    BOOST_DESCRIBE_CLASS(CaptureMarketingScreenshotsTestFixture, (TestFixture),
                         (GoToSetupRoom, Teardown, CaptureFreeplayDevice, CaptureBombyMcBombfaceRightSide,
                          CaptureBombyMcBombfaceLeftSide, CaptureBomb, CaptureBomb2, CaptureEmergencyLightBomb,
                          CaptureZoomedSimon, CaptureZoomedMaze, CaptureZoomedComplexWires, CaptureInGameManual),
                         (), ())
};

/// Pictures the screen that asks for the manual's code, in every language. It needs a fresh save and `--verify-manual`.
class CaptureVerificationScreenshotsTestFixture : public TestFixture {
public:
    engine::Task CaptureVerificationScreen();

private:
    std::vector<MethodRole> Roles() const override { return {{"CaptureVerificationScreen", Role::Test}}; }
    void OnCreated() override;

    engine::Task CaptureStillScreen();

    BOOST_DESCRIBE_CLASS(CaptureVerificationScreenshotsTestFixture, (TestFixture), (CaptureVerificationScreen), (), ())
};

}  // namespace game
