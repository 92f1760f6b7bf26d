#include "manual/builder/ManualBuilder.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>
#include <set>

#include "engine/data/Resources.h"
#include "engine/localization/Localizer.h"
#include "manual/builder/ExternalProgram.h"
#include "manual/builder/ManualText.h"
#include "manual/builder/PagePictures.h"
#include "manual/diagrams/VennDiagramGenerator.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using engine::Resources;

constexpr const char* FINGERPRINT_FOLDER = "typeset";
constexpr const char* PAGE = "index.html";
const std::string TYPESETTER = "handbook/typesetter";
/// The one that Debian's WeasyPrint is installed for, which need not be the first on the search path.
constexpr const char* PYTHON = "/usr/bin/python3";

void MakeEmptyFolder(const fs::path& folder) {
    fs::remove_all(folder);
    fs::create_directories(folder);
}

/// Differs whenever the same programs would make another PDF or other pictures of the folder.
std::string FingerprintOf(const fs::path& webFolder) {
    std::string fingerprint = fmt::format("pictures {} {}\n", PagePictures::DOTS_PER_INCH, PagePictures::PREVIEW_STEP);
    for (const std::string& file : Resources::List(TYPESETTER))
        fingerprint += fmt::format("{:016x} {}\n", std::hash<std::string>()(Resources::Read(file)), file);
    for (const fs::path& file : std::set<fs::path>(fs::recursive_directory_iterator(webFolder), {}))
        if (const auto bytes = engine::ReadFile(file))
            fingerprint += fmt::format("{:016x} {}\n", std::hash<std::string>()(*bytes),
                                       file.lexically_relative(webFolder).string());
    return fingerprint;
}

/// For a web view that cannot lay out a page: the pictures of its print, and on which one each chapter begins.
std::string PrintedForm(const ManualText& text, const std::string& language) {
    engine::Json form;
    for (const ManualChapter& chapter : text.Chapters()) {
        form["Anchors"][chapter.Id] = form["Pictures"].size();
        for (int page = 0; page < chapter.PageCount(); ++page)
            form["Pictures"].push_back("../../../Manual/" + language + "/" +
                                       PagePictures::NameOf(form["Pictures"].size() + 1));
    }
    return form.dump(1);
}

}  // namespace

void ManualBuilder::BuildAll() const {
    RuleManager::Instance().LoadValidManualMetaData();
    std::set<std::string> languages;
    for (const ManualMetaData& edition : RuleManager::Instance().AllManualMetaDatas())
        languages.insert(edition.LanguageCode);
    for (const std::string& language : languages) BuildLanguage(language);
}

void ManualBuilder::BuildLanguage(const std::string& code) const {
    RuleManager& manager = RuleManager::Instance();
    manager.LoadValidManualMetaData();
    if (std::ranges::count(manager.AllManualMetaDatas(), code, &ManualMetaData::LanguageCode) == 0)
        throw std::runtime_error("The manual has no edition in the language " + code);
    fs::create_directories(root / FINGERPRINT_FOLDER);
    const bool isOffered = engine::Localizer::SetLanguage(code, false);
    for (const ManualMetaData& edition : manager.AllManualMetaDatas())
        if (isOffered && edition.LanguageCode == code) Build(*manager.GenerateBombRules(edition));
}

void ManualBuilder::Build(const BombRules& rules) const {
    const ManualMetaData& edition = rules.ManualMetaData;
    const fs::path folder = root / "Codexa" / edition.LanguageCode;
    const fs::path web = folder / (edition.IsValid ? "web" : "outdated");
    const fs::path pdf = folder / "print" / fmt::format("Vantorel-BombDefusalManual-v{}.pdf", edition.ManualVersion);
    const fs::path pictures = root / "Manual" / edition.LanguageCode;
    const fs::path record =
        root / FINGERPRINT_FOLDER / fmt::format("{}-v{}.txt", edition.LanguageCode, edition.ManualVersion);
    // An edition keeps its PDF when another becomes valid, but the pictures are the language's.
    const fs::path pictureRecord = root / FINGERPRINT_FOLDER / (edition.LanguageCode + "-pictures.txt");

    MakeEmptyFolder(web);
    const int pageCount = WriteWebPage(rules, web);
    const std::string fingerprint = FingerprintOf(web);
    const bool isPictured =
        fs::exists(pictures / PagePictures::NameOf(1)) && engine::ReadFile(pictureRecord) == fingerprint;
    const bool isWhole = fs::exists(pdf) && (!edition.IsValid || isPictured);
    const bool isOutdated = !isWhole || engine::ReadFile(record) != fingerprint;
    if (isOutdated) fs::remove(record);  // what fails halfway is typeset again
    if (isOutdated && !IsPrinting) {     // and no earlier print passes for it
        fs::remove(pdf);
        if (edition.IsValid) fs::remove_all(pictures);
    } else if (isOutdated) {
        Print(web / PAGE, pdf);
        if (edition.IsValid) {
            PagePictures::Take(pdf, pageCount, pictures);
            engine::WriteFile(pictureRecord, fingerprint);
        }
        engine::WriteFile(record, fingerprint);
    }
    if (!edition.IsValid) fs::remove_all(web);
}

int ManualBuilder::WriteWebPage(const BombRules& rules, const fs::path& folder) {
    ManualText text;
    const fs::path pictures = folder / VennDiagramGenerator::VENN_FOLDER;
    VennDiagramGenerator::SaveToSVG(folder, folder, rules.VennWireRuleSet);
    for (const fs::path& picture : fs::directory_iterator(pictures))
        text.AddPicture(picture.stem(), engine::ReadFile(picture).value());
    fs::remove_all(pictures);
    engine::WriteFile(folder / PAGE, text.Write(rules));
    if (const ManualMetaData& edition = rules.ManualMetaData; edition.IsValid)
        engine::WriteFile(folder / "index.printed.json", PrintedForm(text, edition.LanguageCode));
    return text.PageCount();
}

void ManualBuilder::Print(const fs::path& page, const fs::path& pdf) {
    fs::create_directories(pdf.parent_path());
    const fs::path script = Resources::Find(TYPESETTER + "/typeset.py").value();
    // Memory in large pages saves a tenth of the time. What a profile sets in the last two would keep the script from
    // its own modules, and WeasyPrint from texts in its code.
    const std::vector<std::string> variables{"PYTHONMALLOC=malloc", "GLIBC_TUNABLES=glibc.malloc.hugetlb=1",
                                             "PYTHONSAFEPATH=", "PYTHONOPTIMIZE="};
    ExternalProgram({PYTHON, "-B", script, page, pdf}, variables).Finish();
}

}  // namespace game
