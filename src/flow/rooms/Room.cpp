#include "flow/rooms/Room.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "flow/batching/StaticCombiner.h"
#include "input/QvInputManager.h"
#include "input/hands/MotionControls.h"
#include "menus/dossier/MainMenu.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

/// By how much a stick would lead the wrong way from what is in the grid to a thing at that place, if it had that cell.
float MisleadingBy(const Selectable& grid, engine::Vec3 place, int cell) {
    const int columns = grid.ChildRowLength;
    float sum = 0;
    for (int other = 0; other < std::ssize(grid.Children); ++other) {
        if (!grid.Children[other]) continue;
        const engine::Vec3 way = place - grid.Children[other]->Owner().Position();
        const int right = cell % columns - other % columns, ahead = other / columns - cell / columns;
        sum += std::max(0.0f, -way.x * right) + std::max(0.0f, -way.z * ahead);
    }
    return sum;
}

}  // namespace

ENGINE_REGISTER(Room);

engine::GameObject& Room::CreateHidden(const engine::GameObject& roomTemplate, engine::GameObject& state) {
    engine::GameObject& room = engine::Instantiate(roomTemplate, &state);
    room.SetActive(false);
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

int Room::GetFreeCell(const engine::GameObject& thing, const HoldableSpawnPoint& spawnPoint) {
    Selectable& grid = NeedComponent<Selectable>();
    const int wanted = spawnPoint.SelectableIndexX + spawnPoint.SelectableIndexY * grid.ChildRowLength;
    if (wanted < std::ssize(grid.Children) && !grid.Children[wanted]) return wanted;
    if (grid.GetNextEmptyChildIndex() < 0) grid.Children.resize(grid.Children.size() + grid.ChildRowLength);

    std::vector<int> free;
    const int count = std::ssize(grid.Children);
    for (int step = 1; step <= count; ++step)
        if (const int cell = (wanted + step) % count; !grid.Children[cell]) free.push_back(cell);
    return *std::ranges::min_element(free, {}, [&](int cell) { return MisleadingBy(grid, thing.Position(), cell); });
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
