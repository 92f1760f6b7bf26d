#include "platform/localization/QvLocalizationGlobalParameters.h"

#include "platform/AbstractPlatformUtil.h"
#include "rules/RuleManager.h"

namespace game {

void QvLocalizationGlobalParameters::OnEnabled() {
    engine::Localizer::ParameterProviders.push_back(this);
    engine::Localizer::LocalizeAll(/*force=*/true);
}

void QvLocalizationGlobalParameters::OnDisabled() {
    std::erase(engine::Localizer::ParameterProviders, this);
}

std::optional<std::string> QvLocalizationGlobalParameters::GetParameterValue(const std::string& name) const {
    if (name == "MANUAL_VERSION") return RuleManager::Instance().GetManualVersion();
    if (name == "PS4_CONFIRM_BUTTON")
        return AbstractPlatformUtil::Instance().SwapControllerDiagramButtons()
                   ? R"(<sprite="Circle-Button-Glow" index=0>)"
                   : R"(<sprite="Cross-Button-Glow" index=0>)";
    if (name == "SHARE_ICON") return R"(<sprite="share-android" name="share-android">)";
    return std::nullopt;
}

}  // namespace game
