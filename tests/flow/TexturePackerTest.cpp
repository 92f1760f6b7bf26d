#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"
#include "engine/render/assets/Texture.h"
#include "flow/batching/TexturePacker.h"
#include "support/GameTest.h"

namespace game {
namespace {

class Packing : public GameTest {
protected:
    engine::GameObject& Root = Make(R"({ "components": [{ "type": "TexturePacker", "MaxAtlasSize": 64 }] })");
    TexturePacker& Packer = *Root.GetComponent<TexturePacker>();

    static engine::MaterialPtr Textured(int width, int height, engine::Color colour = engine::WHITE) {
        const auto material = std::make_shared<engine::Material>();
        material->Texture = std::make_shared<engine::Texture>(width, height);
        for (int i = 0; i < width * height; ++i) material->Texture->SetPixel(i % width, i / width, colour);
        return material;
    }
    engine::MeshRenderer& AddQuad(const engine::MaterialPtr& material) {
        engine::GameObject& quad = Make(R"({ "quad": [0.01, 0.01] })");
        quad.SetParent(&Root);
        quad.GetComponent<engine::MeshRenderer>()->SetMaterial(material);
        return *quad.GetComponent<engine::MeshRenderer>();
    }
    static void ExpectShows(const engine::MeshRenderer& renderer, engine::Color colour, std::size_t submesh = 0) {
        const engine::Texture& atlas = *renderer.SharedMaterial(submesh)->Texture;
        for (const std::uint32_t index : renderer.Mesh->Submeshes().at(submesh)) {
            const glm::ivec2 at = renderer.Mesh->Vertices()[index].Uv * engine::Vec2(atlas.Width(), atlas.Height());
            EXPECT_EQ(atlas.Pixel(at.x, at.y) * renderer.SharedMaterial(submesh)->Colour, colour);
        }
    }

    static constexpr engine::Color RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1};
};

TEST_F(Packing, EveryMeshKeepsItsColoursOnOneMaterialAndWhatIsSharedStaysAsItWas) {
    const auto plain = std::make_shared<engine::Material>();
    plain->Colour = BLUE;
    const engine::MeshRenderer &red = AddQuad(Textured(32, 32, RED)), &first = AddQuad(plain), &second = AddQuad(plain);
    engine::MeshRenderer& mixed = AddQuad(Textured(16, 8, GREEN));
    mixed.OwnMesh().EditSubmeshes().push_back(mixed.Mesh->Submeshes()[0]);  // on the same vertices
    mixed.Materials.push_back(plain);
    const engine::MeshPtr sharedMesh = red.Mesh;
    const engine::Vec2 corner = sharedMesh->Vertices()[0].Uv;

    Packer.Init();
    ExpectShows(red, RED);
    ExpectShows(first, BLUE);
    ExpectShows(second, BLUE);
    ExpectShows(mixed, GREEN, 0);
    ExpectShows(mixed, BLUE, 1);
    EXPECT_EQ(red.SharedMaterial(), mixed.SharedMaterial(1));
    EXPECT_EQ(plain->Colour, BLUE);
    EXPECT_FALSE(plain->Texture);
    EXPECT_EQ(sharedMesh->Vertices()[0].Uv, corner);

    Packer.Init();
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("a second time")));
    ExpectShows(red, RED);
}

TEST_F(Packing, WhatAnAtlasWouldSpoilIsLeftAlone) {
    const std::function<void(engine::MeshRenderer&)> spoilers[] = {
        [](auto& quad) { quad.SharedMaterial()->Colour = RED; },
        [](auto& quad) { quad.SetMaterial(Textured(128, 4)); },
        [](auto& quad) { quad.OwnMesh().EditVertices()[0].Uv = {2, 2}; },
        [](auto& quad) { quad.Owner().template GetOrAddComponent<ExcludeFromTexturePack>(); },
        [this](auto& quad) { Packer.IgnoredTextures.push_back(quad.SharedMaterial()->Texture); },
        [](auto& quad) { quad.SharedMaterial()->Blend = engine::Blending::Additive; }};
    Packer.IgnoredShaders = {ShaderEnum::Additive};
    std::map<const engine::MeshRenderer*, engine::MaterialPtr> before;
    for (const auto& spoil : spoilers) {
        engine::MeshRenderer& quad = AddQuad(Textured(8, 8));
        spoil(quad);
        before[&quad] = quad.SharedMaterial();
    }
    Packer.Init();
    for (const auto& [quad, material] : before) EXPECT_EQ(quad->SharedMaterial(), material);
}

TEST_F(Packing, TexturesAreGroupedByAreaOrInStrips) {
    const auto sizesOfGroups = [](const TemplatePackerCommon::Materials& materials) {
        std::vector<std::size_t> sizes;
        for (const auto& group : TemplatePackerCommon::BundleMaterials(materials, 512)) sizes.push_back(group.size());
        return sizes;
    };
    const engine::MaterialPtr large = Textured(512, 512);
    EXPECT_THAT(sizesOfGroups({Textured(256, 128), Textured(256, 64), Textured(512, 256)}), testing::ElementsAre(3));
    EXPECT_THAT(sizesOfGroups({Textured(256, 128), large, Textured(256, 128)}), testing::ElementsAre(1, 2));
    EXPECT_THAT(sizesOfGroups({large, large->Copy()}), testing::ElementsAre(2));
}

TEST_F(Packing, TexturesShrinkToShareOneAtlasWhereThatIsForced) {
    Packer.ForceSingleAtlas = true;
    const engine::MeshRenderer &red = AddQuad(Textured(64, 64, RED)), &green = AddQuad(Textured(64, 64, GREEN));
    Packer.Init();
    EXPECT_EQ(red.SharedMaterial(), green.SharedMaterial());
    EXPECT_EQ(red.SharedMaterial()->Texture->Width(), 64);
    ExpectShows(red, RED);
    ExpectShows(green, GREEN);
}

}  // namespace
}  // namespace game
