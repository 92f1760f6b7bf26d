#pragma once

#include <map>
#include <string>

#include "engine/formats/PictureFile.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"

namespace engine {

/// What a binary glTF file holds, in the game's axes. Every index in it is good, or is NONE where that is said.
struct ModelFile {
    static constexpr int NONE = -1;

    struct Node {
        std::string Name;
        int Parent = NONE;  ///< stands before it
        int Shape = NONE;
        Vec3 Position{0};
        Quat Rotation = NO_ROTATION;
        Vec3 Scale{1};
        bool HasExtras = false;
        std::map<std::string, std::vector<float>> Numbers;
        std::map<std::string, std::string> Texts;
    };

    struct Shape {
        std::vector<Vertex> Vertices;
        std::vector<Mesh::Indices> Submeshes;
        std::vector<int> Surfaces;  ///< for each submesh; may be NONE
    };

    struct Surface {
        std::string Name;
        /// It stands for our material of its name, and the colours of its vertices hold baked light and wear.
        bool IsByName = false;
        Color Colour;
        Color Emission = BLACK;
        float Roughness = 1;
        float Metalness = 1;
        bool Blends = false;
        bool IsUnlit = false;
        bool IsTwoSided = false;
        int Picture = NONE;
        engine::Wrappings Wrappings{};  ///< of its picture
    };

    std::vector<Node> Nodes;
    std::vector<Shape> Shapes;
    std::vector<Surface> Surfaces;
    std::vector<PictureFile> Pictures;

    /// Surfaces go by name when the caller says so, or the file's scene has the extra "palette". Throws a
    /// `ContentError`, and never opens another file. May be called on any thread.
    static ModelFile Decode(std::string_view bytes, bool goesByName);

    std::size_t SizeInMemory() const;
};

}  // namespace engine
