#include "devtools/defuser/Attempts.h"

#include <fmt/format.h>

#include "devtools/testing/TestManager.h"
#include "flow/SceneManager.h"

namespace game {

bool Attempts::Next() {
    const SceneManager* scene = SceneManager::Instance;
    if (scene && scene->CurrentState() == SceneManager::State::Transitioning) return false;
    if (++count <= LIMIT) return true;
    TestManager::FailCurrentCase(fmt::format("The defuser gave up trying to {} after {} steps.", goal, LIMIT));
    return false;
}

}  // namespace game
