#include "devtools/Cheats.h"

#include "engine/data/Enums.h"
#include "engine/log/Logger.h"

namespace game {
namespace {

const engine::Logger cheatsLog("Cheats");

}  // namespace

Cheats& Cheats::Instance() {
    static Cheats instance;
    return instance;
}

void Cheats::EnableCheat(CheatEnum cheat) {
    cheats.insert(cheat);
    cheatsLog.Info("Cheat \"{0}\" ENABLED.", engine::NameOf(cheat));
}

void Cheats::DisableCheat(CheatEnum cheat) {
    cheats.erase(cheat);
    cheatsLog.Info("Cheat \"{0}\" DISABLED.", engine::NameOf(cheat));
}

}  // namespace game
