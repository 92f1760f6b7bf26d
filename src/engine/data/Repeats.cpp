#include "engine/data/Repeats.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/data/ContentError.h"

namespace engine {
namespace {

constexpr std::size_t MOST_REPEATED_BYTES = 8'000'000;
constexpr std::size_t BYTES_PER_VALUE = 16;

/// Takes the number that follows the sign at the start of the text.
double TakeOperand(std::string_view& text) {
    double operand = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), operand);
    if (error != std::errc()) throw ContentError(fmt::format("expected a number after \"{}\"", text.front()));
    text.remove_prefix(end - text.data());
    return operand;
}

/// Works through steps such as "*0.03+0.1" from left to right.
Json Calculate(const Json& start, std::string_view steps) {
    if (!start.is_number()) throw ContentError("this is no number");
    double value = start.get<double>();
    while (!steps.empty()) {
        const char sign = steps.front();
        const double operand = TakeOperand(steps);
        switch (sign) {
            case '*': value *= operand; break;
            case '+': value += operand; break;
            case '-': value -= operand; break;
            default: throw ContentError("expected *, + or -");
        }
    }
    const bool isWhole = std::abs(value) < 1e9 && value == std::round(value);
    return isWhole ? Json(static_cast<int>(value)) : Json(value);
}

class Expander {
public:
    Json Expand(const Json& json) {
        Spend(BYTES_PER_VALUE);
        if (json.is_string()) return names.empty() ? json : Substitute(json.get_ref<const std::string&>());
        if (!json.is_structured()) return json;
        Json result(json.type());
        if (json.is_object()) AddMembers(json, result);
        if (json.is_array())
            for (const Json& item : json) AddItem(item, result);
        return result;
    }

private:
    using Action = std::function<void()>;

    void AddItem(const Json& item, Json& list) {
        if (item.size() == 2 && item.contains("for") && item.contains("each"))
            Repeat(item["for"], [&] { AddItem(item["each"], list); });
        else
            list.push_back(Expand(item));
    }

    void AddMembers(const Json& members, Json& object) {
        if (!members.is_object()) throw ContentError("each", "expected an object");
        if (members.contains("for") != members.contains("each")) throw ContentError("\"for\" and \"each\" go together");
        for (const auto& [key, value] : members.items()) {
            if (key == "each") Repeat(members["for"], [&] { AddMembers(value, object); });
            if (key == "each" || key == "for") continue;
            const std::string name = TextOf(Expand(key));
            if (object.contains(name)) throw ContentError(fmt::format("\"{}\" is there twice", name));
            Spend(object.size());  // members are searched one by one
            object[name] = Expand(value);
        }
    }

    void Repeat(const Json& ranges, const Action& action) {
        if (!ranges.is_object() || ranges.empty()) throw ContentError("for", "expected names with their values");
        Bind(ranges.begin(), ranges.end(), action);
    }

    /// Runs the action for every combination of the ranges' values; the last range changes fastest.
    void Bind(Json::const_iterator range, Json::const_iterator end, const Action& action) {
        Spend(BYTES_PER_VALUE);
        if (range == end) return action();
        if (names.size() >= MOST_NAMES) throw ContentError("for", "too many names");
        const Json values = Expand(*range);
        const bool isCount = values.is_number_integer() && values >= 0;
        if (!isCount && !values.is_array()) throw ContentError("for", range.key() + ": expected a count or a list");
        for (std::size_t i = 0; i < (isCount ? values.get<std::size_t>() : values.size()); ++i) {
            names.emplace_back(range.key(), isCount ? Json(i) : values[i]);
            Bind(std::next(range), end, action);
            names.pop_back();
        }
    }

    /// A text that is one placeholder and no more becomes the value itself.
    Json Substitute(std::string_view text) {
        std::string result;
        for (std::size_t at = 0; at < text.size(); ++at) {
            const std::size_t close = text[at] == '{' ? text.find_first_of("{}", at + 1) : text.npos;
            const bool isClosed = close != text.npos && text[close] == '}';
            const std::optional<Json> value = isClosed ? ValueOf(text.substr(at + 1, close - at - 1)) : std::nullopt;
            const std::string piece = value ? TextOf(*value) : std::string(1, text[at]);
            Spend(piece.size());
            if (value && at == 0 && close + 1 == text.size()) return *value;
            result += piece;
            if (value) at = close;
        }
        return result;
    }

    /// None for braces that begin with no name of a repeat: they are part of the text.
    std::optional<Json> ValueOf(std::string_view placeholder) const {
        const std::string_view path = placeholder.substr(0, placeholder.find_first_of("*+-"));
        const std::string_view name = path.substr(0, path.find('.'));
        const auto bound = std::ranges::find(names.rbegin(), names.rend(), name, &Name::first);
        if (bound == names.rend()) return std::nullopt;
        return At(fmt::format("{{{}}}", placeholder), [&] {
            const std::string field(path.substr(std::min(name.size() + 1, path.size())));
            if (!field.empty() && !bound->second.contains(field)) throw ContentError("there is no such field");
            const Json& value = field.empty() ? bound->second : bound->second[field];
            return path == placeholder ? value : Calculate(value, placeholder.substr(path.size()));
        });
    }

    static std::string TextOf(const Json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

    void Spend(std::size_t bytes) {
        if (names.empty()) return;
        repeatedBytes += bytes;
        if (repeatedBytes > MOST_REPEATED_BYTES) throw ContentError("for", "this repeats too much");
    }

    using Name = std::pair<std::string, Json>;
    static constexpr std::size_t MOST_NAMES = 16;

    std::vector<Name> names;  ///< the innermost last
    std::size_t repeatedBytes = 0;
};

}  // namespace

Json ExpandRepeats(const Json& document) {
    return Expander().Expand(document);
}

}  // namespace engine
