#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/Engine.h"

/// Base of the tests that run frames. The player's files go to a folder of the test's own, and an error in the
/// engine's console that the test does not take fails it.
class GameTest : public testing::Test {
protected:
    GameTest();
    ~GameTest() override;

    static void RunFrames(int count = 1);
    static void RunSeconds(float seconds);
    /// Runs frames until the condition holds; false when it still does not after that many seconds.
    [[nodiscard]] static bool RunUntil(const std::function<bool()>& condition, float seconds = 60);

    /// The same pixel. Throws for one off the screen, where no player could press.
    static engine::Vec2 OnScreen(engine::Vec2 pixel);

    /// A living copy of a template that is written out here.
    static engine::GameObject& Make(std::string_view templateText);
    void AddResource(const std::string& name, std::string_view bytes) const;
    /// The errors since the last call.
    std::vector<std::string> TakeErrors();

    const std::filesystem::path Folder;

private:
    std::vector<std::string> errors;
};
