#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/scene/Event.h"

namespace engine {
class Texture;
}

namespace game {

struct User {
    std::string Name;
    std::shared_ptr<engine::Texture> ProfilePic;
};

/// Follows the signed-in user where a platform has one, and takes the game back to the title screen when it must
/// start over: for another user, another language or another kind of display.
class UserManager {
public:
    /// Gets none when the user has signed out.
    static inline engine::Event<void(const User*)> OnUserChanged;
    static inline engine::Event<void(const User*)> OnUserPropertiesChanged;

    static void Initialize();
    /// None before `Initialize`.
    static UserManager* Instance();

    const User* CurrentUser() const { return currentUser ? &*currentUser : nullptr; }
    bool IsReturnToEngagementPending() const { return isReturnToEngagementPending; }

    /// Returns now, or as soon as the scene that is loading has loaded.
    void RequestReturnToEngagementScreen();
    /// Refused while a scene loads.
    void DoReturnToEngagement();

    // What the platform reports.
    void ChangeUser(std::optional<User> user);
    void ChangeUserName(const std::string& name);
    void ChangeUserPic(std::shared_ptr<engine::Texture> picture);

private:
    std::optional<User> currentUser;
    bool isReturnToEngagementPending = false;
};

}  // namespace game
