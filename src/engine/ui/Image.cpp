#include "engine/ui/Image.h"

#include <algorithm>

#include "engine/data/Json.h"
#include "engine/render/Overlay.h"
#include "engine/render/assets/Texture.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

using Outline = std::vector<OverlayVertex>;

/// Draws a rounded rectangle as outlines, one inside the other, and what lies between them.
struct Panel {
    const UiElement& Element;
    Rect Place;
    float Radius;
    std::vector<OverlayVertex> Triangles;

    Outline OutlineAt(float inset, Color colour) const {
        const int steps = Radius > 0 ? std::ceil(1.5f * std::sqrt(Radius * Element.PixelsPerUnit())) : 1;
        const float radius = std::max(Radius - inset, 0.0f);
        const Vec2 straight = glm::max(Place.Size / 2.0f - inset - radius, 0.0f);
        constexpr Vec2 QUARTERS[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}};

        Outline outline;
        for (int quarter = 0; quarter < 4; ++quarter) {
            for (int step = 0; step <= steps; ++step) {
                const float angle = glm::radians(90 * (quarter + static_cast<float>(step) / steps));
                const Vec2 arc = Vec2(std::cos(angle), std::sin(angle)) * radius;
                const Vec2 point = straight * QUARTERS[quarter] + arc;
                const Vec2 uv = Vec2(point.x, -point.y) / Place.Size + 0.5f;
                outline.push_back({Element.OnScreen(Place.Center() + point), uv, Element.Faded(colour)});
            }
        }
        return outline;
    }

    void AddBand(const Outline& outer, const Outline& inner) {
        for (std::size_t i = 0, before = outer.size() - 1; i < outer.size(); before = i++)
            Triangles.insert(Triangles.end(),
                             {outer[before], outer[i], inner[i], outer[before], inner[i], inner[before]});
    }

    void Fill(const Outline& outline) {
        for (std::size_t i = 2; i < outline.size(); ++i)
            Triangles.insert(Triangles.end(), {outline[0], outline[i - 1], outline[i]});
    }
};

/// "image": { "Colour": "#101418cc", "CornerRadius": 12 }
const bool HAS_IMAGE_SHORTHAND = Templates::RegisterShorthand("image", [](GameObject& object, const Json& value) {
    ReadJson(value, TypeOf<Image>(), &object.GetOrAddComponent<Image>());
});

}  // namespace

ENGINE_REGISTER_FOR_ALL(Image);

Rect Image::PlaceIn(Vec2 size) const {
    if (!Sprite || !KeepsAspect) return {Vec2(0), size};
    const Vec2 own(Sprite->Width(), Sprite->Height());
    const Vec2 fitted = own * std::min(size.x / own.x, size.y / own.y);
    return {(size - fitted) / 2.0f, fitted};
}

void Image::Draw(const UiElement& element, Overlay& overlay) {
    const Button* button = GetComponent<Button>();
    const Color fill = button ? button->Tint(Colour) : Colour;
    const Rect place = PlaceIn(element.Size);
    if (place.Size.x <= 0 || place.Size.y <= 0 || (fill.A <= 0 && BorderWidth <= 0)) return;

    Panel panel{element, place, std::min({CornerRadius, place.Size.x / 2, place.Size.y / 2})};
    // Round edges fade over one pixel, which smooths them.
    const float soft = CornerRadius > 0 ? 0.5f / element.PixelsPerUnit() : 0;
    const Color rim = BorderWidth > 0 ? BorderColour : fill;
    Outline outer = panel.OutlineAt(-soft, rim.WithAlpha(0));
    const auto bandTo = [&](float inset, Color colour) {
        Outline inner = panel.OutlineAt(inset, colour);
        panel.AddBand(outer, inner);
        outer = std::move(inner);
    };
    bandTo(soft, rim);
    if (BorderWidth > 0) {
        bandTo(std::max(BorderWidth - soft, soft), rim);
        bandTo(BorderWidth + soft, fill);
    }
    panel.Fill(outer);
    overlay.AddTriangles(panel.Triangles, Sprite.get());
}

}  // namespace engine
