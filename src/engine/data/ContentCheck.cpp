#include "engine/data/ContentCheck.h"

#include <algorithm>

namespace engine {
namespace {

std::vector<void (*)(ContentCheck&)>& Kinds() {
    static std::vector<void (*)(ContentCheck&)> kinds;
    return kinds;
}

}  // namespace

bool ContentCheck::Register(void (*checkOneKind)(ContentCheck&)) {
    Kinds().push_back(checkOneKind);
    return true;
}

ContentCheck ContentCheck::Run() {
    ContentCheck check;
    for (const auto checkOneKind : Kinds()) check.Try([&] { checkOneKind(check); });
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

void ContentCheck::Fail(const std::string& error) {
    if (std::ranges::find(errors, error) == errors.end()) errors.push_back(error);
}

}  // namespace engine
