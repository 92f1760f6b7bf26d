/*
 * Checks what the asset code hands to the rest of the engine: model nodes and notes, grain
 * direction, triangle winding, private copies of meshes and materials, content errors, texture
 * pixels and camera rays. Objects mostly come from short JSON passed to Make, and the results are
 * read back through their components.
 */
#include <set>

#include "engine/data/ContentCheck.h"
#include "engine/data/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Boards.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"
#include "engine/render/assets/MeshRecipes.h"
#include "engine/render/assets/ModelNotes.h"
#include "engine/render/assets/Models.h"
#include "engine/render/assets/Texture.h"
#include "support/GameTest.h"

namespace {

using namespace engine;
using testing::HasSubstr;

class AssetsTest : public GameTest {};

MATCHER_P(IsNear, wanted, "") {
    return glm::distance(arg, wanted) < 1e-3f;
}

TEST_F(AssetsTest, AModelArrivesInTheGamesAxesWithItsNotes) {
    const GameObject& box = Make(R"({ "model": "case.glb" })");
    EXPECT_THAT(box.Find("FrontSlot0")->Position(), IsNear(Vec3(-0.22f, 0.066f, 0.11f)));
    EXPECT_THAT(box.Find("RearSlot0")->Up(), IsNear(-UP));
    EXPECT_THAT(box.Find("WidgetsTop0")->Up(), IsNear(FORWARD));

    const GameObject& sequence = Make(R"({ "model": "sequence.glb" })");
    EXPECT_EQ(sequence.Find("StageLights")->GetComponent<ModelNotes>()->Number("count"), 4);
    EXPECT_THAT(sequence.Find("PageAnchor")->GetComponent<ModelNotes>()->Vector("lowered"),
                IsNear(Vec3(0, 0, -0.066f)));
}

TEST_F(AssetsTest, TheGrainRunsAlongEachBoard) {
    // Measures how far the texture coordinates reach from the first vertex to the last, which
    // works while those two are opposite corners. The absolute value lets the grain run either
    // way.
    const auto across = [](const Mesh& mesh) {
        return glm::abs(mesh.Vertices().back().Uv - mesh.Vertices().front().Uv);
    };
    const MeshPtr quad = MeshRecipes::Quad({3, 0.2f});
    for (const float turn : {0, 30, 90}) {
        const auto board = std::make_shared<Mesh>(*quad);
        for (Vertex& vertex : board->EditVertices()) vertex.Position = Euler(0, 0, turn) * vertex.Position;
        EXPECT_THAT(across(*WithGrain(board, {Material::Get("wood")})), IsNear(Vec2(3, 0.2f))) << turn;
    }

    const auto made = [&](const char* json) { return across(*Make(json).GetComponent<MeshRenderer>()->Mesh); };
    // This board is tall rather than wide, yet the 3 metres must again land on the first
    // coordinate, so the grain follows the longer side and not the x axis.
    EXPECT_THAT(made(R"({ "quad": [0.2, 3], "material": "wood" })"), IsNear(Vec2(3, 0.2f)));
    EXPECT_THAT(made(R"({ "quad": [0.2, 3], "material": { "like": "wood", "texture": "models/grain.png" } })"),
                IsNear(Vec2(1)))
        << "a picture of wood has its place already";

    const Mesh& floor = *Models::GetPart("hall.glb#Floor").Mesh;
    std::set<float> shades;
    // The set keeps one entry per distinct red value, so two boards of the same shade would count
    // as one.
    for (const Vertex& vertex : floor.Vertices()) shades.insert(vertex.Colour.R);
    EXPECT_EQ(shades.size(), 40) << "boards that touch are not one";
}

TEST_F(AssetsTest, TrianglesFaceTheWayOfTheirNormals) {
    for (const char* shape :
         {R"({ "mesh": "cover.glb#Cover" })", R"({ "box": [3, 2, 1] })", R"({ "box": { "size": 1, "bevel": 0.1 } })",
          R"({ "plate": { "size": [2, 0.1, 1], "radius": 0.2 } })", R"({ "cylinder": { "radius": 1, "height": 2 } })",
          R"({ "sphere": 1 })", R"({ "quad": [2, 1] })"}) {
        const Mesh& mesh = *Make(shape).GetComponent<MeshRenderer>()->Mesh;
        // The length of a cross product is twice its triangle's area, so agreeing / area is the
        // mean cosine between winding and normal, weighted by area; the factor of two cancels out.
        // The slack down to 0.9 is for round shapes, where a corner's normal leans away from its
        // flat triangle.
        float area = 0, agreeing = 0;
        const Mesh::Indices& corners = mesh.Submeshes().front();
        for (std::size_t i = 0; i < corners.size(); i += 3) {
            const Vertex &a = mesh.Vertices()[corners[i]], &b = mesh.Vertices()[corners[i + 1]];
            const Vec3 facing =
                glm::cross(b.Position - a.Position, mesh.Vertices()[corners[i + 2]].Position - a.Position);
            area += glm::length(facing);
            agreeing += glm::dot(facing, a.Normal);
        }
        EXPECT_GT(agreeing / area, 0.9f) << shape;
    }
}

TEST_F(AssetsTest, OwnMeshAndMaterialAreCopiedOnceAndLeaveOthersAlone) {
    const GameObject& prototype = Templates::Parse(R"({ "box": 1, "material": "red" })");
    MeshRenderer& changed = *Instantiate(prototype).GetComponent<MeshRenderer>();
    changed.OwnMaterial().SetFloat("_Glow", 2);
    changed.OwnMesh().EditVertices().front().Position.y = 5;
    // Asking twice must give the same copy, or a change made through one reference would be
    // missing from the next.
    EXPECT_EQ(&changed.OwnMaterial(), &changed.OwnMaterial());
    EXPECT_EQ(changed.SharedMaterial()->Glow, 2);
    EXPECT_EQ(changed.Bounds().Max().y, 5);

    Instantiate(changed).OwnMaterial().Glow = 3;
    EXPECT_EQ(changed.SharedMaterial()->Glow, 2);
    EXPECT_EQ(Material::Get("red")->Glow, 0);
    // A box of size 1 is centred on its origin, so its top is at 0.5. The 5 written above would
    // show here if the vertices were still shared.
    EXPECT_EQ(Instantiate(prototype).GetComponent<MeshRenderer>()->Bounds().Max().y, 0.5f);
}

TEST_F(AssetsTest, TheContentCheckNamesMistakesInMaterialsAndModels) {
    AddResource("materials/Typo.json", R"({ "like": "red", "color": "#ffffff" })");
    AddResource("materials/Loop.json", R"({ "like": "Loop" })");
    AddResource("models/cut.glb", Resources::Read("models/cover.glb").substr(0, 5000));
    AddResource("models/grain.png", "no picture");
    AddResource("templates/NoPart.json", R"({ "mesh": "cover.glb#Lid" })");
    AddResource("templates/NoPaint.json", R"({ "box": 1, "material": "mauve" })");
    EXPECT_THAT(ContentCheck::Run().Errors(),
                testing::IsSupersetOf({HasSubstr("materials/Typo.json: color"), HasSubstr("made from itself"),
                                       HasSubstr("models/cut.glb"), HasSubstr("no part \"cover.glb#Lid\""),
                                       HasSubstr("no material \"mauve\""), HasSubstr("models/grain.png")}));
}

TEST_F(AssetsTest, ATextureKeepsItsPixelsThroughGrowthAndPng) {
    Texture texture(2, 2);
    // An alpha of 0.2 is 51/255, so it comes back exactly from channels of eight bits and the
    // comparison below needs no tolerance.
    texture.SetPixel(1, 1, {1, 0, 1, 0.2f});
    texture.Resize(5, 3);
    const TexturePtr read = Texture::Decode(texture.EncodePng());
    EXPECT_EQ(read->Width(), 5);
    EXPECT_EQ(read->Pixel(1, 1), (Color{1, 0, 1, 0.2f}));
    EXPECT_EQ(Texture::Decode("no picture"), nullptr);
}

TEST_F(AssetsTest, ACamerasRayLeadsBackToWhatItSees) {
    const Camera& camera =
        *Make(
             R"({ "position": [1, 2, 3], "rotation": [0, 90, 0], "components": [ { "type": "Camera", "FieldOfView": 90 } ] })")
             .GetComponent<Camera>();
    const Vec3 place(3, 3, 2);
    // Turned by 90 degrees the camera looks along +x, so the place is 2 metres deep, 1 to the
    // right and 1 up. Half the view spans 360 pixels at that depth, which makes 180 pixels a metre
    // from the centre (640, 360).
    EXPECT_THAT(camera.WorldToScreenPoint(place), IsNear(Vec3(640 + 180, 360 + 180, 2)));
    const Ray ray = camera.ScreenPointToRay({820, 540});
    EXPECT_THAT(ray.At(glm::distance(ray.Origin, place)), IsNear(place));
}

}  // namespace
