#pragma once

#include "engine/scene/Component.h"

namespace game {

class BombComponentBacking;

/// One face of a bomb case: its slots, those of them that may take the timer, and the casing behind each.
class BombFace : public engine::Component {
public:
    struct ComponentSpawnPoint {
        engine::Ptr<engine::GameObject> Transform;
        int SelectableIndex = 0;  ///< the slot's place in `Anchors` and in the face's selectable grid
        engine::Ptr<BombComponentBacking> Backing;
    };

    std::vector<engine::Ptr<engine::GameObject>> Anchors;   ///< in reading order
    engine::OptionalPtrs<engine::GameObject> TimerAnchors;  ///< some of `Anchors`; empty stands for all
    engine::OptionalPtrs<BombComponentBacking> Backings;    ///< by slot; may be shorter than `Anchors`

    std::vector<ComponentSpawnPoint> ComponentSpawnPoints;  ///< the slots that are still free
    std::vector<ComponentSpawnPoint> TimerSpawnPoints;
    std::vector<engine::Ptr<engine::GameObject>> Occupants;  ///< by slot: what the generator has put there

    void CreateComponentSpawnPoints();

private:
    void OnCreated() override { CreateComponentSpawnPoints(); }

    BOOST_DESCRIBE_CLASS(BombFace, (engine::Component), (Anchors, TimerAnchors, Backings), (), ())
};

/// The slots of a `Bomb`, or of the `JxBomb` from which a mod's is made.
template <class Case>
int SlotsOf(const Case& bombCase, bool frontFaceOnly = false) {
    int slots = 0;
    for (const auto& face : bombCase.Faces) {
        slots += std::ssize(face->Anchors);
        if (frontFaceOnly) break;
    }
    return slots;
}

}  // namespace game
