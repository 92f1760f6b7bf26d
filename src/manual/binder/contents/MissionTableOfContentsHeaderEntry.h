#pragma once

#include "manual/binder/contents/MissionTableOfContentsEntry.h"

namespace game {

/// The heading of a section.
class MissionTableOfContentsHeaderEntry : public MissionTableOfContentsEntry {
public:
    /// It is so many times taller on a phone.
    static constexpr float HEADER_PADDING = 1.4f;

    engine::Ptr<engine::Text> HeaderText;
    float RTLHeaderTextX = 0;

    void Setup(const std::string& term, int newSectionNum, std::string newSectionNameTerm);
    float GetHeight() const override;
    bool IsSelectable() const override { return false; }

private:
    void OnCreated() override;
    /// Puts the number and the translated name into the translation that is being applied.
    void OnModifyLocalize() const;

    int sectionNum = 0;
    std::string sectionNameTerm;

    BOOST_DESCRIBE_CLASS(MissionTableOfContentsHeaderEntry, (MissionTableOfContentsEntry), (HeaderText, RTLHeaderTextX),
                         (), ())
};

}  // namespace game
