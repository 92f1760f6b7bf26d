#include "manual/diagrams/SVGGenerator.h"

#include <fmt/format.h>

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

namespace game {
namespace {

constexpr float LEGEND_SCALE = 0.7f;

struct VennEllipse {
    int X, Y;
    float Rotation;
};
constexpr VennEllipse VENN_ELLIPSES[] = {{350, 300, 45}, {450, 300, -45}, {250, 400, 45}, {550, 400, -45}};

std::string Number(float value) {
    return fmt::format("{:.7g}", value);
}

pugi::xml_node Append(pugi::xml_node parent, const char* name,
                      std::initializer_list<std::pair<const char*, std::string>> attributes) {
    pugi::xml_node element = parent.append_child(name);
    for (const auto& [attribute, value] : attributes) element.append_attribute(attribute) = value.c_str();
    return element;
}

}  // namespace

const std::array<SVGGenerator::VennRegion, 16> SVGGenerator::VENN_REGIONS = {{
    {{1, 0, 0, 0}, 225, 150},
    {{0, 1, 0, 0}, 575, 150},
    {{0, 0, 1, 0}, 100, 350},
    {{0, 0, 0, 1}, 700, 350},
    {{1, 0, 1, 0}, 185, 250},
    {{1, 1, 0, 0}, 400, 225},
    {{0, 1, 0, 1}, 615, 250},
    {{0, 0, 1, 1}, 400, 590},
    {{0, 1, 1, 0}, 260, 495},
    {{1, 0, 0, 1}, 530, 495},
    {{1, 1, 1, 0}, 305, 350},
    {{1, 1, 0, 1}, 500, 350},
    {{0, 1, 1, 1}, 335, 530},
    {{1, 0, 1, 1}, 465, 530},
    {{1, 1, 1, 1}, 400, 450},
    {{0, 0, 0, 0}, 400, 80},
}};

SVGGenerator::SVGGenerator(int width, int height) : document(std::make_unique<pugi::xml_document>()) {
    Append(*document, "svg",
           {{"width", "100%"},
            {"height", "100%"},
            {"viewBox", fmt::format("0 0 {} {}", width, height)},
            {"preserveAspectRatio", "xMidYMid meet"},
            {"version", "1.1"},
            {"xmlns", "http://www.w3.org/2000/svg"}});
}

SVGGenerator::~SVGGenerator() = default;

void SVGGenerator::DrawLine(float x1, float y1, float x2, float y2, const std::string& strokeWidth,
                            const std::string& strokeDashArray) {
    Append(document->document_element(), "line",
           {{"x1", Number(x1)},
            {"x2", Number(x2)},
            {"y1", Number(y1)},
            {"y2", Number(y2)},
            {"stroke", "black"},
            {"stroke-width", strokeWidth},
            {"stroke-dasharray", strokeDashArray},
            {"fill", "none"}});
}

void SVGGenerator::DrawCircle(float cx, float cy, float r, bool filled) {
    Append(document->document_element(), "circle",
           {{"cx", Number(cx)},
            {"cy", Number(cy)},
            {"r", Number(r)},
            {"stroke", "black"},
            {"fill", filled ? "grey" : "none"},
            {"stroke-width", "1"}});
}

void SVGGenerator::DrawEllipse(float cx, float cy, float rx, float ry, int posX, int posY, float rotation,
                               const std::string& fillColor, float strokeWidth, const Dashes& strokeDashArray) {
    Append(document->document_element(), "ellipse",
           {{"cx", Number(cx)},
            {"cy", Number(cy)},
            {"rx", Number(rx)},
            {"ry", Number(ry)},
            {"stroke", "black"},
            {"fill", fillColor},
            {"stroke-width", Number(strokeWidth)},
            {"stroke-dasharray", ConvertFloatArrayToString(strokeDashArray, 1)},
            {"transform", fmt::format("translate({}, {}) rotate({})", posX, posY, Number(rotation))}});
}

void SVGGenerator::DrawLocalizableText(float x, float y, const std::string& fontSize, const std::string& textAnchor,
                                       const std::string& term) {
    const pugi::xml_node text = Append(document->document_element(), "text",
                                       {{"font-family", "Special Elite, sans-serif"},
                                        {"text-anchor", textAnchor},
                                        {"x", Number(x)},
                                        {"y", Number(y)},
                                        {"font-size", fontSize}});
    // The empty text gives the element an end tag of its own.
    Append(text, "tspan", {{"data-localize", term}}).append_child(pugi::node_pcdata);
}

void SVGGenerator::DrawRect(float x, float y, float width, float height, const std::string& fillColor,
                            const std::string& strokeWidth, const std::string& strokeDashArray) {
    Append(document->document_element(), "rect",
           {{"x", Number(x)},
            {"y", Number(y)},
            {"width", Number(width)},
            {"height", Number(height)},
            {"stroke", "black"},
            {"fill", fillColor},
            {"stroke-width", strokeWidth},
            {"stroke-dasharray", strokeDashArray}});
}

void SVGGenerator::Draw4SetVennDiagram(const std::array<std::string, 16>& labels,
                                       const std::array<Dashes, 4>& strokeDashArrays,
                                       const std::array<float, 4>& strokeThickness) {
    for (size_t set = 0; set < std::size(VENN_ELLIPSES); ++set) {
        const auto [x, y, rotation] = VENN_ELLIPSES[set];
        DrawEllipse(0, 0, 300, 160, x, y, rotation, "none", strokeThickness[set], strokeDashArrays[set]);
    }
    for (size_t i = 0; i < labels.size(); ++i) {
        const VennRegion& region = VENN_REGIONS[i];
        const bool isOverlap = std::ranges::count(region.IsInSet, true) > 1;
        DrawLocalizableText(region.X, region.Y, isOverlap ? "32px" : "48px", "middle", labels[i]);
    }
}

void SVGGenerator::DrawVennDiagramLegendLine(const Dashes& strokeDashArray, float strokeThickness) {
    DrawLine(0, 2.5f, 100, 2.5f, Number(strokeThickness * LEGEND_SCALE),
             ConvertFloatArrayToString(strokeDashArray, LEGEND_SCALE));
}

std::string SVGGenerator::ConvertFloatArrayToString(const Dashes& strokeArray, float scaleFactor) {
    std::string text;
    for (const float length : strokeArray) text += (text.empty() ? "" : ",") + Number(length * scaleFactor);
    return text;
}

std::string SVGGenerator::ToString() const {
    std::ostringstream text;
    text << R"(<?xml version="1.0" encoding="utf-8"?>)";
    document->save(text, "", pugi::format_raw | pugi::format_no_declaration);
    return text.str();
}

}  // namespace game
