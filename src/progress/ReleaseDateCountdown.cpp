#include "progress/ReleaseDateCountdown.h"

#include <ctime>

#include "engine/Engine.h"
#include "engine/text/Text.h"

namespace game {

ENGINE_REGISTER(ReleaseDateCountdown);

void ReleaseDateCountdown::OnStarted() {
    text = &NeedComponent<engine::Text>();
    std::tm local{.tm_hour = Hour, .tm_mday = Day, .tm_mon = Month - 1, .tm_year = Year - 1900, .tm_isdst = -1};
    moment = std::mktime(&local);
}

void ReleaseDateCountdown::OnStep() {
    text->Content = Format(moment - std::time(nullptr));
}

std::string ReleaseDateCountdown::Format(std::int64_t secondsLeft) {
    const std::int64_t minutes = secondsLeft / 60;
    const std::int64_t hours = minutes / 60;
    return fmt::format("{0} days {1} hrs {2} min {3} sec", hours / 24, hours % 24, minutes % 60, secondsLeft % 60);
}

}  // namespace game
