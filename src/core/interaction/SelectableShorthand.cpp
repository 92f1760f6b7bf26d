// The key "selectable" of templates: see docs/interaction.md.

#include <nlohmann/json.hpp>

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"

namespace game {
namespace {

constexpr float USUAL_OUTLINE_WIDTH = 0.002f;

/// The highlight stands on a child of its own, so that the highlights of the object's parts do not follow it.
Highlightable& AddHighlight(engine::GameObject& object) {
    engine::GameObject& child = engine::GameObject::Create("Highlight", &object);
    child.Layer = object.Layer;
    auto& highlight = child.AddComponent<Highlightable>();
    highlight.Shape = &object;
    highlight.Style = Highlightable::StyleEnum::Rim;
    highlight.OutlineAmount = USUAL_OUTLINE_WIDTH;
    return highlight;
}

void MakeSelectable(engine::GameObject& object, const engine::Json& value) {
    if (value != true && !value.is_object()) throw engine::ContentError("expected true, or fields of a Highlightable");
    auto& selectable = object.GetOrAddComponent<Selectable>();
    if (!selectable.Highlight) selectable.Highlight = &AddHighlight(object);
    if (!value.is_object()) return;

    const auto resolve = [&object](const std::string& path, const engine::Type& type, void* handle) {
        engine::Templates::Resolve(&object, &object, path, type, handle);
    };
    engine::ReadJson(value, engine::TypeOf<Highlightable>(), selectable.Highlight.Get(), {.Resolve = resolve});
}

const bool IS_REGISTERED = engine::Templates::RegisterShorthand("selectable", MakeSelectable, /*isGamesOwn=*/true);

}  // namespace
}  // namespace game
