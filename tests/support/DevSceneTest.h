#pragma once

#include "app/FirstScene.h"
#include "app/LaunchOptions.h"
#include "devtools/DevCommands.h"
#include "engine/Application.h"
#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Platforms.h"
#include "support/RoundTest.h"

/// Base of the tests that look at what a developer's tool does in its scene.
class DevSceneTest : public RoundTest {
protected:
    DevSceneTest() {
        engine::Console::OnMessage.Add(
            &Printed, [this](const std::string& text, const std::string&, engine::LogType) { Printed += text + "\n"; });
    }
    ~DevSceneTest() override { engine::Console::OnMessage.Remove(&Printed); }

    /// As `--scene dev/NAME` does. Ends when commands could run.
    static void Open(const std::string& name, const std::string& device = "desktop") {
        engine::Application::IsDevelopmentBuild = true;
        game::AbstractPlatformUtil::SetInstance(game::Platforms::Create(device, false));
        game::FirstScene::Load(game::LaunchOptions::Parse({"--scene", "dev/" + name, "--wait", "0"}));
        if (!RunUntil(&game::DevCommands::AreDone)) throw std::runtime_error("The scene never came up");
    }

    /// By its path from the top.
    static engine::GameObject& At(const std::string& path) {
        for (engine::GameObject* root : engine::World::Roots()) {
            if (root->Name == path) return *root;
            if (!path.starts_with(root->Name + "/")) continue;
            if (engine::GameObject* found = root->Find(path.substr(root->Name.size() + 1))) return *found;
        }
        throw std::logic_error("The scene has no " + path);
    }

    /// Of the object's component that has such a method.
    static void Run(const std::string& path, const std::string& method) {
        for (const auto& component : At(path).Components())
            if (component->Class() && component->Class()->FindMethod(method)) return void(component->Invoke(method));
        throw std::logic_error(path + " cannot " + method);
    }

    static void Hold(engine::Key key, int frames = 1) {
        engine::Input::FeedKey(key, true);
        RunFrames(frames);
        engine::Input::FeedKey(key, false);
        RunFrames();
    }

    std::string Printed;  ///< all that came to the console
};
