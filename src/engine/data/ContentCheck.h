#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {

/// Loads all content and collects every mistake in it. Each kind of content enters its own check:
///     const bool CHECKS_CONTENT_CHECK.H = ContentCheck::Register([](ContentCheck& check) { ... });
class ContentCheck {
public:
    static bool Register(void (*checkOneKind)(ContentCheck&));
    static ContentCheck Run();

    /// Loads one thing; what that throws is noted as an error.
    void Try(const std::function<void()>& load);
    /// Notes an error, whose text begins with its file and place. The same error is noted once.
    void Fail(const std::string& error);

    const std::vector<std::string>& Errors() const { return errors; }
    int Tried() const { return tried; }

private:
    std::vector<std::string> errors;
    int tried = 0;
};

}  // namespace engine
