#include "menus/widgets/TypewrittenText.h"

#include <numeric>

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/localization/Localize.h"
#include "engine/localization/Localizer.h"
#include "engine/text/TextBlock.h"

namespace game {

ENGINE_REGISTER(TypewrittenText);

void TypewrittenText::OnCreated() {
    ShowFirst(visibleCharacters);
    if (auto* localize = GetComponent<engine::Localize>()) {
        localize->OnLocalize.Add(this, &TypewrittenText::ReplaceTextAfterLocalization);
        // Otherwise the term is applied again in the next frame, and stops a typing that has just begun.
        localize->Refresh();
    }
}

engine::TextBlock& TypewrittenText::Text() const {
    return NeedComponent<engine::TextBlock>();
}

const std::string& TypewrittenText::FullText() const {
    return nextText ? *nextText : Text().Content;
}

void TypewrittenText::SetFullText(std::string text) {
    Cancel();
    nextText = std::move(text);
}

float TypewrittenText::TypeText(float delay) {
    Restart(0);
    std::vector<float> letterDurations(Text().Layout().CharacterCount);
    for (float& seconds : letterDurations)
        seconds = LetterDuration + engine::Random::Cosmetic().Range(-1.0f, 1.0f) * MaxRandomDurationModifier;
    const float total = std::accumulate(letterDurations.begin(), letterDurations.end(), 0.0f);
    routine = StartTask(Type(delay, std::move(letterDurations)));
    return total;
}

engine::Task TypewrittenText::Type(float delay, std::vector<float> letterDurations) {
    if (delay > 0) co_await engine::Seconds(delay);
    // By the clock, so that frames do not stretch it beyond the time that the caller was told.
    double due = engine::Time::Now();
    for (int typed = 1; typed <= std::ssize(letterDurations); ++typed) {
        ShowFirst(typed < std::ssize(letterDurations) ? typed : ALL);
        PlaySound();
        due += letterDurations[typed - 1];
        if (due > engine::Time::Now()) co_await engine::Seconds(due - engine::Time::Now());
    }
}

void TypewrittenText::ImmediatelyShowText() {
    Restart(ALL);
}

void TypewrittenText::Restart(int characters) {
    Cancel();
    if (nextText) Text().Content = *std::exchange(nextText, std::nullopt);
    ShowFirst(characters);
}

void TypewrittenText::ShowFirst(int characters) {
    Text().MaxVisibleCharacters = visibleCharacters = characters;
}

void TypewrittenText::PlaySound() const {
    engine::Audio::PlayAt("TypewriterKey", Owner().Position());
}

void TypewrittenText::ReplaceTextAfterLocalization() {
    using engine::Localize;
    if (Localize::CallBackTerm.empty()) return;
    if (Localize::MainTranslation.empty() && !engine::Localizer::HasTerm(Localize::CallBackTerm))
        Localize::MainTranslation = Localize::CallBackTerm;
    Cancel();
    nextText.reset();
}

}  // namespace game
