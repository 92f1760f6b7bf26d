#pragma once

#include "core/TimerComponent.h"
#include "support/BombTest.h"

/// A bomb of modules without a puzzle, which pass and strike when the test says so.
class CoreTest : public BombTest {
protected:
    /// Enters a module of this class under a name; `fields` are further members of its component's JSON.
    void AddKind(const std::string& name, const std::string& moduleClass = "BombComponent",
                 const std::string& fields = {}) {
        const std::string text = fmt::format(R"({{ "name": "{}", "use": "bomb/Module",
            "children": [{{ "name": "Light", "components": [{{ "type": "StatusLightParent" }}] }}],
            "components": [{{ "type": "{}", "ComponentType": "Mod", "StatusLightParent": "Light" {} }}] }})",
                                             name, moduleClass, fields);
        Generator->AddTemplate(name, engine::Templates::Parse(text).GetComponent<game::BombComponent>());
    }

    void AddPool(int count, std::vector<std::string> names) {
        Setting.ComponentPools.push_back({.Count = count, .ModTypes = std::move(names)});
    }

    /// One more module for every bomb of the test.
    void AddModule(const std::string& name, const std::string& moduleClass = "BombComponent",
                   const std::string& fields = {}) {
        AddKind(name, moduleClass, fields);
        AddPool(1, {name});
    }

    game::BombComponent& Named(const std::string& name) const {
        return *engine::Ptr(Bomb->visualTransform->Find(name))->GetComponent<game::BombComponent>();
    }
    void Strike(const std::string& name) const { Named(name).HandleStrike(game::InteractionTypeEnum::Other); }
    game::TimerComponent& Timer() const { return *Bomb->GetTimer(); }
};
