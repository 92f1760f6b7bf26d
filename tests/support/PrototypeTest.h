#pragma once

#include "support/BombTest.h"

/// Base of the tests of modules that have no kind.
class PrototypeTest : public BombTest {
protected:
    /// Builds a bomb that never explodes, with one template of modules/prototypes/.
    template <class T>
    T& BuildWith(const std::string& name, int seed = 1) {
        const std::string type = name + std::to_string(seed);
        Generator->AddTemplate(type, engine::Templates::Get("modules/prototypes/" + name).GetComponent<T>());
        Setting.NumStrikes = 0;
        Setting.ComponentPools = {{.Count = 1, .ModTypes = {type}}};
        Build({}, seed);
        return Module<T>();
    }
};
