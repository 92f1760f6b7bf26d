#include "manual/diagrams/SVGLabels.h"

#include <pugixml.hpp>
#include <sstream>

#include "platform/localization/Localization.h"

namespace game {

std::string FillSVGLabels(const std::string& svg) {
    pugi::xml_document document;
    if (const pugi::xml_parse_result result = document.load_string(svg.c_str()); !result)
        throw std::runtime_error(std::string("Not a picture: ") + result.description());

    for (const pugi::xpath_node& found : document.select_nodes("//text/tspan[@data-localize]")) {
        // The manual's builder draws the words that are directly in a text element, in the font that this names.
        pugi::xml_node text = found.parent();
        const std::string words =
            Localization::GetLocalizedString(found.node().attribute("data-localize").value(), false);
        text.remove_children();
        text.text() = words.c_str();
        text.attribute("font-family") = "Text";
    }

    std::ostringstream filled;
    document.save(filled, "", pugi::format_raw | pugi::format_no_declaration);
    return filled.str();
}

}  // namespace game
