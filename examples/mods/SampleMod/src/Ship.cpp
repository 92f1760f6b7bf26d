// The needy module, the holdable, the room and the service. The case, the mission and the sound need no code.

#include "Key.h"
#include "engine/Engine.h"
#include "engine/data/Json.h"

namespace sample {

using engine::Ptr;

/// The water rises while the countdown runs. Each stroke wins time back, and the last one empties the glass.
class BilgePump : public engine::Component {
public:
    Ptr<engine::GameObject> Water;
    Ptr<game::JxSelectable> Handle;
    float SecondsPerStroke = 10;

private:
    void OnStarted() override {
        needy = &NeedComponent<game::JxNeedyModule>();
        needy->OnTimerExpired.Add([this] { needy->HandleStrike(); });
        WhenPressed(*Handle, NeedComponent<game::JxAudio>(), [this] { Pump(); });
    }

    void Pump() const {
        const float seconds = needy->GetNeedyTimeRemaining() + SecondsPerStroke;
        if (seconds >= needy->CountdownTime)
            needy->HandlePass();
        else
            needy->SetNeedyTimeRemaining(seconds);
    }

    void OnStep() override {
        const float seconds = needy->GetNeedyTimeRemaining();  // -1 while it sleeps
        const float wanted = seconds < 0 ? 0 : 1 - seconds / needy->CountdownTime;
        const float level =
            engine::Lerp(Water->LocalScale().z, std::max(wanted, 0.08f), engine::Clamp01(6 * engine::Time::Delta()));
        Water->SetLocalScale({1, 1, level});
    }

    Ptr<game::JxNeedyModule> needy;

    BOOST_DESCRIBE_CLASS(BilgePump, (engine::Component), (Water, Handle, SecondsPerStroke), (), ())
};
ENGINE_REGISTER(BilgePump);

/// Rings the mod's own sound, sounds/bell.ogg.
class DeskBell : public engine::Component {
public:
    Ptr<game::JxSelectable> Plunger;

private:
    void OnStarted() override {
        const game::JxAudio& audio = NeedComponent<game::JxAudio>();
        WhenPressed(*Plunger, audio, [this, &audio] { audio.PlaySoundAtTransform("bell", Owner()); });
    }

    BOOST_DESCRIBE_CLASS(DeskBell, (engine::Component), (Plunger), (), ())
};
ENGINE_REGISTER(DeskBell);

/// The game says when a room is lit; how it looks then is the room's own matter.
class CabinLights : public engine::Component {
public:
    Ptr<engine::GameObject> Lit, Dark;

private:
    void OnCreated() override {
        NeedComponent<game::JxGameplayRoom>().OnLightChange.Add([this](bool on) {
            Lit->SetActive(on);
            Dark->SetActive(!on);
        });
    }

    BOOST_DESCRIBE_CLASS(CabinLights, (engine::Component), (Lit, Dark), (), ())
};
ENGINE_REGISTER(CabinLights);

/// modSettings.json, of which the player gets a copy to edit.
struct Settings {
    int BellsForADefusedBomb = 2;
};
BOOST_DESCRIBE_STRUCT(Settings, (), (BellsForADefusedBomb))

/// Lives for as long as the mod is loaded, and rings the bell for every bomb that is defused.
class Watchkeeper : public engine::Component {
private:
    void OnStarted() override {
        NeedComponent<game::JxBombInfo>().OnBombSolved.Add([this] { StartTask(Ring()); });
    }

    engine::Task Ring() {
        auto& file = NeedComponent<game::JxModSettings>();
        file.RefreshSettings();
        // The player's copy may be from another version of the mod.
        const auto settings = engine::FromJsonText<Settings>(file.Settings, {.SkipsUnknownFields = true});
        for (int bell = 0; bell < settings.BellsForADefusedBomb; ++bell) {
            co_await engine::Seconds(0.35);
            NeedComponent<game::JxAudio>().PlaySoundAtTransform("bell", Owner());
        }
    }

    BOOST_DESCRIBE_CLASS(Watchkeeper, (engine::Component), (), (), ())
};
ENGINE_REGISTER(Watchkeeper);

}  // namespace sample
