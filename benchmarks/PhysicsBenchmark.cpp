/*
 * Measures a frame in which turning one parent moves 150 child colliders, with and without a ray
 * cast after it.
 */
#include <benchmark/benchmark.h>

#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"

namespace {

using namespace engine;

/// A kinematic body with as many hit areas as a large bomb has, which turns in every frame.
void FrameWith150MovingColliders(benchmark::State& state) {
    GameObject& body = GameObject::Create("Body");
    body.AddComponent<Rigidbody>().IsKinematic = true;
    for (int i = 0; i < 150; ++i) {
        GameObject& part = GameObject::Create("Part", &body);
        // A grid of 15 columns and 10 rows, 0.04 apart: part 0 lies at (-0.28, -0.2), part 149 at
        // (0.28, 0.16).
        part.SetLocalPosition(Vec3(i % 15 - 7, i / 15 - 5, 0) * 0.04f);
        part.AddComponent<BoxCollider>().Size = Vec3(0.03f);
    }
    const bool castsRay = state.range(0);
    for (auto _ : state) {
        body.SetRotation(Euler(1, 1, 0) * body.Rotation());
        Application::RunFrame();
        // The ray passes through the body's origin, where part 82 (column 7, row 5) stays however
        // the body turns.
        if (castsRay) benchmark::DoNotOptimize(Physics::Raycast({-FORWARD, FORWARD}));
    }
    Destroy(&body);
}
BENCHMARK(FrameWith150MovingColliders)->ArgName("ray")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
