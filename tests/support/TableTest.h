#pragma once

#include "flow/rooms/SetupRoom.h"
#include "flow/states/SetupState.h"
#include "progress/ProgressionManager.h"
#include "support/ModTest.h"

/// The setup room, played through the same door as real devices.
class TableTest : public ModTest {
protected:
    /// Ends in a room that was laid for a player who has beaten the first mission.
    void ReachSetupWithFreeplay() {
        ReachSetup();
        game::ProgressionManager::Instance().RecordBeatMission("firsttime");
        ComeBack();
    }
    /// Has the room made anew.
    void ComeBack() {
        Scene().ReturnToSetupState();
        ReachSetup();
    }

    static game::SetupRoom& SetupRoom() { return *Scene().SetupState->Room; }
    static game::Selectable* NodeOf(const engine::Component* thing) { return thing->GetComponent<game::Selectable>(); }
    static void ClickOn(const engine::Component* thing) { Click(PixelOf(NodeOf(thing))); }
};
