#pragma once

#include <string>

namespace engine {
class Logger;
class Text;
}  // namespace engine

namespace game {
class Selectable;
struct Mission;
}  // namespace game

/// What the binder's pages and the tournament's have in common.
namespace game::forms {

/// Whole minutes and seconds: "1:30" for 90.5.
std::string MinutesAndSeconds(float seconds);
void FillModuleCount(const engine::Text& field, int count);
void FillStrikeCount(const engine::Text& field, int count);
/// Two buttons at the foot of a page, from left to right: in a right-to-left language they change places, also on the
/// page. Either may be none.
std::pair<Selectable*, Selectable*> InReadingOrder(Selectable* first, Selectable* second);
/// When it cannot, the reason takes the place of the story, and goes to the page's log.
bool CheckBombCanBeBuilt(const Mission& mission, bool frontFaceOnly, const engine::Text& story,
                         const engine::Logger& log);

}  // namespace game::forms
