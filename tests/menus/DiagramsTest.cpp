/*
 * Checks the control diagrams against the device they describe: the row of icons, the poster on
 * the wall and the localized terms. The first two tests build an object from its template, set the
 * platform or the control type, and read names, positions, words or textures back from it. The
 * last one builds nothing and looks terms up by their names. Platform, localization and input are
 * reached through shared instances, so each test sets up the ones it needs before it makes or
 * looks up anything.
 */
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "engine/text/Text.h"
#include "flow/visuals/MaterialOverride.h"
#include "input/QvInputManager.h"
#include "menus/diagrams/ControlsIcons.h"
#include "menus/diagrams/ControlsPoster.h"
#include "platform/AndroidPlatformUtil.h"
#include "platform/localization/Localization.h"
#include "platform/localization/LocalizationManager.h"
#include "support/GameTest.h"

using namespace game;
using namespace testing;

namespace {

using Diagrams = GameTest;

TEST_F(Diagrams, IconsStandInARowForWhatThePlatformSupports) {
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    AbstractPlatformUtil::SetInstance(std::make_unique<AndroidPlatformUtil>());
    // The icons stand half a unit apart with the row centred on zero: two give -0.25 and 0.25,
    // three give -0.5, 0 and 0.5, and a single one stands at 0. NotApplicable gives an empty row,
    // not some default icon.
    for (const auto& [subtype, expected] : {std::pair{OculusGo, "Remote -0.25, Gamepad 0.25, "},
                                            {GearVR, "Gaze -0.5, Remote 0, Gamepad 0.5, "},
                                            {OculusQuest2, "Hand 0, "},
                                            {NotApplicable, ""}}) {
        // The subtype has to be set before Initialize, and each case gets a row of its own so that
        // icons of the case before are not counted.
        AbstractPlatformUtil::Instance().PlatformSubtype = subtype;
        engine::GameObject& row = Make(R"({ "use": "diagrams/ControlsIcons" })");
        row.GetComponent<ControlsIcons>()->Initialize();
        std::string icons;
        for (const auto* icon : row.Children()) icons += fmt::format("{} {}, ", icon->Name, icon->LocalPosition().x);
        EXPECT_EQ(icons, expected);
    }
}

TEST_F(Diagrams, ThePosterFollowsTheDeviceInThePlayersHands) {
    LocalizationManager::Create();
    QvInputManager::Create().SetControlType(ControlType::Mouse);
    const engine::GameObject& wall = Make(R"({ "use": "diagrams/PosterParent" })");
    const auto words = [&] {
        std::string all;
        // The bar after each text keeps a match from running over from one text into the next.
        for (const auto* text : wall.GetComponentsInChildren<engine::Text>()) all += text->Content + "|";
        return all;
    };
    const auto& pictures = *wall.GetComponentInChildren<MaterialOverride>()->GetComponent<engine::Renderer>();
    EXPECT_THAT(words(), AllOf(HasSubstr("edge"), Not(HasSubstr("manual"))));
    EXPECT_EQ(pictures.SharedMaterial()->Texture, engine::Texture::Get("diagrams/mouse-poster.png"));

    // The wall is not built again, so the poster has to take up the change of control type by
    // itself.
    QvInputManager::Instance->SetControlType(ControlType::Gamepad);
    EXPECT_THAT(words(), AllOf(HasSubstr("Left stick"), Not(HasSubstr("edge"))));
    EXPECT_EQ(pictures.SharedMaterial()->Texture, engine::Texture::Get("diagrams/gamepad-poster.png"));

    ControlsPoster& poster = *wall.GetComponentInChildren<ControlsPoster>();
    // The manual's text shows if the poster is on the wall and isVR equals inVR: the first row
    // fails because they differ, the last because it is not on the wall.
    for (const auto& [onWall, isVR, inVR, isShown] : {std::tuple{true, true, false, false},
                                                      {true, false, false, true},
                                                      {true, true, true, true},
                                                      {false, false, true, false}}) {
        poster.Setup(onWall, isVR, inVR);
        EXPECT_EQ(poster.ManualText->IsActiveSelf(), isShown);
        EXPECT_FALSE(poster.ManualTextNoURL->IsActiveSelf());
    }
}

// These terms are put together at run time, where the check of the content cannot see them.
TEST_F(Diagrams, EveryDeviceHasAllItsWords) {
    LocalizationManager::Create();
    for (const std::string device : {"Mouse", "Gamepad", "Touch", "Gaze", "ThreeDOF", "Motion"}) {
        // The key is joined from both parts, so "choose" and "Mouse" give "Controls/chooseMouse".
        for (const std::string control : {"choose", "select", "stepBack", "turn", "dossier", "more"})
            EXPECT_TRUE(Localization::TermExists("Controls/" + control + device)) << control << device;
        if (device == "Motion") continue;  // hands have lessons of their own
        for (const std::string step : {"SelectBomb", "CutWire", "SelectNewBombA", "SelectNewBombB", "PressButton",
                                       "PressButtonDeselectWires", "Rotate", "DeselectAndFinish"})
            EXPECT_TRUE(Localization::TermExists("ControlsTutorial/" + step + device)) << step << device;
    }
}

}  // namespace
