#include "engine/scene/Scenes.h"

#include "engine/data/Bundle.h"
#include "engine/log/Console.h"
#include "engine/scene/Cloner.h"
#include "engine/scene/Preload.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

std::vector<std::shared_ptr<SceneLoad>> requests;
std::string activeName;

bool IsReadingInBackground(SceneLoad& load) {
    if (!load.Reading && !load.IsRead && !load.AllowActivation)
        load.Reading = std::make_shared<Preload>(Bundle::Game(), std::vector{"scenes/" + load.Name + ".json"});
    return load.Reading && !load.Reading->Advance();
}

}  // namespace

std::shared_ptr<SceneLoad> Scenes::Load(const std::string& name, SceneLoad::Mode how) {
    return requests.emplace_back(std::make_shared<SceneLoad>(SceneLoad{name, how}));
}

const std::string& Scenes::ActiveName() {
    return activeName;
}

void Scenes::SwitchIfDue() {
    for (const auto& load : std::exchange(requests, {})) {
        if (IsReadingInBackground(*load)) {
            requests.push_back(load);
            continue;
        }
        const auto advance = [&load] {
            try {
                Advance(load);
            } catch (const std::exception& problem) {
                if (!load->OnFailed) throw;
                load->OnFailed(problem);
            }
        };
        Console::Guard(advance, [&load] { return "loading the scene " + load->Name; });
    }
}

void Scenes::Advance(const std::shared_ptr<SceneLoad>& load) {
    load->IsDone = true;  // stays so if reading throws
    const GameObject& prototype = Templates::GetScene(load->Name);
    load->Reading = nullptr;
    load->IsRead = true;
    load->IsDone = load->AllowActivation;
    if (load->AllowActivation)
        Activate(*load, prototype);
    else if (load.use_count() > 1)  // a held scene that nobody can let go of any more is dropped
        requests.push_back(load);
}

void Scenes::DropRequests() {
    for (const auto& load : std::exchange(requests, {})) load->Reading = nullptr;
}

void Scenes::Activate(const SceneLoad& load, const GameObject& prototype) {
    if (load.How == SceneLoad::Mode::Replace) {
        World::DestroyAll(/*keptOnesToo=*/false);
        activeName = load.Name;
    }
    World::Unpack(Cloner::CloneAsleep(prototype, nullptr));
    if (load.OnCompleted) load.OnCompleted();
}

}  // namespace engine
