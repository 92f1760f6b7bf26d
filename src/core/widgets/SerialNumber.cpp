#include "core/widgets/SerialNumber.h"

#include "core/widgets/WidgetAnswers.h"
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "engine/text/Text.h"
#include "mods/api/JxBombInfo.h"

namespace game {
namespace {

const engine::Logger serialNumberLog("SerialNumber");

/// A second E stands in for O, which looks like a zero. Y, which some take for a vowel, is left out.
constexpr std::string_view CHARACTERS = "ABCDEFGHIJKLMNEPQRSTUVWXZ0123456789";
constexpr std::string_view LETTERS = CHARACTERS.substr(0, CHARACTERS.find('0'));
constexpr std::string_view DIGITS = CHARACTERS.substr(LETTERS.size());

}  // namespace

ENGINE_REGISTER(SerialNumber);

void SerialNumber::OnCreated() {
    std::string serial;
    const auto draw = [&serial](int count, std::string_view from) {
        for (int i = 0; i < count; ++i) serial += from[engine::Random::Logic().Index(from.size())];
    };
    draw(2, CHARACTERS);
    draw(1, DIGITS);
    draw(MaxSerialLength - 4, LETTERS);
    draw(1, DIGITS);
    SetSerialNumber(serial);
    serialNumberLog.Debug("Randomizing Serial Number: {0}", serial);
}

void SerialNumber::SetSerialNumber(std::string_view serial) {
    serialString = serial.substr(0, MaxSerialLength);
    SerialTextMesh->Content = serialString;
}

void SerialNumber::Activate() {
    SerialTextMesh->SetEnabled(true);
}

std::string SerialNumber::GetQueryResponse(std::string_view queryKey, std::string_view) const {
    return queryKey == JxBombInfo::QUERYKEY_GET_SERIAL_NUMBER ? engine::ToJsonText(SerialAnswer{serialString}) : "";
}

}  // namespace game
