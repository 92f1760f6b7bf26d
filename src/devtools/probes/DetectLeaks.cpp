#include <malloc.h>
#include <unistd.h>

#include <fstream>

#include "devtools/probes/TestButtons.h"
#include "engine/Engine.h"
#include "engine/audio/SoundLibrary.h"
#include "engine/data/Bundle.h"
#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "engine/render/assets/Texture.h"
#include "flow/SceneManager.h"

namespace game {
namespace {

double ResidentMegabytes() {
    double pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    return residentPages * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

}  // namespace

/// Lists what is loaded, from scene to scene, and points out what a round or the rooms before it have left behind.
///
/// A scene takes all its objects with it but those that are kept, so it watches these, and lists a new one together
/// with the part of the game in which it came.
class DetectLeaks : public engine::Component {
public:
    std::string NameToLookFor;

    void ListLoadedTextures() {
        std::vector<std::string> names;
        for (const auto& texture : engine::TextureCensus::Take()) names.push_back(texture.Name);
        PrintObjectList("2D textures", names);
    }

    void ListLoadedAudio() {
        std::vector<std::string> names;
        const auto add = [&names](const auto& entries) {
            for (const auto& entry : entries)
                if (entry.Clip.IsOpened()) names.push_back(entry.Clip.Name());
        };
        for (const auto& [name, group] : engine::SoundLibrary::Instance().Groups) add(group.Variations);
        for (const auto& [name, playlist] : engine::SoundLibrary::Instance().Playlists) add(playlist.Songs);
        PrintObjectList("Audio clips", names);
    }

    void ListLoadedSceneObjects() {
        std::vector<std::string> names;
        for (engine::GameObject* root : engine::World::Roots())
            ForEachIn(*root, [&](const engine::GameObject& object) {
                names.push_back(std::string(OriginOf(object)) + object.Name);
            });
        PrintObjectList("Scene objects", names);
    }

    /// A texture goes with its last holder, and all else that was read stays: only the names of textures can be let go.
    void UnloadAssets() {
        auto& known = engine::Bundle::Game().Cache<std::weak_ptr<engine::Texture>>();
        const auto count = std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
        engine::Console::Log(fmt::format("UnloadAssets: forgot {} textures, which had gone already.", count));
    }

    /// No garbage is ever left, but the allocator keeps what has been freed.
    void RuntimeGC() {
        const double before = ResidentMegabytes();
        malloc_trim(0);
        engine::Console::Log(
            fmt::format("RuntimeGC: free memory goes back to the system. Resident: {:.3f} MB, then {:.3f} MB.", before,
                        ResidentMegabytes()));
    }

private:
    struct Kept {
        engine::Ptr<engine::GameObject> Object;
        std::string_view Origin;
    };

    static void ForEachIn(engine::GameObject& object, const std::function<void(engine::GameObject&)>& visit) {
        visit(object);
        for (engine::GameObject* child : object.Children()) ForEachIn(*child, visit);
    }

    void OnCreated() override { engine::World::KeepAcrossScenes(Owner()); }

    void OnStep() override {
        if (TestButtons::Numbered(4).WasPressed()) ListLoadedTextures();
        if (TestButtons::Numbered(3).WasPressed()) UnloadAssets();
        if (TestButtons::RightShoulder().WasPressed()) RuntimeGC();
        if (engine::Input::WentDown(engine::Key::O)) ListLoadedSceneObjects();
    }

    void OnLateStep() override {
        const std::string_view origin = kept.empty() ? "" : PartOfGame();
        for (engine::GameObject* root : engine::World::Roots()) {
            if (!engine::World::IsKept(*root)) continue;
            ForEachIn(*root, [&](engine::GameObject& object) {
                if (Kept& known = kept[&object]; !known.Object) known = {&object, origin};
            });
        }
    }

    static std::string_view PartOfGame() {
        const SceneManager* scene = SceneManager::Instance;
        if (!scene) return "";
        if (scene->GameplayState) return "Gameplay-";
        return scene->CurrentState() == SceneManager::State::Unlock ? "UnlockState-" : "Setup-";
    }

    std::string_view OriginOf(const engine::GameObject& object) const {
        const auto known = kept.find(&object);
        return known != kept.end() && known->second.Object ? known->second.Origin : "";
    }

    void PrintObjectList(std::string_view kind, const std::vector<std::string>& names) const {
        engine::Console::Log(fmt::format("{} currently loaded in the engine's resources:", kind));
        std::string list;
        for (const std::string& name : names) {
            if (name.empty()) continue;
            const auto has = [&name](std::string_view part) { return name.find(part) != name.npos; };
            if (name == NameToLookFor) engine::Console::Log("Object " + name + " is loaded!");
            if (has("Gameplay-") || has("GameplayRoom-"))
                engine::Console::Log(fmt::format("GAMEPLAY object {0} is loaded.", name));
            else if (has("Setup-") || has("UnlockState-"))
                engine::Console::Log(fmt::format("SETUP object {0} is loaded.", name));
            list += name + "\n";
        }
        engine::Console::Log(list);
    }

    std::map<const engine::GameObject*, Kept> kept;

    BOOST_DESCRIBE_CLASS(DetectLeaks, (engine::Component),
                         (NameToLookFor, ListLoadedTextures, ListLoadedAudio, ListLoadedSceneObjects, UnloadAssets,
                          RuntimeGC),
                         (), ())
};

ENGINE_REGISTER(DetectLeaks);

}  // namespace game
