#include "app/Program.h"

namespace game {

int Program::Run(const std::vector<std::string>&) {
    return 0;
}

}  // namespace game
