#include "manual/viewer/ManualPageThumbnail.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/time/Tween.h"
#include "manual/viewer/InteractiveManualGridView.h"

namespace game {
namespace {

constexpr float THUMBNAIL_ASPECT = 0.77272725f;
constexpr engine::Vec3 SELECTED_LIFT{0, 0, -0.01f};

}  // namespace

ENGINE_REGISTER(ManualPageThumbnail);

void ManualPageThumbnail::OnCreated() {
    originalScale = Owner().LocalScale().y;
    UpdateScale(originalScale);
}

void ManualPageThumbnail::SetGridViewParent(InteractiveManualGridView& gridView) {
    gridViewParent = &gridView;
    Selectable& node = NeedComponent<Selectable>();
    node.Parent = &gridView.NeedComponent<Selectable>();
    node.OnInteract.Add(this, [this] { return gridViewParent->SwitchToLargeManualPageView(); });
    node.OnSelect.Add(this, &ManualPageThumbnail::OnSelect);
    node.OnDeselect.Add(this, [this](Selectable*) { OnDeselect(); });
}

void ManualPageThumbnail::SetLocalPosition(engine::Vec3 position) {
    originalLocalPosition = position;
    Owner().SetLocalPosition(Frame->IsActiveSelf() ? position + SELECTED_LIFT : position);
}

void ManualPageThumbnail::OnSelect() {
    gridViewParent->SetCurrentSelection(Index);
    gridViewParent->SetCurrentRow(RowIndex);
    engine::Tween::CancelAll(Owner());
    engine::Tween::Value(*this, currentScale, ScaleWhenSelected, SelectionScaleTimeIn, [this](float value) {
        UpdateScale(value);
    }).Eased(engine::Ease::InCubic);
    Frame->SetActive(true);
    SetLocalPosition(originalLocalPosition);
}

void ManualPageThumbnail::OnDeselect() {
    engine::Tween::CancelAll(Owner());
    engine::Tween::Value(*this, currentScale, originalScale, SelectionScaleTimeOut,
                         [this](float value) { UpdateScale(value); });
    Frame->SetActive(false);
    Reset();
}

void ManualPageThumbnail::UpdateScale(float value) {
    currentScale = value;
    Owner().SetLocalScale({value * THUMBNAIL_ASPECT, value, value});
}

}  // namespace game
