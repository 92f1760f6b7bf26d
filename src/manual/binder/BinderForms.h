#pragma once

#include <string>

namespace engine {
class Text;
}

/// How the binder's pages fill in the measures of a bomb.
namespace game::forms {

/// Whole minutes and seconds: "1:30" for 90.5.
std::string MinutesAndSeconds(float seconds);
void FillModuleCount(const engine::Text& field, int count);
void FillStrikeCount(const engine::Text& field, int count);

}  // namespace game::forms
