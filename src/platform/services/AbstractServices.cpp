#include "platform/services/AbstractServices.h"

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

}  // namespace game
