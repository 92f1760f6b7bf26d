#include "devtools/testing/TimeoutTask.h"

#include "devtools/testing/TestManager.h"
#include "engine/log/Logger.h"

namespace game {
namespace {

const engine::Logger timeoutTaskLog("TimeoutTask");

/// "game.Class.Method" from a signature such as "engine::Task game::Class::Method(int)".
std::string MethodIn(std::string_view signature) {
    constexpr std::string_view UNNAMED = "(anonymous namespace)";  // as Clang writes it
    const size_t unnamed = signature.find(UNNAMED);
    if (unnamed != signature.npos && unnamed == signature.find('('))
        signature.remove_prefix(unnamed + UNNAMED.size() + 2);
    signature = signature.substr(0, signature.find('('));
    std::string name;
    for (const char character : signature.substr(signature.rfind(' ') + 1))
        if (character != ':' || !name.ends_with('.')) name += character == ':' ? '.' : character;
    return name;
}

engine::Task Watch(float time, bool useRealTime, std::string callingMethod) {
    if (useRealTime)
        co_await engine::RealSeconds(time);
    else
        co_await engine::Seconds(time);
    TestManager::FailCurrentCase(fmt::format("Timeout coroutine has expired! Time: {0} Realtime: {1}\nStarted by: {2}",
                                             time, useRealTime ? "True" : "False", callingMethod));
}

}  // namespace

TimeoutTask::TimeoutTask(float time, bool useRealTime, std::source_location caller)
    : callingMethod(MethodIn(caller.function_name())) {
    if (TestManager::Instance) watchdog = TestManager::Instance->StartTask(Watch(time, useRealTime, callingMethod));
}

void TimeoutTask::Dispose() {
    if (!watchdog.IsRunning()) return;
    timeoutTaskLog.Debug("Disposing of timeout coroutine started by {0}", callingMethod);
    watchdog.Stop();
}

}  // namespace game
