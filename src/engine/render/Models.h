#pragma once

#include "engine/scene/GameObject.h"

namespace engine {

class MeshRenderer;
class ModelNotes;

/// Reads the glTF files of `content/models/` into prototypes, once each: an object for each node, with a
/// `MeshRenderer` whose materials are ours of the same names, and with `ModelNotes` where the node has extras.
/// Mistakes are thrown as `ContentError`.
class Models {
public:
    /// Gives a text to a node whose notes name a font. The node faces along y and has z up.
    using TextMaker = void (*)(GameObject& node, const ModelNotes& notes);

    /// The prototype whose children are the nodes of a file such as "timer.glb".
    static const GameObject& Get(const std::string& file);
    /// The node that a name such as "timer.glb#Case" stands for, at any depth.
    static const GameObject& GetNode(const std::string& name);
    /// The same for a node that must have a mesh.
    static const MeshRenderer& GetPart(const std::string& name);

    static bool RegisterTextMaker(TextMaker make);
};

}  // namespace engine
