#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

// The JSON forms of the widgets' answers. Mods read and write them too, so names and order must stay.

namespace game {

struct SerialAnswer {
    std::string serial;
};
BOOST_DESCRIBE_STRUCT(SerialAnswer, (), (serial))

struct BatteryAnswer {
    int numbatteries = 0;
};
BOOST_DESCRIBE_STRUCT(BatteryAnswer, (), (numbatteries))

struct IndicatorAnswer {
    static constexpr const char* LIT = "True";
    static constexpr const char* UNLIT = "False";

    std::optional<std::string> label;  ///< none until it is chosen
    std::string on;
};
BOOST_DESCRIBE_STRUCT(IndicatorAnswer, (), (label, on))

struct PortAnswer {
    std::vector<std::string> presentPorts;
};
BOOST_DESCRIBE_STRUCT(PortAnswer, (), (presentPorts))

}  // namespace game
