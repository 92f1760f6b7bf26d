#include "platform/localization/LocalizedTextAdjusters.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/localization/Localize.h"
#include "engine/text/TextBlock.h"
#include "platform/localization/Localization.h"

namespace game {

namespace {

using engine::LogLevel;

void LogMissing(const engine::Component& asker, std::string_view needed, LogLevel level) {
    engine::Logger(engine::SimpleNameOf(typeid(asker)))
        .Write(level,
               fmt::format("Could not find {0} component. This should never happen if things are configured correctly.",
                           needed));
}

/// Runs the handler now, and each time the object is localized.
template <class Adjuster>
void FollowLanguage(Adjuster& adjuster, void (Adjuster::*handler)(), LogLevel levelIfMissing = LogLevel::Error) {
    (adjuster.*handler)();
    if (auto* localize = adjuster.template GetComponent<engine::Localize>())
        localize->OnLocalize.Add(&adjuster, handler);
    else
        LogMissing(adjuster, "Localize", levelIfMissing);
}

engine::TextBlock* TextBeside(const engine::Component& adjuster) {
    auto* text = adjuster.GetComponent<engine::TextBlock>();
    if (!text) LogMissing(adjuster, "Text", LogLevel::Error);
    return text;
}

template <class Config, class Value>
Value ForCurrentLanguage(const std::vector<Config>& configs, Value Config::* field, Value value) {
    for (const Config& config : configs)
        if (std::ranges::count(config.LanguageCodes, Localization::GetCurrentLanguageCode()) > 0) value = config.*field;
    return value;
}

}  // namespace

ENGINE_REGISTER(LocalizedCharacterSpacing);
ENGINE_REGISTER(LocalizedWordWrap);
ENGINE_REGISTER(LocalizedTextAlignment);
ENGINE_REGISTER(RTLTransformX);
ENGINE_REGISTER(LocalizeException);

void LocalizedCharacterSpacing::OnCreated() {
    FollowLanguage(*this, &LocalizedCharacterSpacing::AdjustCharacterSpacing);
}

void LocalizedCharacterSpacing::AdjustCharacterSpacing() {
    if (engine::TextBlock* text = TextBeside(*this))
        text->CharacterSpacing = ForCurrentLanguage(
            PerLanguageConfigs, &LocalizedCharacterSpacingConfig::CharacterSpacing, DefaultCharacterSpacing);
}

void LocalizedWordWrap::OnCreated() {
    FollowLanguage(*this, &LocalizedWordWrap::AdjustWordWrap);
}

void LocalizedWordWrap::AdjustWordWrap() {
    if (engine::TextBlock* text = TextBeside(*this))
        text->WordWrap =
            ForCurrentLanguage(PerLanguageConfigs, &LocalizedWordWrapConfig::WordWrapEnabled, DefaultWordWrapEnabled);
}

void LocalizedTextAlignment::OnCreated() {
    FollowLanguage(*this, &LocalizedTextAlignment::SetAlignment);
}

engine::Task LocalizedTextAlignment::AlignAtEndOfFrame() {
    co_await engine::EndOfFrame();
    if (engine::TextBlock* text = TextBeside(*this))
        text->Alignment = Localization::IsCurrentLanguageRTL() ? RTLAlignment : DefaultAlignment;
}

void RTLTransformX::OnCreated() {
    defaultX = Owner().LocalPosition().x;
    FollowLanguage(*this, &RTLTransformX::SetXTransform, LogLevel::Warn);
}

void RTLTransformX::SetXTransform() {
    engine::Vec3 position = Owner().LocalPosition();
    position.x = Localization::IsCurrentLanguageRTL() ? RtlX.value_or(-defaultX) : defaultX;
    Owner().SetLocalPosition(position);
}

}  // namespace game
