#include "rules/maze/Maze.h"

#include <fmt/format.h>

#include <array>
#include <charconv>
#include <stdexcept>

#include "rules/SeededRandom.h"

namespace game {
namespace {

std::vector<int> ParseNumbers(std::string_view text) {
    std::vector<int> numbers;
    for (;;) {
        const std::string_view value = text.substr(0, text.find(','));
        const char* const end = value.data() + value.size();
        const auto [stop, error] = std::from_chars(value.data(), end, numbers.emplace_back());
        if (error != std::errc() || stop != end) {
            throw std::invalid_argument(
                fmt::format("Value {0} of the maze is not a number: \"{1}\"", numbers.size(), value));
        }
        if (value.size() == text.size()) return numbers;
        text.remove_prefix(value.size() + 1);
    }
}

}  // namespace

Maze::Maze(int size) : CellGrid(size), Size(size) {
    for (int x = 0; x < size; ++x) {
        for (int y = 0; y < size; ++y) CellGrid[x].push_back({.X = x, .Y = y});
    }
}

void Maze::SetIndicators(int x1, int y1, int x2, int y2) {
    for (const MazePoint point : {MazePoint{x1, y1}, MazePoint{x2, y2}}) {
        GetCell(point.X, point.Y).IsIdentifier = true;
        identifiers.push_back(point);
    }
}

MazeCell* Maze::GetNextNeighbour(const MazeCell& cell, SeededRandom& random) {
    const MazePoint neighbours[] = {
        {cell.X - 1, cell.Y}, {cell.X + 1, cell.Y}, {cell.X, cell.Y - 1}, {cell.X, cell.Y + 1}};
    std::array<MazeCell*, std::size(neighbours)> candidates{};
    int count = 0;
    for (const auto& [x, y] : neighbours) {
        const bool isInside = x >= 0 && x < Size && y >= 0 && y < Size;
        if (isInside && !GetCell(x, y).Visited) candidates[count++] = &GetCell(x, y);
    }
    return count == 0 ? nullptr : candidates.at(random.Next(0, count));
}

std::string Maze::ToString() const {
    std::string text = std::to_string(Size);
    for (const auto& column : CellGrid) {
        for (const MazeCell& cell : column) text += fmt::format(",{0}", cell.ToInt());
    }
    return text;
}

void Maze::FromString(std::string_view text) {
    const std::vector<int> numbers = ParseNumbers(text);
    const int size = numbers.front();
    if (size < 1 || std::ssize(numbers) - 1 != std::int64_t{size} * size) {
        throw std::invalid_argument(fmt::format("A maze of size {0} cannot have {1} cells.", size, numbers.size() - 1));
    }

    *this = Maze(size);
    auto next = numbers.begin() + 1;
    for (auto& column : CellGrid) {
        for (MazeCell& cell : column) {
            cell.FromInt(*next++);
            if (cell.IsIdentifier) identifiers.push_back({cell.X, cell.Y});
        }
    }
}

}  // namespace game
