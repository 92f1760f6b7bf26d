#pragma once

#include "engine/time/Random.h"
#include "manual/binder/contents/MissionTableOfContentsEntry.h"

namespace game {

class BombBinder;
class RedactedStrip;

/// Where the parts of a line stand in a right-to-left language.
struct RTLTransformConfig {
    float HighlightScaleX = 0;
    float CheckStampX = 0;
    float SubsectionTextX = 0;
    float EntryTextObjectsX = 0;
};
BOOST_DESCRIBE_STRUCT(RTLTransformConfig, (), (HighlightScaleX, CheckStampX, SubsectionTextX, EntryTextObjectsX))

/// The line of a mission: blacked out while it is locked, ticked once it is beaten.
class MissionTableOfContentsMissionEntry : public NumberedEntry {
public:
    /// From the top of the title's last line.
    static constexpr float UNDERLINE_OFFSET = -0.0156f;
    /// Tilts the ticks. It is seeded for every table, so it can't be the stream that rounds are drawn from.
    static inline engine::Random TiltRandom{0};

    engine::Ptr<engine::GameObject> CheckStamp;
    std::vector<engine::Ptr<RedactedStrip>> RedactedStrips;  ///< one for each line of the title
    engine::Ptr<engine::GameObject> EntryTextObjects;        ///< holds the title, the strips and the underline
    float MinCheckRotation = 0;
    float MaxCheckRotation = 0;
    engine::OptionalPtr<engine::GameObject>
        Underline;  ///< only on touch screens, where no pointer finds what can be pressed
    RTLTransformConfig RTLTransformConfigValues;
    engine::Color MobileTextColor;

    engine::Ptr<game::BombBinder> BombBinder;
    std::string MissionID;
    bool IsUnlocked = false;

    void Setup(int section, int subSection, const std::string& term, std::string missionID, bool isUnlocked,
               bool isStamped);
    /// A tick that shows is turned a little each time.
    void UpdateState(bool isStamped) const;
    bool IsSelectable() const override { return IsUnlocked; }

private:
    void OnCreated() override;

    bool OpenDetailPage();
    void MirrorLayout() const;
    void UpdateRedaction() const;
    int GetNextRedacted() const;

    /// Shared, so that strokes on neighbouring lines differ.
    static inline int currentRedactedMaterial = 0;

    BOOST_DESCRIBE_CLASS(MissionTableOfContentsMissionEntry, (NumberedEntry),
                         (CheckStamp, RedactedStrips, EntryTextObjects, MinCheckRotation, MaxCheckRotation, Underline,
                          RTLTransformConfigValues, MobileTextColor),
                         (), ())
};

}  // namespace game
