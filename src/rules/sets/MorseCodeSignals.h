#pragma once

#include <boost/describe/enum.hpp>
#include <map>
#include <string_view>
#include <vector>

namespace game {

BOOST_DEFINE_ENUM_CLASS(SignalEnum, Dot, Dash)

/// The signal of every character that some language can send, written with "." and "-".
struct MorseCodeSignals {
    static const std::map<char32_t, std::string_view>& AllPossibleSignals();
    /// The letters that a language sends otherwise than that table says.
    static std::map<char32_t, std::string_view> OwnSignalsOf(std::string_view languageCode);
    static std::vector<SignalEnum> Parse(std::string_view signal);
};

}  // namespace game
