#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {

class Bundle;

/// Loads all content and collects every mistake in it. Each kind of content enters its own check:
///     const bool CHECKS_FONTS = ContentCheck::Register([](ContentCheck& check) { ... });
class ContentCheck {
public:
    static bool Register(void (*checkOneKind)(ContentCheck&));
    /// For a kind that any bundle may hold. Its check looks at the files of the current one.
    static bool RegisterForBundles(void (*checkOneKind)(ContentCheck&));
    /// Checks the game's content.
    static ContentCheck Run();
    static ContentCheck Run(Bundle& bundle);

    /// Loads one thing; what that throws is noted as an error.
    void Try(const std::function<void()>& load);
    /// Notes an error, whose text begins with its file and place. The same error is noted once.
    void Fail(const std::string& error);
    /// Notes a wrong translation, with which the game can still be played.
    void FailInTranslation(const std::string& error);

    /// Adds what another check has found, in a place such as an archive.
    void Include(const ContentCheck& other, const std::string& place);

    /// Without those that another one causes: a mistake in one file also fails all that use it.
    std::vector<std::string> Errors() const;
    bool AreOnlyTranslationsWrong() const { return !errors.empty() && std::ssize(errors) == wrongTranslations; }
    int Tried() const { return tried; }

private:
    std::vector<std::string> errors;
    int wrongTranslations = 0;
    int tried = 0;
};

}  // namespace engine
