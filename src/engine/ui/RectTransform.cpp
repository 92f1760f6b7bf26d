#include "engine/ui/RectTransform.h"

#include "engine/data/Json.h"
#include "engine/scene/Templates.h"

namespace engine {
namespace {

/// "rect": { "anchor": [1, 0], "at": [-20, 20], "size": [80, 80] } pins the lower right corner to the parent's.
struct RectRecipe {
    Vec2 anchor{0.5f};
    std::optional<Vec2> stretchTo;  ///< the opposite anchor
    std::optional<Vec2> pivot;      ///< else midway between the anchors
    Vec2 at{0};
    Vec2 size{0};
};
BOOST_DESCRIBE_STRUCT(RectRecipe, (), (anchor, stretchTo, pivot, at, size))

const bool HAS_RECT_TRANSFORM_SHORTHAND =
    Templates::RegisterShorthand("rect", [](GameObject& object, const Json& value) {
        const auto recipe = FromJson<RectRecipe>(value);
        RectTransform& rect = object.GetOrAddComponent<RectTransform>();
        rect.AnchorMin = recipe.anchor;
        rect.AnchorMax = recipe.stretchTo.value_or(recipe.anchor);
        rect.Pivot = recipe.pivot.value_or((rect.AnchorMin + rect.AnchorMax) / 2.0f);
        rect.Position = recipe.at;
        rect.Size = recipe.size;
    });

}  // namespace

ENGINE_REGISTER_FOR_ALL(RectTransform);

}  // namespace engine
