#include "engine/text/Font.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Bundle.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"

namespace engine {
namespace {

constexpr char32_t BEYOND_EUROPEAN_LETTERS = 0x590;
/// Outwards or inwards. Beyond it, letters close up or vanish.
constexpr float GREATEST_THICKENING = 0.1f;

bool IsAmong(const std::vector<std::string>& languages, const Locale& locale) {
    return std::ranges::any_of(languages, [&](const std::string& language) { return locale.Is(language); });
}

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
    const std::string text = bundle.ReadJsonText(file);
    FontTable table = At(file, [&] { return FromJsonText<FontTable>(text); });
    for (auto& [name, font] : table.Fonts) {
        if (std::abs(font.Thickening) > GREATEST_THICKENING)
            throw ContentError(file, fmt::format("Fonts: {}: Thickening: it is beyond {}", name, GREATEST_THICKENING));
        font.Holder = &bundle;
    }
    return tables[file] = std::move(table);
}

void OpenFiles(const Font& font) {
    font.Face();
    for (const StandInFont& standIn : font.StandIns) Typeface::Get(standIn.File, *font.Holder);
}

const bool CHECKS_FONT = ContentCheck::RegisterForBundles([](ContentCheck& check) {
    check.Try([] {
        for (const auto& [name, font] : Table(Bundle::Current()).Fonts) OpenFiles(font);
        if (Bundle::Current().Parent()) return;
        for (const FallbackFont& fallback : Table().Fallbacks) {
            for (const bool isBold : {false, true}) Typeface::Get(fallback.File(isBold));
            Resources::Read("fonts/" + fallback.Licence);
        }
    });
});

}  // namespace

bool FallbackFont::IsMeantFor(const Locale& locale) const {
    return IsAmong(Languages, locale);
}

const Font& Font::Get(const std::string& name) {
    for (Bundle* bundle = &Bundle::Current(); bundle; bundle = bundle->Parent())
        if (const auto& fonts = Table(*bundle).Fonts; fonts.contains(name)) return fonts.at(name);
    throw ContentError("there is no font \"" + name + "\"");
}

std::string Font::LastingName(const std::string& name) {
    const Font& font = Get(name);
    if (!font.Holder->Parent()) return name;
    OpenFiles(font);  // while its bundle still has them
    std::string lasting = font.Holder->Name + "/" + name;
    // Another bundle of that name may have one too, such as a mod's next version.
    while (Table().Fonts.try_emplace(lasting, font).first->second.Holder != font.Holder) lasting += "'";
    return lasting;
}

std::vector<const FallbackFont*> Font::Fallbacks(const Locale& locale) {
    std::vector<const FallbackFont*> fallbacks;
    for (const FallbackFont& fallback : Table().Fallbacks) fallbacks.push_back(&fallback);
    std::ranges::stable_partition(fallbacks, [&](const FallbackFont* one) { return one->IsMeantFor(locale); });
    return fallbacks;
}

bool Font::HasGlyph(char32_t character, const Locale& locale) {
    return std::ranges::any_of(Table().Fallbacks, [&](const FallbackFont& fallback) {
        const auto has = [&](bool isBold) { return Typeface::Get(fallback.File(isBold)).HasAll({&character, 1}); };
        return (fallback.Languages.empty() || fallback.IsMeantFor(locale)) && has(false) && has(true);
    });
}

float Font::LeastLineSpacing(const Locale& locale) {
    for (const FallbackFont& fallback : Table().Fallbacks)
        if (fallback.IsMeantFor(locale)) return fallback.LeastLineSpacing;
    return 0;
}

std::string Font::SpriteSign(const std::string& name) {
    return Table().Sprites.contains(name) ? Table().Sprites.at(name) : "";
}

const Typeface& Font::FaceIn(const Locale& locale) const {
    for (const StandInFont& standIn : StandIns)
        if (IsAmong(standIn.Languages, locale)) return Typeface::Get(standIn.File, *Holder);
    return Face();
}

const Typeface* Font::FaceFor(std::u32string_view word, const Locale& locale) const {
    const Typeface* found = nullptr;
    const auto ask = [&](const std::string& file, Bundle& holder) {
        if (!found && Typeface::Get(file, holder).HasAll(word)) found = &Typeface::Get(file, holder);
    };
    // Some fonts have a little of every script, but a language's own face draws its letters and marks better.
    if (!FitsInk && word.front() >= BEYOND_EUROPEAN_LETTERS) {
        for (const FallbackFont& fallback : Table().Fallbacks)
            if (fallback.IsMeantFor(locale)) ask(fallback.File(IsBold), Bundle::Game());
    }
    if (const Typeface& own = FaceIn(locale); !found && own.HasAll(word)) return &own;
    if (found) return found;

    for (const StandInFont& standIn : StandIns)
        if (word.front() < BEYOND_EUROPEAN_LETTERS) ask(standIn.File, *Holder);
    for (const FallbackFont* fallback : Fallbacks(locale)) ask(fallback->File(IsBold), Bundle::Game());
    return found;
}

}  // namespace engine
