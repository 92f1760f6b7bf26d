#include "app/BombDescription.h"

#include <sstream>

#include "core/Bomb.h"
#include "core/TimerComponent.h"
#include "core/generation/BombFace.h"
#include "core/generation/SampleBomb.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "mods/api/JxBombInfo.h"

namespace game {
namespace {

constexpr std::array QUERY_KEYS{JxBombInfo::QUERYKEY_GET_SERIAL_NUMBER, JxBombInfo::QUERYKEY_GET_BATTERIES,
                                JxBombInfo::QUERYKEY_GET_INDICATOR, JxBombInfo::QUERYKEY_GET_PORTS};

/// Some modules show their first stage only a moment after their activation.
constexpr float SETTLING_SECONDS = 3;

void Settle() {
    for (const double end = engine::Time::Now() + SETTLING_SECONDS; engine::Time::Now() < end;)
        engine::Application::RunFrame();
}

std::string DescribeFace(const BombFace& face) {
    std::string text = face.Name() + "\n";
    for (int slot = 0; slot < std::ssize(face.Occupants); ++slot) {
        const auto& module = face.Occupants[slot]->NeedComponent<BombComponent>();
        text += fmt::format("  {} {}\n", slot, engine::NameOf(module.ComponentType));
        std::istringstream puzzle(module.DescribePuzzle());
        for (std::string line; std::getline(puzzle, line);) text += "      " + line + "\n";
    }
    return text;
}

std::string DescribeWidgets(const WidgetManager& widgets) {
    std::string text = "Widgets\n";
    for (const auto& widget : widgets.GetWidgets()) {
        std::string answers;
        for (const char* key : QUERY_KEYS) answers += widget->GetQueryResponse(key, {});
        text += fmt::format("  {:<13}{}\n", widget->Name(), answers);
    }
    return text;
}

}  // namespace

std::string BombDescription::OfRound() {
    Settle();
    return Of(*SceneManager::Instance->GameplayState->Bombs.front());
}

std::string BombDescription::Of(const GeneratorSetting& setting, int seed) {
    const auto& sample = engine::GameObject::Create("Sample").AddComponent<SampleBomb>([&](SampleBomb& wanted) {
        wanted.Setting = setting;
        wanted.Seed = seed;
    });
    Settle();
    return Of(*sample.Bomb);
}

std::string BombDescription::Of(const Bomb& bomb) {
    std::string text = fmt::format("Seed {}, time {}, strike limit {}\n", bomb.Seed,
                                   TimerComponent::GetFormattedTime(bomb.TotalTime, false), bomb.NumStrikesToLose);
    for (const auto& face : bomb.Faces) text += DescribeFace(*face);
    return text + DescribeWidgets(bomb.WidgetManager);
}

}  // namespace game
