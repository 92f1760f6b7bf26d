#include "flow/batching/TexturePacker.h"

#include <set>

#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"
#include "engine/render/assets/Texture.h"

namespace game {
namespace {

using Common = TemplatePackerCommon;
using engine::MaterialPtr;

const engine::Logger texturePackerLog("TexturePacker");

constexpr int COLOUR_TEXTURE_SIDE = 32;

MaterialPtr WithColourAsTexture(const engine::Material& plain) {
    MaterialPtr copy = plain.Copy();
    copy->Texture = std::make_shared<engine::Texture>(COLOUR_TEXTURE_SIDE, COLOUR_TEXTURE_SIDE);
    for (int y = 0; y < COLOUR_TEXTURE_SIDE; ++y)
        for (int x = 0; x < COLOUR_TEXTURE_SIDE; ++x) copy->Texture->SetPixel(x, y, plain.Colour);
    copy->Colour = engine::WHITE;
    return copy;
}

/// In an atlas it would show its neighbours.
bool ReachesBeyondTexture(const engine::Mesh& mesh, std::size_t submesh) {
    return std::ranges::any_of(mesh.Submeshes()[submesh], [&mesh](std::uint32_t index) {
        const engine::Vec2 uv = mesh.Vertices()[index].Uv;
        return glm::distance(uv, glm::clamp(uv, 0.0f, 1.0f)) > 1e-3f;
    });
}

/// Each material once, among those that are like it, in the order in which they were met.
void SortIn(std::vector<Common::Materials>& kinds, const MaterialPtr& material) {
    const auto kind =
        std::ranges::find_if(kinds, [&](const auto& one) { return Common::AreAlike(*one[0], *material); });
    if (kind == kinds.end())
        kinds.push_back({material});
    else if (std::ranges::count(*kind, material) == 0)
        kind->push_back(material);
}

/// Copies the vertices that the submesh shares with others. Answers all of its vertices.
std::set<std::uint32_t> SeparateVertices(engine::Mesh& mesh, std::size_t submesh) {
    std::vector<engine::Vertex>& vertices = mesh.EditVertices();
    std::vector<engine::Mesh::Indices>& submeshes = mesh.EditSubmeshes();
    std::vector<bool> isShared(vertices.size());
    for (std::size_t other = 0; other < submeshes.size(); ++other)
        if (other != submesh)
            for (const std::uint32_t index : submeshes[other]) isShared[index] = true;

    std::map<std::uint32_t, std::uint32_t> copies;
    for (std::uint32_t& index : submeshes[submesh]) {
        if (!isShared[index]) continue;
        const auto [copy, isNew] = copies.try_emplace(index, vertices.size());
        if (isNew) vertices.push_back(vertices[index]);
        index = copy->second;
    }
    return {submeshes[submesh].begin(), submeshes[submesh].end()};
}

}  // namespace

ENGINE_REGISTER(ExcludeFromTexturePack);
ENGINE_REGISTER(TexturePacker);

void TexturePacker::Init() {
    if (std::exchange(inited, true))
        return texturePackerLog.Error(
            "Attempting to Init TexturePacker a second time. Aborting to prevent exess textures floating around in "
            "memory.");

    const std::vector<Use> uses = FindUses();
    std::vector<Common::Materials> kinds;
    for (const Use& use : uses) SortIn(kinds, use.Textured);

    Packed packed;
    for (const Common::Materials& kind : kinds)
        for (const auto& group : ForceSingleAtlas ? std::vector(1, kind) : Common::BundleMaterials(kind, MaxAtlasSize))
            PackMaterials(group, packed);
    for (const Use& use : uses) Apply(use, packed.at(use.Textured));
}

std::vector<TexturePacker::Use> TexturePacker::FindUses() const {
    std::vector<Use> uses;
    std::map<MaterialPtr, MaterialPtr> coloured;
    for (auto* renderer : Owner().GetComponentsInChildren<engine::MeshRenderer>(engine::Search::WithInactive)) {
        const auto* marker = renderer->GetComponent<ExcludeFromTexturePack>();
        if ((marker && marker->ExcludeFromRuntime) || !renderer->Mesh || renderer->Materials.empty()) continue;
        for (std::size_t submesh = 0; submesh < renderer->Mesh->Submeshes().size(); ++submesh) {
            const MaterialPtr material = renderer->SharedMaterial(std::min(submesh, renderer->Materials.size() - 1));
            const engine::GameObject& go = renderer->Owner();
            if (!material || Common::ShouldSkipMaterial(*material, go, !GenerateColorTextures, *this)) continue;
            if (!material->Texture) {
                if (!coloured.contains(material)) coloured[material] = WithColourAsTexture(*material);
                uses.push_back({renderer, submesh, coloured[material], /*IsPlain=*/true});
            } else if (ReachesBeyondTexture(*renderer->Mesh, submesh)) {
                engine::Console::Warning(
                    fmt::format("Skipping material {} of game object {} because its texture is "
                                "scaled or offset.",
                                material->Name, go.Name));
            } else {
                uses.push_back({renderer, submesh, material, /*IsPlain=*/false});
            }
        }
    }
    return uses;
}

void TexturePacker::PackMaterials(const Common::Materials& group, Packed& result) const {
    std::vector<engine::TexturePtr> textures;
    for (const MaterialPtr& material : group) textures.push_back(material->Texture);
    const bool isOneTexture = std::ranges::count(textures, textures[0]) == std::ssize(textures);
    const engine::Atlas atlas = isOneTexture
                                    ? engine::Atlas{textures[0], std::vector<engine::Atlas::Place>(group.size())}
                                    : engine::Atlas::Pack(textures, MaxAtlasSize);

    const MaterialPtr packed = group[0]->Copy();
    const ShaderEnum shader = Common::ShaderOf(*packed);
    packed->Name = "Runtime texture-packed material for " + engine::NameOf(shader);
    packed->Texture = atlas.Texture;
    const auto setting = std::ranges::find(ShaderSettings, shader, &ShaderSetting::Shader);
    if (setting != ShaderSettings.end()) packed->RenderOrder += setting->RenderQueueOffset;
    for (std::size_t i = 0; i < group.size(); ++i) result[group[i]] = {packed, atlas.Places[i]};
}

void TexturePacker::Apply(const Use& use, const MatUVPair& packed) {
    engine::Mesh& mesh = use.Renderer->OwnMesh();
    std::vector<MaterialPtr>& materials = use.Renderer->Materials;
    // The last material serves for all further submeshes, and not all of those need be packed.
    if (materials.size() < mesh.Submeshes().size()) materials.resize(mesh.Submeshes().size(), materials.back());
    use.Renderer->SetMaterial(packed.Mat, use.Submesh);

    const std::set<std::uint32_t> own = SeparateVertices(mesh, use.Submesh);
    std::vector<engine::Vertex>& vertices = mesh.EditVertices();
    for (const std::uint32_t index : own)
        vertices[index].Uv = packed.UVs.Of(use.IsPlain ? engine::Vec2(0.5f) : vertices[index].Uv);
}

}  // namespace game
