#pragma once

#include <boost/describe/enum.hpp>

#include "engine/scene/Component.h"

namespace game {

class LocalizedStamp;

/// The print of a rubber stamp that tells how a round ended.
class BombBinderStamp : public engine::Component {
public:
    enum class StampTypeEnum { Defused, Exploded };
    BOOST_DESCRIBE_NESTED_ENUM(StampTypeEnum, Defused, Exploded)

    // The two borders; the words in them are the localized stamp's.
    engine::Ptr<engine::GameObject> Defused_EN_Texture;
    engine::Ptr<engine::GameObject> Exploded_EN_Texture;
    engine::Ptr<game::LocalizedStamp> LocalizedStamp;

    void Show(StampTypeEnum stampType);

    BOOST_DESCRIBE_CLASS(BombBinderStamp, (engine::Component),
                         (Defused_EN_Texture, Exploded_EN_Texture, LocalizedStamp), (), ())
};

}  // namespace game
