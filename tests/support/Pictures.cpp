#include "support/Pictures.h"

#include "engine/render/Graphics.h"
#include "engine/render/Screen.h"
#include "engine/render/light/Studio.h"

void SavePicture(const std::filesystem::path& file) {
    engine::Graphics::Screenshot().SavePng(file);
}

void SavePicture(const std::filesystem::path& file, const engine::GameObject& subject, engine::Vec2 turn) {
    engine::Studio::Portrait(subject, engine::Screen::Width(), engine::Screen::Height(), turn).SavePng(file);
}
