/*
 * Declares the component that collects one object's path: its state decides whether poses are
 * added, and the path stays in Data after Stop, for the owner of the recording to move out.
 */
#pragma once

#include "devtools/recorder/DemoProject.h"
#include "engine/scene/Component.h"

namespace game {

/// Notes the pose of its object at every physics step.
class DemoRecorder : public engine::Component {
public:
    enum class RecordingStateEnum { Stopped, Recording };
    BOOST_DESCRIBE_NESTED_ENUM(RecordingStateEnum, Stopped, Recording)

    RecordingStateEnum State = RecordingStateEnum::Stopped;
    DemoRecorderData Data;

    void StartRecording(int initialTick);
    void Stop() { ChangeState(RecordingStateEnum::Stopped); }
    std::string ToString() const;

private:
    void OnPhysicsStep() override;
    void ChangeState(RecordingStateEnum newState);
};

}  // namespace game
