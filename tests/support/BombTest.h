#pragma once

#include "core/Bomb.h"
#include "core/BombComponent.h"
#include "core/generation/BombGenerator.h"
#include "core/widgets/PortWidget.h"
#include "progress/missions/GeneratorSetting.h"
#include "support/GameTest.h"

/// Base of the tests that need a real bomb. Set the fields that matter, call `Build`, and play:
///
///     Widgets = {.Serial = "AB3DE7", .Batteries = 2};
///     Build({ComponentTypeEnum::Wires}, /*seed*/ 3);
///     Press(Module<WireSetComponent>().wires[2]->Owner());
///     EXPECT_EQ(Passes, 1);
class BombTest : public GameTest {
protected:
    /// What the modules are told of the outside of the case.
    struct ForcedWidgets {
        std::string Serial = "AB3DE7";
        int Batteries = 0;
        std::vector<std::string> LitIndicators;
        std::vector<std::string> UnlitIndicators;
        std::vector<game::PortWidget::PortType> Ports;
    };

    /// All but the pools, which `Build` adds. A test of strikes that must not explode sets `NumStrikes` to 0.
    game::GeneratorSetting Setting;
    /// Without it, the widgets are those that the seed gives.
    std::optional<ForcedWidgets> Widgets;
    /// Without it, the rules are those of the English manual.
    std::optional<int> ManualSeed;

    engine::Ptr<game::BombGenerator> Generator;
    engine::Ptr<game::Bomb> Bomb;
    /// Of all modules, since the last bomb was built.
    int Passes = 0;
    int Strikes = 0;

    BombTest();
    ~BombTest() override;

    /// Replaces the bomb by one with these modules, and takes it through its start and activation. Its timer runs.
    game::Bomb& Build(const std::vector<game::ComponentTypeEnum>& kinds, int seed = 1);
    /// The same up to the start of its modules: the room is still dark.
    game::Bomb& BuildInactive(const std::vector<game::ComponentTypeEnum>& kinds, int seed = 1);
    void Activate();

    /// The first module of this class on the bomb, or a later one.
    template <class T>
    T& Module(int index = 0) const {
        for (game::BombComponent* module : Bomb->BombComponents)
            if (T* match = dynamic_cast<T*>(module); match && index-- == 0) return *match;
        throw std::logic_error("The bomb has no such module.");
    }

    /// Works a part through its `Selectable`, as every control scheme does. No time passes.
    static void Press(const engine::GameObject& part);
    static void Hold(const engine::GameObject& part);
    static void Release(const engine::GameObject& part);

    /// Adds a widget that gives this answer to this key.
    void AddAnswer(const std::string& key, const std::string& answer);

private:
    void Force(const ForcedWidgets& widgets);
};
