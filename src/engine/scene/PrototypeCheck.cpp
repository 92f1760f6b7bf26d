#include "engine/scene/PrototypeCheck.h"

#include "engine/data/Bundle.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/scene/RequiredReferences.h"
#include "engine/scene/Templates.h"

namespace engine {
namespace {

std::vector<void (*)(const GameObject&)>& ObjectChecks() {
    static std::vector<void (*)(const GameObject&)> checks;
    return checks;
}

void CheckTree(const GameObject& object, const std::string& file, ContentCheck& check) {
    for (const auto checkObject : ObjectChecks()) {
        try {
            checkObject(object);
        } catch (const std::exception& mistake) {
            check.Fail(file + ": " + object.Path() + ": " + mistake.what());
        }
    }
    for (const GameObject* child : object.Children()) CheckTree(*child, file, check);
}

const bool CHECKS_PROTOTYPES = ContentCheck::RegisterForBundles([](ContentCheck& check) {
    std::vector<std::pair<std::string, const GameObject*>> prototypes;
    for (const char* folder : {"templates", "scenes"})
        for (const std::string& file : Bundle::Current().List(folder, ".json"))
            check.Try([&] { prototypes.emplace_back(file, &Templates::Read(file)); });
    // Only now is it known which of them are bases.
    for (const auto& [file, root] : prototypes) {
        CheckTree(*root, file, check);
        if (!Templates::IsBase(file)) check.Try([&] { RequireReferences(*root, file); });
    }
});

}  // namespace

bool RegisterPrototypeCheck(void (*checkObject)(const GameObject&)) {
    ObjectChecks().push_back(checkObject);
    return true;
}

void RequireReference(bool isGiven, const char* className, const char* field) {
    if (!isGiven) throw ContentError(className, std::string(field) + ": it may not be left empty here");
}

}  // namespace engine
