#include "engine/text/Font.h"

#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

struct FontTable {
    std::map<std::string, Font> Fonts;
    std::vector<std::string> Fallbacks;
    std::map<std::string, std::string> Sprites;
};
BOOST_DESCRIBE_STRUCT(FontTable, (), (Fonts, Fallbacks, Sprites))

const FontTable& Table() {
    static const auto table = LoadJson<FontTable>("fonts/fonts");
    return table;
}

const bool CHECKS_FONT = ContentCheck::Register([](ContentCheck& check) {
    check.Try([] {
        for (const auto& [name, font] : Table().Fonts) font.Face();
        for (const std::string& file : Table().Fallbacks) Typeface::Get(file);
    });
});

}  // namespace

const Font& Font::Get(const std::string& name) {
    const auto font = Table().Fonts.find(name);
    if (font == Table().Fonts.end()) throw ContentError("there is no font \"" + name + "\"");
    return font->second;
}

std::string Font::SpriteSign(const std::string& name) {
    return Table().Sprites.contains(name) ? Table().Sprites.at(name) : "";
}

const Typeface& Font::FaceFor(char32_t character) const {
    if (const Typeface& own = Face(); own.Has(character)) return own;
    for (const std::string& file : Table().Fallbacks)
        if (const Typeface& fallback = Typeface::Get(file); fallback.Has(character)) return fallback;
    return Face();
}

}  // namespace engine
