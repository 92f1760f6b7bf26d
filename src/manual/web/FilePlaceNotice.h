#pragma once

#include <filesystem>

#include "engine/scene/Component.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

/// A slip of paper at the top of the screen that tells where a file or a folder is, when nothing has opened it. It
/// stays long enough to be copied, and goes with a click or with the scene.
class FilePlaceNotice : public engine::Component {
public:
    engine::Ptr<engine::Label> Place;
    engine::Ptr<engine::Button> Dismiss;
    float Seconds = 30;

    /// Takes the place of an earlier one.
    static FilePlaceNotice& Show(const std::filesystem::path& path);
    /// For what the desktop is about to open: a viewer that was open before may stay behind the game. The slip comes if
    /// no other window has got the keyboard after a while, and goes when one does.
    static void ShowUnlessOpened(const std::filesystem::path& path);

private:
    void OnCreated() override;
    engine::Task AwaitViewer();
    engine::Task LeaveInTime();

    BOOST_DESCRIBE_CLASS(FilePlaceNotice, (engine::Component), (Place, Dismiss, Seconds), (), ())
};

}  // namespace game
