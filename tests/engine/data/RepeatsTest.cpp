#include "engine/data/Repeats.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/data/ContentError.h"
#include "engine/data/Json.h"

namespace {

using engine::ExpandRepeats;
using engine::ParseJson;

TEST(Repeats, AreWrittenOutInPlace) {
    const std::pair<const char*, const char*> cases[] = {
        {R"(["a", {"for": {"i": 2}, "each": "Key{i}"}, "z"])", R"(["a","Key0","Key1","z"])"},
        {R"([{"for": {"i": 0}, "each": 1}])", "[]"},
        {R"([{"for": {"i": 2, "n": ["Up", "Down"]}, "each": "{n}{i+1}"}])", R"(["Up1","Down1","Up2","Down2"])"},
        {R"([{"for": {"i": 2}, "each": [0, "{i*-0.25+1}"]}])", "[[0,1],[0,0.75]]"},
        {R"([{"for": {"r": [{"At": [1, 2], "N": 2}]}, "each": {"for": {"i": "{r.N}"}, "each": "{r.At}"}}])",
         "[[1,2],[1,2]]"},
        {R"({"a": 0, "for": {"i": 2}, "each": {"k{i}": "{i}"}, "z": 0})", R"({"a":0,"k0":0,"k1":1,"z":0})"},
        {R"(["{i}", {"for": {"i": 1}, "each": "{[N]} {j} {{i}} {"}])", R"(["{i}","{[N]} {j} {0} {"])"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(ExpandRepeats(ParseJson(text)).dump(), expected);
}

TEST(Repeats, MistakesAreNamed) {
    const std::pair<const char*, const char*> mistakes[] = {
        {R"({"for": {"i": 2}})", "go together"},
        {R"([{"for": {"i": -1}, "each": 0}])", "i: expected a count or a list"},
        {R"({"for": {"i": 2}, "each": {"Key": 0}})", "\"Key\" is there twice"},
        {R"([{"for": {"r": [{}]}, "each": "{r.At}"}])", "{r.At}: there is no such field"},
        {R"([{"for": {"n": ["Up"]}, "each": "{n+1}"}])", "{n+1}: this is no number"},
        {R"([{"for": {"i": 100000, "j": 100000}, "each": {"for": {"k": 0}, "each": 0}}])", "repeats too much"},
    };
    for (const auto& [text, words] : mistakes)
        EXPECT_THAT([&] { ExpandRepeats(ParseJson(text)); },
                    testing::ThrowsMessage<engine::ContentError>(testing::HasSubstr(words)));
}

}  // namespace
