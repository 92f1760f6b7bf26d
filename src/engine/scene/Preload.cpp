#include "engine/scene/Preload.h"

#include <nlohmann/json.hpp>
#include <set>
#include <variant>

#include "engine/data/Bundle.h"
#include "engine/data/Json.h"
#include "engine/data/Repeats.h"
#include "engine/formats/ModelFile.h"
#include "engine/render/assets/Models.h"
#include "engine/render/assets/Texture.h"
#include "engine/scene/Templates.h"

namespace engine {

struct Preload::Piece {
    Bundle* Holder;
    std::string File;
    std::variant<std::monostate, ModelFile, PictureFile> Decoded;  ///< nothing for a template
};

/// Follows the names in files. It is made on the main thread and runs on the worker, where no cache may be touched.
class Preload::Finder {
public:
    Finder(Bundle& start, std::stop_token stop) : stop(std::move(stop)) {
        for (Bundle* bundle = &start; bundle; bundle = bundle->Parent()) {
            for (const auto& [file, prototype] : bundle->Cache<Ptr<GameObject>>())
                if (prototype) seen.emplace(bundle, file);
            for (const auto& [file, texture] : bundle->Cache<std::weak_ptr<Texture>>())
                if (!texture.expired()) seen.emplace(bundle, file);
        }
    }

    /// The last of them is to be built first: models and pictures, then each template after those that it names.
    std::vector<Piece> Find(Bundle& bundle, const std::vector<std::string>& files) {
        for (const std::string& file : files) Visit(bundle, file, 0);
        std::ranges::stable_partition(pieces, [](const Piece& piece) { return piece.Decoded.index() != 0; });
        std::ranges::reverse(pieces);
        return std::move(pieces);
    }

private:
    // Whatever lies beyond these is left to the reading that follows.
    static constexpr int LONGEST_CHAIN = 32;
    static constexpr std::size_t MOST_DECODED_BYTES = 512 << 20;

    void Visit(Bundle& from, const std::string& file, int depth) {
        if (stop.stop_requested() || depth > LONGEST_CHAIN || decodedBytes > MOST_DECODED_BYTES) return;
        Bundle& holder = from.HolderOf(file);
        if (!seen.emplace(&holder, file).second || !holder.Has(file)) return;
        if (file.ends_with(".json")) {
            Follow(holder, ExpandRepeats(ParseJson(holder.Read(file))), depth + 1);
            if (!file.starts_with("materials/")) pieces.push_back({&holder, file});
        } else if (file.ends_with(".glb")) {
            ModelFile model = Models::Decode(holder, file);
            decodedBytes += model.SizeInMemory();
            for (const ModelFile::Surface& surface : model.Surfaces) FollowName(holder, surface.Name, depth + 1);
            pieces.push_back({&holder, file, std::move(model)});
        } else {
            PictureFile picture = PictureFile::Decode(holder.Read(file));
            decodedBytes += picture.Rgba.size();
            pieces.push_back({&holder, file, std::move(picture)});
        }
    }

    void Follow(Bundle& bundle, const Json& json, int depth) {
        if (json.is_string()) return FollowName(bundle, json, depth);
        if (!json.is_structured()) return;
        if (json.contains("use")) Visit(bundle, "templates/" + json["use"].get<std::string>() + ".json", depth);
        for (const Json& item : json) Follow(bundle, item, depth);
    }

    void FollowName(Bundle& bundle, const std::string& name, int depth) {
        const std::string model = name.substr(0, name.find('#'));
        if (name.starts_with('@'))
            Visit(bundle, "templates/" + name.substr(1) + ".json", depth);
        else if (model.ends_with(".glb"))
            Visit(bundle, "models/" + model, depth);
        else if (name.ends_with(".png") || name.ends_with(".jpg"))
            Visit(bundle, name, depth);
        else
            Visit(bundle, "materials/" + name + ".json", depth);
    }

    std::stop_token stop;
    std::set<std::pair<const Bundle*, std::string>> seen;
    std::vector<Piece> pieces;
    std::size_t decodedBytes = 0;
};

Preload::Preload(Bundle& bundle, std::vector<std::string> files) {
    if (IsEnabled)
        found = std::async(std::launch::async, &Finder::Find, Finder(bundle, stop.get_token()), std::ref(bundle),
                           std::move(files));
}

Preload::~Preload() {
    stop.request_stop();
}

bool Preload::Advance() {
    if (found.valid() && found.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    try {
        if (found.valid()) pieces = found.get();
        const auto end = std::chrono::steady_clock::now() + TIME_PER_FRAME;
        for (; !pieces.empty() && std::chrono::steady_clock::now() < end; pieces.pop_back()) Build(pieces.back());
    } catch (const std::exception&) {
        pieces.clear();  // the reading that follows meets the same mistake, and knows the way that leads to it
    }
    return pieces.empty();
}

void Preload::Build(Piece& piece) {
    const Bundle::Scope scope(*piece.Holder);
    if (auto* model = std::get_if<ModelFile>(&piece.Decoded))
        Models::Enter(*piece.Holder, piece.File, std::move(*model));
    else if (auto* picture = std::get_if<PictureFile>(&piece.Decoded))
        textures.push_back(Texture::Enter(*piece.Holder, piece.File, std::move(*picture)));
    else
        Templates::Read(piece.File);
}

}  // namespace engine
