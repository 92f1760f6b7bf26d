#include <benchmark/benchmark.h>

#include "engine/Application.h"
#include "engine/Engine.h"

namespace {

using namespace engine;

class Spinner : public Component {
public:
    Ptr<GameObject> Target;
    float Speed = 90;

private:
    void OnStep() override { Target->SetLocalRotation(AngleAxis(angle += Speed * Time::Delta(), UP)); }

    float angle = 0;

    BOOST_DESCRIBE_CLASS(Spinner, (Component), (Target, Speed), (), ())
};
ENGINE_REGISTER(Spinner);

/// A template of a hundred objects; every fourth has a component that points to its first child.
GameObject& HundredObjects() {
    GameObject& root = World::CreatePrototype("Root");
    for (int group = 0; group < 25; ++group) {
        GameObject& parent = group == 0 ? root : GameObject::Create("Group", &root);
        for (int part = 0; part < 3; ++part) GameObject::Create("Part", &parent);
        parent.AddComponent<Spinner>().Target = parent.Children().front();
    }
    return root;
}

void HeadlessFrameOf2000ObjectsWith500Stepping(benchmark::State& state) {
    const GameObject& prototype = HundredObjects();
    GameObject& scene = GameObject::Create("Scene");
    for (int i = 0; i < 20; ++i) Instantiate(prototype, &scene);
    for (auto _ : state) Application::RunFrame();
    Destroy(&scene);
    Application::RunFrame();
}
BENCHMARK(HeadlessFrameOf2000ObjectsWith500Stepping)->Unit(benchmark::kMillisecond);

void CopyTemplateOf100Objects(benchmark::State& state) {
    const GameObject& prototype = HundredObjects();
    for (auto _ : state) {
        GameObject& copy = Instantiate(prototype);
        state.PauseTiming();
        Destroy(&copy);
        Application::RunFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(CopyTemplateOf100Objects)->Unit(benchmark::kMillisecond);

}  // namespace
