#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The casing behind one slot.
class JxModuleBacking : public engine::Component {
public:
    engine::Ptr<engine::GameObject> BackingDeep;  ///< shown behind a module that reaches into the case
    engine::Ptr<engine::GameObject> BackingNormal;

    BOOST_DESCRIBE_CLASS(JxModuleBacking, (engine::Component), (BackingDeep, BackingNormal), (), ())
};

/// The slots of one face of a case.
class JxBombFace : public engine::Component {
public:
    std::vector<engine::Ptr<engine::GameObject>> Anchors;
    engine::OptionalPtrs<engine::GameObject> TimerAnchors;  ///< those that may take the timer; empty stands for all
    engine::OptionalPtrs<JxModuleBacking> Backings;

    BOOST_DESCRIBE_CLASS(JxBombFace, (engine::Component), (Anchors, TimerAnchors, Backings), (), ())
};

/// Makes an object of a mod a bomb case, and stands for a bomb in play.
class JxBomb : public engine::Component {
public:
    std::vector<engine::Ptr<JxBombFace>> Faces;  ///< the front, then the rear
    std::vector<engine::Ptr<engine::GameObject>> WidgetAreas;
    engine::Ptr<engine::GameObject> visualTransform;
    float Scale = 0.74f;
    bool IsHoldable = true;

    BOOST_DESCRIBE_CLASS(JxBomb, (engine::Component), (Faces, WidgetAreas, visualTransform, Scale, IsHoldable), (), ())
};

}  // namespace game
