#pragma once

#include <boost/describe/enum.hpp>
#include <map>

#include "engine/scene/Component.h"

namespace game {

class Bomb;
class BombComponent;
class HoldableSpawnPoint;
class ObjectPool;
class SeededRandom;
class TimerComponent;
struct ComponentPool;
struct GeneratorSetting;

BOOST_DEFINE_ENUM_CLASS(BombTypeEnum, Default, NoWidgets, Tabletop)

/// Builds a bomb from a setting and a seed: the same two always give the same case, modules, widgets and puzzles.
/// Its own choices come from a generator of its own; it seeds the global stream for the widgets and the modules.
class BombGenerator : public engine::Component {
public:
    static inline int DebugLastBombSeed = 0;

    /// A case to use instead of one from the pool, unless only the pool has one with room for all modules.
    engine::OptionalPtr<engine::GameObject> BombTemplateOverride;
    engine::Ptr<ObjectPool> BombTemplatePool;
    engine::Ptr<TimerComponent> timerComponentTemplate;
    engine::Ptr<BombComponent> emptyComponentTemplate;
    std::vector<engine::Ptr<BombComponent>> componentTemplates;  ///< one for each kind of module

    Bomb& CreateBomb(const GeneratorSetting& settings, const HoldableSpawnPoint& spawn, int seed,
                     BombTypeEnum bombType = BombTypeEnum::Default);

    /// Lets pools ask for the template by this name. Of two templates under one name the first stays.
    void AddTemplate(const std::string& name, BombComponent* moduleTemplate);

private:
    /// The chosen modules, in the order of their drawing.
    struct Choice {
        std::vector<const BombComponent*> TimerFace;
        std::vector<const BombComponent*> AnyFace;
    };

    void OnCreated() override;

    const engine::GameObject& GetBombTemplate(const GeneratorSetting& settings, SeededRandom& rand) const;
    Choice ChooseModules(const GeneratorSetting& settings, SeededRandom& rand) const;
    std::vector<std::string> KnownNamesOf(const ComponentPool& pool) const;
    void FillSlots(Bomb& bomb, const GeneratorSetting& settings, SeededRandom& rand) const;
    void GenerateWidgets(Bomb& bomb, const GeneratorSetting& settings) const;

    std::map<std::string, engine::Ptr<BombComponent>> componentTemplateDictionary;

    BOOST_DESCRIBE_CLASS(BombGenerator, (engine::Component),
                         (BombTemplateOverride, BombTemplatePool, timerComponentTemplate, emptyComponentTemplate,
                          componentTemplates),
                         (), ())
};

}  // namespace game
