#include <benchmark/benchmark.h>
#include <unistd.h>

#include <chrono>
#include <fstream>
#include <sstream>

#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRecipes.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Models.h"
#include "engine/text/Text.h"

// Whole frames at 1280 x 720, off screen. Things move in each, so the shadow map is always drawn anew.

namespace {

using namespace engine;

double ResidentMegabytes() {
    long all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return resident * sysconf(_SC_PAGESIZE) / 1e6;
}

/// Runs frames with a change before each, then does away with the scene and the device.
void MeasureFrames(benchmark::State& state, GameObject& scene, const std::function<void(int frame)>& change) {
    Graphics::OpenOffScreen();
    for (const MeshRenderer* part : scene.GetComponentsInChildren<MeshRenderer>()) Graphics::Prepare(*part->Mesh);
    int frame = 0;
    while (frame < 2) {
        change(frame++);
        Application::RunFrame();
    }
    std::chrono::duration<double, std::milli> longest{0};
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        change(frame++);
        Application::RunFrame();
        longest = std::max<decltype(longest)>(longest, std::chrono::steady_clock::now() - start);
    }
    state.counters["longest_ms"] = longest.count();
    state.counters["calls"] = Graphics::Statistics().DrawCalls;
    state.counters["triangles"] = Graphics::Statistics().Triangles;
    state.counters["MB"] = ResidentMegabytes();

    Graphics::Close();
    Quality::Level = std::nullopt;
    Quality::Samples = std::nullopt;
    Destroy(&scene);
    Application::RunFrame();
}

/// The processor's time is that of all cores together.
void AsFrames(benchmark::internal::Benchmark* run) {
    run->Iterations(120)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
}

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

void SixHundredBoxes(benchmark::State& state) {
    GameObject& scene = Instantiate(Templates::Parse(R"({ "components": [ { "type": "AmbientLight" } ], "children": [
        { "name": "Eye", "position": [0, 2.5, -6], "rotation": [9.4623, 0, 0],
          "components": [ { "type": "Camera", "FieldOfView": 50 } ] },
        { "name": "Key", "position": [3, 8, -5],
          "components": [ { "type": "Light", "Kind": "Key", "Strength": 70, "Cone": 100, "Target": [0, 0, 0] } ] } ] })"));
    AddBoxes(scene);
    Quality::Level = QualityLevel::Low;
    Quality::Samples = state.range(0);

    MeasureFrames(state, scene, [&](int frame) { scene.Find("Key")->SetPosition({3 + frame % 2 * 0.001f, 8, -5}); });
}
BENCHMARK(SixHundredBoxes)->ArgName("samples")->Arg(1)->Arg(4)->Apply(AsFrames);

void AddModel(const std::string& name, GameObject& slot) {
    GameObject& model = Instantiate(Models::Get(name + ".glb"), &slot);
    for (Renderer* part : model.GetComponentsInChildren<Renderer>())
        for (const char* otherLook :
             {"Cut", "Snipped", "Blue", "White", "Touch", "Exploded", "Plain", "Deep", "Strike"})
            if (part->Name().find(otherLook) != std::string::npos) part->Owner().SetActive(false);
    for (Text* text : model.GetComponentsInChildren<Text>()) text->Content = "4";
    if (GameObject* place = model.Find("StatusLight")) AddModel("status_light", *place);
}

/// The showcase, with the timer and eleven modules in the case, which is held before the eye.
GameObject& RoomWithHeldBomb() {
    GameObject& scene = Instantiate(Templates::GetScene("showcase"));
    GameObject& bomb = *scene.Find("Case");
    int slot = 0;
    for (const char* module : {"wires", "timer", "keypad", "simon", "button", "complicated", "words", "memory", "morse",
                               "password", "maze", "sequence"}) {
        GameObject& place = *bomb.Find((slot < 6 ? "FrontSlot" : "RearSlot") + std::to_string(slot % 6));
        Destroy(place.Find("Cover"));
        AddModel("backing", place);
        AddModel(module, place);
        ++slot;
    }
    bomb.SetPosition({0, 1.265f, 0.71f});
    bomb.SetRotation(Euler(-86, 0, 0));
    scene.Find("Eye")->SetRotation(NO_ROTATION);
    return scene;
}

void RoomWithTurningBomb(benchmark::State& state) {
    GameObject& scene = RoomWithHeldBomb();
    Quality::Level = static_cast<QualityLevel>(state.range(0));
    MeasureFrames(state, scene, [&](int frame) { scene.Find("Case")->SetRotation(Euler(-86, frame * 3.0f, 0)); });
}
BENCHMARK(RoomWithTurningBomb)->ArgName("quality")->DenseRange(0, 2)->Apply(AsFrames);

void RoomLightsSwitching(benchmark::State& state) {
    GameObject& scene = RoomWithHeldBomb();
    Quality::Level = QualityLevel::Low;
    MeasureFrames(state, scene, [&](int frame) {
        const bool isOn = frame / 10 % 2 == 0;
        for (const char* light : {"Lights/Key", "Third", "Room/Lamp/Lamp/BulbLit"}) scene.Find(light)->SetActive(isOn);
    });
}
BENCHMARK(RoomLightsSwitching)->Apply(AsFrames);

/// A process of its own draws the showcase and writes a small picture of it.
void ProcessStartToFirstFrame(benchmark::State& state) {
    const std::string command = "'" + (Resources::ProgramFolder() / "vantorel").string() +
                                "' --picture /dev/null --scene showcase --quality 0 --size 320x180";
    for (auto _ : state)
        if (std::system(command.c_str()) != 0) state.SkipWithError("no picture");
}
BENCHMARK(ProcessStartToFirstFrame)->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace
