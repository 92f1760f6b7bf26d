#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

struct User;

/// The name and picture of the signed-in user, on the title screen. It hides while there is none.
class CurrentProfileHUD : public engine::Component {
public:
    engine::Ptr<engine::Label> ProfileName;
    engine::Ptr<engine::Image> ProfilePic;

    void HandleChangeUser(const User* user);

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(CurrentProfileHUD, (engine::Component), (ProfileName, ProfilePic), (), ())
};

}  // namespace game
