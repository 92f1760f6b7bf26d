#include <glm/gtx/closest_point.hpp>

#include "ControlsTest.h"
#include "engine/Application.h"
#include "engine/data/Xml.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Mesh.h"
#include "engine/ui/Pointer.h"
#include "flow/rooms/Room.h"
#include "input/pointer/MouseControls.h"
#include "input/pointer/TouchControls.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/MissionTableOfContentsPage.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuPage.h"
#include "modules/parts/AbstractWire.h"
#include "progress/PlayerSettingsManager.h"

using namespace game;
using engine::Input;
using engine::Vec2;
using engine::Vec3;
using enum engine::MouseButton;

namespace {

constexpr Vec2 BESIDE_BOMB{1100, 600};

/// What must hold under each of the controls of a flat screen.
class Feel : public ControlsTest, public testing::WithParamInterface<ControlType> {
protected:
    Feel() {
        if (GetParam() == ControlType::Touch) UsePhone();
    }

    static engine::MouseButton TurningButton() { return GetParam() == ControlType::Mouse ? Right : Left; }

    void TakeControls() {
        if (GetParam() == ControlType::Gamepad) Tap(pad = Plug(), engine::PadControl::Action1);
    }
    /// Ends with the frame that reads the press.
    void Press(Selectable* node) const {
        if (!pad) return Hold(PixelOf(node));
        Selection().Select(node, false);
        pad->FeedButton(engine::PadControl::Action1, true);
        RunFrames();
    }
    void Lift() const {
        if (!pad) return Release();
        pad->FeedButton(engine::PadControl::Action1, false);
        RunFrames();
    }
    void Choose(Selectable* node) const {
        Press(node);
        Lift();
        Settle();
    }

    /// Gives the bomb a short, quick turn at that frame rate, and answers its yaw at every sixth of a second.
    std::vector<float> Flick(int framesASecond) const {
        const int sixth = framesASecond / 6;
        if (!pad) {
            Hold(BESIDE_BOMB, TurningButton());
            Input::FeedPointer(BESIDE_BOMB - Vec2(40, 0));
            RunFrames();
            Settle();
        }
        const float start = Pose().Yaw;
        std::vector<float> yaws;
        for (int frame = 1; frame <= 2 * framesASecond; ++frame) {
            if (pad) pad->FeedRightStick({frame <= sixth ? -1 : 0, 0});
            if (!pad && frame == 1) Input::FeedPointer(BESIDE_BOMB - Vec2(240, 0));
            if (!pad && frame == 2 * sixth) Input::FeedButton(TurningButton(), false);
            engine::Application::RunFrame(1.0f / framesASecond);
            if (frame % sixth == 0) yaws.push_back(engine::DeltaAngle(start, Pose().Yaw));
        }
        return yaws;
    }

    /// Begins to turn the bomb as far as it goes, while the other hand may hold a part.
    void Turn(float side) const {
        if (pad) return pad->FeedRightStick({side, 0});
        if (GetParam() == ControlType::Touch) {
            TouchControls& touch = *TouchControls::Find();
            return side < 0 ? touch.HandleRotateLeftPressed() : touch.HandleRotateRightPressed();
        }
        Hold(BESIDE_BOMB, Right);
        Input::FeedPointer(BESIDE_BOMB + Vec2(side * 900, 0));
    }

private:
    engine::SharedDevice pad;
};

INSTANTIATE_TEST_SUITE_P(, Feel, testing::Values(ControlType::Mouse, ControlType::Touch, ControlType::Gamepad),
                         [](const auto& info) { return std::string(engine::NameOf(info.param)); });

TEST_P(Feel, TheFrameThatReadsAPressShowsIt) {
    Begin();
    TakeControls();
    for (Selectable* node : {BombNode(), Keypad.Get(), Key(0)}) {
        const auto placeInView = [node] {
            return engine::Camera::Main()->WorldToScreenPoint(node->Owner().TransformPoint(Vec3(0.1f)));
        };
        const Vec3 before = placeInView();
        Press(node);
        if (GetParam() == ControlType::Touch) {
            EXPECT_TRUE(node->Highlight->IsOn()) << node->Name();
            Lift();
        }
        EXPECT_GT(glm::distance(Vec2(placeInView()), Vec2(before)), 0.2f) << node->Name();
        Lift();
        Settle();
    }
}

TEST_P(Feel, ATurnIsTheSameAtThirtyAndAHundredAndFortyFourFramesASecond) {
    Begin();
    TakeControls();
    Choose(BombNode());
    const std::vector<float> slow = Flick(30);
    QvInputManager::Instance->HandleCancel();
    Settle();
    Choose(BombNode());
    const std::vector<float> fast = Flick(144);

    EXPECT_THAT(slow, testing::Pointwise(testing::FloatNear(1), fast));
    EXPECT_GT(fast.back(), 60);
    EXPECT_NEAR(fast[5], fast.back(), 0.1f) << "it has settled within a second";
    if (GetParam() != ControlType::Gamepad) {
        EXPECT_LT(fast[0], fast[1] - 3) << "it trails the pointer";
    }
}

TEST_P(Feel, NoFrameIsSlowEnoughToTurnAHeldPartOutOfSight) {
    Begin();
    TakeControls();
    Choose(BombNode());
    Choose(Button);
    Press(Cap);
    const float farthest = GetParam() == ControlType::Touch ? 0 : 70;  // a finger turns only the whole bomb
    for (const float side : {1.0f, -1.0f, 1.0f}) {
        Turn(side);
        for (int frame = 0; frame < 40; ++frame) {
            engine::Application::RunFrame(0.1f);
            ASSERT_TRUE(IsCapDown()) << side << " frame " << frame;
        }
        EXPECT_NEAR(engine::DeltaAngle(0, Pose().Yaw), -side * farthest, 0.1f);
    }
}

class PointerFeel : public Feel {
protected:
    using Outline = std::vector<std::pair<Vec2, Vec2>>;

