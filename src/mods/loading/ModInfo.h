#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <string>

#include "platform/services/ModSourceEnum.h"

namespace game {

/// What a mod says of itself in its "modInfo.json".
struct ModInfo {
    using ModSourceEnum = game::ModSourceEnum;
    enum class MotionControlsSupportEnum { Supported, Required, NotSupported };
    BOOST_DESCRIBE_NESTED_ENUM(MotionControlsSupportEnum, Supported, Required, NotSupported)

    static constexpr const char* FILE_NAME = "modInfo.json";

    ModSourceEnum ModSource = ModSourceEnum::Invalid;
    std::string ID;  ///< names its library, settings, sounds and missions
    std::string Title;
    std::string Author;
    std::string Description;
    std::string Version;
    std::string EngineVersion;
    std::int32_t FilesizeInBytes = 0;
    MotionControlsSupportEnum MotionControlsSupport = MotionControlsSupportEnum::Supported;
    std::string PreviewTextureURL;
    std::string FilePath;  ///< the mod's folder

    /// The record in a mod's folder. Keys are matched in any case, and unknown ones are passed over. Throws what is
    /// wrong, also for an `ID` that could not be the name of a file.
    static ModInfo Read(const std::string& folder);

    const std::string& TitleOrID() const { return Title.empty() ? ID : Title; }
    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(ModInfo, (),
                         (ModSource, ID, Title, Author, Description, Version, EngineVersion, FilesizeInBytes,
                          MotionControlsSupport, PreviewTextureURL, FilePath),
                         (), ())
};

}  // namespace game
