#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace engine {
class TextBlock;
}

namespace game {

/// Types the text beside it, a letter and a key's sound at a time. Nothing shows until it is asked to. The text is
/// always laid out whole, so its size and its letters' places stay while it grows.
class TypewrittenText : public engine::Component {
public:
    float LetterDuration = 0.08f;             ///< seconds
    float MaxRandomDurationModifier = 0.02f;  ///< seconds, either way

    /// What is to be typed: the authored text, the translation of the object's term, or what was set last.
    const std::string& FullText() const;
    /// Stops the typing. What shows stays until the new text is typed or shown.
    void SetFullText(std::string text);

    /// Begins anew after the delay. Answers the seconds that the typing takes from then on.
    float TypeText(float delay);
    void ImmediatelyShowText();
    /// Stops the typing where it is.
    void Cancel() { routine.Stop(); }
    void PlaySound() const;

private:
    static constexpr int ALL = -1;

    void OnCreated() override;

    engine::TextBlock& Text() const;
    /// Stops the typing and shows that much of the full text.
    void Restart(int characters);
    void ShowFirst(int characters);
    engine::Task Type(float delay, std::vector<float> letterDurations);
    void ReplaceTextAfterLocalization();

    engine::TaskHandle routine;
    std::optional<std::string> nextText;
    int visibleCharacters = 0;

    BOOST_DESCRIBE_CLASS(TypewrittenText, (engine::Component), (LetterDuration, MaxRandomDurationModifier), (), ())
};

}  // namespace game
