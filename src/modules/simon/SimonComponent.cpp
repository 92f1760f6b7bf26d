#include "modules/simon/SimonComponent.h"

#include "core/Bomb.h"
#include "engine/Engine.h"
#include "rules/RuleManager.h"
#include "rules/sets/SimonRuleSet.h"

namespace game {
namespace {

constexpr int MIN_FLASHES = 3;
constexpr int MAX_FLASHES = 5;
/// In Hz, by pad: C sharp, E, G and B.
constexpr std::array TONES = {554.37f, 659.25f, 783.99f, 987.77f};

}  // namespace

ENGINE_REGISTER(SimonComponent);

void SimonComponent::OnStarted() {
    BombComponent::OnStarted();
    engine::Random& random = engine::Random::Logic();
    currentSequence.resize(random.Range(MIN_FLASHES, MAX_FLASHES + 1));
    for (int& pad : currentSequence) pad = random.Index(buttons.size());
    KeypadButton::JoinAll(buttons, *this);
}

void SimonComponent::Activate() {
    BombComponent::Activate();
    RestartPlayback(PassSequenceDelay);
}

int SimonComponent::MapToSolution(int index) const {
    const auto map =
        RuleManager::Instance().SimonRuleSet()->GetSolutionMap(BombFacts().GetSerialNumber(), Bomb->NumStrikes);
    return static_cast<int>(map.at(index));
}

bool SimonComponent::ButtonDown(int index) {
    if (!IsActive)
        HandleStrike(InteractionTypeEnum::PushButton);
    else if (!IsSolved)
        Judge(index);
    return false;
}

void SimonComponent::Judge(int index) {
    RestartPlayback(PlaySequenceDelay);
    PlayTone(index);
    logger.Info("Button Pressed: {0}", index);
    if (index != GetNextIndexToPress()) {
        solveProgress = 0;
        return HandleStrike(InteractionTypeEnum::PushButton);
    }
    logger.Info("Solve Progress: {0}", solveProgress);
    if (++solveProgress > lastIndex) CompleteStage();
}

void SimonComponent::CompleteStage() {
    solveProgress = 0;
    if (++lastIndex < std::ssize(currentSequence)) return RestartPlayback(PassSequenceDelay);
    StopAllTasks();
    HandlePass();
}

void SimonComponent::RestartPlayback(float delay) {
    StopAllTasks();
    StartTask(Playback(delay));
}

engine::Task SimonComponent::Playback(float delay) {
    for (; !IsSolved; delay = PlaySequenceDelay) {
        co_await engine::Seconds(delay);
        solveProgress = 0;
        if (!IsActive) continue;
        for (int i = 0; i <= lastIndex && i < std::ssize(currentSequence); ++i) {
            SimonButton& pad = *buttons[currentSequence[i]];
            // However few frames are drawn, the same colour twice must not look like once.
            co_await engine::Until([&pad] { return !pad.IsGlowing(); });
            pad.Glow();
            // It keeps quiet until its first flash is answered.
            if (lastIndex > 0) PlayTone(currentSequence[i]);
            co_await engine::Seconds(NoteTime);
        }
    }
}

void SimonComponent::PlayTone(int index) {
    toneGenerator->PlayTune({TONES.at(index)});
}

std::string SimonComponent::DescribePuzzle() const {
    std::vector<std::string> flashes, answers;
    for (const int pad : currentSequence) {
        flashes.push_back(engine::NameOf(static_cast<SimonColor>(pad)));
        answers.push_back(engine::NameOf(static_cast<SimonColor>(MapToSolution(pad))));
    }
    return fmt::format("flashes: {}\npress, with {} strikes: {}", fmt::join(flashes, " "), Bomb->NumStrikes,
                       fmt::join(answers, " "));
}

}  // namespace game
