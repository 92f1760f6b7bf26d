/*
 * Turns the items of a picture into one array of corner numbers and the draw calls that cut it
 * into ranges. Begin comes first and clears what the last picture left. PlanCamera then collects
 * the items in sight, sorts them, gives them vertices from the pool and writes their triangles.
 * SeenInFocus reads the list that PlanCamera leaves behind, and PlanShadow adds its corners after
 * the camera's, reusing vertices already placed. Items are remembered by address, so the draw list
 * must stay where it is until all of this is done.
 */
#include "engine/render/gl/DrawPlan.h"

#include <algorithm>

#include "engine/render/Sight.h"
#include "engine/render/assets/Texture.h"

namespace engine::gl {
namespace {

using Pass = DrawPlan::Pass;

/// A lamp needs little light from elsewhere.
constexpr float LAMP_REFLECTS = 0.15f;
/// Smaller things in the focus, in metres, cast their shadows only there.
constexpr float LARGEST_DETAIL = 0.25f;
/// Triangles; to simplify more at once would hold up a frame.
constexpr std::size_t SIMPLIFIED_IN_PICTURE = 3000;

// The pattern is a fallback: a texture on the item or on the material wins over it.
bool ShowsPattern(const DrawItem& item) {
    return item.Material->Pattern && !item.Texture && !item.Material->Texture;
}

const Texture* TextureOf(const DrawItem& item) {
    if (ShowsPattern(item)) return item.Material->Pattern.get();
    return item.Texture ? item.Texture : item.Material->Texture.get();
}

// The material's wrappings belong to its own texture, so a texture that the item brings gets the
// default ones.
Wrappings WrappingsOf(const DrawItem& item) {
    if (ShowsPattern(item)) return {Wrapping::Repeat, Wrapping::Repeat};
    return item.Texture ? Wrappings{} : item.Material->Wrappings;
}

bool IsDistanceField(const DrawItem& item) {
    return TextureOf(item) && TextureOf(item)->IsDistanceField();
}

// The order of the tests matters: with a tint alpha of 0.5 an opaque material is Fading, but print
// or anything in a half-clear group is Blended all the same.
Pass PassOf(const DrawItem& item) {
    const Material& material = *item.Material;
    if (item.Group && item.Group->Opacity < 1) return Pass::Blended;
    if (material.Blend != Blending::Opaque || material.IsScanline || IsDistanceField(item)) return Pass::Blended;
    if (item.Tint.A < 1) return Pass::Fading;
    const bool isPainted =
        TextureOf(item) || material.IsUnlit || material.IsAlwaysOnTop || material.IsTwoSided || material.Outline > 0;
    return isPainted ? Pass::Painted : Pass::Solid;
}

// A fading item keeps its shadow until its tint is half gone: at 0.6 it still casts one, at 0.5 no
// longer.
bool CastsShadow(const DrawItem& item) {
    return item.CastsShadow && !item.Material->IsUnlit && PassOf(item) != Pass::Blended && item.Tint.A > 0.5f;
}

Sides SidesOf(const Material& material) {
    return material.IsTwoSided ? Sides::Both : material.Outline > 0 ? Sides::Far : Sides::Near;
}

// Each condition counts as 0 or 1 and so keeps or drops its bit. The OPAQUE test relies on Solid
// and Painted standing before Fading in the enum.
int FlagsOf(const DrawItem& item) {
    const Material& material = *item.Material;
    return material.IsUnlit * ItemRow::UNLIT | (material.Blend == Blending::Additive) * ItemRow::ADDITIVE |
           material.IsScanline * ItemRow::SCANLINE | material.IsAlwaysOnTop * ItemRow::ON_TOP |
           IsDistanceField(item) * ItemRow::DISTANCE_FIELD | (PassOf(item) < Pass::Fading) * ItemRow::OPAQUE |
           material.IsTwoSided * ItemRow::TWO_SIDED | ShowsPattern(item) * ItemRow::PATTERN |
           material.IsWood * ItemRow::WOOD;
}

// Colours are multiplied in linear space, but an unlit material keeps its plain sum of colour and
// emission. With a Glow of 2, a lit material gives out twice its colour and reflects only 0.15 of
// it.
ItemRow LookOf(const Material& material, Color tint) {
    const Color shown = material.Colour * tint;
    const Vec3 colour = Linear(material.Colour) * Linear(tint);
    const Color unlit = shown + material.Emission;
    return {
        .Colour = Vec4(colour * (material.Glow > 0 ? LAMP_REFLECTS : 1), shown.A),
        .Glow = material.IsUnlit ? Vec3(unlit.R, unlit.G, unlit.B) : colour * material.Glow + Linear(material.Emission),
        .Wears = material.Wears ? 1.0f : 0.0f,
        .Roughness = std::max(material.Roughness, 0.05f),
        .Metalness = material.Metalness,
        .Outline = material.Outline};
}

ItemRow RowOf(const DrawItem& item, bool isInFocus) {
    const Material& material = *item.Material;
    ItemRow row = LookOf(material, item.Tint);
    // Only colour, glow and roughness move towards the other material; flags, metalness, wear and
    // outline stay with the first. Roughness 0.4 going to 0.8 by 0.25 gives 0.5.
    if (material.BlendsTo) {
        const ItemRow other = LookOf(*material.BlendsTo, item.Tint);
        row.Colour = Lerp(row.Colour, other.Colour, material.BlendAmount);
        row.Glow = Lerp(row.Glow, other.Glow, material.BlendAmount);
        row.Roughness = Lerp(row.Roughness, other.Roughness, material.BlendAmount);
    }
    // glm stores columns, so the transpose turns rows into columns, and the cut to three drops the
    // last row, which is 0, 0, 0, 1 for an affine matrix.
    row.MatrixRows = glm::mat3x4(glm::transpose(item.Matrix));
    row.Flags = static_cast<float>(FlagsOf(item) | isInFocus * ItemRow::IN_FOCUS);
    return row;
}

/// The sight as the item's mesh sees it.
Sight SightIn(const DrawItem& item, const Sight& sight) {
    return (item.Material->IsAlwaysOnTop ? sight.WithoutOccluders() : sight).In(item.Matrix);
}

/// Lower is drawn earlier. What blends goes from far to near; the rest the other way, and by its far end, so that
/// a room comes after what stands in it and hidden pixels are not shaded.
float DepthOf(const Bounds& box, Pass pass, const Sight& own) {
    // The third row of the matrix gives depth before any division by w. If it is (0, 0, 1, 0), a
    // box with its middle at 10 and a size of 4 gets 12 when solid and -10 when blended.
    const Vec4 depth = glm::transpose(own.ToScreen())[2];
    const float middle = glm::dot(depth, Vec4(box.Center, 1));
    return pass == Pass::Blended ? -middle : middle + glm::dot(glm::abs(Vec3(depth)), box.Size) / 2;
}

/// Paper, what is laid over it, and print.
int LayerInGroup(const DrawItem& item) {
    return IsDistanceField(item) ? 2 : item.Material->Blend != Blending::Opaque ? 1 : 0;
}

// Sizes are full widths, so the distance between the middles counts twice. On one axis, a box of 4
// whose middle is 3 away just fits into one of 10: 2 * 3 + 4.
bool Encloses(const Bounds& outer, const Bounds& inner) {
    return glm::all(glm::lessThanEqual(2.0f * glm::abs(inner.Center - outer.Center) + inner.Size, outer.Size));
}

}  // namespace

void DrawPlan::Begin(const Sight* newFocus) {
    focus = newFocus;
    pool.BeginPicture();
    glows.Clear();
    shown.clear();
    // The swap keeps the last picture's looks for ShowsTheSame and reuses the memory of the older
    // ones. The casters are not cleared here, since PlanShadow compares them across pictures.
    std::swap(looks, lastLooks);
    looks.clear();
    calls.clear();
    firstVertices.clear();
    cornerCount = 0;
}

void DrawPlan::PlanCamera(const DrawList& list, const Sight& camera, std::size_t mostCorners) {
    for (const DrawItem& item : list.Items)
        if (camera.SeesLayer(item.Layer)) Show(item, camera);
    for (const DrawGlow& glow : list.Glows) glows.Add(glow, camera);
    // This has to wait until all items went through Show, which adds their halos to the glows. The
    // item is a member because the plan keeps its address.
    glowItem = glows.Item();
    if (!glows.IsEmpty()) Show(glowItem, camera);

    // Passes come first, in the order of the enum. The sort is stable, so items with equal keys
    // keep the order of the list and do not change places from one picture to the next.
    std::ranges::stable_sort(shown, {},
                             [](const Shown& one) { return std::tie(one.Kind, one.Order, one.Depth, one.InGroup); });
    for (const Shown& one : shown) {
        const Texture* texture = TextureOf(*one.Item);
        // Only neighbours in the sorted order share a call, so sharing never changes what is drawn
        // first. The limit is tested before an item is added: with a limit of 1000, a call of 900
        // corners still takes 600 more and is then full.
        if (calls.empty() || calls.back().Kind != one.Kind || calls.back().Texture != texture ||
            calls.back().Wrappings != WrappingsOf(*one.Item) || calls.back().CornerCount > mostCorners)
            calls.push_back({one.Kind, texture, cornerCount, 0, WrappingsOf(*one.Item)});
        // Place also notes the item's first vertex, which WriteTriangles looks up, so it has to
        // run before it.
        looks.push_back({one.Entry->Revision, texture ? texture->Revision().Number() : 0, one.Item->Submesh,
                         WrappingsOf(*one.Item), Place(*one.Item, *one.Entry)});
        WriteTriangles(*one.Item, one.Entry->Shape.Surface(), camera);
        calls.back().CornerCount = cornerCount - calls.back().FirstCorner;
    }
}

std::optional<Bounds> DrawPlan::SeenInFocus(const Sight& camera) const {
    std::optional<Bounds> all;
    for (const Shown& one : shown) {
        const DrawItem& item = *one.Item;
        const Facets& facets = one.Entry->Shape.Surface();
        if (item.Material->IsUnlit || !IsInFocus(item, facets.Box())) continue;
        // Boxes of different items can only be joined in a common space, here that of the camera's
        // frustum.
        const Mat4 toFrustum = camera.ToFrustum() * item.Matrix;
        // A box already covered can add nothing, which saves the walk through its groups.
        if (all && Encloses(*all, facets.Box().Transformed(toFrustum))) continue;
        if (const std::optional<Bounds> seen = facets.BoxSeenBy(SightIn(item, camera)))
            all = all ? all->With(seen->Transformed(toFrustum)) : seen->Transformed(toFrustum);
    }
    return all;
}

std::optional<DrawPlan::Call> DrawPlan::PlanShadow(const DrawList& list, const Sight& key, int map) {
    std::vector<std::pair<const DrawItem*, GeometryPool::Entry*>> seen;
    // The first entry stands for the light itself, so a light that moves counts as a change. It
    // also keeps a planned list from being empty: an empty one means that this map was never
    // planned or was forgotten.
    std::vector<Caster> casters{{0, 0, key.ToScreen()}};
    for (const DrawItem& item : list.Items) {
        if (!CastsShadow(item) || !key.SeesLayer(item.Layer)) continue;
        GeometryPool::Entry& entry = pool.EntryOf(*item.Mesh, item.Submesh);
        const Bounds& box = entry.Shape.Box();
        // The size is the diagonal of the box in the mesh's own space: a cube of 0.1 has 0.17 and
        // is a detail, one of 0.2 has 0.35 and is not.
        const bool isDetail = map == 0 && glm::length(box.Size) < LARGEST_DETAIL && IsInFocus(item, box);
        if (isDetail || !key.In(item.Matrix).Sees(box)) continue;
        seen.emplace_back(&item, &entry);
        casters.push_back({entry.Revision, item.Submesh, item.Matrix});
    }
    if (casters == lastCasters[map]) return std::nullopt;
    // A first picture does not wait for simpler shadows; they are made bit by bit once things move.
    std::size_t simplified = std::exchange(lastCasters[map], std::move(casters)).empty() ? SIMPLIFIED_IN_PICTURE : 0;

    const std::size_t first = cornerCount;
    for (const auto& [item, entry] : seen) {
        // The budget is tested before each shape, so the last one may overshoot it. Once it is
        // used up, the remaining shapes are drawn as they are.
        if (simplified < SIMPLIFIED_IN_PICTURE) simplified += entry->Shape.SimplifyShadow(*item->Mesh);
        // Items that the camera does not show have no vertices yet; the others keep the copy they
        // have.
        if (!firstVertices.contains(item)) Place(*item, *entry);
        WriteTriangles(*item, entry->Shape.Shadow(), key);
    }
    return Call{.FirstCorner = first, .CornerCount = cornerCount - first};
}

void DrawPlan::Show(const DrawItem& item, const Sight& camera) {
    GeometryPool::Entry& entry = pool.EntryOf(*item.Mesh, item.Submesh);
    const Bounds& box = entry.Shape.Box();
    const Pass pass = PassOf(item);
    // At zero alpha there is nothing to draw, unless a second material is blended in that may
    // still show.
    const bool isClear = pass >= Pass::Fading && item.Tint.A * item.Material->Colour.A <= 0 && !item.Material->BlendsTo;
    const Sight own = SightIn(item, camera);
    if (isClear || !own.Sees(box)) return;
    const int order = item.RenderOrder + item.Material->RenderOrder;
    // Blended members of a group share its order and the depth of its middle, so they sort as one
    // sheet. The group's number, from 1 on, then keeps two groups at equal depth apart, and own
    // order and layer decide within it.
    if (const auto& group = item.Group; group && pass == Pass::Blended)
        shown.push_back({&item,
                         &entry,
                         pass,
                         group->RenderOrder,
                         DepthOf({group->Middle}, pass, camera),
                         {group->FirstItem + 1, order, LayerInGroup(item)}});
    else
        shown.push_back({&item, &entry, pass, order, DepthOf(box, pass, own)});
    // Items that are clear or out of sight have returned by now and get no halo.
    glows.AddHalo(item, box, camera);
}

bool DrawPlan::IsInFocus(const DrawItem& item, const Bounds& box) const {
    return focus && focus->In(item.Matrix).Contains(box);
}

// Every call takes another copy from the pool, so an item is best placed once in a picture.
ItemRow DrawPlan::Place(const DrawItem& item, GeometryPool::Entry& entry) {
    const ItemRow row = RowOf(item, IsInFocus(item, entry.Shape.Box()));
    firstVertices[&item] = pool.Take(entry, *item.Mesh, row).FirstVertex;
    return row;
}

void DrawPlan::WriteTriangles(const DrawItem& item, const Facets& facets, const Sight& sight) {
    // Room is made for all triangles, as Facets::Write demands, though fewer may be kept. The
    // array never shrinks; cornerCount tells how much of it is in use.
    corners.resize(std::max(corners.size(), cornerCount + facets.CornerCount()));
    const std::uint32_t* end = facets.Write(SightIn(item, sight), SidesOf(*item.Material), firstVertices.at(&item),
                                            corners.data() + cornerCount);
    cornerCount = end - corners.data();
}

}  // namespace engine::gl
