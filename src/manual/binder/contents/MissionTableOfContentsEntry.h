#pragma once

#include "engine/text/Text.h"

namespace game {

class Selectable;

/// A line of a table of contents. Its origin is the middle of its upper edge; x goes right and y up.
class MissionTableOfContentsEntry : public engine::Component {
public:
    engine::OptionalPtr<game::Selectable> Selectable;  ///< a header has none
    float BaseHeight = 0;

    virtual float GetHeight() const = 0;
    virtual bool IsSelectable() const = 0;

protected:
    static void MoveToX(engine::GameObject& object, float x);

    BOOST_DESCRIBE_CLASS(MissionTableOfContentsEntry, (engine::Component), (Selectable, BaseHeight), (), ())
};

/// A line that can be chosen: a number, and a title that may wrap.
class NumberedEntry : public MissionTableOfContentsEntry {
public:
    static constexpr float HEIGHT_OF_FURTHER_LINE = 0.013f;
    /// Lines stand so many times further apart under a finger on a phone.
    static constexpr float ENTRY_PADDING = 1.6f;

    engine::Ptr<engine::Text> SubsectionText;
    engine::Ptr<engine::Text> EntryText;
    engine::Ptr<engine::GameObject> HighlightScale;
    std::vector<float> HighlightYScales;  ///< for one line, for two, and so on

    float GetHeight() const override;
    int GetNumLines() const;

protected:
    /// The object must be active, or its texts would wait with their terms.
    void SetTexts(int section, int subSection, const std::string& term) const;

    BOOST_DESCRIBE_CLASS(NumberedEntry, (MissionTableOfContentsEntry),
                         (SubsectionText, EntryText, HighlightScale, HighlightYScales), (), ())
};

}  // namespace game
