#pragma once

#include <filesystem>
#include <string>

namespace game {

/// The pictures of the printed pages that the game shows: grey, one byte a pixel.
struct PagePictures {
    static constexpr int DOTS_PER_INCH = 160;
    /// A preview has one pixel for so many of the picture's, each way.
    static constexpr int PREVIEW_STEP = 4;

    /// "page-01.png" for the first.
    static std::string NameOf(int page);
    /// Fills the folder with a picture and a preview of each page. Throws unless the PDF has that many pages.
    static void Take(const std::filesystem::path& pdf, int pageCount, const std::filesystem::path& folder);
};

}  // namespace game
