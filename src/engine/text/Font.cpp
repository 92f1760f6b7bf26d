#include "engine/text/Font.h"

#include <algorithm>

#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"

namespace engine {
namespace {

struct FontTable {
    std::map<std::string, Font> Fonts;
    std::vector<FallbackFont> Fallbacks;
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
        for (const FallbackFont& fallback : Table().Fallbacks) {
            for (const bool isBold : {false, true}) Typeface::Get(fallback.File(isBold));
            Resources::Read("fonts/" + fallback.Licence);
        }
    });
});

}  // namespace

bool FallbackFont::IsMeantFor(const Locale& locale) const {
    return std::ranges::any_of(Languages, [&](const std::string& language) { return locale.Is(language); });
}

const Font& Font::Get(const std::string& name) {
    const auto font = Table().Fonts.find(name);
    if (font == Table().Fonts.end()) throw ContentError("there is no font \"" + name + "\"");
    return font->second;
}

std::vector<const FallbackFont*> Font::Fallbacks(const Locale& locale) {
    std::vector<const FallbackFont*> fallbacks;
    for (const FallbackFont& fallback : Table().Fallbacks) fallbacks.push_back(&fallback);
    std::ranges::stable_partition(fallbacks, [&](const FallbackFont* one) { return one->IsMeantFor(locale); });
    return fallbacks;
}

std::string Font::SpriteSign(const std::string& name) {
    return Table().Sprites.contains(name) ? Table().Sprites.at(name) : "";
}

const Typeface& Font::FaceFor(char32_t character, const Locale& locale) const {
    if (const Typeface& own = Face(); own.Has(character)) return own;
    for (const FallbackFont* fallback : Fallbacks(locale))
        if (const Typeface& face = Typeface::Get(fallback->File(IsBold)); face.Has(character)) return face;
    return Face();
}

}  // namespace engine
