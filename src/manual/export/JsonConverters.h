#pragma once

#include <optional>

#include "engine/data/Type.h"
#include "rules/logic/Rule.h"
#include "rules/maze/Maze.h"

// The JSON forms of rules and their parts. Reading throws for an unknown property, solution, type or value.

namespace game {

/// An array of objects with Key, Type and Value.
struct JsonArgsDictionaryConverter {
    static engine::Json WriteJson(const RuleArgs& args);
    /// None for null. Only the types that a `RuleArg` can hold are accepted.
    static std::optional<RuleArgs> ReadJson(const engine::Json& json);
};

/// The maze's text form.
struct JsonMazeConverter {
    static engine::Json WriteJson(const Maze& maze);
    static Maze ReadJson(const engine::Json& json);
};

/// An object with the Name, which reads back as the same shared property.
struct JsonQueryablePropertyConverter {
    static engine::Json WriteJson(const QueryableProperty& property);
    static const QueryableProperty& ReadJson(const engine::Json& json);
};

/// An object with the Name, which reads back as the same shared solution.
struct JsonSolutionConverter {
    static engine::Json WriteJson(const Solution& solution);
    static const Solution& ReadJson(const engine::Json& json);
};

/// All of a rule but its cached sentence.
struct JsonRuleConverter {
    static engine::Json WriteJson(const Rule& rule);
    static Rule ReadJson(const engine::Json& json);
};

}  // namespace game
