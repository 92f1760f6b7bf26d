#include "menus/tournaments/ScoreTableRow.h"

#include "engine/Engine.h"
#include "engine/localization/Localize.h"
#include "engine/text/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"
#include "platform/localization/Localization.h"

namespace game {

/// In columns of a round. Its heading is a whole word.
constexpr float TOTAL_COLUMN_WIDTH = 1.5f;

ENGINE_REGISTER(ScoreTableRow);
ENGINE_REGISTER(ScreenSpaceScoreTableRow);
ENGINE_REGISTER(WorldSpaceScoreTableRow);

void ScoreTableRow::ConfigureAsHeader(int numRounds) {
    if (isConfigured) return;
    AddHeading("Team", "Tournament/header_team", teamNameColumnWidth);
    for (int i = 0; i < numRounds; ++i) {
        engine::GameObject& cell = AddHeading("Round" + std::to_string(i), "Tournament/header_round", roundColumnWidth);
        Localization::SetParameter("ROUND_NUM", std::to_string(i + 1), cell);
    }
    AddHeading("Total", "Tournament/header_total", roundColumnWidth * TOTAL_COLUMN_WIDTH);
    Finish(headerRowHeight);
}

void ScoreTableRow::Configure(int numRounds) {
    if (isConfigured) return;
    teamCells.push_back(&AddColumn("Team", teamNameColumnWidth));
    for (int i = 0; i < numRounds; ++i) teamCells.push_back(&AddColumn("Score" + std::to_string(i), roundColumnWidth));
    teamCells.push_back(&AddColumn("Total", roundColumnWidth * TOTAL_COLUMN_WIDTH));
    teamCells.back()->Colour = TotalColour;
    Finish(teamRowHeight);
    SetData("", std::vector<std::string>(numRounds, "-"), "0");
}

void ScoreTableRow::SetData(const std::string& name, const std::vector<std::string>& scores, const std::string& total) {
    if (teamCells.empty()) return;
    teamCells.front()->Content = name;
    for (std::size_t i = 0; i < scores.size() && i + 2 < teamCells.size(); ++i) teamCells[i + 1]->Content = scores[i];
    teamCells.back()->Content = total;
}

engine::TextBlock& ScoreTableRow::AddColumn(const std::string& name, float width) {
    engine::GameObject& cell = engine::Instantiate(CellTemplate(), &Owner());
    cell.Name = name;
    engine::TextBlock& text = cell.NeedComponent<engine::TextBlock>();
    if (columns.empty()) {  // the names, which may be long
        text.WordWrap = true;
        text.Alignment =
            Localization::IsCurrentLanguageRTL() ? engine::TextAlignment::Right : engine::TextAlignment::Left;
    }
    columns.emplace_back(&cell, width);
    return text;
}

engine::GameObject& ScoreTableRow::AddHeading(const std::string& name, const std::string& term, float width) {
    AddColumn(name, width).Colour = HeaderColour;
    engine::GameObject& cell = *columns.back().first;
    cell.AddComponent<engine::Localize>().SetTerm(term);
    return cell;
}

void ScoreTableRow::Finish(float height) {
    if (Localization::IsCurrentLanguageRTL()) std::ranges::reverse(columns);
    engine::Destroy(&CellTemplate());
    LayOut(columns, height);
    isConfigured = true;
}

engine::GameObject& ScreenSpaceScoreTableRow::CellTemplate() const {
    return TextTemplate->Owner();
}

void ScreenSpaceScoreTableRow::LayOut(const std::vector<std::pair<engine::GameObject*, float>>& cellsAndWidths,
                                      float height) {
    int index = 0;
    for (const auto& [cell, width] : cellsAndWidths) {
        cell->GetOrAddComponent<engine::LayoutElement>().PreferredSize = {width, height};
        cell->SetSiblingIndex(index++);
    }
}

engine::GameObject& WorldSpaceScoreTableRow::CellTemplate() const {
    return TemplateText->Owner();
}

void WorldSpaceScoreTableRow::LayOut(const std::vector<std::pair<engine::GameObject*, float>>& cellsAndWidths,
                                     float height) {
    rowHeight = height;
    float rowWidth = 0;
    for (const auto& [cell, width] : cellsAndWidths) rowWidth += width;

    float left = -rowWidth / 2;
    for (const auto& [cell, width] : cellsAndWidths) {
        if (cell != cellsAndWidths.front().first) DrawRule({left, 0}, height, 90);
        cell->SetLocalPosition({left + width / 2, 0, 0});
        cell->NeedComponent<engine::Text>().Box = engine::Vec2(width, height) - 2.0f * CellPadding;
        left += width;
    }
    DrawRule({0, -height / 2}, rowWidth, 0);
    engine::Destroy(Rule);
}

void WorldSpaceScoreTableRow::DrawRule(engine::Vec2 middle, float length, float degrees) const {
    engine::GameObject& line = engine::Instantiate(*Rule, &Owner());
    line.SetLocalPosition(engine::Vec3(middle, 0));
    line.SetLocalEulerAngles({0, 0, degrees});
    line.SetLocalScale({length, 1, 1});
}

float WorldSpaceScoreTableRow::PlaceBelow(float depth) {
    Owner().SetLocalPosition({0, -depth - rowHeight / 2, 0});
    return rowHeight;
}

}  // namespace game
