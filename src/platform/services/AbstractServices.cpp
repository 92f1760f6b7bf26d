#include "platform/services/AbstractServices.h"

#include "mods/loading/ModInfo.h"

namespace game {
namespace {

class ServicesNone : public AbstractServices {};

std::unique_ptr<AbstractServices> currentServices;

}  // namespace

AbstractServices& AbstractServices::Instance() {
    if (!currentServices) currentServices = std::make_unique<ServicesNone>();
    return *currentServices;
}

void AbstractServices::SetInstance(std::unique_ptr<AbstractServices> services) {
    currentServices = std::move(services);
}

std::vector<ModInfo> AbstractServices::GetSubscribedMods() const {
    return {};
}

}  // namespace game
