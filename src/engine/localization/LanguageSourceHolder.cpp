#include "engine/localization/LanguageSourceHolder.h"

#include "engine/localization/Localizer.h"

namespace engine {

void LanguageSourceHolder::OnCreated() {
    Localizer::Sources().push_back(Source);
}

void LanguageSourceHolder::OnDestroyed() {
    std::erase(Localizer::Sources(), Source);
}

}  // namespace engine
