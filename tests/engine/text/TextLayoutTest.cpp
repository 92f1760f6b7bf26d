#include "engine/text/TextLayout.h"

#include <algorithm>

#include "engine/render/DrawList.h"
#include "engine/render/assets/Mesh.h"
#include "engine/render/assets/Texture.h"
#include "engine/text/Font.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/GlyphQuads.h"
#include "engine/text/Text.h"
#include "engine/text/Unicode.h"
#include "support/GameTest.h"

using namespace engine;
using testing::ElementsAre;

namespace {

/// In this font every letter is equally wide.
TextStyle Mono(Vec2 box = Vec2(0)) {
    return {.Font = "mono", .Size = 1, .Box = box};
}

float WidthOf(int letters) {
    return TextLayout::Of(std::string(letters, 'x'), Mono()).Bounds.Size.x;
}

std::vector<int> CharactersFromLeftToRight(std::string_view text) {
    std::vector<int> order;
    for (const auto& letter : TextLayout::Of(text, {}).Letters) order.push_back(letter.Character);
    return order;
}

/// The text's lines as they are broken, joined by "|".
std::string LinesOf(const std::string& text, const TextStyle& style) {
    const TextLayout layout = TextLayout::Of(text, style);
    const std::u32string characters = DecodeUtf8(text);
    std::u32string lines;
    for (std::size_t i = 0; i < layout.Letters.size(); ++i) {
        if (i > 0 && layout.Letters[i].Origin.y < layout.Letters[i - 1].Origin.y) lines += '|';
        lines += characters[layout.Letters[i].Character];
    }
    return EncodeUtf8(lines);
}

}  // namespace

TEST(TextLayout, WrapsAfterBlanksAndHyphensAndOnlyThenInsideWords) {
    TextStyle style = Mono({WidthOf(7), 0});
    style.WordWrap = true;
    const std::pair<std::string, std::string> cases[] = {{"cut the wire", "cut the|wire"},
                                                         {"a red-and-blue", "a red-|and-|blue"},
                                                         {"a detonation", "a|detonat|ion"},
                                                         {"one\r\ntwo", "one|two"}};
    for (const auto& [text, lines] : cases) EXPECT_EQ(LinesOf(text, style), lines);
    EXPECT_EQ(TextLayout::Of("a\n\nb", style).LineCount, 3);
    EXPECT_EQ(TextLayout::Of("", style).LineCount, 0);
}

TEST(TextLayout, WrapsThaiBetweenItsWordsInsteadOfShrinking) {
    const std::string text = "เวลาของเราหมดลง";
    TextStyle style{.Size = 1, .MinSize = 0.1f, .WordWrap = true};
    style.Box.x = TextLayout::Of(text, style).Bounds.Size.x * 0.5f;
    EXPECT_EQ(TextLayout::Of(text, style).Size, 1);
    EXPECT_EQ(LinesOf(text, style), "เวลาของ|เราหมด|ลง");
}

TEST(Font, FallsBackInItsOwnWeightAndFirstToTheLanguagesOwnFace) {
    const auto faceOf = [](const char* text, const char* font, const char* language) {
        return TextLayout::Of(text, {.Font = font, .Language = language}).Letters[0].Face;
    };
    EXPECT_EQ(faceOf("Ж", "typewriter", "en"), &Typeface::Get("GoMono-Regular.ttf"));
    EXPECT_EQ(faceOf("1", "typewriter", "ru"), &Typeface::Get("GoMono-Regular.ttf"));
    EXPECT_EQ(faceOf("ب", "sans", "ar"), &Typeface::Get("NotoSansArabic-Bold.ttf"));
    EXPECT_EQ(faceOf("ب", "glyphs", "ar"), &Typeface::Get("DejaVuSans.ttf"));
    EXPECT_EQ(faceOf("。", "print", "ja"), &Typeface::Get("NotoSansJP-Regular.otf"));
    EXPECT_EQ(faceOf("。", "print", "zh-TW"), &Typeface::Get("NotoSansTC-Regular.otf"));
    EXPECT_EQ(faceOf("ก", "typewriter bold", "en"), &Typeface::Get("NotoSansThai-Bold.ttf"));
    EXPECT_EQ(faceOf("₪", "typewriter", "en"), &Typeface::Get("NotoSans-Regular.ttf"));
    EXPECT_EQ(faceOf("₪", "typewriter", "he-IL"), &Typeface::Get("NotoSansHebrew-Regular.ttf"));
}

