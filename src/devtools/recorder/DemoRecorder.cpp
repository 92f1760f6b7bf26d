/*
 * Appends the owner's pose to the path at each physics step while the state is Recording, and logs
 * when that state changes.
 */
#include "devtools/recorder/DemoRecorder.h"

#include "engine/Engine.h"
#include "engine/log/Console.h"

namespace game {

void DemoRecorder::StartRecording(int initialTick) {
    Data.InitialTick = initialTick;
    ChangeState(RecordingStateEnum::Recording);
}

std::string DemoRecorder::ToString() const {
    return fmt::format("{0} [{1}]", Name(), engine::NameOf(State));
}

void DemoRecorder::OnPhysicsStep() {
    if (State == RecordingStateEnum::Recording) Data.Ticks.push_back({Owner().Position(), Owner().Rotation()});
}

void DemoRecorder::ChangeState(RecordingStateEnum newState) {
    // The exchange hands back the old state, so a change to the state it already has logs nothing.
    if (std::exchange(State, newState) != newState) engine::Console::Log("Changing state to " + engine::NameOf(State));
}

}  // namespace game
