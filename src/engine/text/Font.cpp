#include "engine/text/Font.h"

#include <algorithm>

#include "engine/data/Bundle.h"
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

/// Empty for a stranger's bundle that has none.
FontTable& Table(Bundle& bundle = Bundle::Game()) {
    static const std::string file = "fonts/fonts.json";
    auto& tables = bundle.Cache<FontTable>();
    if (tables.contains(file) || (bundle.Parent() && !bundle.Has(file))) return tables[file];
    const std::string text = bundle.Read(file);
    FontTable& table = tables[file] = At(file, [&] { return FromJsonText<FontTable>(text); });
    for (auto& [name, font] : table.Fonts) font.Holder = &bundle;
    return table;
}

const bool CHECKS_FONT = ContentCheck::RegisterForBundles([](ContentCheck& check) {
    check.Try([] {
        for (const auto& [name, font] : Table(Bundle::Current()).Fonts) font.Face();
        if (Bundle::Current().Parent()) return;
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
    for (Bundle* bundle = &Bundle::Current(); bundle; bundle = bundle->Parent())
        if (const auto& fonts = Table(*bundle).Fonts; fonts.contains(name)) return fonts.at(name);
    throw ContentError("there is no font \"" + name + "\"");
}

std::string Font::LastingName(const std::string& name) {
    const Font& font = Get(name);
    if (!font.Holder->Parent()) return name;
    font.Face();
    const std::string lasting = font.Holder->Name + "/" + name;
    Table().Fonts.try_emplace(lasting, font);
    return lasting;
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
