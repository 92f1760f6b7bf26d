#include "core/interaction/Selectable.h"
#include "devtools/probes/Paint.h"
#include "devtools/probes/TestButtons.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/log/Console.h"

namespace game {

/// From a press of the second test button on, notes in each frame whether the first went down, is held and went up. It
/// is green meanwhile, and writes its notes to the console when nothing has happened for a while.
class InputBufferTester : public engine::Component {
public:
    bool resetInputAxesAfterLongFrame = false;  ///< a button that is held as the notes begin counts as let go

    void ToggleReset() { resetInputAxesAfterLongFrame = !resetInputAxesAfterLongFrame; }

private:
    static constexpr int WATCHED_BUTTON = 1, START_BUTTON = 2;
    static constexpr int MOST_FRAMES_WITHOUT_INPUT = 10;

    static std::string RealTime() { return fmt::format("{:.7g}", static_cast<float>(engine::Time::RealNow())); }

    void OnStep() override {
        if (isTestActive)
            NoteFrame();
        else if (TestButtons::Numbered(START_BUTTON).WasPressed())
            StartTest();
    }

    void StartTest() {
        paint::Apply(Owner(), paint::GREEN);
        isTestActive = shouldDoLongFrame = true;
        numFramesNoInput = 0;
        log = fmt::format("Test started: {0} ({1})\n", RealTime(), "Engine input");
    }

    void NoteFrame() {
        engine::ControlState button = TestButtons::Numbered(WATCHED_BUTTON);
        if (std::exchange(shouldDoLongFrame, false)) {
            log += "Long frame completed: " + RealTime() + "\n";
            if (resetInputAxesAfterLongFrame) {
                log += RealTime() + ": ResetInputAxes()\n";
                TestButtons::Release(WATCHED_BUTTON);
                button = {};
            }
        }
        log += fmt::format("{}: {:d}{:d}{:d}\n", RealTime(), button.WasPressed(), button.IsPressed(),
                           button.WasReleased());
        numFramesNoInput = button.IsPressed() || button.WasReleased() ? 0 : numFramesNoInput + 1;
        if (numFramesNoInput > MOST_FRAMES_WITHOUT_INPUT) EndTest();
    }

    void EndTest() {
        isTestActive = false;
        engine::Console::Log(log + "Test complete: " + RealTime() + "\n");
        paint::Apply(Owner(), paint::GREY);
    }

    bool isTestActive = false;
    bool shouldDoLongFrame = false;
    int numFramesNoInput = 0;
    std::string log;

    BOOST_DESCRIBE_CLASS(InputBufferTester, (engine::Component), (resetInputAxesAfterLongFrame, ToggleReset), (), ())
};

/// Has its colour in the frames in which a test button goes down, is held, or goes up.
class InputCube : public engine::Component {
public:
    enum class InputEventEnum { Down, Pressed, Released };
    BOOST_DESCRIBE_NESTED_ENUM(InputEventEnum, Down, Pressed, Released)

    InputEventEnum InputEvent = InputEventEnum::Down;
    engine::Color Color;
    int ButtonNum = 1;

private:
    void OnStep() override {
        const engine::ControlState button = TestButtons::Numbered(ButtonNum);
        const bool states[] = {button.WasPressed(), button.IsPressed(), button.WasReleased()};
        paint::Apply(Owner(), states[static_cast<int>(InputEvent)] ? Color : paint::GREY);
    }

    BOOST_DESCRIBE_CLASS(InputCube, (engine::Component), (InputEvent, Color, ButtonNum), (), ())
};

/// Is red while one of the two inputs is held as which a device's back button may arrive, and else green.
class TouchpadTester : public engine::Component {
public:
    enum class InputTypeEnum { Mouse1, Escape };
    BOOST_DESCRIBE_NESTED_ENUM(InputTypeEnum, Mouse1, Escape)

    InputTypeEnum InputType = InputTypeEnum::Mouse1;

private:
    void OnStep() override {
        const bool isHeld = InputType == InputTypeEnum::Mouse1 ? engine::Input::IsHeld(engine::MouseButton::Right)
                                                               : engine::Input::IsHeld(engine::Key::Escape);
        paint::Apply(Owner(), isHeld ? paint::RED : paint::GREEN);
    }

    BOOST_DESCRIBE_CLASS(TouchpadTester, (engine::Component), (InputType), (), ())
};

/// Is blue while the `Selectable` beside it is highlighted, and afterwards of a colour of its own.
class TestToyCube : public engine::Component {
public:
    void OnHighlighted() { paint::Apply(Owner(), paint::BLUE); }
    void OnUnhighlighted() { paint::Apply(Owner(), color); }

private:
    static engine::Color RandomColour() {
        engine::Random& random = engine::Random::Cosmetic();
        const float hue = random.Value(), saturation = random.Value(), value = random.Value();
        const auto part = [&](float offset) {
            const float pure = engine::Clamp01(std::abs(engine::Repeat(hue * 6 + offset, 6) - 3) - 1);
            return value * engine::Lerp(1.0f, pure, saturation);
        };
        return {part(0), part(4), part(2)};
    }

    void OnStarted() override {
        color = RandomColour();
        if (auto* selectable = GetComponent<Selectable>()) {
            selectable->OnHighlight.Add(this, &TestToyCube::OnHighlighted);
            selectable->OnHighlightEnded.Add(this, &TestToyCube::OnUnhighlighted);
        }
    }

    engine::Color color;

    BOOST_DESCRIBE_CLASS(TestToyCube, (engine::Component), (OnHighlighted, OnUnhighlighted), (), ())
};

ENGINE_REGISTER(InputBufferTester);
ENGINE_REGISTER(InputCube);
ENGINE_REGISTER(TouchpadTester);
ENGINE_REGISTER(TestToyCube);

}  // namespace game
