#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "engine/text/Text.h"
#include "engine/text/Typeface.h"
#include "engine/text/Unicode.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

struct RightToLeftCase {
    const char* Original;  ///< in the order of reading
    const char* Desired;   ///< as it must stand, from left to right
};

// clang-format off
const RightToLeftCase RIGHT_TO_LEFT_CASES[] = {
    {"לא נמצאו מודים שהותקנו.",
     ".ונקתוהש םידומ ואצמנ אל"},
    {"עיון ב-Steam Workshop",
     "Steam Workshop-ב ןויע"},
    {"ניהול מודים שהותקנו",
     "ונקתוהש םידומ לוהינ"},
    {"משימות חדשות...",
     "...תושדח תומישמ"},
    {"...מודולים חדשים...",
     "...םישדח םילודומ..."},
    {"(נפתח במנהל הקבצים שלך)",
     "(ךלש םיצבקה להנמב חתפנ)"},
    {"(נפתח בסייר הקבצים של Windows)",
     "(Windows לש םיצבקה רייסב חתפנ)"},
    {"מצאו והורידו מודים שנוצרו על ידי קהילת ה-Steam.",
     ".Steam-ה תליהק ידי לע ורצונש םידומ ודירוהו ואצמ"},
    {"מבטל מוד 43 מתוך 384:",
     ":384 ךותמ 43 דומ לטבמ"},
    {"אוסף את נתוני המודים מה-Steam Workshop...",
     "...Steam Workshop-המ םידומה ינותנ תא ףסוא"},
    {"<color=yellow>בטלו את בחירת מודול החוטים</color>.",
     ".<color=yellow>םיטוחה לודומ תריחב תא ולטב</color>"},
    {"לחצו על מודול הכפתור הגדול ו<color=yellow>לחצו על הכפתור הגדול</color>.",
     ".<color=yellow>לודגה רותפכה לע וצחל</color>ו לודגה רותפכה לודומ לע וצחל"},
    {"[ טקסט ]",
     "[ טסקט ]"},
    {"סעיף 2: מבוא",
     "אובמ :2 ףיעס"},
    {"4.2",
     "4.2"},
    {"מבטל מוד 4.3 מתוך 384:",
     ":384 ךותמ 4.3 דומ לטבמ"},
    {"מבטל מוד 43. מתוך 384:",
     ":384 ךותמ .43 דומ לטבמ"},
    {"מבטל מוד .43 מתוך 384:",
     ":384 ךותמ 43. דומ לטבמ"},
    {"(נפתח הקבצים של Windows) בסייר",
     "רייסב (Windows לש םיצבקה חתפנ)"},
    {"בסייר (נפתח הקבצים של Windows)",
     "(Windows לש םיצבקה חתפנ) רייסב"},
    {"www.codexa.example/he",
     "www.codexa.example/he"},
    {"",
     ""},
};
// clang-format on

/// A bracket that the layout has turned round counts as the one that it now looks like.
char32_t AsShown(char32_t character, const engine::TextLayout::Letter& letter) {
    constexpr std::u32string_view BRACKETS = U"()[]";
    if (BRACKETS.find(character) == BRACKETS.npos) return character;
    for (int i = 0; i < std::ssize(BRACKETS); ++i)
        if (letter.Face->Shape(BRACKETS, i, i + 1, /*isRightToLeft=*/false).at(0).Id == letter.Glyph)
            return BRACKETS[i];
    return character;
}

/// The letters of one line as the layout puts them from left to right, with tags round those that are coloured.
std::string AsLaidOut(const std::string& line) {
    constexpr char32_t RIGHT_TO_LEFT_MARK = U'\u200f';
    const std::u32string characters = engine::RichText::Parse(line).Characters;
    const engine::TextLayout layout = engine::TextLayout::Of(line, {});
    std::u32string shown;
    bool isColoured = false;
    for (const engine::TextLayout::Letter& letter : layout.Letters) {
        const char32_t character = characters.at(letter.Character);
        if (character == RIGHT_TO_LEFT_MARK) continue;
        if (std::exchange(isColoured, letter.Emphasis.Colour.has_value()) != letter.Emphasis.Colour.has_value())
            shown += isColoured ? U"<color=yellow>" : U"</color>";
        shown += AsShown(character, letter);
    }
    return engine::EncodeUtf8(isColoured ? shown + U"</color>" : shown);
}

}  // namespace

/// Lays out lines that mix Hebrew with numbers, brackets, colours and Latin words, and reports for each whether its
/// letters stand where they should.
class TestRTLFixer : public engine::Component {
public:
    engine::OptionalPtrs<engine::Text> TextMeshes, DesiredTextMeshes;

private:
    void OnStarted() override {
        for (std::size_t index = 0; const auto& [original, desired] : RIGHT_TO_LEFT_CASES)
            TestStrings(original, desired, index++);
    }

    void TestStrings(const std::string& original, const std::string& desired, std::size_t displayIndex) const {
        constexpr const char* LEFT_TO_RIGHT_OVERRIDE = "\xe2\x80\xad";
        const std::string marked = Localization::ApplyRTLFix(original), fixed = AsLaidOut(marked);
        const std::string details = fmt::format("Original: {}\nDesired: {}\nFixed: {}", original, desired, fixed);
        if (fixed == desired)
            engine::Console::Log(fmt::format("{}) Fixed string is correct!\n{}", displayIndex, details));
        else
            engine::Console::Error(fmt::format("{}) Fixed string is incorrect! {}", displayIndex, details));

        if (displayIndex < TextMeshes.size()) TextMeshes[displayIndex]->Content = marked;
        if (displayIndex < DesiredTextMeshes.size())
            DesiredTextMeshes[displayIndex]->Content = LEFT_TO_RIGHT_OVERRIDE + desired;
    }

    BOOST_DESCRIBE_CLASS(TestRTLFixer, (engine::Component), (TextMeshes, DesiredTextMeshes), (), ())
};

ENGINE_REGISTER(TestRTLFixer);

}  // namespace game
