#include "manual/builder/ManualBuilder.h"

#include <fmt/format.h>

#include <list>
#include <set>
#include <utility>

#include "engine/data/Resources.h"
#include "engine/localization/Localizer.h"
#include "engine/text/Font.h"
#include "manual/Files.h"
#include "manual/builder/ExternalProgram.h"
#include "manual/builder/ManualText.h"
#include "manual/diagrams/MazeImageGenerator.h"
#include "manual/diagrams/VennDiagramGenerator.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using engine::Resources;

constexpr const char* STYLES_AND_SCRIPT[] = {"common.css", "print.css", "screen.css", "manual.js"};
/// The bomb's own lettering.
constexpr const char* FONTS[] = {"DejaVuSans-Bold.ttf", "DSEG7Classic-Bold.ttf", "LICENSE-DejaVu.txt",
                                 "LICENSE-DSEG.txt"};
constexpr int PAGE_DOTS_PER_INCH = 160;
constexpr int PAGES_PER_PROCESS = 6;

void MakeEmptyFolder(const fs::path& folder) {
    fs::remove_all(folder);
    fs::create_directories(folder);
}

/// Copies the fonts of the current language, and writes the style sheet that names them as `--text` and `--label`.
/// The first that serves all languages is also the family `Text`, for drawings.
void WriteFonts(const fs::path& folder) {
    std::set<std::string> files(std::begin(FONTS), std::end(FONTS));
    std::string css, families;
    int number = 0;
    bool hasMain = false;
    const engine::Locale locale = engine::Locale::Current();
    for (const engine::FallbackFont* font : engine::Font::Fallbacks(locale)) {
        if (!font->Languages.empty() && !font->IsMeantFor(locale)) continue;
        const bool isMain = font->Languages.empty() && !std::exchange(hasMain, true);
        const std::string family = isMain ? "Text" : fmt::format("Fallback{}", ++number);
        families += family + ", ";
        files.insert({font->File(false), font->File(true), font->Licence});
        for (const bool isBold : {false, true})
            css += fmt::format("@font-face {{ font-family: {}; font-weight: {}; src: url(fonts/{}); }}\n", family,
                               isBold ? "bold" : "normal", font->File(isBold));
    }
    css += fmt::format("html {{ --text: {0}sans-serif; --label: Label, {0}sans-serif; }}\n", families);
    WriteManualFile(folder / "fonts.css", css);
    for (const std::string& name : files) WriteManualFile(folder / "fonts" / name, Resources::Read("fonts/" + name));
}

void Print(const fs::path& webFolder, const fs::path& pdf) {
    fs::create_directories(pdf.parent_path());
    ExternalProgram({"weasyprint", "--quiet", webFolder / "index.html", pdf}).Finish();
}

/// Writes page-01.png and so on. The last process has no last page, so that a chapter that overflows is found out.
void TakePagePictures(const fs::path& pdf, int pageCount, const fs::path& folder) {
    MakeEmptyFolder(folder);
    std::list<ExternalProgram> programs;
    for (int first = 1; first <= pageCount; first += PAGES_PER_PROCESS) {
        const int last = first + PAGES_PER_PROCESS - 1;
        programs.emplace_back(std::vector<std::string>{
            "pdftoppm", "-png", "-gray", "-r", std::to_string(PAGE_DOTS_PER_INCH), "-f", std::to_string(first), "-l",
            std::to_string(last < pageCount ? last : 0), pdf, folder / "page"});
    }
    for (ExternalProgram& program : programs) program.Finish();

    const auto taken = std::distance(fs::directory_iterator(folder), {});
    if (taken != pageCount)
        throw std::runtime_error(fmt::format("{} has {} pages instead of {}", pdf.string(), taken, pageCount));
}

}  // namespace

void ManualBuilder::BuildAll() const {
    RuleManager& manager = RuleManager::Instance();
    manager.LoadValidManualMetaData();
    for (const ManualMetaData& edition : manager.AllManualMetaDatas()) {
        const bool isOffered = engine::Localizer::SetLanguage(edition.LanguageCode, false);
        if (isOffered) Build(*manager.GenerateBombRules(edition));
    }
}

void ManualBuilder::Build(const BombRules& rules) const {
    const ManualMetaData& edition = rules.ManualMetaData;
    const fs::path folder = root / "Codexa" / edition.LanguageCode;
    const fs::path web = folder / (edition.IsValid ? "web" : "outdated");
    const fs::path pdf = folder / "print" / fmt::format("Vantorel-BombDefusalManual-v{}.pdf", edition.ManualVersion);

    MakeEmptyFolder(web);
    const int pageCount = WriteWebPage(rules, web);
    Print(web, pdf);
    if (edition.IsValid)
        TakePagePictures(pdf, pageCount, root / "Manual" / edition.LanguageCode);
    else
        fs::remove_all(web);
}

int ManualBuilder::WriteWebPage(const BombRules& rules, const fs::path& folder) {
    for (const std::string name : STYLES_AND_SCRIPT)
        WriteManualFile(folder / name, Resources::Read("handbook/" + name));
    WriteFonts(folder);

    const fs::path pictures = folder / "img";
    VennDiagramGenerator::SaveToSVG(pictures, pictures, rules.VennWireRuleSet);
    MazeImageGenerator::BuildMazeImages(pictures, rules.MazeRuleSet.GetMazes());

    ManualText text;
    for (const fs::path& picture : fs::directory_iterator(pictures / VennDiagramGenerator::VENN_FOLDER))
        text.AddPicture(picture.stem(), engine::ReadFile(picture).value());
    WriteManualFile(folder / "index.html", text.Write(rules));
    return text.PageCount();
}

}  // namespace game
