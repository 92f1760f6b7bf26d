#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Mesh.h"
#include "flow/batching/StaticCombiner.h"
#include "support/GameTest.h"

namespace game {
namespace {

using engine::GameObject;
using engine::MeshRenderer;
using engine::Vec3;
using BatchingTest = GameTest;

TEST_F(BatchingTest, AMarkerKeepsItsWholeSubtreeOut) {
    const GameObject& root = Make(R"({ "children": [
        { "name": "A", "children": [{ "name": "A1" }] },
        { "name": "B", "components": [{ "type": "ExcludeFromStaticBatch" }], "children": [{ "name": "B1" }] },
        { "name": "C" } ] })");
    std::vector<GameObject*> batch;
    StaticCombiner::AddStaticChildren(root, batch);
    EXPECT_THAT(batch, testing::ElementsAre(root.Find("A"), root.Find("A/A1"), root.Find("C")));
}

TEST_F(BatchingTest, BakingAScaleChangesNothingInTheWorld) {
    const GameObject& root = Make(R"({ "box": [1, 1, 1], "scale": [1, 2, 3],
        "components": [{ "type": "BoxCollider", "Center": [0, 0.5, 0] }, { "type": "BakeScale", "IncludeChildren": true }],
        "children": [{ "name": "Child", "box": [1, 1, 1], "position": [0, 1, 1], "rotation": [90, 0, 0] }] })");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("will not be scaled correctly")));
    const GameObject& child = *root.Find("Child");
    EXPECT_EQ(root.LocalScale(), Vec3(1));
    EXPECT_EQ(child.LocalScale(), Vec3(1));
    EXPECT_EQ(child.Position(), Vec3(0, 2, 3));
    for (const GameObject* object : {&root, &child})
        EXPECT_LT(distance(object->GetComponent<MeshRenderer>()->Bounds().Size, Vec3(1, 2, 3)), 1e-5f);
    EXPECT_EQ(root.GetComponent<engine::BoxCollider>()->Center, Vec3(0, 1, 0));
    EXPECT_EQ(root.GetComponent<engine::BoxCollider>()->Size, Vec3(1, 2, 3));
}

TEST_F(BatchingTest, CollidersThatKeepTheirSizeAreNamed) {
    Make(R"({ "quad": [1, 1], "scale": 2, "components": [{ "type": "SphereCollider" }, { "type": "CapsuleCollider" },
        { "type": "MeshCollider" }, { "type": "BakeScale" }] })");
    EXPECT_THAT(TakeErrors(),
                testing::ElementsAre(testing::HasSubstr("a mesh collider"), testing::HasSubstr("a capsule collider"),
                                     testing::HasSubstr("a sphere collider")));
}

TEST_F(BatchingTest, FixUpsLeaveTheSharedMeshAlone) {
    const GameObject& prototype = engine::Templates::Parse(
        R"({ "quad": [1, 1], "components": [{ "type": "InvertNormals" }, { "type": "ForceCenteredUVs" }] })");
    const engine::Mesh& shared = *prototype.GetComponent<MeshRenderer>()->Mesh;
    const engine::Mesh& own = *engine::Instantiate(prototype).GetComponent<MeshRenderer>()->Mesh;
    EXPECT_EQ(own.Vertices()[0].Normal, -shared.Vertices()[0].Normal);
    EXPECT_EQ(own.Submeshes()[0][0], shared.Submeshes()[0][1]);
    EXPECT_EQ(own.Submeshes()[0][1], shared.Submeshes()[0][0]);
    EXPECT_EQ(own.Vertices()[0].Uv, engine::Vec2(0.5f));
    EXPECT_NE(shared.Vertices()[0].Uv, engine::Vec2(0.5f));
}

}  // namespace
}  // namespace game