TEST(Font, SetsAWordInOneFace) {
    const auto letters = TextLayout::Of("Pawel Paweł", {.Font = "marker", .Language = "en"}).Letters;
    EXPECT_EQ(letters.front().Face, &Font::Get("marker").Face());
    EXPECT_NE(letters.back().Face, letters.front().Face);
    for (const auto& letter : std::span(letters).last(5)) EXPECT_EQ(letter.Face, letters.back().Face);
}

TEST(Font, DrawsTheEmojiOfANameInAnyLanguage) {
    for (const std::string language : {"en", "ja"})
        for (const char32_t emoji : U"🔥💣⚡⭐") {
            if (!emoji) continue;
            const Typeface* face = Font::Get("marker").FaceFor({&emoji, 1}, Locale(language));
            ASSERT_TRUE(face);
            const auto glyph = face->Shape({&emoji, 1}, 0, 1, /*isRightToLeft=*/false).at(0);
            EXPECT_FALSE(face->OutlineOf(glyph.Id).empty());
        }
}

TEST(Font, DrawsNoPatchBehindAnEmojiForItsSkin) {
    const Typeface* face = Font::Get("marker").FaceFor(U"👍🏽", Locale("en"));
    ASSERT_TRUE(face);
    EXPECT_EQ(face->Shape(U"👍🏽", 0, 2, /*isRightToLeft=*/false).size(), 1u);
}

TEST(Font, TakesFromTheMachineWhatTheGameLacks) {
    const std::u32string rare = U"龘";
    ASSERT_EQ(Font::Get("marker").FaceFor(rare, Locale("en")), nullptr);
    const Typeface* installed = Typeface::OfSystem(rare, "en", /*isBold=*/true);
    const TextLayout::Letter letter = TextLayout::Of("龘", {.Font = "marker", .Language = "en"}).Letters.at(0);
    EXPECT_EQ(letter.Face, installed ? installed : &Font::Get("marker").Face());
    EXPECT_EQ(letter.Glyph != 0, installed != nullptr);
    EXPECT_NE(Typeface::OfSystem(U"A", "en", /*isBold=*/false), nullptr);
}

TEST(TextLayout, ATypedLineGrowsNarrowBeforeItGrowsSmall) {
    TextStyle style{.Font = "typewriter", .Size = 1, .MinSize = 0.1f};
    const float width = TextLayout::Of("Hintergrund", style).Bounds.Size.x, narrowest = Font::Get(style.Font).Narrowest;
    for (const bool wraps : {false, true}) {
        style.WordWrap = wraps;
        for (const auto& [room, size, narrowing] :
             {std::tuple(2.0f, 1.0f, 1.0f), {0.9f, 1, 0.9f}, {narrowest / 2, 0.5f, narrowest}}) {
            style.Box.x = width * room;
            const TextLayout layout = TextLayout::Of("Hintergrund", style);
            EXPECT_NEAR(layout.Size, size, 0.005f);
            EXPECT_NEAR(layout.Narrowing, narrowing, 0.005f);
            EXPECT_NEAR(layout.Letters.back().Origin.x + layout.Letters.back().Advance, width * size * narrowing / 2,
                        0.02f);
        }
    }
}

TEST(TextLayout, ShrinksToItsBoxButNoFurtherThanItsSmallestSize) {
    TextStyle style = Mono({WidthOf(4), 0});
    style.MinSize = 0.25f;
    EXPECT_FLOAT_EQ(TextLayout::Of("ab", style).Size, 1);
    EXPECT_FLOAT_EQ(TextLayout::Of("abcdefgh", style).Size, 0.5f);
    EXPECT_FLOAT_EQ(TextLayout::Of(std::string(40, 'x'), style).Size, 0.25f);

    style.WordWrap = true;
    EXPECT_EQ(LinesOf("abcdefgh ijkl", style), "abcdefgh|ijkl");
    EXPECT_NEAR(TextLayout::Of("abcdefgh ijkl", style).Size, 0.5f, 0.002f);
    style.Box.y = 0.65f;
    EXPECT_LE(TextLayout::Of("ab cd ef gh", style).Bounds.Size.y, 0.651f);
}

TEST(TextLayout, AlignsInItsBoxOrElseToItsOrigin) {
    const float width = WidthOf(2);
    const std::tuple<TextAlignment, Vec2, Vec2> cases[] = {{TextAlignment::Center, {10, 4}, {-width / 2, -0.5f}},
                                                           {TextAlignment::TopLeft, {10, 4}, {-5, 1}},
                                                           {TextAlignment::BottomRight, {10, 4}, {5 - width, -2}},
                                                           {TextAlignment::Left, {0, 0}, {0, -0.5f}}};
    for (const auto& [alignment, box, firstLetter] : cases) {
        TextStyle style = Mono(box);
        style.Alignment = alignment;
        EXPECT_LT(glm::distance(TextLayout::Of("ab", style).Letters[0].Origin, firstLetter), 1e-5f)
            << NameOf(alignment);
    }
}

