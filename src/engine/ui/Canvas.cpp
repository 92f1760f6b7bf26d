#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/data/TypeOf.h"
#include "engine/headset/Headset.h"
#include "engine/render/Screen.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

std::vector<const Canvas*> enabledCanvases;

UiElement Place(GameObject& child, const Rect& place, const UiElement& parent) {
    const RectTransform* rect = child.GetComponent<RectTransform>();
    const Vec2 pivot = place.Size * (rect ? rect->Pivot : Vec2(0.5f));
    const Vec2 right = child.LocalRotation() * RIGHT * child.LocalScale().x;
    const Vec2 up = child.LocalRotation() * UP * child.LocalScale().y;
    const Vec2 corner = place.Position + pivot - right * pivot.x - up * pivot.y;
    const glm::mat3 toParent(Vec3(right, 0), Vec3(up, 0), Vec3(corner, 1));
    return {&child, place.Size, parent.ToScreen * toParent, parent.Alpha, parent.BlocksPointer};
}

void Collect(UiElement element, std::vector<UiElement>& elements) {
    if (const auto* group = element.Object->GetComponent<CanvasGroup>(); group && group->IsEnabled()) {
        element.Alpha *= Clamp01(group->Alpha);
        element.BlocksPointer &= group->BlocksPointer;
    }
    elements.push_back(element);

    const LayoutGroup* layout = LayoutGroup::On(*element.Object);
    const std::vector<Rect> arranged = layout ? layout->Arrange(element.Size) : std::vector<Rect>();
    auto nextArranged = arranged.begin();
    for (GameObject* child : element.Object->Children()) {
        if (!child->IsActiveSelf()) continue;
        Rect place{Vec2(0), element.Size};
        if (layout && LayoutGroup::TakesPart(*child))
            place = *nextArranged++;
        else if (const RectTransform* rect = child->GetComponent<RectTransform>())
            place = LayoutGroup::FittedPlace(*rect, element.Size);
        if (!child->GetComponent<Canvas>()) Collect(Place(*child, place, element), elements);
    }
}

}  // namespace

ENGINE_REGISTER_FOR_CODE(Canvas);
ENGINE_REGISTER_FOR_ALL(CanvasGroup);

void Canvas::OnEnabled() {
    if (enabledCanvases.empty()) Overlay::OnDraw.Add(&enabledCanvases, DrawAll);
    enabledCanvases.push_back(this);
}

void Canvas::OnDisabled() {
    std::erase(enabledCanvases, this);
    if (enabledCanvases.empty()) Overlay::OnDraw.Remove(&enabledCanvases);
}

void Canvas::DrawAll(Overlay& overlay) {
    std::ranges::stable_sort(enabledCanvases, {}, &Canvas::SortOrder);
    for (const Canvas* canvas : enabledCanvases) {
        if (Headset::Current() && canvas->InHeadset != overlay.LiesOn()) continue;
        for (const UiElement& element : canvas->Elements())
            if (element.Alpha > 0 && element.PixelsPerUnit() > 0)
                for (Graphic* graphic : EnabledComponents<Graphic>(*element.Object)) graphic->Draw(element, overlay);
    }
}

std::vector<UiElement> Canvas::AllElements() {
    std::ranges::stable_sort(enabledCanvases, {}, &Canvas::SortOrder);
    std::vector<UiElement> all;
    for (const Canvas* canvas : enabledCanvases) std::ranges::copy(canvas->Elements(), std::back_inserter(all));
    return all;
}

std::optional<UiElement> Canvas::ElementOf(const GameObject& object) {
    const Canvas* canvas = object.GetComponentInParent<Canvas>();
    if (!canvas || !object.IsActiveInHierarchy()) return std::nullopt;
    for (const UiElement& element : canvas->Elements())
        if (element.Object == &object) return element;
    return std::nullopt;
}

std::vector<UiElement> Canvas::Elements() const {
    glm::mat3 toScreen(PixelsPerUnit());
    toScreen[2][2] = 1;
    std::vector<UiElement> elements;
    Collect({&Owner(), Size(), toScreen}, elements);
    return elements;
}

float Canvas::PixelsPerUnit() const {
    if (ReferenceSize == Vec2(0)) return 1;
    const Vec2 scales = Vec2(Screen::Size()) / ReferenceSize;
    return std::min(scales.x, scales.y);
}

Vec2 Canvas::Size() const {
    return Vec2(Screen::Size()) / PixelsPerUnit();
}

}  // namespace engine
