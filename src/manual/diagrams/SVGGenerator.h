#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace pugi {
class xml_document;
}

namespace game {

/// Draws the manual's mazes and its Venn diagram. What is drawn later lies on top.
class SVGGenerator {
public:
    using Dashes = std::vector<float>;

    SVGGenerator(int width, int height);
    ~SVGGenerator();

    void DrawLine(float x1, float y1, float x2, float y2, const std::string& strokeWidth = "1",
                  const std::string& strokeDashArray = {});
    void DrawCircle(float cx, float cy, float r, bool filled);
    void DrawEllipse(float cx, float cy, float rx, float ry, int posX, int posY, float rotation,
                     const std::string& fillColor, float strokeWidth, const Dashes& strokeDashArray);
    /// Leaves the text empty and names its term, so that one picture serves every language.
    void DrawLocalizableText(float x, float y, const std::string& fontSize, const std::string& textAnchor,
                             const std::string& term);
    void DrawRect(float x, float y, float width, float height, const std::string& fillColor,
                  const std::string& strokeWidth, const std::string& strokeDashArray);

    /// For a picture of 800 x 650. The labels are terms, in the order of `VENN_REGIONS`.
    void Draw4SetVennDiagram(const std::array<std::string, 16>& labels, const std::array<Dashes, 4>& strokeDashArrays,
                             const std::array<float, 4>& strokeThickness);
    /// For a picture of 100 x 5.
    void DrawVennDiagramLegendLine(const Dashes& strokeDashArray, float strokeThickness);

    static std::string ConvertFloatArrayToString(const Dashes& strokeArray, float scaleFactor);
    std::string ToString() const;

    /// Which of the four sets hold a region of the Venn diagram, and where its label stands.
    struct VennRegion {
        std::array<bool, 4> IsInSet;
        float X, Y;
    };
    static const std::array<VennRegion, 16> VENN_REGIONS;

private:
    std::unique_ptr<pugi::xml_document> document;
};

}  // namespace game
