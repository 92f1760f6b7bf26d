#pragma once

#include "mods/api/JxGeneratorSetting.h"

namespace game {

/// Something that a mod's bundle holds under a name, and that is no scene object.
struct JxAsset {
    std::string Name;  ///< given by the bundle
};

/// A mission of a mod.
struct JxMission : JxAsset {
    /// The mission name as it appears in the bomb binder.
    std::string DisplayName;
    std::string Description;
    JxGeneratorSetting GeneratorSetting;
    /// Controls whether or not all pacing events are enabled.
    bool PacingEventsEnabled = false;

    const std::string& ID() const { return Name; }
};
BOOST_DESCRIBE_STRUCT(JxMission, (), (DisplayName, Description, GeneratorSetting, PacingEventsEnabled))

/// A mod's own table of contents in the binder.
struct JxMissionTableOfContents : JxAsset {
    struct Section {
        std::string Title;
        std::vector<std::string> MissionIDs;

        BOOST_DESCRIBE_CLASS(Section, (), (Title, MissionIDs), (), ())
    };

    std::string Title;
    std::vector<Section> Sections;
};
BOOST_DESCRIBE_STRUCT(JxMissionTableOfContents, (), (Title, Sections))

}  // namespace game
