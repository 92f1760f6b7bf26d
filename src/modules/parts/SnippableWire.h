#pragma once

#include "engine/render/MeshRenderer.h"
#include "modules/parts/AbstractWire.h"
#include "rules/Colors.h"

namespace game {

/// A plain wire in one of five colours. Under touch controls only its button of the module's overlay cuts it.
class SnippableWire : public AbstractWire {
public:
    using WireSnippedDel = engine::Event<void(SnippableWire& wire)>;

    WireSnippedDel OnSnippedEvent;  ///< after the owner was told
    // The first material of both becomes the palette's material of the wire's colour.
    engine::Ptr<engine::MeshRenderer> WholeModel;
    engine::Ptr<engine::MeshRenderer> SnippedModel;

    /// One draw from the global stream.
    void SetRandomColor();
    /// Allowed once.
    void SetColor(WireColor newColor);
    WireColor GetColor() const { return color; }
    void RefreshModel() override;

private:
    void OnCreated() override;
    void OnSnipped() override { OnSnippedEvent(*this); }

    WireColor color = WireColor::black;
    bool hasColorBeenSet = false;

    BOOST_DESCRIBE_CLASS(SnippableWire, (AbstractWire), (WholeModel, SnippedModel), (), ())
};

}  // namespace game
