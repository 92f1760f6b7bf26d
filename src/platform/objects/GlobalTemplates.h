#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The templates that every scene shares. It lives for the whole run.
class GlobalTemplates : public engine::Component {
public:
    static inline engine::Ptr<GlobalTemplates> Instance;

    engine::Ptr<engine::GameObject> Highlight;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(GlobalTemplates, (engine::Component), (Highlight), (), ())
};

}  // namespace game
