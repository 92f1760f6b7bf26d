#pragma once

#include <boost/describe/enum.hpp>

#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace game {

class HighlightOutline;

/// The outline of a `Selectable`. With most controls it shows, pulsing, on the node that is selected or pointed at.
/// With touch controls (scanline mode) it shows faintly on everything that can be tapped, and brightly under the
/// finger.
class Highlightable : public engine::Component {
public:
    enum class HighlightTypeEnum { Selection, Interaction };
    BOOST_DESCRIBE_NESTED_ENUM(HighlightTypeEnum, Selection, Interaction)

    engine::Vec3 HighlightScale{0};  ///< of the outlined shape; zero for automatic
    float OutlineAmount = 0;         ///< the outline's width in metres
    /// A highlight above this one does not switch it.
    bool IgnoreAsChildHighlight = false;
    /// The name of a material to use in place of the usual one.
    std::string MaterialOverride;

    /// The object whose mesh is outlined, when that is not this one.
    engine::Ptr<engine::GameObject> Shape;
    /// In place of a mesh: a frame around the top of this box, which lies in the object's x and z.
    std::optional<engine::Bounds> Frame;
    /// The hit area, when it is not the box around what is outlined.
    std::optional<engine::Bounds> HitBox;

    bool ScanlineMode() const { return scanlineMode; }
    /// The type last shown.
    HighlightTypeEnum HighlightType() const { return highlightType; }
    /// Its own, or that of the first highlight below it when it has nothing to outline.
    HighlightTypeEnum GetHighlightType() const;
    bool IsOn() const;
    /// The box that its hit area gets, in its object's space.
    engine::Bounds HitBounds() const;

    void On(HighlightTypeEnum type);
    void Off();
    /// Shows or hides the outline, and those below it.
    void On(bool on, HighlightTypeEnum type);

    void ScanlineOn();
    void ScanlineOff();
    void ScanlineActivate(HighlightTypeEnum type);
    void ScanlineDeactivate();

protected:
    void OnCreated() override;

private:
    bool HasShape() const;
    void Show(bool shown);
    /// The highlights below this one that follow it and are not yet on, or not yet off.
    std::vector<Highlightable*> FollowersToSwitch(bool on) const;

    bool scanlineMode = false;
    bool hasShape = false;
    bool isOn = false;
    bool isLit = false;  ///< in scanline mode: the "on" look
    HighlightTypeEnum highlightType = HighlightTypeEnum::Selection;
    engine::Ptr<HighlightOutline> outline;  ///< made when it is first shown

    BOOST_DESCRIBE_CLASS(Highlightable, (engine::Component),
                         (HighlightScale, OutlineAmount, IgnoreAsChildHighlight, MaterialOverride, Shape, Frame,
                          HitBox),
                         (), ())
};

}  // namespace game
