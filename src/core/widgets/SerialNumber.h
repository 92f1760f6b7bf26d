#pragma once

#include "core/widgets/Widget.h"
#include "rules/logic/WidgetRules.h"

namespace engine {
class Text;
}

namespace game {

/// The plate with the bomb's serial number: two letters or digits, a digit, letters, and a last digit.
class SerialNumber : public Widget {
public:
    int MaxSerialLength = 6;
    engine::Ptr<engine::Text> SerialTextMesh;  ///< hidden until the round starts

    static bool IsLastDigitEven(std::string_view serial) { return game::IsLastDigitEven(serial); }
    static bool ContainsVowel(std::string_view serial) { return game::ContainsVowel(serial); }

    /// Cuts off what is too long.
    void SetSerialNumber(std::string_view serial);

    void Activate() override;
    std::string GetQueryResponse(std::string_view queryKey, std::string_view queryInfo) const override;

private:
    void OnCreated() override;

    std::string serialString;

    BOOST_DESCRIBE_CLASS(SerialNumber, (Widget), (MaxSerialLength, SerialTextMesh), (), ())
};

}  // namespace game
