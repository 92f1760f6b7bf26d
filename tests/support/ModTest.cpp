#include "support/ModTest.h"

#include <fstream>

#include "engine/data/Resources.h"
#include "engine/log/Console.h"
#include "support/Zipped.h"

namespace fs = std::filesystem;

ModTest::~ModTest() {
    engine::Console::OnMessage.Remove(&Warnings);
}

ModTest::ModTest() {
    fs::current_path(Folder);
    engine::Console::OnMessage.Add(
        &Warnings, [this](const std::string& text, const std::string&, engine::LogType type) {
            if (type == engine::LogType::Warning && text.find("FileUtilityHelper") == text.npos)
                Warnings.push_back(text);
        });
}

void ModTest::Write(const std::string& path, const std::string& bytes) {
    fs::create_directories(fs::path("mods/" + path).parent_path());
    std::ofstream("mods/" + path, std::ios::binary) << bytes;
}

void ModTest::Install(const std::string& id, const Files& bundle) {
    Write(id + "/modInfo.json", fmt::format(R"({{ "ID": "{0}", "Title": "The {0}" }})", id));
    if (!bundle.empty()) Write(id + "/all.bundle", Zipped(bundle));
}

void ModTest::InstallSample(const std::string& id) {
    fs::create_directories("mods");
    fs::copy(engine::Resources::ProgramFolder() / "examples/mods/SampleMod", "mods/" + id, fs::copy_options::recursive);
    if (id == "SampleMod") return;
    fs::rename("mods/" + id + "/SampleMod.so", "mods/" + id + "/" + id + ".so");
    Install(id, {});
}

std::string ModTest::ModuleOfType(const std::string& type, const std::string& api) {
    return fmt::format(R"({{ "components": [ {{ "type": "{}", "ModuleType": "{}" }} ] }})", api, type);
}

void ModTest::LoadMods() {
    ReachSetup();
    Mods().EnableMods();
    const engine::TaskHandle run = Mods().StartTask(Mods().CheckAndLoadMods());
    if (!RunUntil([&] { return !run.IsRunning(); }, /*seconds=*/1e5f))
        throw std::runtime_error("The mods never loaded");
}

engine::GameObject& ModTest::PlaceBehindBomb() {
    const engine::GameObject& first = Bomb().Owner();
    engine::GameObject& place = engine::GameObject::Create("Place");
    place.SetPosition(first.TransformPoint({0, 0.095f, 0.28f}));
    place.SetRotation(first.Rotation() * engine::Euler(-90, 0, 0));
    return place;
}
