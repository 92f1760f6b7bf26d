#include "menus/widgets/LockSpinner.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(LockSpinner);

bool LockSpinner::HandleDirection(Direction direction) {
    InteractiveObject::HandleDirection(direction);
    const int step = direction == Direction::Up ? 1 : direction == Direction::Down ? -1 : 0;
    if (step != 0) Value = (Value + step + 10) % 10;
    Show();
    if (step != 0) OnValueChanged();
    return false;
}

}  // namespace game
