#include "core/generation/BombGenerator.h"

#include "core/Bomb.h"
#include "core/StrikeIndicator.h"
#include "core/TimerComponent.h"
#include "core/generation/BombFace.h"
#include "core/generation/SlotFiller.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableSpawnPoint.h"
#include "core/interaction/Selectable.h"
#include "core/widgets/WidgetGenerator.h"
#include "engine/Engine.h"
#include "flow/batching/StaticCombiner.h"
#include "flow/batching/TexturePacker.h"
#include "mods/adapters/ModModules.h"
#include "mods/api/JxBomb.h"
#include "mods/loading/ModManager.h"
#include "platform/objects/ObjectPool.h"
#include "progress/missions/GeneratorSetting.h"
#include "rules/SeededRandom.h"
#include "rules/logic/WeightedPicker.h"

namespace game {
namespace {

const engine::Logger bombGeneratorLog("BombGenerator");

constexpr int MAX_STRIKE_LAMPS = 4;
/// What a kind's weight is multiplied by when it is drawn, for the rest of its pool.
constexpr float REPEAT_WEIGHT = 0.2f;

int CapacityOf(const engine::GameObject& bombCase, bool frontFaceOnly) {
    if (const auto* description = bombCase.GetComponent<JxBomb>()) return SlotsOf(*description, frontFaceOnly);
    const auto* bomb = bombCase.GetComponent<Bomb>();
    return bomb ? SlotsOf(*bomb, frontFaceOnly) : 0;
}

std::string Listed(const std::vector<const BombComponent*>& modules) {
    std::string list;
    for (const BombComponent* module : modules) list += (list.empty() ? "" : ", ") + module->Describe();
    return list;
}

void ConnectFaces(const Bomb& bomb, bool frontFaceOnly) {
    auto& selectable = bomb.NeedComponent<Selectable>();
    selectable.Children.clear();
    for (const auto& face : bomb.Faces) {
        selectable.Children.push_back(&face->NeedComponent<Selectable>());
        if (frontFaceOnly) break;
    }
    selectable.Init();
}

void SetStrikesAndTime(Bomb& bomb, const GeneratorSetting& settings) {
    const TimerComponent* timer = bomb.GetTimer();
    if (!timer) return;
    timer->StrikeIndicator->SetNumIndicators(std::clamp(settings.NumStrikes, 1, MAX_STRIKE_LAMPS + 1) - 1);
    bomb.StrikeIndicator = timer->StrikeIndicator;
    bomb.NumStrikesToLose = settings.NumStrikes;
    bomb.SetTotalTime(settings.TimeLimit);
}

void ShrinkAndBatch(Bomb& bomb) {
    for (const auto& module : bomb.BombComponents) module->PrepareForBatch();
    bomb.visualTransform->SetLocalScale(engine::Vec3(bomb.Scale));
    if (auto* packer = bomb.GetComponent<TexturePacker>()) packer->Init();
    StaticCombiner::CombineStatic(bomb.Owner());
    for (const auto& module : bomb.BombComponents) module->BatchComplete();
}

}  // namespace

ENGINE_REGISTER(BombGenerator);

void BombGenerator::OnCreated() {
    std::erase(componentTemplates, nullptr);
    AddTemplate("Empty", emptyComponentTemplate);
    AddTemplate("Timer", timerComponentTemplate);
    for (BombComponent* module : componentTemplates) AddTemplate(engine::NameOf(module->ComponentType), module);

    const ModManager* mods = ModManager::Instance;
    if (!mods) return;
    for (ModBombComponent* module : mods->GetSolvableBombModules()) AddTemplate(module->GetModComponentType(), module);
    for (ModNeedyComponent* module : mods->GetNeedyModules()) AddTemplate(module->GetModComponentType(), module);
}

void BombGenerator::AddTemplate(const std::string& name, BombComponent* moduleTemplate) {
    if (moduleTemplate && !componentTemplateDictionary.emplace(name, moduleTemplate).second)
        bombGeneratorLog.Warn("There is already a template for module type \"{0}\". Leaving out {1}.", name,
                              moduleTemplate->Name());
}

Bomb& BombGenerator::CreateBomb(const GeneratorSetting& settings, const HoldableSpawnPoint& spawn, int seed,
                                BombTypeEnum bombType) {
    bombGeneratorLog.Info("Generating bomb with seed {0}", seed);
    DebugLastBombSeed = seed;
    SeededRandom rand(seed);
    engine::Random::Logic().Seed(seed);
    bombGeneratorLog.Info("Generator settings: {0}", settings.ToString());
    bombGeneratorLog.Info("BombTypeEnum: {0}", engine::NameOf(bombType));

    const engine::GameObject& bombCase = GetBombTemplate(settings, rand);
    const engine::Ptr<Bomb> bomb =
        &engine::Instantiate(bombCase, spawn.Owner().Position(), spawn.Owner().Rotation()).NeedComponent<Bomb>();
    bomb->Owner().SetActive(true);  // a mod may have switched it off, to keep it for the room that names it
    bomb->Seed = seed;
    if (auto* holdable = bomb->GetComponent<FloatingHoldable>()) holdable->HoldableTarget = spawn.HoldableTarget;

    ConnectFaces(*bomb, settings.FrontFaceOnly);
    FillSlots(*bomb, settings, rand);
    std::erase(bomb->BombComponents, nullptr);  // a mod's module may take itself away at once
    GenerateWidgets(*bomb, settings);
    SetStrikesAndTime(*bomb, settings);
    ShrinkAndBatch(*bomb);
    if (ModManager::Instance && ModManager::Instance->AreModsEnabled()) bomb->Owner().GetOrAddComponent<JxBomb>();
    return *bomb;
}

const engine::GameObject& BombGenerator::GetBombTemplate(const GeneratorSetting& settings, SeededRandom& rand) const {
    const auto hasRoom = [&settings](const engine::GameObject* bombCase) {
        return bombCase && CapacityOf(*bombCase, settings.FrontFaceOnly) > settings.GetComponentCount();
    };
    if (hasRoom(BombTemplateOverride)) return *BombTemplateOverride;

    std::vector<const engine::GameObject*> candidates;
    std::ranges::copy_if(BombTemplatePool->Objects, std::back_inserter(candidates), hasRoom);
    const engine::GameObject* own = BombTemplatePool->Default;
    if (candidates.empty() && BombTemplateOverride && !hasRoom(own)) return *BombTemplateOverride;
    // Without a choice nothing is drawn, so a case that does not fit changes no seed's bomb.
    if (candidates.empty() || candidates == std::vector{own}) return *own;
    return *candidates[rand.Next(0, candidates.size())];
}

void BombGenerator::FillSlots(Bomb& bomb, const GeneratorSetting& settings, SeededRandom& rand) const {
    SlotFiller slots(bomb, settings, rand);
    if (settings.FrontFaceOnly) {
        bombGeneratorLog.Debug("Filling in non-front faces with empty components.");
        slots.FillRearWith(*emptyComponentTemplate);
    }
    slots.PlaceTimer(*timerComponentTemplate);

    const Choice choice = ChooseModules(settings, rand);
    bombGeneratorLog.Debug("Bomb component list: RequiresTimerVisibility [{0}], AnyFace: [{1}]",
                           Listed(choice.TimerFace), Listed(choice.AnyFace));
    bombGeneratorLog.Debug("Instantiating RequiresTimerVisibility components on {0}", slots.TimerFaceName());
    for (const BombComponent* module : choice.TimerFace) slots.PlaceOnTimerFace(*module);
    bombGeneratorLog.Debug("Instantiating remaining components on any valid face.");
    for (const BombComponent* module : choice.AnyFace) slots.PlaceOnAnyFace(*module);
    bombGeneratorLog.Debug("Filling remaining spaces with empty components.");
    slots.FillRestWith(*emptyComponentTemplate);
}

BombGenerator::Choice BombGenerator::ChooseModules(const GeneratorSetting& settings, SeededRandom& rand) const {
    Choice choice;
    for (const ComponentPool& pool : settings.ComponentPools) {
        const std::vector<std::string> names = KnownNamesOf(pool);
        if (names.empty()) {
            bombGeneratorLog.Error("No module type of the component pool {0} is known. Skipping the pool!",
                                   pool.ToString());
            continue;
        }
        WeightedPicker<std::string> kinds(REPEAT_WEIGHT);
        for (int i = 0; i < pool.Count; ++i) {
            const std::string name = kinds.Pick(names, rand);
            const BombComponent& module = *componentTemplateDictionary.at(name);
            bombGeneratorLog.Info("Selected {0} ({1})", name, module.Describe());
            (module.RequiresTimerVisibility ? choice.TimerFace : choice.AnyFace).push_back(&module);
        }
    }
    return choice;
}

std::vector<std::string> BombGenerator::KnownNamesOf(const ComponentPool& pool) const {
    std::vector<std::string> names = pool.GetComponentTypeNames();
    for (int i = std::ssize(names) - 1; i >= 0; --i) {
        const auto entry = componentTemplateDictionary.find(names[i]);
        if (entry != componentTemplateDictionary.end() && entry->second) continue;
        bombGeneratorLog.Error(
            "Module type \"{0}\" in component pool, but no template found with that name. Removing from pool!",
            names[i]);
        names.erase(names.begin() + i);
    }
    return names;
}

void BombGenerator::GenerateWidgets(Bomb& bomb, const GeneratorSetting& settings) const {
    bombGeneratorLog.Debug("Generating Widgets");
    auto* widgets = GetComponent<WidgetGenerator>();
    if (!widgets) return;
    widgets->Init(bomb.WidgetAreas);
    widgets->GenerateWidgets(bomb.WidgetManager, settings.OptionalWidgetCount);
}

}  // namespace game
