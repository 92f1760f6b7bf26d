#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace game {

class PulseChildOpacity;

/// The bomb's countdown over the mirrored view, for those who watch.
class MirrorOverlayBombTimer : public engine::Component {
public:
    engine::Ptr<engine::Label> Text;
    engine::Ptr<engine::GameObject> ParentGO;  ///< shown only while there is a countdown to show

private:
    void OnLateStep() override;

    BOOST_DESCRIBE_CLASS(MirrorOverlayBombTimer, (engine::Component), (Text, ParentGO), (), ())
};

/// What lies over the monitor while it shows what the defuser sees: the timer or a tournament's scoreboard, and as a
/// round begins a warning to the experts to look away.
class MirroredDisplayOverlay : public engine::Component {
public:
    engine::OptionalPtr<engine::GameObject> ScoreboardOverlayTemplate;
    engine::Ptr<MirrorOverlayBombTimer> BombTimerOverlay;
    engine::Ptr<PulseChildOpacity> SpectatorWarning;
    float spectatorWarningDisplayTime = 5;

    // The choice holds also while the overlay is hidden.
    void EnableTimer() { Show(/*scoreboard=*/false); }
    void EnableScoreboard() { Show(/*scoreboard=*/true); }
    void ShowSpecatorWarning();

private:
    void OnCreated() override;
    void OnEnabled() override;

    void Show(bool scoreboard);
    engine::Task Warn();

    engine::Ptr<engine::GameObject> scoreboardOverlay;
    bool showsScoreboard = false;
    engine::TaskHandle warning;

    BOOST_DESCRIBE_CLASS(MirroredDisplayOverlay, (engine::Component),
                         (ScoreboardOverlayTemplate, BombTimerOverlay, SpectatorWarning, spectatorWarningDisplayTime),
                         (), ())
};

}  // namespace game