TEST(TextLayout, MixesScriptsAndDirections) {
    EXPECT_THAT(CharactersFromLeftToRight("a אב 12"), ElementsAre(0, 1, 5, 6, 4, 3, 2));
    EXPECT_THAT(CharactersFromLeftToRight("אב ab!"), ElementsAre(5, 3, 4, 2, 1, 0));
    for (const auto& letter : TextLayout::Of("AЖΩ שלום سلام ไทย हिन्दी ★", {.Font = "digits"}).Letters)
        EXPECT_NE(letter.Glyph, 0u) << "no typeface has character " << letter.Character;

    const TextLayout joined = TextLayout::Of("ببب", {});
    EXPECT_NE(joined.Letters[0].Glyph, joined.Letters[1].Glyph);
}

TEST(TextLayout, SymbolsFillTheirSizeWhateverTheirShape) {
    for (const char* symbol : {"ϗ", "æ", "Ѭ", "¿"}) {
        const TextLayout layout = TextLayout::Of(symbol, {.Font = "glyphs", .Size = 1, .Box = {1.1f, 0}});
        EXPECT_NEAR(std::max(layout.Bounds.Size.y, layout.Bounds.Size.x / 1.1f), 1, 1e-4f) << symbol;
        EXPECT_LT(glm::length(layout.Bounds.Center()), 1e-4f) << symbol;
    }
}

TEST(TextLayout, KeepsTailsAndDotsInTheRoomForInkAndLeavesAloneWhatFits) {
    for (const char* letter : {"ي", "غ", "ק", "ぼ", "Ä", "น้ำ"}) {
        const TextLayout layout = TextLayout::Of(letter, {.Size = 1, .Language = "ja", .InkRoom = 1.2f});
        for (const TextLayout::Letter& placed : layout.Letters) {
            const Rect ink = placed.Face->InkOf(placed.Glyph);
            EXPECT_GE(placed.Origin.y + ink.Position.y * placed.Em, -0.601f) << letter;
            EXPECT_LE(placed.Origin.y + ink.Max().y * placed.Em, 0.601f) << letter;
        }
    }
    const TextLayout capital = TextLayout::Of("H", {.Size = 1, .InkRoom = 1.2f});
    EXPECT_EQ(capital.Size, 1);
    EXPECT_NEAR(capital.Letters[0].Origin.y, -0.5f, 1e-4f);
}

TEST(RichText, TakesOutItsTagsAndShowsAnyOtherBracket) {
    const RichText text = RichText::Parse("<color=#ff0000>a<b><size=150%>b</size></b></color>1<2\t<size=big><");
    EXPECT_EQ(EncodeUtf8(text.Characters), "ab1<2 <size=big><");
    EXPECT_EQ(text.Emphases[1].Colour, Color(1, 0, 0, 1));
    EXPECT_TRUE(text.Emphases[1].IsBold && text.Emphases[1].Scale == 1.5f);
    EXPECT_FALSE(text.Emphases[2].Colour || text.Emphases[2].IsBold || text.Emphases[2].Scale != 1);
}

TEST(Unicode, BrokenSequencesAreReplaced) {
    EXPECT_EQ(EncodeUtf8(DecodeUtf8("aé€😀")), "aé€😀");
    EXPECT_EQ(DecodeUtf8("\x80z\xC0\xAFz\xE2\x82"), U"\uFFFDz\uFFFD\uFFFDz\uFFFD");
}

TEST(GlyphAtlas, ALetterIsInsideOnItsStrokeAndOutsideInItsHole) {
    const Typeface& face = Font::Get("sans").Face();
    const unsigned glyph = TextLayout::Of("O", {}).Letters[0].Glyph;
    const GlyphAtlas::Entry entry = GlyphAtlas::Get(face, glyph, 0);
    const auto valueAt = [&](Vec2 ems) {
        const glm::ivec2 texel =
            entry.Texels.Position + entry.Texels.Size * (ems - entry.Shape.Position) / entry.Shape.Size;
        return GlyphAtlas::Picture().Bytes()[texel.y * GlyphAtlas::Picture().Width() + texel.x];
    };
    const Rect ink = face.InkOf(glyph);
    EXPECT_EQ(valueAt(ink.Center()), 0);
    EXPECT_NEAR(valueAt({ink.Position.x, ink.Center().y}), 128, 9);
    EXPECT_GT(valueAt({ink.Position.x + 0.08f, ink.Center().y}), 200);
}

