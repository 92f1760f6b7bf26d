#include "engine/scene/PrototypeCheck.h"

#include "engine/data/ContentCheck.h"
#include "engine/data/Resources.h"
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

void CheckFolder(const std::string& folder, GameObject& (*load)(const std::string&), ContentCheck& check) {
    for (const std::string& file : Resources::List(folder, ".json")) {
        const std::string name = file.substr(folder.size() + 1, file.rfind('.') - folder.size() - 1);
        check.Try([&] { CheckTree(load(name), file, check); });
    }
}

const bool CHECKS_PROTOTYPE_CHECK = ContentCheck::Register([](ContentCheck& check) {
    CheckFolder("templates", Templates::Get, check);
    CheckFolder("scenes", Templates::GetScene, check);
});

}  // namespace

bool RegisterPrototypeCheck(void (*checkObject)(const GameObject&)) {
    ObjectChecks().push_back(checkObject);
    return true;
}

}  // namespace engine
