#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace game {

class TestManager;

/// Shows whoever watches a test run where it stands.
class TestManagerGUI : public engine::Component {
public:
    static std::string StatusText(const TestManager& runner);

private:
    void OnCreated() override;
    void OnLateStep() override;

    engine::Ptr<engine::GameObject> overlay;
    engine::Ptr<engine::Label> label;
    double nextUpdate = 0;  ///< by the wall clock
};

}  // namespace game
