#include "platform/Util.h"

#include "platform/BuildInfoManager.h"
#include "platform/GenericJsonTypeConverter.h"
#include "platform/NaturalSortComparer.h"
#include "platform/localization/Localization.h"
#include "platform/objects/InstanceDestroyer.h"
#include "platform/objects/ObjectPool.h"
#include "progress/FreeplaySettings.h"
#include "support/GameTest.h"

using namespace game;
using namespace testing;

namespace {

using Utilities = GameTest;

TEST_F(Utilities, Ordinals) {
    for (const std::string text : {"0th", "1st", "2nd", "3rd", "4th", "11th", "13th", "21st", "112th", "-1th"})
        EXPECT_EQ(Util::Ordinal(std::stoi(text)), text);
    EXPECT_EQ(Util::OrdinalWord(0) + Util::OrdinalWord(9) + Util::OrdinalWord(10), "Ninth");
}

TEST_F(Utilities, WrappedTextEndsWithABlank) {
    EXPECT_EQ(Util::WrapText("äää bbb ccc", 7), "äää bbb \nccc ");
    EXPECT_EQ(Util::WrapText("aaaaaaaa", 5), "\naaaaaaaa ");
}

TEST_F(Utilities, TimesRemaining) {
    const std::pair<double, const char*> cases[] = {{-5, "0.00s"},   {5.078, "5.07s"},   {59.999, "59.99s"},
                                                    {60, "01:00"},   {5999, "99:59"},    {6000, "01:40:00"},
                                                    {8.2f, "8.20s"}, {90000, "01:00:00"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(Util::GetResultsFormattedTimeRemaining(seconds), text);

    Localization::ChangeLanguageByLanguageCode("he", /*savePlayerSettings=*/false);
    EXPECT_EQ(Util::GetResultsFormattedTimeRemaining(5.078), "5.07") << "with no mark of direction inside it";
}

TEST_F(Utilities, FileSizes) {
    const std::pair<std::uint64_t, const char*> cases[] = {{0, "0 B"},       {1023, "1023 B"},     {1024, "1 KB"},
                                                           {1280, "1.2 KB"}, {1048575, "1024 KB"}, {~0ull, "16 EB"}};
    for (const auto& [bytes, text] : cases) {
        const auto [number, suffix] = Util::FormatFileSize(bytes);
        EXPECT_EQ(number + " " + suffix, text);
    }
}

TEST_F(Utilities, NaturalOrder) {
    std::vector<std::string> names = {"map-10", "a", "Map-3", "map-2", "a1", "B"};
    NaturalSortComparer().Sort(names, std::identity());
    EXPECT_THAT(names, ElementsAre("a1", "a", "B", "map-2", "map-10", "Map-3"));
    EXPECT_GT(NaturalSortComparer(false).Compare("map-2", "map-10"), 0);
    EXPECT_EQ(NaturalSortComparer().Compare("a 1", "a1"), 0);
    EXPECT_GT(NaturalSortComparer().Compare("item99999999999", "item100"), 0);
}

TEST_F(Utilities, ARecordAsText) {
    using Converter = GenericJsonTypeConverter<FreeplaySettings>;
    EXPECT_EQ(Converter::ConvertTo(Converter::ConvertFrom(R"({"HasNeedy": true, "Colour": 3})")),
              R"({"ModuleCount":0,"Time":0.0,"IsHardCore":false,"HasNeedy":true,"OnlyMods":false})");
}

TEST_F(Utilities, APoolDrawsOnlyWhenItHoldsSomething) {
    auto& pool = *Make(R"({"components": [{"type": "ObjectPool", "Default": "."}]})").GetComponent<ObjectPool>();
    EXPECT_EQ(pool.GetRandomObject(), &pool.Owner());
    EXPECT_EQ(engine::Random::Logic().Draws(), 0);
    pool.Objects = {&Make("{}")};
    EXPECT_EQ(pool.GetRandomObject(), pool.Objects[0].Get());
    EXPECT_EQ(engine::Random::Logic().Draws(), 1);
}

TEST_F(Utilities, WhatIsTiedToAnObjectGoesWithIt) {
    engine::GameObject& object = Make("{}");
    auto first = std::make_shared<int>(), second = std::make_shared<int>();
    const std::weak_ptr<int> firstTied = first, secondTied = second;
    InstanceDestroyer::AddObjectToDestroy(object, std::move(first));
    InstanceDestroyer::AddObjectToDestroy(object, std::vector{std::move(second)});
    RunFrames();
    EXPECT_FALSE(firstTied.expired() || secondTied.expired());
    engine::Destroy(&object);
    RunFrames();
    EXPECT_TRUE(firstTied.expired() && secondTied.expired());
}

TEST_F(Utilities, TheBuildKnowsItsVersionUnlessTheResourceIsBroken) {
    BuildInfoManager build;
    build.Initialize();
    EXPECT_THAT(build.BuildInfo.Version, Optional(MatchesRegex("[0-9]+\\.[0-9]+\\.[0-9]+")));

    AddResource(BuildInfoManager::BUILD_INFO_PATH, "<BuildInfo><Version>2");
    (build = {}).Initialize();
    EXPECT_FALSE(build.BuildInfo.Version);
}

}  // namespace
