#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The text of a mod's settings file, which the player may edit.
class JxModSettings : public engine::Component {
public:
    using JxOnRefreshSettingsDelegate = engine::Event<void()>;

    std::string Settings;

    // Filled by the game.
    std::string SettingsPath;
    JxOnRefreshSettingsDelegate OnRefreshSettings;

    /// Has the file read again.
    void RefreshSettings() const { OnRefreshSettings(); }

    BOOST_DESCRIBE_CLASS(JxModSettings, (engine::Component), (Settings, SettingsPath), (), ())
};

}  // namespace game
