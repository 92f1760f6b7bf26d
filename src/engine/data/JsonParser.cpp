#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "engine/data/ContentError.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

constexpr std::size_t MOST_JSON_MEGABYTES = 8;
/// What walks a document calls itself for each level.
constexpr std::size_t DEEPEST_JSON = 128;
/// Members keep their order, so each new one is compared with all before it.
constexpr std::size_t MOST_JSON_MEMBERS = 5000;

/// Builds a document, unless it goes beyond the limits. The names of the methods are the library's.
class WaryBuilder : public nlohmann::detail::json_sax_dom_parser<Json> {
public:
    using json_sax_dom_parser::json_sax_dom_parser;

    bool start_object(std::size_t size) { return Descend() && json_sax_dom_parser::start_object(size); }
    bool start_array(std::size_t size) { return Descend() && json_sax_dom_parser::start_array(size); }
    bool end_object() { return Ascend() && json_sax_dom_parser::end_object(); }
    bool end_array() { return Ascend() && json_sax_dom_parser::end_array(); }

    bool key(std::string& name) {
        if (++membersByLevel.back() > MOST_JSON_MEMBERS)
            throw ContentError(fmt::format("an object has more than {} members", MOST_JSON_MEMBERS));
        return json_sax_dom_parser::key(name);
    }

private:
    bool Descend() {
        if (membersByLevel.size() == DEEPEST_JSON)
            throw ContentError(fmt::format("it is nested more than {} deep", DEEPEST_JSON));
        membersByLevel.push_back(0);
        return true;
    }

    bool Ascend() {
        membersByLevel.pop_back();
        return true;
    }

    std::vector<std::size_t> membersByLevel;
};

}  // namespace

Json ParseJson(std::string_view text) {
    if (text.size() > MOST_JSON_MEGABYTES << 20)
        throw ContentError(fmt::format("it is longer than {} MB", MOST_JSON_MEGABYTES));
    try {
        Json json;
        WaryBuilder builder(json);
        Json::sax_parse(text, &builder, Json::input_format_t::json, /*strict=*/true, /*ignore_comments=*/true);
        return json;
    } catch (const Json::exception& error) {
        const std::string_view words = error.what();
        throw ContentError(std::string(words.substr(words.find("] ") + 2)));  // less the library's error code
    }
}

}  // namespace engine
