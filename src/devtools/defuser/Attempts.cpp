#include "devtools/defuser/Attempts.h"

#include <fmt/format.h>

#include "devtools/defuser/Whereabouts.h"
#include "devtools/testing/TestManager.h"

namespace game {

bool Attempts::Next() {
    return !Whereabouts::IsIn(SceneManager::State::Transitioning) && NextInAnyState();
}

bool Attempts::NextInAnyState() {
    if (++count <= limit) return true;
    TestManager::FailCurrentCase(fmt::format("The defuser gave up trying to {} after {} steps.", goal, limit));
    return false;
}

}  // namespace game
