#pragma once

#include "core/interaction/Highlightable.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Mesh.h"

namespace game {

/// What is seen of a `Highlightable`. All its work is done when it is drawn, so it costs nothing without a picture.
class HighlightOutline : public engine::Renderer {
public:
    struct Pulse {
        engine::Color Colour;
        engine::Color PeakColour;  ///< which it has when it appears
        float Seconds = 1;
    };

    Pulse SelectionPulse;
    Pulse InteractionPulse;
    /// In scanline mode, while no finger is on it.
    float RestingAlpha = 0.25f;

    void Follow(Highlightable& highlight);

    engine::Bounds LocalBounds() const override { return mesh.Bounds(); }
    void Submit(engine::DrawList& list) override;

private:
    void OnEnabled() override;

    void Rebuild();
    const Pulse& CurrentPulse() const;
    engine::Color PulseColour() const;

    engine::Ptr<Highlightable> source;
    std::vector<Highlightable::Part> parts;
    engine::Bounds builtAround;
    std::vector<engine::Vec3> contourPoints;
    engine::Mesh mesh;
    engine::MaterialPtr sweepMaterial;
    double shownAt = 0;

    BOOST_DESCRIBE_CLASS(HighlightOutline, (engine::Renderer), (SelectionPulse, InteractionPulse, RestingAlpha), (), ())
};
BOOST_DESCRIBE_STRUCT(HighlightOutline::Pulse, (), (Colour, PeakColour, Seconds))

}  // namespace game
