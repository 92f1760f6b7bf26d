#include "engine/render/assets/Texture.h"
#include "modules/keypad/KeypadComponent.h"
#include "modules/keypad/KeypadGlyph.h"
#include "platform/localization/Localization.h"
#include "platform/localization/LocalizationManager.h"
#include "rules/sets/SymbolPool.h"
#include "support/BombTest.h"

using namespace game;

namespace {

using KeypadTest = BombTest;

TEST_F(KeypadTest, KeysStayDownInTheOrderOfTheirColumnAndAnyOtherStrikes) {
    const struct {
        int Manual, Seed;
        std::vector<int> Glyphs, Order;
    } cases[] = {
        {1, 1, {20, 16, 23, 9}, {1, 2, 3, 0}},
        {1, 4, {18, 16, 6, 11}, {3, 1, 0, 2}},
        {2, 2, {23, 4, 1, 17}, {1, 3, 2, 0}},
    };
    Setting.NumStrikes = 0;
    for (const auto& [manual, seed, glyphs, order] : cases) {
        ManualSeed = manual;
        BuildInactive({ComponentTypeEnum::Keypad}, seed);
        const auto& keys = Module<KeypadComponent>().buttons;
        for (int i = 0; i < 4; ++i)
            ASSERT_EQ(SymbolPool::NumberOf(keys[i]->SymbolImage->GetComponent<engine::Text>()->Content), glyphs[i]);

        for (const int key : {order[0], order[2], order[0]}) Press(keys[key]->Owner());
        EXPECT_EQ(Strikes, 1);
        EXPECT_TRUE(keys[order[0]]->IsStayingDown);
        EXPECT_FALSE(keys[order[2]]->IsStayingDown);
        for (int i = 1; i < 4; ++i) {
            EXPECT_EQ(Passes, 0);
            Press(keys[order[i]]->Owner());
        }
        EXPECT_EQ(Passes, 1);
        EXPECT_EQ(Strikes, 1);
    }
}

TEST_F(KeypadTest, AKeyShowsThePictureThatTheLanguageHasForItsTerm) {
    AddResource("language/x/Localization.csv", "Key,Type,Runes [x]\nKeypadComponent/texture_SYMBOL20,Texture,rune");
    AddResource("language/x/rune.png", engine::Texture(2, 2).EncodePng());
    LocalizationManager::Create().LoadLanguagesFrom(Folder / "resources/language");
    BuildInactive({ComponentTypeEnum::Keypad}, 1);
    const auto shown = [this](int key) {
        const auto& glyph = *Module<KeypadComponent>().buttons[key]->SymbolImage->GetComponent<KeypadGlyph>();
        return std::string(glyph.Letter->IsEnabled() ? "letter" : "") + (glyph.Picture->IsEnabled() ? "picture" : "");
    };
    EXPECT_EQ(shown(0), "letter");
    Localization::ChangeLanguageByLanguageCode("x", false);
    EXPECT_EQ(shown(0), "picture");
    EXPECT_EQ(shown(1), "letter");
}

TEST_F(KeypadTest, DrawsFiveNumbersAsItIsCreated) {
    engine::Random::Logic().Seed(1);
    Make(R"({ "use": "modules/Keypad" })");
    EXPECT_EQ(engine::Random::Logic().Draws(), 5);
    RunFrames();
    EXPECT_EQ(engine::Random::Logic().Draws(), 5);
}

}  // namespace
