#include <sstream>

#include "Frames.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/MeshRecipes.h"

namespace {

using namespace engine;

/// The file is right-handed; a line holds position, size, rotation and colour.
void AddBoxes(GameObject& scene) {
    std::istringstream lines(ReadFile(Resources::ProgramFolder() / "../benchmarks/boxes.txt").value());
    const MeshPtr cube = MeshRecipes::Box(Vec3(1));
    Vec3 at, size;
    Quat turn;
    Color colour;
    while (lines >> at.x >> at.y >> at.z >> size.x >> size.y >> size.z >> turn.w >> turn.x >> turn.y >> turn.z >>
           colour.R >> colour.G >> colour.B) {
        GameObject& box = GameObject::Create("Box", &scene);
        box.SetLocalPosition({at.x, at.y, -at.z});
        box.SetLocalRotation({turn.w, -turn.x, -turn.y, turn.z});
        MeshRenderer& renderer = box.AddComponent<MeshRenderer>();
        renderer.OwnMaterial().Colour = colour;
        const bool isFloor = size.x > 1;  // needs vertices all over, to take its light
        renderer.Mesh = isFloor ? MeshRecipes::Box(size) : cube;
        if (!isFloor) box.SetLocalScale(size);
    }
}

/// Whole frames at 1280 x 720, off screen. The light moves in each, so the shadow map is always drawn anew.
void SixHundredBoxes(benchmark::State& state) {
    GameObject& scene = Instantiate(Templates::Parse(R"({ "components": [ { "type": "AmbientLight" } ], "children": [
        { "name": "Eye", "position": [0, 2.5, -6], "rotation": [9.4623, 0, 0],
          "components": [ { "type": "Camera", "FieldOfView": 50 } ] },
        { "name": "Key", "position": [3, 8, -5],
          "components": [ { "type": "Light", "Kind": "Key", "Strength": 70, "Cone": 100, "Target": [0, 0, 0] } ] } ] })"));
    AddBoxes(scene);
    Quality::Level = QualityLevel::Low;
    Quality::Samples = state.range(0);
    Graphics::OpenOffScreen();
    Application::RunFrame();

    MeasureFrames(state, [&](int frame) { scene.Find("Key")->SetPosition({3.001f + frame % 2 * 0.001f, 8, -5}); });
}
BENCHMARK(SixHundredBoxes)->ArgName("samples")->Arg(1)->Arg(4)->Apply(AsFrames);

/// A process of its own draws the showcase and writes a small picture of it. Without the driver's cache of built
/// shaders, it is as on the very first start.
void ProcessStartToFirstFrame(benchmark::State& state) {
    if (state.range(0) == 0) setenv("MESA_SHADER_CACHE_DISABLE", "true", /*replace=*/true);
    const std::string command = "'" + (Resources::ProgramFolder() / "vantorel").string() +
                                "' --picture /dev/null --scene showcase --quality 0 --size 320x180";
    for (auto _ : state)
        if (std::system(command.c_str()) != 0) state.SkipWithError("no picture");
}
BENCHMARK(ProcessStartToFirstFrame)->ArgName("cached")->Arg(1)->Arg(0)->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace
