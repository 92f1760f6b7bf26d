#include "manual/ManualChapter.h"

#include "engine/data/Json.h"

namespace game {

std::vector<ManualChapter> ManualChapter::All() {
    return engine::LoadJson<std::vector<ManualChapter>>("handbook/Chapters");
}

std::vector<std::string> ManualChapter::PageTitleTerms() const {
    std::vector<std::string> terms{TitleTerm()};
    for (const std::string& key : FurtherPages) terms.push_back(TitleTermOf(key));
    return terms;
}

}  // namespace game
