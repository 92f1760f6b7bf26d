#include "support/GameTest.h"

#include <unistd.h>

#include <fstream>

#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "engine/log/Console.h"
#include "engine/math/Shapes.h"
#include "engine/render/Screen.h"

using namespace engine;
namespace fs = std::filesystem;

GameTest::GameTest() : Folder(fs::temp_directory_path() / fmt::format("vantorel-test-{}", getpid())) {
    fs::remove_all(Folder);
    fs::create_directories(Folder / "data");
    Application::PersistentDataPath = Folder / "data";
    Resources::AddRoot(Folder / "resources");
    Random::Logic().Seed(1);
    Random::Cosmetic().Seed(1);
    Console::OnMessage.Add(this, [this](const std::string& text, const std::string&, LogType type) {
        if (type != LogType::Log && type != LogType::Warning) errors.push_back(text);
    });
}

GameTest::~GameTest() {
    Application::Shutdown();
    EXPECT_THAT(errors, testing::IsEmpty());
    Console::OnMessage.Remove(this);
    fs::remove_all(Folder);
}

void GameTest::RunFrames(int count) {
    for (int i = 0; i < count; ++i) Application::RunFrame();
}

void GameTest::RunSeconds(float seconds) {
    RunFrames(static_cast<int>(std::lround(seconds / Application::FIXED_FRAME_SECONDS)));
}

bool GameTest::RunUntil(const std::function<bool()>& condition, float seconds) {
    for (const double end = Time::RealNow() + seconds; !condition(); RunFrames())
        if (Time::RealNow() >= end) return false;
    return true;
}

Vec2 GameTest::OnScreen(Vec2 pixel) {
    if (Rect{Vec2(0), Screen::Size()}.Contains(pixel)) return pixel;
    throw std::out_of_range(fmt::format("({:.0f}, {:.0f}) is off the screen", pixel.x, pixel.y));
}

GameObject& GameTest::Make(std::string_view templateText) {
    return Instantiate(Templates::Parse(templateText));
}

void GameTest::AddResource(const std::string& name, std::string_view bytes) const {
    const fs::path path = Folder / "resources" / name;
    fs::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary) << bytes;
}

std::vector<std::string> GameTest::TakeErrors() {
    return std::exchange(errors, {});
}
