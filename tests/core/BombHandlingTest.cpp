#include "core/CoreTest.h"
#include "core/ModuleTouchUI.h"
#include "core/generation/BombFace.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableTarget.h"
#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "input/QvInputManager.h"
#include "platform/DesktopPlatformUtil.h"

namespace game {
namespace {

using engine::Vec3;

constexpr Vec3 EYE{0, 0.5f, -0.7f};

struct TouchScreen : DesktopPlatformUtil {
    bool IsControlTypeSupported(ControlType) const override { return true; }
};

/// A full bomb at the origin, as the only thing in a room.
class BombHandlingTest : public CoreTest {
protected:
    void BuildInRoom(const std::string& fields = {}) {
        AddKind("A", "BombComponent", fields);
        AddPool(11, {"A"});
        Build({});
        auto& target = engine::GameObject::Create("Target");
        target.SetPosition(EYE);
        Bomb->GetComponent<FloatingHoldable>()->HoldableTarget = &target.AddComponent<HoldableTarget>();

        auto& room = engine::GameObject::Create("Room").AddComponent<Selectable>();
        room.Children = {Bomb->GetComponent<Selectable>()};
        room.Children[0]->Parent = &room;
        QvInputManager::Instance->SetRootSelectable(&room);
        QvInputManager::Instance->SelectRootDefault();
        RunFrames();
    }

    /// What a pointer finds that aims at the middle of an object.
    static Selectable* PointedAt(const engine::GameObject& object) {
        const auto hit =
            engine::Physics::Raycast({EYE, normalize(object.Position() - EYE)}, 10, 1 << layers::INTERACTIVE);
        return hit ? hit->Collider->GetComponent<SelectableArea>()->Selectable.Get() : nullptr;
    }

    void Click(const engine::GameObject& object) {
        ASSERT_EQ(PointedAt(object), object.GetComponent<Selectable>()) << object.Name;
        Manager.Select(PointedAt(object), false);
        Manager.HandleInteract();
        RunSeconds(0.6f);
    }

    void Cancel() {
        Manager.HandleCancel();
        RunSeconds(0.6f);
    }

    /// The module in the row's left corner or, where the timer is there, in its right one.
    engine::GameObject& ModuleOn(FaceEnum face, int row = 0) const {
        const auto slots = std::span(Bomb->GetFace(face).Occupants).subspan(3 * row);
        return *slots[slots[0]->Name == "A" ? 0 : 2];
    }

    SelectableManager& Manager = *QvInputManager::Instance->SelectableManager;
};

TEST_F(BombHandlingTest, AModuleOfEitherFaceComesUprightInFrontOfThePlayer) {
    BuildInRoom();
    Click(Bomb->Owner());
    for (const FaceEnum face : {FaceEnum::Front, FaceEnum::Rear}) {
        if (face == FaceEnum::Rear) {
            Manager.SetControlsRotation(Bomb->Owner().Rotation() * engine::Euler(0, 0, 180));
            Manager.SetZSpin(180);
            Manager.HandleFaceSelection();
            RunSeconds(0.6f);
        }
        const engine::GameObject& module = ModuleOn(face);
        Click(module);
        EXPECT_LT(distance(module.Position(), EYE + engine::FORWARD * 0.27f), 0.001f);
        EXPECT_LT(distance(module.Up(), -engine::FORWARD), 0.001f);
        EXPECT_LT(distance(module.Forward(), engine::UP), 0.001f);
    }
    Cancel();  // out of the module
    Cancel();
    EXPECT_LT(length(Bomb->Owner().Position()), 0.001f);
}

TEST_F(BombHandlingTest, UnderTouchControlsOnlyTheFocusedModuleShowsItsOverlay) {
    AddResource("templates/Overlay.json", R"({ "components": [{ "type": "CanvasGroup" },
        { "type": "ModuleTouchUI", "Content": ".", "CanvasGroup": "." }] })");
    AbstractPlatformUtil::SetInstance(std::make_unique<TouchScreen>());
    QvInputManager::Instance->SetControlType(ControlType::Touch, true);
    BuildInRoom(R"(, "TouchUITemplate": "@Overlay")");
    const auto shown = [&] { return Bomb->GetComponentsInChildren<ModuleTouchUI>(); };
    Click(Bomb->Owner());
    EXPECT_THAT(shown(), testing::IsEmpty());

    for (const int row : {0, 1}) {
        const engine::GameObject& module = ModuleOn(FaceEnum::Front, row);
        Click(module);
        EXPECT_THAT(shown(), testing::ElementsAre(module.GetComponentInChildren<ModuleTouchUI>()));
    }
    Cancel();
    EXPECT_THAT(shown(), testing::IsEmpty());
}

}  // namespace
}  // namespace game
