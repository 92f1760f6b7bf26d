#include "flow/rooms/Room.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "flow/batching/StaticCombiner.h"
#include "input/QvInputManager.h"
#include "input/hands/MotionControls.h"
#include "menus/dossier/MainMenu.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(Room);

Room& Room::CreateHidden(const engine::GameObject& roomTemplate, engine::GameObject& state) {
    const Room* original = roomTemplate.GetComponent<Room>();
    if (!original) throw std::logic_error(roomTemplate.Name + " is no room");
    Room& room = engine::Instantiate(*original, &state);
    room.Owner().SetActive(false);
    return room;
}

void Room::CombineStaticBatches() {
    for (const auto& root : StaticBatchRootObjects) StaticCombiner::CombineStatic(*root);
}

void Room::SetInitialState() {
    if (QvInputManager::IsMotionControlMode()) SetupMotionControlState();
}

void Room::OnStep() {
    const QvInputManager* input = QvInputManager::Instance;
    if (!MainMenu || !AbstractPlatformUtil::Instance().AllowMenuHotkey()) return;
    if (input && input->RootSelectable() && input->MenuHotkeyDown()) ShowMenu();
}

void Room::ShowMenu() {
    // Hands have no selection that could climb out of the dossier again, and entering it switches off its area.
    if (MainMenu && QvInputManager::IsMotionControlMode())
        return QvInputManager::Instance->MotionControls->ForceGrab(MainMenu->Owner(), /*allowRelease=*/true);

    SelectableManager& selection = *QvInputManager::Instance->SelectableManager;
    if (!MainMenu || selection.GetCurrentFloatingHoldable() == MainMenu->FloatingHoldable)
        return QvInputManager::Instance->HandleCancel();
    selection.Select(MainMenu->Selectable, /*playSound=*/false);
    selection.HandleInteract();
}

void Room::ResetRoom() {
    for (FloatingHoldable* holdable : engine::World::FindComponents<FloatingHoldable>()) holdable->Reset();
    OnRoomReset();
}

void Room::SetupMotionControlState() {
    constexpr const char* NAME = "MotionControlColliders";
    if (!MotionControlStaticCollidersTemplate || Owner().Find(NAME)) return;  // a room may be entered again
    engine::Instantiate(*MotionControlStaticCollidersTemplate, engine::Vec3(0), engine::NO_ROTATION, &Owner()).Name =
        NAME;
}

void Room::UpdateQualityLevel() {
    AbstractPlatformUtil::Instance().RestoreQualityLevel();
}

}  // namespace game
