#include "engine/Engine.h"
#include "engine/audio/PlaylistController.h"
#include "engine/audio/SampleSource.h"
#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "modules/parts/ToneGenerator.h"

namespace game {

/// Plays the four tones of the flashing pads, one for each button.
class SimonToneTester : public engine::Component {
public:
    engine::Ptr<ToneGenerator> toneGenerator;
    std::vector<engine::Ptr<engine::Button>> Buttons;  ///< for C sharp, E, G and B
    engine::Ptr<engine::Label> Display;

private:
    static constexpr float TONES[] = {554.37f, 659.25f, 783.99f, 987.77f};

    void OnCreated() override {
        engine::Console::Log("Audio settings changed: False");  // the mixer has one rate only
        Display->Content = fmt::format("sampleRate: {}", engine::SAMPLE_RATE);
        for (int index = 0; const float tone : TONES)
            Buttons.at(index++)->OnClick.Add(this, [this, tone] { toneGenerator->PlayTune({tone}); });
    }

    BOOST_DESCRIBE_CLASS(SimonToneTester, (engine::Component), (toneGenerator, Buttons, Display), (), ())
};

/// Plays a round's music on the playlist controller beside it. The keys A and B cut to the second and third song; C and
/// D let the fourth and fifth follow the one that plays.
class TestMusicController : public engine::Component {
    static constexpr const char* PLAYLIST = "GameRoomG";
    static constexpr float MAX_VOLUME = 0.25f;
    static constexpr int KEYS = 4, LAST_SONG_TO_CUT_TO = 2;

    void OnCreated() override {
        controller = &NeedComponent<engine::PlaylistController>();
        controller->SetVolume(MAX_VOLUME);
        controller->ChangePlaylist(PLAYLIST);
    }

    void OnStep() override {
        for (int key = 0; key < KEYS; ++key)
            if (engine::Input::WentDown(engine::Key::A + key)) Queue(key + 1);
    }

    void Queue(int song) const {
        engine::Console::Log(fmt::format("Queue Track {}", song + 1));
        controller->ClearQueue();
        if (song <= LAST_SONG_TO_CUT_TO)
            controller->PlaySong(song);
        else
            controller->QueueSong(controller->Songs().at(song).Name);
    }

    engine::Ptr<engine::PlaylistController> controller;

    BOOST_DESCRIBE_CLASS(TestMusicController, (engine::Component), (), (), ())
};

ENGINE_REGISTER(SimonToneTester);
ENGINE_REGISTER(TestMusicController);

}  // namespace game
