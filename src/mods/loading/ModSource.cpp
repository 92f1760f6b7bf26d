#include "mods/loading/ModSource.h"

#include "engine/Engine.h"
#include "mods/loading/ModProblem.h"

namespace game {

ENGINE_REGISTER(ModSource);

std::string ModSource::NameFor(const engine::Component& adapter) {
    const ModSource* source = adapter.GetComponentInParent<ModSource>();
    return source ? source->ModName : "Unknown";
}

void ModSource::Guard(const engine::Component& adapter, const std::function<void()>& call) {
    try {
        call();
    } catch (...) {
        const std::string mod = NameFor(adapter);
        ReportModProblem(engine::Logger("Mod-" + mod), engine::LogLevel::Error,
                         "Mod \"{0}\" failed in a handler on {1}: {2}", mod, adapter.Name(), DescribeException());
    }
}

std::string ModSource::DescribeException() {
    try {
        throw;
    } catch (const std::exception& exception) {
        return exception.what();
    } catch (...) {
        return "an exception of unknown class";
    }
}

}  // namespace game
