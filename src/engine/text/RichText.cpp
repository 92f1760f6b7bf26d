#include "engine/text/RichText.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "engine/text/Font.h"
#include "engine/text/Unicode.h"

namespace engine {
namespace {

std::optional<Color> ColourOf(std::string_view value) {
    static const std::map<std::string_view, std::string_view> NAMED = {
        {"black", "#000000"},  {"blue", "#2e6cfa"}, {"green", "#16f57b"}, {"orange", "#ff8a1e"},
        {"yellow", "#fbd024"}, {"red", "#fc3012"},  {"white", "#ffffff"}};
    return Color::Parse(NAMED.contains(value) ? NAMED.at(value) : value);
}

std::optional<float> ScaleOf(std::string_view value) {
    int percent = 0;
    const char* rest = std::from_chars(value.begin(), value.end(), percent).ptr;
    if (percent <= 0 || std::string_view(rest, value.end()) != "%") return std::nullopt;
    return percent / 100.0f;
}

class Parser {
public:
    RichText Parse(std::string_view text) {
        while (!text.empty()) {
            const std::size_t close = text.starts_with('<') ? text.find('>') : text.npos;
            const bool isTag = close != text.npos && TakeTag(text.substr(1, close - 1));
            const std::size_t length = isTag ? close + 1 : std::min(text.find('<', 1), text.size());
            if (!isTag) Append(text.substr(0, length));
            text.remove_prefix(length);
        }
        return std::move(result);
    }

private:
    void Append(std::string_view plain) {
        Emphasis emphasis = switches;
        if (!colours.empty()) emphasis.Colour = colours.back();
        if (!scales.empty()) emphasis.Scale = scales.back();
        std::u32string characters = DecodeUtf8(plain);
        std::ranges::replace(characters, U'\t', U' ');  // no font has it
        result.Characters += characters;
        result.Emphases.resize(result.Characters.size(), emphasis);
    }

    bool TakeTag(std::string_view tag) {
        const bool opens = !tag.starts_with('/');
        if (!opens) tag.remove_prefix(1);
        const std::string_view name = tag.substr(0, tag.find('='));
        std::string_view value = tag.substr(std::min(name.size() + 1, tag.size()));
        if (value.starts_with('"')) value = value.substr(1, value.find('"', 1) - 1);

        if (name == "color") return opens ? Push(colours, ColourOf(value)) : Pop(colours);
        if (name == "size") return opens ? Push(scales, ScaleOf(value)) : Pop(scales);
        if (tag == "b")
            switches.IsBold = opens;
        else if (tag == "i")
            switches.IsItalic = opens;
        else if (tag == "u")
            switches.IsUnderlined = opens;
        else if (name == "sprite")
            Append(Font::SpriteSign(std::string(value)));
        else
            return false;
        return true;
    }

    template <class T>
    static bool Push(std::vector<T>& stack, std::optional<T> value) {
        if (value) stack.push_back(*value);
        return value.has_value();
    }
    template <class T>
    static bool Pop(std::vector<T>& stack) {
        if (!stack.empty()) stack.pop_back();
        return true;
    }

    RichText result;
    Emphasis switches;
    std::vector<Color> colours;
    std::vector<float> scales;
};

}  // namespace

RichText RichText::Parse(std::string_view text) {
    return Parser().Parse(text);
}

}  // namespace engine
