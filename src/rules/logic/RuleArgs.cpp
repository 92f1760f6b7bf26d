#include "rules/logic/RuleArgs.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/data/Enums.h"

namespace game {
namespace {

struct ArgumentText {
    std::string operator()(int number) const { return std::to_string(number); }
    std::string operator()(const std::string& text) const { return text; }
    std::string operator()(const LEDConfiguration& leds) const {
        std::string text;
        for (const bool isLit : leds) text += isLit ? 'X' : 'O';
        return text;
    }
    std::string operator()(auto enumerator) const { return engine::NameOf(enumerator); }
};

std::string FillPlaceholder(std::string_view placeholder, const RuleArgs& args) {
    const std::size_t colon = placeholder.find(':');
    const RuleArg& value = args.At(placeholder.substr(0, colon));
    const std::size_t semicolon = placeholder.find(';', colon);
    if (semicolon == std::string_view::npos) return TextOf(value);
    if (std::get<int>(value) != 1) return std::string(placeholder.substr(semicolon + 1));
    return std::string(placeholder.substr(colon + 1, semicolon - colon - 1));
}

}  // namespace

std::string TextOf(const RuleArg& value) {
    return std::visit(ArgumentText{}, value);
}

void RuleArgs::Add(std::string name, RuleArg value) {
    if (std::ranges::count(entries, name, &Entry::first) > 0) {
        throw std::invalid_argument(fmt::format("The rule argument \"{0}\" is given twice.", name));
    }
    entries.emplace_back(std::move(name), std::move(value));
}

const RuleArg& RuleArgs::At(std::string_view name) const {
    const auto entry = std::ranges::find(entries, name, &Entry::first);
    if (entry == entries.end()) throw std::out_of_range(fmt::format("The rule has no argument \"{0}\".", name));
    return entry->second;
}

std::string SubArgs(std::string_view text, const RuleArgs& args) {
    std::string result;
    for (;;) {
        const std::size_t open = text.find('{');
        const std::size_t close = text.find('}', open);
        if (close == std::string_view::npos) return result.append(text);
        result += text.substr(0, open);
        result += FillPlaceholder(text.substr(open + 1, close - open - 1), args);
        text.remove_prefix(close + 1);
    }
}

}  // namespace game
