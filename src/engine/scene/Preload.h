#pragma once

#include <future>
#include <stop_token>
#include <vector>

#include "engine/render/assets/Assets.h"

namespace engine {

class Bundle;

/// Reads templates or scenes without holding up a frame. A worker finds the files that they name and decodes the models
/// and pictures among them; the prototypes are then built on the main thread, a few in each frame. It reports no
/// mistakes: those are thrown to whoever asks for the template afterwards.
class Preload {
public:
    /// How long a frame may go on beginning new pieces.
    static constexpr std::chrono::microseconds TIME_PER_FRAME{2000};
    /// Off, a preload does nothing and is done at once, so that a run at a fixed step always takes the same frames.
    static inline bool IsEnabled = false;

    /// Takes files such as "scenes/mainScene.json". The bundle must outlive it.
    Preload(Bundle& bundle, std::vector<std::string> files);
    ~Preload();

    /// Does this frame's share, and answers whether all is done.
    bool Advance();

private:
    struct Piece;
    class Finder;

    void Build(Piece& piece);

    std::stop_source stop;
    std::future<std::vector<Piece>> found;
    std::vector<Piece> pieces;         ///< the next is the last
    std::vector<TexturePtr> textures;  ///< held until what shows them has been built
};

}  // namespace engine
