/*
 * Keeps one book for the whole process, with a line of plain facts for each living `Entry`. An
 * entry adds its line when constructed, rewrites it on assignment or naming, and erases it when
 * destroyed. Each of these, and `Take`, holds the book's mutex throughout, so textures may come
 * and go on several threads.
 */
#include "engine/render/assets/TextureCensus.h"

#include <fmt/format.h>

#include <map>
#include <mutex>

namespace engine {
namespace {

struct CensusBook {
    struct Line {
        int Width, Height;
        TextureCensus::Facts Facts;
    };

    std::mutex Mutex;
    std::uint64_t Last = 0;
    std::map<std::uint64_t, Line> Lines;

    /// Never freed: static textures may die after it would.
    static CensusBook& Instance() {
        static CensusBook& book = *new CensusBook();
        return book;
    }
};

}  // namespace

TextureCensus::Entry::Entry(int width, int height, TextureFormat format, std::size_t bytes) {
    CensusBook& book = CensusBook::Instance();
    const std::scoped_lock lock(book.Mutex);
    // Numbers only count up and are not used again, so the map's order is the order of creation.
    book.Lines[number = ++book.Last] = {width, height, {{}, format, bytes}};
}

TextureCensus::Entry::Entry(const Entry& other) {
    CensusBook& book = CensusBook::Instance();
    const std::scoped_lock lock(book.Mutex);
    book.Lines[number = ++book.Last] = book.Lines.at(other.number);
}

TextureCensus::Entry& TextureCensus::Entry::operator=(const Entry& other) {
    CensusBook& book = CensusBook::Instance();
    const std::scoped_lock lock(book.Mutex);
    CensusBook::Line& own = book.Lines.at(number);
    // Copied out first, since the next line overwrites the whole line, name included.
    const std::string name = own.Facts.Name;
    own = book.Lines.at(other.number);
    if (!name.empty()) own.Facts.Name = name;
    return *this;
}

TextureCensus::Entry::~Entry() {
    CensusBook& book = CensusBook::Instance();
    const std::scoped_lock lock(book.Mutex);
    book.Lines.erase(number);
}

void TextureCensus::Entry::SetName(std::string name) const {
    CensusBook& book = CensusBook::Instance();
    const std::scoped_lock lock(book.Mutex);
    book.Lines.at(number).Facts.Name = std::move(name);
}

std::vector<TextureCensus::Facts> TextureCensus::Take() {
    CensusBook& book = CensusBook::Instance();
    const std::scoped_lock lock(book.Mutex);
    std::vector<Facts> textures;
    for (const auto& [number, line] : book.Lines) {
        Facts& facts = textures.emplace_back(line.Facts);
        // The size is filled in on the copy only, so an unnamed texture still counts as unnamed
        // when it is assigned to.
        if (facts.Name.empty()) facts.Name = fmt::format("{} x {}", line.Width, line.Height);
    }
    return textures;
}

}  // namespace engine
