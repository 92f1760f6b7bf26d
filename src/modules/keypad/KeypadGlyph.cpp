#include "modules/keypad/KeypadGlyph.h"

#include "engine/Engine.h"
#include "engine/localization/Localize.h"
#include "engine/localization/Localizer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "platform/localization/Localization.h"
#include "rules/sets/SymbolPool.h"

namespace game {

ENGINE_REGISTER(KeypadGlyph);

void KeypadGlyph::Show(const std::string& symbol, engine::Color colour) {
    Letter->Content = symbol;
    Letter->Colour = Picture->Tint = colour;
    Picture->Owner().GetOrAddComponent<engine::Localize>().OnLocalize.Add(this, &KeypadGlyph::ShowPictureOfTerm);
    Localization::SetTerm(SymbolPool::GetTermForSymbol(symbol), Picture->Owner());
}

void KeypadGlyph::ShowPictureOfTerm() {
    const auto file = engine::Localizer::FindTexture(Localization::CallBackTerm());
    const engine::TexturePtr picture = file ? engine::Texture::Load(*file) : nullptr;
    Letter->SetEnabled(!picture);
    Picture->SetEnabled(picture != nullptr);
    if (picture) Picture->OwnMaterial().Texture = picture;
}

}  // namespace game
