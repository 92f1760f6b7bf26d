#include "progress/DemoSettings.h"

#include <fmt/format.h>

#include "engine/data/Enums.h"

namespace game {

std::string DemoSettings::ToString() const {
    const auto word = [](bool isOn) { return isOn ? "True" : "False"; };
    return fmt::format(
        "[Mode: {0}], [DisableAlarmClockSound: {1}], [SkipVerificationFlow: {2}], [ForgetLastGameSettings: {3}]",
        engine::NameOf(Mode), word(DisableAlarmClockSound), word(SkipVerificationFlow), word(ForgetLastGameSettings));
}

}  // namespace game
