#include "engine/text/SystemFont.h"

#include <fontconfig/fontconfig.h>

#include <map>
#include <memory>

namespace engine {
namespace {

std::optional<SystemFont> MatchSystemFont(std::u32string_view characters, const std::string& language, bool isBold) {
    static const std::shared_ptr<FcConfig> config(FcInitLoadConfigAndFonts(), FcConfigDestroy);
    if (!config) return std::nullopt;

    const std::shared_ptr<FcCharSet> letters(FcCharSetCreate(), FcCharSetDestroy);
    for (const char32_t character : characters) FcCharSetAddChar(letters.get(), character);
    const std::shared_ptr<FcPattern> wish(FcPatternCreate(), FcPatternDestroy);
    FcPatternAddCharSet(wish.get(), FC_CHARSET, letters.get());
    FcPatternAddString(wish.get(), FC_LANG, reinterpret_cast<const FcChar8*>(language.c_str()));
    FcPatternAddInteger(wish.get(), FC_WEIGHT, isBold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
    FcPatternAddBool(wish.get(), FC_OUTLINE, FcTrue);
    FcConfigSubstitute(config.get(), wish.get(), FcMatchPattern);
    FcDefaultSubstitute(wish.get());

    FcResult result = FcResultNoMatch;
    const std::shared_ptr<FcPattern> match(FcFontMatch(config.get(), wish.get(), &result), FcPatternDestroy);
    FcChar8* file = nullptr;
    if (!match || FcPatternGetString(match.get(), FC_FILE, 0, &file) != FcResultMatch) return std::nullopt;
    SystemFont font{reinterpret_cast<const char*>(file)};
    FcPatternGetInteger(match.get(), FC_INDEX, 0, &font.Index);
    font.Index &= 0xFFFF;  // above it stands the instance of a variable font
    return font;
}

}  // namespace

std::optional<SystemFont> SystemFont::For(std::u32string_view characters, const std::string& language, bool isBold) {
    static std::map<std::tuple<std::u32string, std::string, bool>, std::optional<SystemFont>> answers;
    const auto [answer, isNew] = answers.try_emplace({std::u32string(characters), language, isBold});
    if (isNew) answer->second = MatchSystemFont(characters, language, isBold);
    return answer->second;
}

}  // namespace engine
