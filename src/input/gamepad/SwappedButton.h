#pragma once

#include "engine/render/assets/Assets.h"
#include "engine/scene/Component.h"

// These adapt a controller diagram, as it starts, to a platform on which confirm and cancel trade places.

namespace game {

class SwappedButtonText : public engine::Component {
public:
    std::string SwappedButtonTerm;

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(SwappedButtonText, (engine::Component), (SwappedButtonTerm), (), ())
};

class SwappedButtonToggle : public engine::Component {
public:
    bool DisableWhenSwapped = false, DisableWhenNotSwapped = false;
    bool DestroyWhenSwapped = false, DestroyWhenNotSwapped = false;

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(SwappedButtonToggle, (engine::Component),
                         (DisableWhenSwapped, DisableWhenNotSwapped, DestroyWhenSwapped, DestroyWhenNotSwapped), (), ())
};

class SwappedButtonTransform : public engine::Component {
public:
    engine::Ptr<engine::GameObject> SwappedButtonTrans;

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(SwappedButtonTransform, (engine::Component), (SwappedButtonTrans), (), ())
};

class SwappedButtonMaterial : public engine::Component {
public:
    engine::MaterialPtr SwappedButtonMat;

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(SwappedButtonMaterial, (engine::Component), (SwappedButtonMat), (), ())
};

}  // namespace game