TEST(GlyphAtlas, AGlyphThatIsTooLargeStaysUndrawnAndAThinnedOneHasRoom) {
    const TextLayout::Letter letter = TextLayout::Of("O", {}).Letters[0];
    EXPECT_EQ(GlyphAtlas::Get(*letter.Face, letter.Glyph, 1000).Shape.Size, Vec2(0));
    EXPECT_GT(GlyphAtlas::Get(*letter.Face, letter.Glyph, -0.2f).Shape.Size.x, letter.Face->InkOf(letter.Glyph).Size.x);
}

TEST(GlyphQuads, AreClippedToTheBoxAndFadeAtItsEdges) {
    TextBlock text;
    static_cast<TextStyle&>(text) = Mono({0, 3});
    text.Content = "A\nA\nA\nA\nA";
    text.ClipsToBox = true;
    text.ClipSoftness = 0.25f;
    const std::vector<GlyphQuad> quads = GlyphQuadsOf(text);
    ASSERT_FALSE(quads.empty());
    for (const GlyphQuad& quad : quads) {
        for (const GlyphCorner& corner : quad) {
            EXPECT_LE(std::abs(corner.Position.y), 1.5f);
            EXPECT_EQ(corner.Colour.A, std::abs(corner.Position.y) == 1.5f ? 0 : 1);
        }
    }
}

TEST(GlyphQuads, OfAPageEndWithAWholeLineAndKeepTheAccentsOfTheFirst) {
    TextBlock text;
    text.Content = "\u00c5\n\u00c5";
    const float height = TextLayout::Of(text.Content, Mono()).Bounds.Size.y;
    static_cast<TextStyle&>(text) = Mono({9, 0.9999f * height});  // as exactly as a text is shrunk to fit
    text.WordWrap = true;
    text.Alignment = TextAlignment::TopLeft;
    const std::vector<GlyphQuad> whole = GlyphQuadsOf(text);
    text.Content += "\nA\nA\nA";
    text.ClipsToBox = true;
    const std::vector<GlyphQuad> shown = GlyphQuadsOf(text);
    ASSERT_EQ(shown.size(), whole.size());
    for (std::size_t i = 0; i < shown.size(); ++i)
        EXPECT_NEAR(shown[i][1].Position.y, whole[i][1].Position.y, 1e-4f) << "the top of a letter";
}

using TextTest = GameTest;

TEST_F(TextTest, FindsItsLettersAgainWhenAFullAtlasStartsOver) {
    Text& text = *Make(R"({ "text": { "Content": "I" } })").GetComponent<Text>();
    const auto inkInTheMiddle = [&] {
        DrawList list;
        text.Submit(list);
        const std::vector<Vertex>& corners = list.Items.at(0).Mesh->Vertices();
        const glm::ivec2 texel = (corners[0].Uv + corners[2].Uv) / 2.0f;
        return GlyphAtlas::Picture().Pixel(texel.x, texel.y).A;
    };
    const float ink = inkInTheMiddle();
    const int longestSide = std::exchange(Texture::LongestSide, 100), generation = GlyphAtlas::Generation();
    for (unsigned glyph = 200; glyph < 400 && GlyphAtlas::Generation() == generation; ++glyph)
        GlyphAtlas::Get(Font::Get("book").Face(), glyph, 0);
    Texture::LongestSide = longestSide;
    EXPECT_NE(GlyphAtlas::Generation(), generation);
    EXPECT_EQ(inkInTheMiddle(), ink);
}

TEST_F(TextTest, ShowsWhatWasLastAssignedAndBuildsNothingAnewWithoutAChange) {
    Text& text = *Make(R"({ "text": { "Content": "12", "Font": "digits" } })").GetComponent<Text>();
    const auto submit = [&] {
        DrawList list;
        text.Submit(list);
        return list.Items.at(0).Mesh;
    };
    EXPECT_EQ(submit()->TriangleCount(), 4);
    const TextLayout* layout = &text.Layout();
    text.Content = "12";
    EXPECT_EQ(&text.Layout(), layout);

    text.Content = "1 23";
    EXPECT_EQ(submit()->TriangleCount(), 6);
    text.MaxVisibleCharacters = 1;
    EXPECT_EQ(submit()->TriangleCount(), 2);
}
