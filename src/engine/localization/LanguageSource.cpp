#include "engine/localization/LanguageSource.h"

#include <fmt/format.h>

#include <algorithm>
#include <span>

#include "engine/data/ContentError.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

using Row = std::vector<std::string>;

std::vector<Row> ParseCsv(std::string_view text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    std::vector<Row> rows{Row(1)};
    bool isQuoted = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char letter = text[i];
        std::string& cell = rows.back().back();
        if (isQuoted && text.substr(i).starts_with("\"\""))
            cell += text[++i];
        else if (letter == '"' && (isQuoted || cell.empty()))
            isQuoted = !isQuoted;
        else if (letter == ',' && !isQuoted)
            rows.back().emplace_back();
        else if (letter == '\n' && !isQuoted)
            rows.emplace_back(1);
        else if (letter != '\r')
            cell += letter;
    }
    if (isQuoted) throw ContentError(fmt::format("row {0}", rows.size()), "a quotation never ends");
    return rows;
}

/// Reads "French [fr]".
Language LanguageOfColumn(const std::string& head) {
    const std::size_t bracket = head.find(" [");
    if (bracket == std::string::npos || !head.ends_with(']'))
        throw ContentError("column \"" + head + "\"", "a language is written like \"French [fr]\"");
    return {head.substr(0, bracket), head.substr(bracket + 2, head.size() - bracket - 3)};
}

}  // namespace

LanguageSource LanguageSource::Load() {
    LanguageSource source;
    source.Languages = LoadJson<std::vector<Language>>("languages/languages");
    for (const Language& language : source.Languages) source.unreadLanguages.insert(language.Code);
    source.Read(source.Languages.at(0).Code);
    return source;
}

void LanguageSource::Read(std::string_view code) {
    const auto unread = unreadLanguages.find(code);
    if (unread == unreadLanguages.end()) return;
    const std::string language = std::move(unreadLanguages.extract(unread).value());
    for (const std::string& file : Resources::List("languages/" + language, ".json")) ReadTerms(file, language);
}

void LanguageSource::ReadTerms(const std::string& file, const std::string& code) {
    for (auto& [term, text] : LoadJson<std::map<std::string, std::string>>(file.substr(0, file.rfind('.'))))
        Terms[term].Translations.emplace(code, std::move(text));
}

void LanguageSource::AddLanguage(const Language& language) {
    if (std::ranges::count(Languages, language.Code, &Language::Code) == 0) Languages.push_back(language);
}

void LanguageSource::ImportCsv(std::string_view text) {
    std::vector<Row> rows = ParseCsv(text);
    const Row head = rows.front();
    if (head.front() != "Key") throw ContentError("the first column is not \"Key\"");

    std::map<std::size_t, Language> columns;
    for (std::size_t i = 1; i < head.size(); ++i)
        if (head[i] != "Type" && head[i] != "Desc") columns[i] = LanguageOfColumn(head[i]);
    if (columns.empty()) throw ContentError("there is no column for a language");
    for (const auto& [column, language] : columns) AddLanguage(language);

    for (Row& row : std::span(rows).subspan(1)) {
        if (row.front().empty()) continue;
        row.resize(head.size());
        Term& term = Terms[row.front()];
        term.IsTexture = head[1] == "Type" && row[1] == "Texture";
        for (const auto& [column, language] : columns)
            if (!row[column].empty()) term.Translations[language.Code] = row[column];
    }
}

const std::string* LanguageSource::Find(std::string_view term, std::string_view code) {
    if (unreadLanguages.contains(code) && !FindAmongRead(term, code)) {
        // The list of languages wants one term of each, and that is in the file of its area.
        const std::string file = fmt::format("languages/{0}/{1}.json", code, term.substr(0, term.find('/')));
        if (Resources::Find(file)) ReadTerms(file, std::string(code));
        if (!FindAmongRead(term, code)) Read(code);
    }
    return FindAmongRead(term, code);
}

const std::string* LanguageSource::FindAmongRead(std::string_view term, std::string_view code) const {
    const auto entry = Terms.find(term);
    if (entry == Terms.end()) return nullptr;
    const auto translation = entry->second.Translations.find(code);
    return translation == entry->second.Translations.end() ? nullptr : &translation->second;
}

}  // namespace engine
