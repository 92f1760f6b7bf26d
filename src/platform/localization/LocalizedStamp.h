#pragma once

#include "engine/text/Text.h"

namespace game {

/// The rubber stamp on a result page. It is type with uneven ink rather than a picture, so it works in any language.
class LocalizedStamp : public engine::Component {
public:
    engine::Ptr<engine::GameObject> DefusedStamp;
    engine::Ptr<engine::Text> DefusedStampText;
    engine::Ptr<engine::GameObject> ExplodedStamp;
    engine::Ptr<engine::Text> ExplodedStampText;
    engine::TexturePtr DefusedFontTexture;
    engine::TexturePtr ExplodedFontTexture;

    void ShowDefused();
    void ShowExploded();

private:
    BOOST_DESCRIBE_CLASS(LocalizedStamp, (engine::Component),
                         (DefusedStamp, DefusedStampText, ExplodedStamp, ExplodedStampText, DefusedFontTexture,
                          ExplodedFontTexture),
                         (), ())
};

}  // namespace game
