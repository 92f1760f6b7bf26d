#pragma once

#include "engine/scene/Component.h"

namespace game {

class ScoreTableRow;
class Tournament;

/// A header, and a row for each team. The rows hang from its origin.
class ScoreTable : public engine::Component {
public:
    engine::Ptr<ScoreTableRow> RowTemplate;

    /// Makes all rows anew, since a tie-breaker changes the columns.
    void UpdateTable(const Tournament& tournament);

private:
    void Setup(const Tournament& tournament);
    ScoreTableRow& CreateRow() const;

    engine::Ptr<ScoreTableRow> headerRow;
    std::vector<engine::Ptr<ScoreTableRow>> rows;

    BOOST_DESCRIBE_CLASS(ScoreTable, (engine::Component), (RowTemplate), (), ())
};

}  // namespace game