    /// The edges of the wire's triangles on the screen.
    static Outline OutlineOf(const AbstractWire& wire) {
        Outline edges;
        for (const auto* model : wire.GetComponentsInChildren<engine::MeshRenderer>()) {
            if (!model->Name().starts_with("Whole") && !model->Name().starts_with("Wire")) continue;
            const auto pixel = [model](std::uint32_t vertex) {
                const Vec3 corner = model->Owner().TransformPoint(model->Mesh->Vertices()[vertex].Position);
                return Vec2(engine::Camera::Main()->WorldToScreenPoint(corner));
            };
            const engine::Mesh::Indices& sheath = model->Mesh->Submeshes().front();
            for (std::size_t i = 0; i < sheath.size(); ++i)
                edges.emplace_back(pixel(sheath[i]), pixel(sheath[i % 3 == 2 ? i - 2 : i + 1]));
        }
        return edges;
    }

    static float Distance(Vec2 pixel, const Outline& outline) {
        float least = 1e6f;
        for (const auto& [from, to] : outline)
            if (from != to) least = std::min(least, glm::distance(pixel, glm::closestPointOnLine(pixel, from, to)));
        return least;
    }

    /// The wire that a press there would cut.
    static const AbstractWire* WireAt(Vec2 pixel, const std::vector<AbstractWire*>& wires) {
        if (GetParam() == ControlType::Touch) {
            const engine::GameObject* under = engine::Pointer::ObjectAt(pixel);
            for (const AbstractWire* wire : wires)
                if (under && under->IsInside(wire->TouchButton()->Owner())) return wire;
            return nullptr;
        }
        Input::FeedPointer(pixel);
        RunFrames();
        const Selectable* node = engine::World::FindComponent<MouseControls>()->CurrentSelectable();
        return node ? node->GetComponent<AbstractWire>() : nullptr;
    }

