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

/// Builds a document, unless it goes beyond the limits. The names of the public methods are the library's.
class WaryBuilder {
public:
    explicit WaryBuilder(Json& document) : place(&document) {}

    bool null() { return Put(nullptr); }
    bool boolean(bool value) { return Put(value); }
    bool number_integer(std::int64_t value) { return Put(value); }
    bool number_unsigned(std::uint64_t value) { return Put(value); }
    bool number_float(double value, const std::string& /*text*/) { return Put(value); }
    bool string(std::string& value) { return Put(std::move(value)); }
    bool binary(Json::binary_t& /*bytes*/) { return false; }

    bool start_object(std::size_t /*size*/) { return Descend(Json::object()); }
    bool start_array(std::size_t /*size*/) { return Descend(Json::array()); }
    bool end_object() { return Ascend(); }
    bool end_array() { return Ascend(); }

    bool key(std::string& name) {
        auto& [object, members] = open.back();
        if (++members > MOST_JSON_MEMBERS)
            throw ContentError(fmt::format("an object has more than {} members", MOST_JSON_MEMBERS));
        place = &(*object)[name];
        return true;
    }

    [[noreturn]] bool parse_error(std::size_t, const std::string&, const Json::exception& error) {
        const std::string_view words = error.what();
        throw ContentError(std::string(words.substr(words.find("] ") + 2)));  // less the library's error code
    }

private:
    template <class Value>
    bool Put(Value&& value) {
        if (!open.empty() && open.back().Value->is_array()) place = &open.back().Value->emplace_back();
        *place = std::forward<Value>(value);
        return true;
    }

    bool Descend(Json empty) {
        if (open.size() == DEEPEST_JSON)
            throw ContentError(fmt::format("it is nested more than {} deep", DEEPEST_JSON));
        Put(std::move(empty));
        open.push_back({place});
        return true;
    }

    bool Ascend() {
        open.pop_back();
        return true;
    }

    struct Level {
        Json* Value;
        std::size_t Members = 0;
    };

    Json* place;              ///< of the next value, unless that goes to the end of an array
    std::vector<Level> open;  ///< the objects and arrays that it stands in, from the outermost on
};

}  // namespace

Json ParseJson(std::string_view text) {
    if (text.size() > MOST_JSON_MEGABYTES << 20)
        throw ContentError(fmt::format("it is longer than {} MB", MOST_JSON_MEGABYTES));
    Json json;
    WaryBuilder builder(json);
    Json::sax_parse(text, &builder, Json::input_format_t::json, /*strict=*/true, /*ignore_comments=*/true);
    return json;
}

}  // namespace engine
