#include "engine/text/Text.h"

#include "engine/data/Json.h"
#include "engine/render/assets/Mesh.h"
#include "engine/render/assets/ModelNotes.h"
#include "engine/render/assets/Models.h"
#include "engine/render/assets/Texture.h"
#include "engine/scene/PrototypeCheck.h"
#include "engine/scene/Templates.h"
#include "engine/text/Font.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/GlyphQuads.h"

namespace engine {
namespace {

/// A face texture is sampled at the corners of this many by this many pieces of each letter.
constexpr int PIECES = 12;

Vertex VertexOf(const GlyphCorner& corner) {
    return {{corner.Position.x, 0, corner.Position.y}, UP, corner.Texel, corner.Colour};
}

GlyphCorner Between(const GlyphCorner& a, const GlyphCorner& b, float t) {
    return {Lerp(a.Position, b.Position, t), Lerp(a.Texel, b.Texel, t), Lerp(a.Colour, b.Colour, t)};
}

void AddTextured(const GlyphQuad& quad, const Texture& face, const Rect& bounds, Mesh& mesh) {
    const auto vertex = [&](float x, float y) {
        GlyphCorner corner =
            Between(Between(quad[0], quad[1], y / PIECES), Between(quad[3], quad[2], y / PIECES), x / PIECES);
        const Vec2 share = (corner.Position - bounds.Position) / glm::max(bounds.Size, 1e-9f);
        corner.Colour = corner.Colour *
                        face.Pixel(Clamp01(share.x) * (face.Width() - 1), Clamp01(1 - share.y) * (face.Height() - 1));
        return VertexOf(corner);
    };
    for (int y = 0; y < PIECES; ++y)
        for (int x = 0; x < PIECES; ++x)
            mesh.AddQuad(vertex(x, y), vertex(x, y + 1), vertex(x + 1, y + 1), vertex(x + 1, y));
}

const bool MAKES_MODEL_TEXTS = Models::RegisterTextMaker([](GameObject& node, const ModelNotes& notes) {
    Text& text = node.AddComponent<Text>();
    text.Font = notes.Text("font");
    text.Size = notes.Number("size", text.Size);
    text.MinSize = text.Size / 10;
    text.Box.x = notes.Number("width");
    text.SetMaterial(notes.Text("mat", "chalk"));
});

/// "text": { "Content": "OK", "Size": 0.012 }
const bool HAS_TEXT_SHORTHAND = Templates::RegisterShorthand("text", [](GameObject& object, const Json& value) {
    ReadJson(value, TypeOf<Text>(), &object.GetOrAddComponent<Text>());
});

const bool CHECKS_TEXT = RegisterPrototypeCheck([](const GameObject& object) {
    if (const auto* text = object.GetComponent<TextBlock>()) Font::Get(text->Font);
});

}  // namespace

ENGINE_REGISTER_FOR_ALL(Text);

Bounds Text::LocalBounds() const {
    const Rect& flat = Layout().Bounds;
    const Vec2 middle = flat.Center() + Offset;
    return {{middle.x, 0, middle.y}, {flat.Size.x, 0, flat.Size.y}};
}

void Text::Submit(DrawList& list) {
    if (Content.empty() || Colour.A <= 0) return;
    if (Source wanted{SharedLayout(), *this, FaceTexture, GlyphAtlas::Generation()}; wanted != shown) {
        shown = std::move(wanted);
        BuildMesh();
    }
    SubmitMesh(list, *mesh, &GlyphAtlas::Picture());
}

void Text::BuildMesh() {
    if (!mesh) mesh = std::make_shared<Mesh>();
    mesh->Clear();
    for (const GlyphQuad& quad : GlyphQuadsOf(*this)) {
        if (FaceTexture)
            AddTextured(quad, *FaceTexture, Layout().Bounds, *mesh);
        else
            mesh->AddQuad(VertexOf(quad[0]), VertexOf(quad[1]), VertexOf(quad[2]), VertexOf(quad[3]));
    }
}

}  // namespace engine
