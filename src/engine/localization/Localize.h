#pragma once

#include <map>

#include "engine/scene/Component.h"

namespace engine {

/// Keeps the text on its object showing a term in the current language.
class Localize : public Component {
public:
    std::string Term;  ///< change it with `SetTerm`; while it is empty the text is left alone

    /// Raised each time the term is applied, before its parameters are filled in and the text is set.
    Event<void()> OnLocalize;
    /// While `OnLocalize` is raised: the term, and its translation, which a handler may change.
    static inline std::string CallBackTerm, MainTranslation;

    void SetTerm(std::string term);
    /// Applies the term anew: at once, or else when the component is next enabled.
    void Refresh();
    bool IsInCurrentLanguage() const;

private:
    void OnEnabled() override;
    void OnStarted() override;
    void Apply();

    std::string appliedLanguageCode;
    bool wasHeard = false;  ///< whether `OnLocalize` had handlers when the term was last applied

    BOOST_DESCRIBE_CLASS(Localize, (Component), (Term), (), ())
};

/// The values of the "{[NAME]}" parameters in the term of the `Localize` component beside it.
class LocalizeParameters : public Component {
public:
    std::map<std::string, std::string> Values;

    /// Also applies the object's term anew.
    void Set(const std::string& name, std::string value);

private:
    BOOST_DESCRIBE_CLASS(LocalizeParameters, (Component), (Values), (), ())
};

}  // namespace engine
