#pragma once

#include "core/widgets/Widget.h"

namespace engine {
class Text;
}

namespace game {

/// The plate with the bomb's serial number: two letters or digits, a digit, letters, and a last digit.
class SerialNumber : public Widget {
public:
    int MaxSerialLength = 6;
    engine::Ptr<engine::Text> SerialTextMesh;  ///< hidden until the round starts

    const std::string& GetSerialString() const { return serialString; }
    /// Cuts off what is too long.
    void SetSerialNumber(std::string serial);

    void Activate() override;
    std::string GetQueryResponse(std::string_view queryKey, std::string_view queryInfo) const override;

private:
    void OnCreated() override;

    std::string serialString;

    BOOST_DESCRIBE_CLASS(SerialNumber, (Widget), (MaxSerialLength, SerialTextMesh), (), ())
};

}  // namespace game
