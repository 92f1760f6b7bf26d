#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <string>
#include <vector>

namespace engine {

enum class TextureFormat {
    Rgba,  ///< four bytes a pixel: sRGB, and alpha that is not multiplied in
    Grey,  ///< one byte a pixel: sRGB, and opaque
    /// One byte a pixel: 128 on a shape's outline, 16 more for each texel inside. Addressed in texels, so it can grow.
    DistanceField,
};
BOOST_DESCRIBE_ENUM(TextureFormat, Rgba, Grey, DistanceField)

/// Which textures are in memory. Workers make them too, so it keeps facts about each and no pointer to any.
class TextureCensus {
public:
    struct Facts {
        std::string Name;  ///< its file; for one that code made, its width and height
        TextureFormat Format;
        std::size_t Bytes;  ///< of its pixels, without a copy that the graphics device may have
    };

    /// One texture's line, for as long as this lives. An assignment leaves it its name, if it was given one.
    class Entry {
    public:
        Entry(int width, int height, TextureFormat format, std::size_t bytes);
        Entry(const Entry& other);
        Entry& operator=(const Entry& other);
        ~Entry();

        void SetName(std::string name) const;

    private:
        std::uint64_t number;
    };

    /// The oldest first.
    static std::vector<Facts> Take();
};

}  // namespace engine
