#include "manual/ManualChapter.h"

#include <fmt/format.h>

#include "engine/data/ContentCheck.h"
#include "engine/data/Json.h"
#include "platform/localization/Localization.h"

namespace game {

const bool CHECKS_MANUAL_CHAPTERS = engine::ContentCheck::Register([](engine::ContentCheck& check) {
    int page = 0;
    for (const ManualChapter& chapter : ManualChapter::All())
        for (const std::string& title : chapter.PageTitleTerms())
            for (const std::string& term : {title, fmt::format("Manual/texture_page{}", ++page)})
                if (!Localization::TermExists(term))
                    check.Fail(fmt::format("handbook/Chapters.json: {}: there is no term \"{}\"", chapter.Id, term));
});

std::vector<ManualChapter> ManualChapter::All() {
    return engine::LoadJson<std::vector<ManualChapter>>("handbook/Chapters");
}

std::vector<std::string> ManualChapter::PageTitleTerms() const {
    std::vector<std::string> terms{TitleTerm()};
    for (const std::string& key : FurtherPages) terms.push_back(TitleTermOf(key));
    return terms;
}

}  // namespace game
