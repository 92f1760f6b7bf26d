#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace game {

/// One line of text that stands in the middle of its region or runs through it from right to left, in steps.
class DotMatrixDisplay : public engine::Component {
public:
    /// Stands in the middle of the region. Its box becomes the region, which clips the letters as they move.
    engine::Ptr<engine::Text> DisplayTextMesh;
    float ScrollRegionMin = 0, ScrollRegionMax = 0;
    float ScrollPauseSeconds = 0.1f;
    float ScrollStepSize = 0.0152089f;
    std::string debugText;  ///< a term

    bool On() const { return on; }
    /// Switched on, the text starts from the right end, or is centred when it does not scroll.
    void SetOn(bool value);
    bool Scroll() const { return scroll; }
    /// Without scrolling, the text stays where it is.
    void SetScroll(bool value);
    const std::string& Text() const;
    /// Moves it to the right end.
    void SetText(std::string text);
    /// Where the text begins, measured like the ends of the region.
    float TextX() const;

    // For trying it out.
    void DebugText();
    void DebugToggleOnOff() { SetOn(!on); }
    void DebugToggleScroll() { SetScroll(!scroll); }

private:
    void OnCreated() override;

    float TextWidth() const;
    void MoveTextTo(float x) const;
    void ResetTextOffset() const { MoveTextTo(ScrollRegionMax); }
    void CenterText() const { MoveTextTo((ScrollRegionMin + ScrollRegionMax - TextWidth()) / 2); }
    engine::Task ScrollText();

    bool on = false;
    bool scroll = true;

    BOOST_DESCRIBE_CLASS(DotMatrixDisplay, (engine::Component),
                         (DisplayTextMesh, ScrollRegionMin, ScrollRegionMax, ScrollPauseSeconds, ScrollStepSize,
                          debugText),
                         (), ())
};

}  // namespace game
