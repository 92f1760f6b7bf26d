#pragma once

#include "engine/localization/LanguageSource.h"
#include "engine/scene/Component.h"

namespace engine {

/// A language source that the `Localizer` asks, after those that it has already, for as long as this object lives.
class LanguageSourceHolder : public Component {
public:
    const std::shared_ptr<LanguageSource> Source = std::make_shared<LanguageSource>();

private:
    void OnCreated() override;
    void OnDestroyed() override;
};

}  // namespace engine