    static const MainMenu& Dossier() { return *Scene().CurrentRoom()->MainMenu; }
    static Selectable* DossierLine(const char* name) {
        return Dossier().CurrentPage()->Owner().Find(name)->GetComponent<Selectable>();
    }
    static void PutBack() {
        while (IsHeld()) Selection().HandleCancel();
        Settle();
    }
};

INSTANTIATE_TEST_SUITE_P(, PointerFeel, testing::Values(ControlType::Mouse, ControlType::Touch),
                         [](const auto& info) { return std::string(engine::NameOf(info.param)); });

TEST_P(PointerFeel, AMissByAFewPixelsNeverCutsAWireThatIsFurtherAway) {
    using enum ComponentTypeEnum;
    constexpr float MISS = 5;
    Mission.GeneratorSetting.FrontFaceOnly = true;
    StartRound({Wires, Venn, WireSequence}, GTEST_FLAG_GET(random_seed) + 1);
    Choose(BombNode());
    for (const ComponentTypeEnum kind : {Wires, Venn, WireSequence}) {
        Choose(Module(kind).GetComponent<Selectable>());
        const std::vector<AbstractWire*> wires = Module(kind).GetComponentsInChildren<AbstractWire>();
        std::map<const AbstractWire*, Outline> outlines;
        for (const AbstractWire* wire : wires) outlines[wire] = OutlineOf(*wire);

        int hits = 0;
        std::vector<std::string> wrong;
        engine::Random dice(1);
        for (int aim = 0; aim < 600; ++aim) {
            const AbstractWire* meant = wires[aim % wires.size()];
            const Vec2 onWire = outlines[meant].at(dice.Index(outlines[meant].size())).first;
            const float way = dice.Range(0.0f, 6.3f);
            const Vec2 pixel = onWire + MISS * Vec2(std::cos(way), std::sin(way));
            const AbstractWire* cut = WireAt(pixel, wires);
            hits += cut == meant;
            if (cut && cut != meant && Distance(pixel, outlines[cut]) > Distance(pixel, outlines[meant]) + 2)
                wrong.push_back(
                    fmt::format("{} for {} at {:.0f}, {:.0f}", cut->Name(), meant->Name(), pixel.x, pixel.y));
        }
        EXPECT_THAT(wrong, testing::IsEmpty()) << engine::NameOf(kind);
        EXPECT_GT(hits, 100) << engine::NameOf(kind);
        QvInputManager::Instance->HandleCancel();
        Settle();
    }
}

TEST_P(PointerFeel, AClickRoundAPartNeitherLeavesItsModuleNorPutsTheBombDown) {
    Begin();
    Choose(BombNode());
    const auto clickRound = [](const Selectable& node) {
        const Selectable* parent = Parent();
        const engine::Bounds box = node.Highlight->HitBounds();
        for (const Vec3 way : {Vec3(1, 0, 0), Vec3(-1, 0, 0), Vec3(0, 0, 1), Vec3(0, 0, -1)}) {
            const Vec3 edge = node.Highlight->Owner().TransformPoint(box.Center + (way + engine::UP) * box.Size / 2.0f);
            const Vec2 onEdge = engine::Camera::Main()->WorldToScreenPoint(edge);
            Click(onEdge + 6.0f * glm::normalize(onEdge - PixelOf(&node)));
            EXPECT_EQ(Parent(), parent) << node.Name();
        }
    };
    clickRound(*BombNode());
    Choose(Button);
    clickRound(*Cap);
}

TEST_P(PointerFeel, ADoubleClickOnTheBombGoesOnIntoAModule) {
    Mission.GeneratorSetting.FrontFaceOnly = true;
    StartRound(std::vector(5, ComponentTypeEnum::BigButton));
    const Vec2 pixel(490, 260);  // on the bomb, and on a module when it is held
    Hold(pixel);
    Release();
    RunSeconds(0.1f);
    Click(pixel);
    EXPECT_TRUE(Parent()->FocusOnInteraction);
}

TEST_P(PointerFeel, ADoubleClickOnAModulePressesNothingOnIt) {
    Mission.GeneratorSetting.FrontFaceOnly = true;
    StartRound(std::vector(5, ComponentTypeEnum::BigButton));
    Choose(BombNode());
    const Vec2 pixel(640, 390);  // on a module, and on its cap when that has come to the front
    for (const auto& [gap, isPress] : {std::pair(0.1f, false), std::pair(0.3f, false), std::pair(0.5f, true)}) {
        Hold(pixel);
        Release();
        RunSeconds(gap);
        Hold(pixel);
        ASSERT_TRUE(Parent()->FocusOnInteraction);
        EXPECT_EQ(Parent()->GetDefaultChild()->IsInteracting(), isPress) << gap;
        Release();
        Selection().HandleCancel();
        Settle();
    }
}

TEST_P(PointerFeel, ADoubleClickOnTheNextModuleGoesNoFurther) {
    Mission.GeneratorSetting.FrontFaceOnly = true;
    StartRound(std::vector(5, ComponentTypeEnum::BigButton));
    Choose(BombNode());
    Click({440, 390});
    const Vec2 pixel(950, 390);  // on the next module, and on the one after that when it has come to the front
    Hold(pixel);
    Release();
    const Selectable* next = Parent();
    RunSeconds(0.1f);
    Click(pixel);
    EXPECT_EQ(Parent(), next);
}

TEST_P(PointerFeel, WhoeverKeepsClickingReachesTheNextKeyHoweverSlowly) {
    Mission.GeneratorSetting.FrontFaceOnly = true;
    StartRound({ComponentTypeEnum::Password});
    Selectable* password = Module(ComponentTypeEnum::Password).GetComponent<Selectable>();
    for (Selectable* node : {BombNode(), password}) Choose(node);
    const Vec2 from = PixelOf(password->Children.at(0)), to = PixelOf(password->Children.at(1));
    for (float way = 0; way < glm::distance(from, to); way += 4) {
        Hold(from + way * glm::normalize(to - from));
        Release();
        RunSeconds(0.1f);
    }
    EXPECT_EQ(Selection().GetCurrentSelectable(), password->Children.at(1));
}

TEST_P(PointerFeel, ADoubleClickWorksNothingOnThePageThatItCalls) {
    using enum MenuPageEnum;
    ReachSetup();
    const std::string settings = engine::ToXmlText(PlayerSettingsManager::Instance().PlayerSettings());
    for (const float gap : {0.1f, 0.3f}) {
        Choose(Dossier().Selectable);
        // Where each of these lies, there is something else on the page that comes.
        for (const auto& [line, page] :
             {std::pair("Options", OptionsMenu), std::pair("Accessibility", AccessibilityMenu),
              std::pair("Back", OptionsMenu)}) {
            ClickTwice(PixelOf(DossierLine(line)), gap);
            ASSERT_EQ(Dossier().CurrentPage(), Dossier().Page(page)) << line << " after " << gap;
        }
        PutBack();
    }
    EXPECT_EQ(engine::ToXmlText(PlayerSettingsManager::Instance().PlayerSettings()), settings);
}

TEST_P(PointerFeel, StepsAndLeavesFollowEveryClick) {
    ReachSetup();
    Choose(Dossier().Selectable);
    for (const char* line : {"Options", "Sound"}) Choose(DossierLine(line));
    ClickTwice(PixelOf(DossierLine("Music/Minus")), 0.05f);
    EXPECT_EQ(PlayerSettingsManager::Instance().PlayerSettings().MusicVolume, 80);
    PutBack();

    const BombBinder& binder = *engine::World::FindComponent<BombBinder>();
    MissionTableOfContentsPageManager& contents = *binder.MissionTableOfContentsPageManager;
    contents.ShowPage(0, 1, /*playSound=*/false);
    Choose(binder.Selectable);
    ClickTwice(PixelOf(contents.CurrentToCPage()->NextButton->GetComponent<Selectable>()), 0.05f);
    EXPECT_EQ(contents.GetCurrentPage(), 3);
}

TEST_P(PointerFeel, ADragAcrossWiresCutsNone) {
    Mission.GeneratorSetting.FrontFaceOnly = true;
    StartRound({ComponentTypeEnum::Wires});
    Choose(BombNode());
    Choose(Module(ComponentTypeEnum::Wires).GetComponent<Selectable>());
    const auto wires = Module(ComponentTypeEnum::Wires).GetComponentsInChildren<AbstractWire>();
    const auto middleOf = [](const AbstractWire* wire) {
        return Vec2(engine::Camera::Main()->WorldToScreenPoint(wire->TouchUIAnchor->Position()));
    };
    Drag(middleOf(wires.front()), middleOf(wires.front()) + Vec2(100, 0), TurningButton());
    Drag(middleOf(wires.front()), middleOf(wires.back()), TurningButton());
    Drag(BESIDE_BOMB, middleOf(wires.front()), Left);
    EXPECT_EQ(std::ranges::count(wires, true, &AbstractWire::Snipped), 0);
}

TEST_P(PointerFeel, TheBombComesUpStraightHoweverItWasPutDown) {
    Begin();
    Choose(BombNode());
    Hold({640, 100}, TurningButton());
    for (const Vec2 pixel : {Vec2(640, 150), Vec2(640, 600)}) {
        Input::FeedPointer(pixel);
        Settle();
    }
    Input::FeedPointer({800, 600});
    Release(TurningButton());
    Selection().HandleCancel();
    Settle();
    Choose(BombNode());
    EXPECT_NEAR(engine::DeltaAngle(0, Pose().Yaw), 0, 0.1f);
}

}  // namespace
