#pragma once

#include "manual/binder/contents/MissionTableOfContentsEntry.h"

namespace game {

class MissionTableOfContentsPage;

/// A line of the top-level list, which opens another table of contents.
class MissionTableOfContentsToCEntry : public NumberedEntry {
public:
    std::string ToCID;
    engine::Ptr<MissionTableOfContentsPage> Parent;

    void Setup(int section, int subSection, const std::string& term, std::string tocID);
    bool IsSelectable() const override { return true; }

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(MissionTableOfContentsToCEntry, (NumberedEntry), (), (), ())
};

}  // namespace game
