#pragma once

#include "input/ControlsTest.h"
#include "mods/loading/ModManager.h"

/// The whole game, started in a folder of the test's own, whose "mods" the test fills.
class ModTest : public ControlsTest {
protected:
    using Files = std::map<std::string, std::string>;

    ModTest();
    ~ModTest() override;

    /// Writes a file below "mods".
    static void Write(const std::string& path, const std::string& bytes);
    /// A mod without code, whose one bundle holds these files.
    static void Install(const std::string& id, const Files& bundle);
    /// A copy of the sample mod as it was built.
    static void InstallSample(const std::string& id = "SampleMod");
    /// The template of a module that does nothing.
    static std::string ModuleOfType(const std::string& type, const std::string& api = "JxBombModule");

    /// Starts the game unless it runs, accepts the warning, and waits until all mods have been tried.
    void LoadMods();
    static game::ModManager& Mods() { return *game::ModManager::Instance; }

    /// For a second bomb: upright behind the first, as docs/mods.md puts it.
    static engine::GameObject& PlaceBehindBomb();

    /// What the console has been told as a warning, but for save files that are not there yet.
    std::vector<std::string> Warnings;
};
