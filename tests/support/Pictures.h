#pragma once

#include <filesystem>

#include "engine/scene/GameObject.h"

// For looking at the world in the middle of a test. Neither needs a display or changes anything.

/// What the player sees now: every camera, and the screen interface.
void SavePicture(const std::filesystem::path& file);
/// One object, framed and lit by itself, as `Studio::Portrait` tells.
void SavePicture(const std::filesystem::path& file, const engine::GameObject& subject, engine::Vec2 turn = {0, 0});
