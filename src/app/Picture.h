#pragma once

namespace game {

struct LaunchOptions;

/// `--picture`: one frame of a template or a scene, drawn off screen into a PNG file.
class Picture {
public:
    /// Throws when it cannot be drawn or written.
    static void Take(const LaunchOptions& options);
};

}  // namespace game
