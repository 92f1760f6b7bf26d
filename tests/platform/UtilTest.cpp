#include "platform/Util.h"

#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"
#include "engine/input/Gamepads.h"
#include "engine/text/Text.h"
#include "platform/AssetBundleSceneLoader.h"
#include "platform/BindingUtil.h"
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
                                                    {8.2f, "8.19s"}, {90000, "01:00:00"}};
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
    Localization::ChangeLanguageByLanguageCode("de", /*savePlayerSettings=*/false);
    EXPECT_EQ(Util::FormatFileSize(1280).Number, "1,2");
}

TEST_F(Utilities, TheProgressOfADownload) {
    engine::GameObject& object = Make(R"({"text": {}, "term": "General/EMPTY"})");
    Util::SetTermForDownloadProgress(object, 1536, 3 << 20);
    EXPECT_EQ(object.GetComponent<engine::Text>()->Content, "1.5 KB of 3 MB");
}

TEST_F(Utilities, WhatAnActionIsBoundTo) {
    struct : engine::ActionSet {
        Action Turn{*this, "Turn Page"};
    } actions;
    actions.Turn.Bindings = {engine::Key::T, engine::PadControl::RightBumper, engine::PadControl::Action1};
    const auto* turn = BindingUtil::GetPlayerActionFromSet("Turn Page", &actions);
    ASSERT_EQ(turn, &actions.Turn);
    EXPECT_EQ(BindingUtil::GetPlayerActionFromSet("turn page", &actions), nullptr);

    actions.Device = std::make_shared<engine::InputDevice>("Pad");
    EXPECT_EQ(BindingUtil::GetInputControlType(*turn, &actions), engine::PadControl::RightBumper);
    EXPECT_EQ(BindingUtil::GetKeyCombo(*turn, &actions), std::nullopt);
    actions.Device = engine::Gamepads::NullDevice();
    EXPECT_EQ(BindingUtil::GetInputControlType(*turn, &actions), std::nullopt);
    EXPECT_EQ(BindingUtil::GetKeyCombo(*turn, &actions), engine::Key::T);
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

    build.BuildInfo.Version = "9.8.7";
    build.SaveBuildInfo(Folder / "saved.xml");
    AddResource(BuildInfoManager::BUILD_INFO_PATH, engine::ReadFile(Folder / "saved.xml").value());
    (build = {}).Initialize();
    EXPECT_EQ(build.BuildInfo.Version, "9.8.7");

    AddResource(BuildInfoManager::BUILD_INFO_PATH, "<BuildInfo><Version>2");
    (build = {}).Initialize();
    EXPECT_FALSE(build.BuildInfo.Version);
}

TEST_F(Utilities, ABundlesSceneIsLoadedButWaitsToBeLetIn) {
    auto& loader = engine::GameObject::Create("Loader").AddComponent<AssetBundleSceneLoader>();
    engine::World::KeepAcrossScenes(loader.Owner());
    EXPECT_THROW(loader.Initialize(), engine::ContentError) << "there is no bundle";

    AddResource("asset_bundles/scenes/scenes/bundled.json", R"({"children": [{"name": "From the bundle"}]})");
    loader.Initialize();
    loader.StartSceneLoad("bundled");
    ASSERT_TRUE(RunUntil([&] { return loader.IsLoadComplete(); }));
    RunFrames(3);
    EXPECT_TRUE(loader.IsLoading());
    loader.FinishSceneLoad();
    RunFrames(2);
    EXPECT_FALSE(loader.IsLoading());
    EXPECT_EQ(engine::World::Roots().back()->Name, "From the bundle");
}

}  // namespace
