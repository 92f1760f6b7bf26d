#pragma once

#include <boost/describe/enum.hpp>

#include "engine/math/Shapes.h"
#include "engine/render/assets/Assets.h"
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

    enum class StyleEnum {
        Shell,    ///< a slightly larger copy behind the mesh: for wires, and whatever else stands free
        Rim,      ///< a glowing line round its edge as seen along y: for keys and plates, which sit in a surface
        Contour,  ///< the same line round all of it as the player sees it: for things that are picked up
    };
    BOOST_DESCRIBE_NESTED_ENUM(StyleEnum, Shell, Rim, Contour)

    /// A mesh that is outlined, or a mere box.
    struct Part {
        engine::Ptr<engine::GameObject> Object;  ///< in whose space it lies
        engine::Bounds Box;
        engine::MeshPtr Mesh;  ///< none for a mere box
    };

    StyleEnum Style = StyleEnum::Shell;
    engine::Vec3 HighlightScale{0};  ///< of the outlined shape; zero for automatic
    float OutlineAmount = 0;         ///< the outline's width in metres; with 0, a shell is only scaled
    /// A highlight above this one does not switch it.
    bool IgnoreAsChildHighlight = false;
    engine::MaterialPtr MaterialOverride;

    /// The meshes on and below that object are outlined; without it, the mesh of this object alone.
    engine::OptionalPtr<engine::GameObject> Shape;
    /// A box to outline in place of any mesh.
    std::optional<engine::Bounds> Frame;
    /// The hit area, when it is not the box round what is outlined.
    std::optional<engine::Bounds> HitBox;
    /// Makes that box larger on every side, in metres.
    float HitMargin = 0;
    /// Of the outline. Lower for what can hardly be seen itself.
    float Opacity = 1;

    bool ScanlineMode() const { return scanlineMode; }
    /// The type last shown.
    HighlightTypeEnum HighlightType() const { return highlightType; }
    /// Its own, or that of the first highlight below it when it has nothing to outline.
    HighlightTypeEnum GetHighlightType() const;
    bool IsOn() const { return isOn; }
    /// In scanline mode: whether it has the bright look.
    bool IsLit() const { return isLit; }
    /// The box that its hit area gets, in its object's space.
    engine::Bounds HitBounds() const;
    /// The object in whose space the outline lies.
    engine::GameObject& ShapeObject() const { return Shape ? *Shape : Owner(); }
    /// What is outlined; with inactive ones, what the hit area covers.
    virtual std::vector<Part> Parts(engine::Search search) const;
    /// In that object's space; none when there are no parts.
    static std::optional<engine::Bounds> BoxRound(const std::vector<Part>& parts, const engine::GameObject& space);
    /// Whether the outline changes with its parts, as when a wire is cut. The edge of a key stays what it is.
    virtual bool FollowsParts() const { return Style == StyleEnum::Shell; }
    /// The scale at which the shape is outlined.
    engine::Vec3 OutlineScale() const;

    void On(HighlightTypeEnum type);
    void Off();
    /// Shows or hides the outline, and those below it.
    void On(bool on, HighlightTypeEnum type);

    void ScanlineOn() { isLit = true; }
    void ScanlineOff() { isLit = false; }
    void ScanlineActivate(HighlightTypeEnum type);
    void ScanlineDeactivate();

protected:
    void OnCreated() override;
    virtual void CreateOutline();

private:
    void Show(bool shown);
    /// The highlights below this one that follow it and are not yet on, or not yet off.
    std::vector<Highlightable*> FollowersToSwitch(bool on) const;

    bool scanlineMode = false;
    bool hasShape = false;
    int layer = 0;  ///< of its object, before that became a hit area
    bool isOn = false;
    bool isLit = false;
    HighlightTypeEnum highlightType = HighlightTypeEnum::Selection;
    engine::Ptr<HighlightOutline> outline;  ///< made when it is first shown

    BOOST_DESCRIBE_CLASS(Highlightable, (engine::Component),
                         (Style, HighlightScale, OutlineAmount, IgnoreAsChildHighlight, MaterialOverride, Shape, Frame,
                          HitBox, HitMargin),
                         (), ())
};

}  // namespace game
