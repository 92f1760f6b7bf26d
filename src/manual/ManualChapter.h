#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/data/Type.h"

namespace game {

/// A line of handbook/Chapters.json, the one list of what the manual consists of.
struct ManualChapter {
    std::string Id;       ///< of its element in the page, and the name of its template
    std::string Key;      ///< its terms begin with "Manual/" and this
    std::string Kind;     ///< "Module", "Needy" or nothing
    std::string Drawing;  ///< of its module
    /// The keys of the titles of its second page and on, for a chapter that has them.
    std::vector<std::string> FurtherPages;

    static std::vector<ManualChapter> All();

    int PageCount() const { return 1 + static_cast<int>(FurtherPages.size()); }
    std::string TitleTerm() const { return TitleTermOf(Key); }
    /// One for each page.
    std::vector<std::string> PageTitleTerms() const;

    BOOST_DESCRIBE_CLASS(ManualChapter, (), (Id, Key, Kind, Drawing, FurtherPages), (), ())

private:
    static std::string TitleTermOf(const std::string& key) { return "Manual/" + key + ".title"; }
};

}  // namespace game
