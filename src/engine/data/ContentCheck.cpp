#include "engine/data/ContentCheck.h"

#include <algorithm>

#include "engine/data/Bundle.h"

namespace engine {
namespace {

struct CheckedKind {
    void (*Check)(ContentCheck&);
    bool IsInAnyBundle;
};

std::vector<CheckedKind>& Kinds() {
    static std::vector<CheckedKind> kinds;
    return kinds;
}

}  // namespace

bool ContentCheck::Register(void (*checkOneKind)(ContentCheck&)) {
    Kinds().push_back({checkOneKind, false});
    return true;
}

bool ContentCheck::RegisterForBundles(void (*checkOneKind)(ContentCheck&)) {
    Kinds().push_back({checkOneKind, true});
    return true;
}

ContentCheck ContentCheck::Run() {
    return Run(Bundle::Game());
}

ContentCheck ContentCheck::Run(Bundle& bundle) {
    const Bundle::Scope scope(bundle);
    ContentCheck check;
    for (const CheckedKind& kind : Kinds())
        if (kind.IsInAnyBundle || !bundle.Parent()) check.Try([&] { kind.Check(check); });
    for (const std::string& warning : bundle.Warnings) check.Fail(warning);
    std::ranges::sort(check.errors);
    return check;
}

void ContentCheck::Try(const std::function<void()>& load) {
    ++tried;
    try {
        load();
    } catch (const std::exception& exception) {
        Fail(exception.what());
    }
}

std::vector<std::string> ContentCheck::Errors() const {
    std::vector<std::string> causes = errors;
    std::erase_if(causes, [this](const std::string& error) {
        return std::ranges::any_of(errors,
                                   [&error](const std::string& cause) { return error.ends_with(": " + cause); });
    });
    return causes;
}

void ContentCheck::Include(const ContentCheck& other, const std::string& place) {
    tried += other.tried;
    for (const std::string& error : other.Errors()) Fail(place + ": " + error);
}

void ContentCheck::Fail(const std::string& error) {
    if (std::ranges::find(errors, error) == errors.end()) errors.push_back(error);
}

void ContentCheck::FailInTranslation(const std::string& error) {
    const std::size_t before = errors.size();
    Fail(error);
    wrongTranslations += static_cast<int>(errors.size() - before);
}

}  // namespace engine
