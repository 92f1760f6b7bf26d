#pragma once

#include <vector>

#include "engine/scene/Ptr.h"
#include "engine/time/Task.h"

namespace game {

class IButtonParent;
class KeypadButton;

/// For modules whose buttons go down into the plate between two stages and come back with other labels.
namespace SinkingButtons {

using Buttons = std::vector<engine::Ptr<KeypadButton>>;

/// How long an answer is left to be seen.
constexpr float SECONDS_BEFORE_SINKING = 0.75f;

/// Numbers the buttons for their owner, and leaves them blank and sunk.
void Adopt(const Buttons& buttons, IButtonParent& owner);
/// One after the other; frees the one that was latched. Ends when the last is up.
engine::Task Emerge(Buttons buttons);
/// One after the other. Ends a moment after the last is down.
engine::Task Sink(Buttons buttons);

}  // namespace SinkingButtons
}  // namespace game
