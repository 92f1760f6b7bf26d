#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class Text;
class TextBlock;
}  // namespace engine

namespace game {

/// A line of a `ScoreTable`: a name, a cell for each round, and a total. Its two kinds make and place the cells.
class ScoreTableRow : public engine::Component {
public:
    float teamNameColumnWidth;
    float roundColumnWidth;
    float headerRowHeight;
    float teamRowHeight;
    engine::Color HeaderColour = engine::WHITE;
    engine::Color TotalColour = engine::WHITE;

    // A row is configured once, as the one or the other.
    void Configure(int numRounds);
    void ConfigureAsHeader(int numRounds);
    void SetData(const std::string& name, const std::vector<std::string>& scores, const std::string& total);
    /// Comes to lie this far below the top of the table, unless a layout group sees to that. Gives its height.
    virtual float PlaceBelow(float /*depth*/) { return 0; }

protected:
    ScoreTableRow(float nameWidth, float roundWidth, float headerHeight, float teamHeight)
        : teamNameColumnWidth(nameWidth),
          roundColumnWidth(roundWidth),
          headerRowHeight(headerHeight),
          teamRowHeight(teamHeight) {}

    virtual engine::GameObject& CellTemplate() const = 0;
    /// Gives the cells, which come from left to right, their sizes and places.
    virtual void LayOut(const std::vector<std::pair<engine::GameObject*, float>>& cellsAndWidths, float height) = 0;

private:
    engine::TextBlock& AddColumn(const std::string& name, float width);
    engine::GameObject& AddHeading(const std::string& name, const std::string& term, float width);
    void Finish(float height);

    std::vector<std::pair<engine::GameObject*, float>> columns;  ///< its own children
    std::vector<engine::TextBlock*> teamCells;                   ///< name, rounds, total
    bool isConfigured = false;

    BOOST_DESCRIBE_CLASS(ScoreTableRow, (engine::Component),
                         (teamNameColumnWidth, roundColumnWidth, headerRowHeight, teamRowHeight, HeaderColour,
                          TotalColour),
                         (), ())
};

/// On a canvas, where layout groups place rows and cells.
class ScreenSpaceScoreTableRow : public ScoreTableRow {
public:
    engine::Ptr<engine::Label> TextTemplate;

    ScreenSpaceScoreTableRow() : ScoreTableRow(700, 150, 50, 60) {}

private:
    engine::GameObject& CellTemplate() const override;
    void LayOut(const std::vector<std::pair<engine::GameObject*, float>>& cellsAndWidths, float height) override;

    BOOST_DESCRIBE_CLASS(ScreenSpaceScoreTableRow, (ScoreTableRow), (TextTemplate), (), ())
};

/// On a board in the room: upright, and centred on the table's x.
class WorldSpaceScoreTableRow : public ScoreTableRow {
public:
    engine::Ptr<engine::Text> TemplateText;
    engine::Ptr<engine::GameObject> Rule;  ///< a line of length 1 along x; its copies rule the row
    engine::Vec2 CellPadding{0};

    WorldSpaceScoreTableRow() : ScoreTableRow(0.45f, 0.17f, 0.07f, 0.1f) {}

    float PlaceBelow(float depth) override;

private:
    engine::GameObject& CellTemplate() const override;
    void LayOut(const std::vector<std::pair<engine::GameObject*, float>>& cellsAndWidths, float height) override;
    void DrawRule(engine::Vec2 middle, float length, float degrees) const;

    float rowHeight = 0;

    BOOST_DESCRIBE_CLASS(WorldSpaceScoreTableRow, (ScoreTableRow), (TemplateText, Rule, CellPadding), (), ())
};

}  // namespace game
