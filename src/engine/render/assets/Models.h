#pragma once

#include "engine/scene/GameObject.h"

namespace engine {

class Bundle;
class MeshRenderer;
class ModelNotes;
struct ModelFile;

/// Reads the glTF files of `models/` into prototypes, once for each bundle: an object for each node, with a
/// `MeshRenderer`, and with `ModelNotes` where the node has extras. The game's models take our materials of the same
/// names; a stranger's bring their own, unless the file's scene has the extra "palette". Mistakes are thrown as
/// `ContentError`.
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

    // The two halves of reading a path such as "models/timer.glb". The first may run on any thread.
    static ModelFile Decode(const Bundle& bundle, const std::string& path);
    static const GameObject& Enter(Bundle& bundle, const std::string& path, ModelFile model);

    static bool RegisterTextMaker(TextMaker make);
};

}  // namespace engine
