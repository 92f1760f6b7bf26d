#pragma once

#include "engine/localization/Localizer.h"
#include "engine/scene/Component.h"

namespace game {

/// The parameters that any translation may use, such as "{[MANUAL_VERSION]}".
class QvLocalizationGlobalParameters : public engine::Component, public engine::ParameterProvider {
public:
    std::optional<std::string> GetParameterValue(const std::string& name) const override;

private:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace game
