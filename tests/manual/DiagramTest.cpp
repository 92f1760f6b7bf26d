#include <complex>
#include <pugixml.hpp>
#include <set>

#include "engine/data/Resources.h"
#include "manual/diagrams/MazeImageGenerator.h"
#include "manual/diagrams/SVGGenerator.h"
#include "manual/diagrams/VennDiagramGenerator.h"
#include "rules/maze/MazeRuleSet.h"
#include "support/GameTest.h"

using namespace game;
using testing::HasSubstr;

namespace {

class DiagramTest : public GameTest {
protected:
    std::string Read(const std::string& name) const { return engine::ReadFile(Folder / name).value(); }
};

TEST_F(DiagramTest, WritesShapesOnOneLineInTheOrderDrawn) {
    SVGGenerator picture(300, 200);
    picture.DrawLine(0, 2.5f, 100, 1.0f / 3);
    picture.DrawRect(1, 2, 3, 4, "none", "2", "1,1");
    picture.DrawLocalizableText(5, 6, "9px", "middle", "A/b&c");

    EXPECT_EQ(
        picture.ToString(),
        R"(<?xml version="1.0" encoding="utf-8"?><svg width="100%" height="100%" viewBox="0 0 300 200" )"
        R"(preserveAspectRatio="xMidYMid meet" version="1.1" xmlns="http://www.w3.org/2000/svg">)"
        R"(<line x1="0" x2="100" y1="2.5" y2="0.3333333" stroke="black" stroke-width="1" stroke-dasharray="" fill="none"/>)"
        R"(<rect x="1" y="2" width="3" height="4" stroke="black" fill="none" stroke-width="2" stroke-dasharray="1,1"/>)"
        R"(<text font-family="Special Elite, sans-serif" text-anchor="middle" x="5" y="6" font-size="9px">)"
        R"(<tspan data-localize="A/b&amp;c"></tspan></text></svg>)");
}

TEST_F(DiagramTest, EachVennLabelLiesInExactlyTheEllipsesOfItsWire) {
    const VennWireRuleSet rules = VennWireRuleSetGenerator().GenerateRuleSet(1);
    VennDiagramGenerator::SaveToSVG(Folder / "common", Folder / "own", rules);
    pugi::xml_document diagram;
    ASSERT_TRUE(diagram.load_string(Read("own/venn/venndiagram.svg").c_str()));

    std::set<VennWireState> seen;
    for (const pugi::xml_node label : diagram.child("svg").children("text")) {
        std::vector<bool> inside;
        for (const pugi::xml_node ellipse : diagram.child("svg").children("ellipse")) {
            float x, y, degrees;
            ASSERT_EQ(
                std::sscanf(ellipse.attribute("transform").value(), "translate(%f, %f) rotate(%f)", &x, &y, &degrees),
                3);
            const std::complex<float> letter(label.attribute("x").as_float() - x,
                                             label.attribute("y").as_float() - 10 - y);
            const auto turned = letter * std::polar(1.0f, glm::radians(-degrees));
            inside.push_back(std::hypot(turned.real() / 300, turned.imag() / 160) < 1);
        }
        const VennWireState state{inside.at(0), inside.at(1), inside.at(2), inside.at(3)};
        EXPECT_EQ(label.child("tspan").attribute("data-localize").value(), VennDiagramGenerator::GetTerm(rules, state));
        seen.insert(state);
    }
    EXPECT_EQ(seen.size(), 16u);
    EXPECT_THAT(Read("common/venn/venn_red.svg"), HasSubstr(R"(stroke-width="3.5" stroke-dasharray="14,7,3.5,7")"));
    EXPECT_THAT(Read("common/venn/venn_symbol.svg"), HasSubstr(R"(stroke-width="2.8" stroke-dasharray="2.8,4.9")"));
}

TEST_F(DiagramTest, WritesAPictureOfEachMazeOrSaysThatItCannot) {
    const MazeRuleSet rules = MazeRuleSetGenerator().GenerateRuleSet(1);
    MazeImageGenerator::BuildMazeImages(Folder, rules.GetMazes());
    EXPECT_NE(Read("maze/maze0.svg"), Read("maze/maze8.svg"));

    std::filesystem::create_directories(Folder / "taken/maze/maze0.svg");
    EXPECT_THROW(MazeImageGenerator::BuildMazeImages(Folder / "taken", rules.GetMazes()), std::runtime_error);
}

}  // namespace
