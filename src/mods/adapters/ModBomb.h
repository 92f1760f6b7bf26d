#pragma once

#include "core/Bomb.h"

namespace game {

class Highlightable;
class JxBombFace;

/// Makes a mod's `JxBomb` a case that the generator can fill.
class ModBomb : public Bomb {
public:
    void Init();
    void AddTexturePacker();

private:
    void OnCreated() override { Init(); }

    void AddFace(const JxBombFace& proxy);
    Highlightable& AddHighlight();
    void AddHoldable();

    BOOST_DESCRIBE_CLASS(ModBomb, (Bomb), (), (), ())
};

}  // namespace game
