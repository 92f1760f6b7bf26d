#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "engine/text/TextStyle.h"

namespace game {

// Components that stand beside a text and its `engine::Localize`, and fit the text to the current language in more
// than its words. Where several entries list a language, the last one holds.

struct LocalizedCharacterSpacingConfig {
    std::vector<std::string> LanguageCodes;
    float CharacterSpacing = 0;
};
BOOST_DESCRIBE_STRUCT(LocalizedCharacterSpacingConfig, (), (LanguageCodes, CharacterSpacing))

class LocalizedCharacterSpacing : public engine::Component {
public:
    float DefaultCharacterSpacing = 0;
    std::vector<LocalizedCharacterSpacingConfig> PerLanguageConfigs;

    void AdjustCharacterSpacing();

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(LocalizedCharacterSpacing, (engine::Component), (DefaultCharacterSpacing, PerLanguageConfigs),
                         (), ())
};

struct LocalizedWordWrapConfig {
    std::vector<std::string> LanguageCodes;
    bool WordWrapEnabled = false;
};
BOOST_DESCRIBE_STRUCT(LocalizedWordWrapConfig, (), (LanguageCodes, WordWrapEnabled))

class LocalizedWordWrap : public engine::Component {
public:
    bool DefaultWordWrapEnabled = false;
    std::vector<LocalizedWordWrapConfig> PerLanguageConfigs;

    void AdjustWordWrap();

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(LocalizedWordWrap, (engine::Component), (DefaultWordWrapEnabled, PerLanguageConfigs), (), ())
};

class LocalizedTextAlignment : public engine::Component {
public:
    engine::TextAlignment DefaultAlignment = engine::TextAlignment::Left;
    engine::TextAlignment RTLAlignment = engine::TextAlignment::Right;

    /// Takes effect at the end of the frame.
    void SetAlignment() { StartTask(AlignAtEndOfFrame()); }

private:
    void OnCreated() override;
    void OnEnabled() override { SetAlignment(); }

    engine::Task AlignAtEndOfFrame();

    BOOST_DESCRIBE_CLASS(LocalizedTextAlignment, (engine::Component), (DefaultAlignment, RTLAlignment), (), ())
};

/// Moves its object to the other side of its parent in right-to-left languages.
class RTLTransformX : public engine::Component {
public:
    std::optional<float> RtlX;  ///< where to; the mirror image when left out

    void SetXTransform();

private:
    void OnCreated() override;

    float defaultX = 0;

    BOOST_DESCRIBE_CLASS(RTLTransformX, (engine::Component), (RtlX), (), ())
};

/// Marks a text that is meant to have no term.
class LocalizeException : public engine::Component {
    BOOST_DESCRIBE_CLASS(LocalizeException, (engine::Component), (), (), ())
};

}  // namespace game
