#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>

namespace game {

struct BuildInfo {
    std::optional<std::string> Version;

    BOOST_DESCRIBE_CLASS(BuildInfo, (), (Version), (), ())
};

/// Knows the game's version, from a resource that the build writes.
class BuildInfoManager {
public:
    static constexpr const char* BUILD_INFO_PATH = "All/buildInfo.xml";

    static BuildInfoManager& Instance();

    game::BuildInfo BuildInfo;  ///< empty when the resource is missing or broken

    /// Reads the resource, once.
    void Initialize();
    void SaveBuildInfo(const std::string& path) const;

private:
    bool initialized = false;
};

}  // namespace game
