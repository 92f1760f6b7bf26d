#pragma once

#include <array>
#include <string>
#include <variant>
#include <vector>

#include "rules/Colors.h"
#include "rules/Positions.h"

namespace game {

/// Which of the knob's lamps are lit, numbered as in `Positions::KNOB_LEDS`.
using LEDConfiguration = std::array<bool, Positions::KNOB_LEDS.Count()>;

using RuleArg =
    std::variant<int, std::string, WireColor, ButtonColor, ButtonInstruction, BigButtonLEDColor, LEDConfiguration>;

/// An enumeration by its name; lamps as "X" for lit and "O" for dark.
std::string TextOf(const RuleArg& value);

/// The named arguments of a query or a solution, in the order in which they were added.
class RuleArgs {
public:
    using Entry = std::pair<std::string, RuleArg>;

    RuleArgs() = default;
    RuleArgs(std::string name, RuleArg value) { Add(std::move(name), std::move(value)); }

    /// Throws when the name is taken.
    void Add(std::string name, RuleArg value);
    /// Throws when there is no such argument, or when it is of another type.
    template <class T>
    const T& Get(std::string_view name) const {
        return std::get<T>(At(name));
    }
    const RuleArg& At(std::string_view name) const;

    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    bool operator==(const RuleArgs&) const = default;

private:
    std::vector<Entry> entries;
};

/// Fills each "{name}" with that argument, and each "{name:singular;plural}" with the word that suits its number.
std::string SubArgs(std::string_view text, const RuleArgs& args);

}  // namespace game
