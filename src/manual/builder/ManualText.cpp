#include "manual/builder/ManualText.h"

#include <fmt/format.h>
#include <boost/algorithm/string/replace.hpp>
#include <kainjow/mustache.hpp>
#include <nlohmann/json.hpp>

#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/localization/Localizer.h"
#include "manual/builder/DrawnLabels.h"
#include "manual/builder/ManualFonts.h"
#include "manual/builder/RuleTables.h"
#include "manual/diagrams/SVGLabels.h"
#include "platform/localization/Localization.h"
#include "rules/BombRules.h"

namespace game {
namespace {

namespace mustache = kainjow::mustache;
using engine::Json;
using engine::Resources;

mustache::data ToMustache(const Json& json) {
    if (json.is_boolean()) return mustache::data(json.get<bool>());
    if (json.is_string()) {
        // A section is left out for false, but not for an empty text.
        const auto& text = json.get_ref<const std::string&>();
        return text.empty() ? mustache::data(false) : mustache::data(text);
    }
    if (json.is_number()) return json.dump();

    mustache::data data(json.is_object() ? mustache::data::type::object : mustache::data::type::list);
    for (const auto& [key, value] : json.items()) {
        if (json.is_object())
            data.set(key, ToMustache(value));
        else
            data.push_back(ToMustache(value));
    }
    return data;
}

/// The style sheets say where lines start and end, and the typesetter knows only left and right.
std::string WithSides(std::string css) {
    const bool isRightToLeft = Localization::IsCurrentLanguageRTL();
    boost::replace_all(css, "inline-start", isRightToLeft ? "right" : "left");
    boost::replace_all(css, "inline-end", isRightToLeft ? "left" : "right");
    return css;
}

std::string FillTemplate(const std::string& name, const mustache::data& data) {
    mustache::mustache page(Resources::Read(name));
    std::string filled = page.render(data);
    if (!page.is_valid()) throw engine::ContentError(name, page.error_message());
    return filled;
}

/// Of the markup in a translation only bold type gets through. It may name a key of the bomb by its label.
std::string TranslateToHtml(const std::string& term) {
    if (!Localization::TermExists(term)) throw engine::ContentError("handbook", "no term \"" + term + "\"");
    const engine::TermParameters keys{
        {"SEND", Localization::GetLocalizedString("MorseComponent/label_send", false)},
        {"SUBMIT", Localization::GetLocalizedString("PasswordComponent/label_submit", false)}};
    std::string html =
        mustache::html_escape(engine::Localizer::FillParameters(Localization::GetLocalizedString(term, false), keys));
    for (const std::string tag : {"<b>", "</b>"}) {
        const std::string escaped = mustache::html_escape(tag);
        for (size_t at; (at = html.find(escaped)) != html.npos;) html.replace(at, escaped.size(), tag);
    }
    return html;
}

std::string FillTerms(std::string_view text) {
    std::string filled;
    for (size_t start; (start = text.find("[[")) != text.npos;) {
        const size_t end = text.find("]]", start);
        if (end == text.npos) break;
        filled += text.substr(0, start);
        filled += TranslateToHtml(std::string(text.substr(start + 2, end - start - 2)));
        text.remove_prefix(end + 2);
    }
    return filled += text;
}

}  // namespace

ManualText::ManualText() : chapters(ManualChapter::All()) {
    for (const char* folder : {"handbook/parts", "handbook/drawings"})
        for (const std::string& file : Resources::List(folder))
            partials[std::filesystem::path(file).stem()] = Resources::Read(file);
    for (const std::string file : {"common.css", "print.css", "screen.css", "manual.js"})
        partials[file] = WithSides(Resources::Read("handbook/" + file));
}

void ManualText::AddPicture(const std::string& name, const std::string& svg) {
    partials[name] = FillSVGLabels(svg);
}

std::string ManualText::Write(const BombRules& rules) const {
    Json values = RuleTables(rules);
    values["Language"] = Localization::GetCurrentLanguageCode();
    values["Direction"] = Localization::IsCurrentLanguageRTL() ? "rtl" : "ltr";
    values["Version"] = rules.ManualMetaData.ManualVersion;
    values["Revision"] = rules.ManualMetaData.Revision;
    values["LockCode"] = rules.ManualMetaData.LockCode;

    mustache::data data = ToMustache(values);
    for (const auto& [name, text] : partials) data.set(name, mustache::partial([&text] { return text; }));

    Json described = DescribeChapters();
    for (size_t i = 0; i < chapters.size(); ++i)
        if (const std::string& drawing = chapters[i].Drawing; !drawing.empty())
            described[i]["Picture"] = FillTemplate("handbook/drawings/" + drawing + ".svg", data);
    data.set("Chapters", ToMustache(described));

    for (Json& chapter : described) {
        for (const auto& [key, value] : chapter.items()) data.set(key, ToMustache(value));
        chapter["Body"] = FillTemplate("handbook/chapters/" + chapter["Id"].get<std::string>() + ".html", data);
    }
    data.set("Chapters", ToMustache(described));
    std::string page = DrawLabels(FillTerms(FillTemplate("handbook/index.html", data)));
    return page.insert(page.find("<style>"), "<style>\n" + ManualFonts::StyleFor(page) + "</style>\n");
}

int ManualText::PageCount() const {
    int count = 0;
    for (const ManualChapter& chapter : chapters) count += chapter.PageCount();
    return count;
}

Json ManualText::DescribeChapters() const {
    const auto hasTab = [](const ManualChapter& chapter) { return !chapter.Drawing.empty(); };
    const double tabHeight = 100.0 / std::ranges::count_if(chapters, hasTab);

    Json described;
    int page = 1, tabs = 0;
    for (const ManualChapter& chapter : chapters) {
        described.push_back({{"Id", chapter.Id},
                             {"Key", chapter.Key},
                             {"Kind", chapter.Kind},
                             {"IsModule", chapter.Kind == "Module"},
                             {"IsNeedy", chapter.Kind == "Needy"},
                             {"Picture", ""},
                             {"BeginsColumn", described.size() == (chapters.size() + 1) / 2},
                             {"Page", page},
                             {"TabTop", fmt::format("{:.2f}", tabs * tabHeight)}});
        page += chapter.PageCount();
        tabs += hasTab(chapter);
    }
    return described;
}

}  // namespace game
