#include "platform/services/AbstractServices.h"

namespace game {
namespace {

class ServicesNone : public AbstractServices {};

}  // namespace

AbstractServices& AbstractServices::Instance() {
    static ServicesNone instance;
    return instance;
}

}  // namespace game
