#include "modules/keypad/KeypadGlyph.h"

#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/localization/Localizer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "rules/sets/SymbolPool.h"

namespace game {
namespace {

engine::TexturePtr TranslatedPicture(const std::string& symbol) {
    const auto file = engine::Localizer::FindTexture(SymbolPool::GetTermForSymbol(symbol));
    const auto bytes = file ? engine::ReadFile(*file) : std::nullopt;
    return bytes ? engine::Texture::Decode(*bytes) : nullptr;
}

}  // namespace

ENGINE_REGISTER(KeypadGlyph);

void KeypadGlyph::Show(const std::string& symbol, engine::Color colour) {
    const engine::TexturePtr picture = TranslatedPicture(symbol);
    Letter->Content = symbol;
    Letter->Colour = Picture->Tint = colour;
    Letter->SetEnabled(!picture);
    Picture->Owner().SetActive(picture != nullptr);
    if (picture) Picture->OwnMaterial().Texture = picture;
}

}  // namespace game
