/*
 * Lays out, measures and draws the text of a label. Layout and drawing first copy the size of the
 * label's canvas element into `Box`; measuring works on a copy of the style and leaves `Box` as it
 * is.
 */
#include "engine/ui/Label.h"

#include "engine/data/Json.h"
#include "engine/render/Overlay.h"
#include "engine/scene/Templates.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/GlyphQuads.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

/// "label": { "Content": "OK", "Size": 20 }
const bool HAS_LABEL_SHORTHAND = Templates::RegisterShorthand("label", [](GameObject& object, const Json& value) {
    ReadJson(value, TypeOf<Label>(), &object.GetOrAddComponent<Label>());
});

}  // namespace

ENGINE_REGISTER_FOR_ALL(Label);

const TextLayout& Label::LayoutOnScreen() {
    // Without a canvas element the text keeps the box that it had last.
    if (const auto element = Canvas::ElementOf(Owner())) Box = element->Size;
    return Layout();
}

Vec2 Label::NeededSize(float width) const {
    // Text of size 20 gets 20 * 0.6 = 12 units of height beyond its bounds.
    constexpr float AIR = 0.6f;
    TextStyle style = *this;
    style.Box = {width, 0};
    style.MinSize = 0;
    return unshrunk.Of(Content, style)->Bounds.Size + Vec2(0, Size * AIR);
}

void Label::Draw(const UiElement& element, Overlay& overlay) {
    Box = element.Size;
    std::vector<OverlayVertex> triangles;
    for (const GlyphQuad& quad : GlyphQuadsOf(*this))
        for (const int i : {0, 1, 2, 0, 2, 3})
            triangles.push_back(
                {element.OnScreen(quad[i].Position + Box / 2.0f), quad[i].Texel, element.Faded(quad[i].Colour)});
    overlay.AddTriangles(triangles, &GlyphAtlas::Picture());
}

}  // namespace engine
