#pragma once

#include "engine/scene/Component.h"
#include "manual/viewer/ManualDevice.h"

namespace game {

class MenuAnimateOutBase;

/// The strip that names the page viewer's keys when it is first opened. Once it has slid away it never comes back.
class HelpHUD : public engine::Component {
public:
    engine::Ptr<engine::GameObject> Line;
    engine::Ptr<MenuAnimateOutBase> AnimateOut;
    float VisibleTime = 10;  ///< seconds

    void ShowKeys(bool isGrid, ManualDevice device);
    void Hide();
    bool IsHidden() const { return isHidden; }

private:
    void OnStep() override;

    bool isHidden = false;
    float timeShown = 0;

    BOOST_DESCRIBE_CLASS(HelpHUD, (engine::Component), (Line, AnimateOut, VisibleTime), (), ())
};

}  // namespace game
