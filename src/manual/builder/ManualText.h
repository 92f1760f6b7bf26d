#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/data/Json.h"
#include "manual/ManualChapter.h"

namespace game {

struct BombRules;

/// The one HTML text from which web page and PDF both come: the Mustache templates of content/handbook, filled with
/// an edition's rules, with every "[[term]]" put into the current language. It needs no other file, since it is sent
/// from phone to phone.
class ManualText {
public:
    ManualText();

    /// Lets the templates inline a picture as "{{>name}}". Its labels are filled in.
    void AddPicture(const std::string& name, const std::string& svg);
    /// Throws for a missing term or chapter, and for a malformed template.
    std::string Write(const BombRules& rules) const;
    const std::vector<ManualChapter>& Chapters() const { return chapters; }
    int PageCount() const;

private:
    engine::Json DescribeChapters() const;

    std::vector<ManualChapter> chapters;
    std::map<std::string, std::string> partials;
};

}  // namespace game
