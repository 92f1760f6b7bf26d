#include "engine/data/Xml.h"

#include <gmock/gmock.h>

#include <map>

#include "engine/data/Base64.h"
#include "engine/data/ContentError.h"

using namespace engine;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

BOOST_DEFINE_ENUM_CLASS(Fuse, Short, Long)

struct Crate {
    std::string Label = "plain";
    int Count = 7;
    float Weight = 0;
    bool IsOpen = false;
    Fuse Kind = Fuse::Short;
    std::optional<std::string> Note = "fragile";
    std::map<std::string, int> Parts;

    bool operator==(const Crate&) const = default;
};
BOOST_DESCRIBE_STRUCT(Crate, (), (Label, Count, Weight, IsOpen, Kind, Note, Parts))

TEST(Xml, AwkwardValuesComeBackAsTheyWere) {
    for (const Crate& crate : {Crate{.Label = "<a & \"b\">\r\n  ü ]]>", .Count = INT32_MIN, .Weight = 0.1f},
                               Crate{.Label = " ", .Weight = 1e-7f, .Note = ""},
                               Crate{.Label = "", .Weight = -INFINITY, .Parts = {{"", 1}, {"b", 2}}}})
        EXPECT_EQ(FromXmlText<Crate>(ToXmlText(crate)), crate) << ToXmlText(crate);
}

TEST(Xml, ReadsFieldsInAnyOrderAndPassesOverWhatItDoesNotKnow) {
    const auto crate = FromXmlText<Crate>(R"(<?xml version="1.0"?>
        <Crate xmlns:i="http://www.w3.org/2001/XMLSchema-instance">
          <!-- by hand --> <Kind> Long </Kind> <Colour><Red/></Colour> <Note i:nil="true"/> <IsOpen>1</IsOpen> <Parts/>
        </Crate>)");
    EXPECT_EQ(crate, (Crate{.IsOpen = true, .Kind = Fuse::Long, .Note = std::nullopt}));
}

TEST(Xml, NeverResolvesEntities) {
    const auto crate = FromXmlText<Crate>(R"(<!DOCTYPE Crate [<!ENTITY a SYSTEM "file:///etc/passwd"><!ENTITY b "x">]>
        <Crate><Label>&a;&b;</Label></Crate>)");
    EXPECT_EQ(crate.Label, "&a;&b;");
}

TEST(Xml, RefusesDamageAndNamesItsPlace) {
    const std::string item = "<item><key><string>a</string></key><value><int>1</int></value></item>";
    const std::pair<std::string, const char*> cases[] = {
        {"", "line 1"},
        {"<Crate>\n<Count>1</Co", "line 2"},
        {"<Barrel/>", "expected <Crate>"},
        {"<Crate xsi:nil='true'/>", "holds nothing"},
        {"<Crate><Count>1.5</Count></Crate>", "/Crate/Count: expected a whole number"},
        {"<Crate><Count>2147483648</Count></Crate>", "a smaller number"},
        {"<Crate><Weight/></Crate>", "expected a number"},
        {"<Crate><IsOpen>yes</IsOpen></Crate>", "true or false"},
        {"<Crate><Kind>Wet</Kind></Crate>", "a value of Fuse"},
        {"<Crate><Parts><item><value/><key/></item></Parts></Crate>", "expected <key>"},
        {"<Crate><Parts>" + item + item + "</Parts></Crate>", "stands twice"},
    };
    for (const auto& [text, words] : cases)
        EXPECT_THAT([&] { FromXmlText<Crate>(text); }, ThrowsMessage<ContentError>(HasSubstr(words))) << text;
}

TEST(Base64, IsTheStandardOne) {
    const std::pair<std::string, std::string> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foobar", "Zm9vYmFy"}, {"\xfb\xff\xfe", "+//+"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(EncodeBase64(bytes), text);
        EXPECT_EQ(DecodeBase64("\n  " + text + "\n"), bytes);
    }
    EXPECT_ANY_THROW(DecodeBase64("Zg=!"));
}

}  // namespace
