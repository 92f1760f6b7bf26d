#pragma once

#include "engine/input/Cursor.h"
#include "engine/render/assets/Assets.h"
#include "engine/scene/Component.h"

namespace game {

/// The mouse pointer: the system's, which never lags, or else the quad on this object, which glides over the cursor
/// surfaces of the room.
class QvMouseCursor : public engine::Component {
public:
    enum class CursorModeEnum { Arrow, Plain, Hand, Turning };

    bool UseHardwareCursor = true;
    engine::MaterialPtr ArrowMaterial, CursorMaterial;  ///< of the quad
    /// One for every 45 degrees, anticlockwise from the one that points down.
    std::vector<engine::TexturePtr> ArrowTextures;
    std::vector<engine::Vec2> ArrowTextureHotspots;  ///< from the upper left corner
    engine::TexturePtr CursorTexture;                ///< without one, the system's own shapes show

    void EnableCursor();
    void DisableCursor();
    /// An arrow points that many degrees anticlockwise from up.
    void SetCursor(CursorModeEnum mode, float angle = 0);

private:
    using Picture = std::shared_ptr<const engine::Cursor::Image>;

    void OnCreated() override;
    void OnLateStep() override;
    void ShowQuad(bool shown) const;

    std::vector<Picture> arrows;
    Picture pointer;

    BOOST_DESCRIBE_CLASS(QvMouseCursor, (engine::Component),
                         (UseHardwareCursor, ArrowMaterial, CursorMaterial, ArrowTextures, ArrowTextureHotspots,
                          CursorTexture),
                         (), ())
};

}  // namespace game
