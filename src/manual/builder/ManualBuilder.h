#pragma once

#include <filesystem>
#include <string>

namespace game {

struct BombRules;

/// Writes the manual's files where the game looks for them, below a resource root.
class ManualBuilder {
public:
    explicit ManualBuilder(std::filesystem::path root) : root(std::filesystem::absolute(root)) {}

    /// If not, only web pages are written, and the prints that differ from them go.
    bool IsPrinting = true;

    /// Every edition of every language. The game's language ends up changed.
    void BuildAll() const;
    /// The editions of one language, if the game offers it. Throws when there are none.
    void BuildLanguage(const std::string& code) const;
    /// For rules of the current language: the PDF, and for the valid edition also web page and page pictures. Nothing
    /// is typeset when it would come out as the last time.
    void Build(const BombRules& rules) const;

    /// Writes index.html into the folder, and for the valid edition index.printed.json. Returns the number of pages
    /// that it has on paper.
    static int WriteWebPage(const BombRules& rules, const std::filesystem::path& folder);
    /// Makes a PDF of such an index.html. Throws when a page has more words than fit on it in type that can be read.
    static void Print(const std::filesystem::path& page, const std::filesystem::path& pdf);

private:
    std::filesystem::path root;
};

}  // namespace game
