#include "engine/localization/Localize.h"

#include <utility>

#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/localization/Localizer.h"
#include "engine/scene/PrototypeCheck.h"
#include "engine/scene/Templates.h"
#include "engine/text/Locale.h"
#include "engine/text/TextBlock.h"

namespace engine {
namespace {

/// "term": "General/Back"
const bool HAS_LOCALIZE_SHORTHAND = Templates::RegisterShorthand("term", [](GameObject& object, const Json& value) {
    object.GetOrAddComponent<Localize>().Term = FromJson<std::string>(value);
});

const bool CHECKS_LOCALIZE = RegisterPrototypeCheck([](const GameObject& object) {
    const auto* localize = object.GetComponent<Localize>();
    if (localize && !localize->Term.empty() && !Localizer::HasTerm(localize->Term))
        throw ContentError("there is no term \"" + localize->Term + "\"");
});

}  // namespace

ENGINE_REGISTER_FOR_ALL(Localize);
ENGINE_REGISTER_FOR_ALL(LocalizeParameters);

void Localize::OnEnabled() {
    if (!IsInCurrentLanguage()) Apply();
}

void Localize::OnStarted() {
    // The components that stand after this one were created too late for its first pass.
    if (OnLocalize && !wasHeard) Apply();
}

void Localize::SetTerm(std::string term) {
    Term = std::move(term);
    Refresh();
}

void Localize::Refresh() {
    appliedLanguageCode.clear();
    if (IsActiveAndEnabled()) Apply();
}

bool Localize::IsInCurrentLanguage() const {
    return appliedLanguageCode == Localizer::CurrentLanguage().Code;
}

void Localize::Apply() {
    appliedLanguageCode = Localizer::CurrentLanguage().Code;
    wasHeard = static_cast<bool>(OnLocalize);

    // A handler may localize other objects, so what an outer call has put here is given back afterwards.
    std::string outerTerm = std::exchange(CallBackTerm, Term);
    std::string outerTranslation = std::exchange(MainTranslation, Localizer::Translate(Term));
    OnLocalize();
    CallBackTerm = std::move(outerTerm);
    const std::string translation = std::exchange(MainTranslation, std::move(outerTranslation));

    TextBlock* text = GetComponent<TextBlock>();
    if (!text || Term.empty()) return;
    const LocalizeParameters* parameters = GetComponent<LocalizeParameters>();
    text->Content = Localizer::FillParameters(translation, parameters ? parameters->Values : TermParameters());
    if (Locale::Current().IsRightToLeft()) text->Content = Localizer::MarkRightToLeft(text->Content);
}

void LocalizeParameters::Set(const std::string& name, std::string value) {
    Values[name] = std::move(value);
    if (Localize* localize = GetComponent<Localize>()) localize->Refresh();
}

}  // namespace engine
