#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Plays the sounds that a mod's `JxAudio` asks for.
class ModAudio : public engine::Component {
public:
    std::string ModName;  ///< the mod's own sounds are the groups that begin with this

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ModAudio, (engine::Component), (ModName), (), ())
};

/// Reads the gamepads for a mod's `JxGamepad`.
class ModGamepad : public engine::Component {
private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ModGamepad, (engine::Component), (), (), ())
};

/// Marks a template of which the manager keeps one copy alive while its mod is loaded.
class ModService : public engine::Component {
    BOOST_DESCRIBE_CLASS(ModService, (engine::Component), (), (), ())
};

// `game::ModSettings` is the player's list of disabled mods.
namespace adapters {

/// Gives a mod's `JxModSettings` the text of its settings file.
class ModSettings : public engine::Component {
public:
    void RefreshSettings() const;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ModSettings, (engine::Component), (), (), ())
};

}  // namespace adapters
}  // namespace game
