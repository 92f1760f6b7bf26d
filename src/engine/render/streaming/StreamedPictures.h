#pragma once

#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/render/assets/Assets.h"

namespace engine {

/// A row of large grey pictures, such as the pages of a book, of which only the few that are wanted are in memory.
/// The others show as small previews. A worker decodes both, and the large ones reach the graphics device a part at a
/// time, so no frame waits. All memory goes with the object.
class StreamedPictures {
public:
    /// The preview of NAME.png is NAME.small.png; without that file it is made from the picture.
    explicit StreamedPictures(std::vector<std::filesystem::path> files);
    ~StreamedPictures();

    /// The preview of one picture, at once; none when there is no such picture.
    static TexturePtr LoadPreview(const std::filesystem::path& file);

    const std::vector<std::filesystem::path>& Files() const { return files; }
    /// The most urgent first. All others are let go; a number that is out of range is passed over.
    /// To be said in every frame.
    void Want(std::vector<int> indices);

    // None until it is decoded, and for a file that is no PNG or is absurdly large.
    TexturePtr Preview(int index) const;
    /// The whole picture once it is ready to be drawn, else its preview.
    TexturePtr Best(int index) const;
    /// Whether all previews and all that is wanted are ready, or have failed.
    bool IsIdle() const;

private:
    struct Slot {
        TexturePtr Picture;
        bool WasTried = false;
    };
    struct Job {
        int Index;
        bool IsPreview;
    };

    void SendAhead();
    std::optional<Job> NextJob() const;
    void Work(std::stop_token stop);

    const std::vector<std::filesystem::path> files;
    std::vector<TexturePtr> drawable;  ///< the whole pictures that the device has; not the worker's concern
    mutable std::mutex mutex;          ///< over the next three lists
    std::vector<Slot> previews, wholes;
    std::vector<int> wanted;
    std::condition_variable_any wantedChanged;
    std::jthread worker;
};

}  // namespace engine
