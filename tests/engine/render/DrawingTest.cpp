/*
 * Draws small scenes off screen and checks single pixels of the result, covering blending,
 * sorting, shadows, lights, overlays, textures and the reuse of unchanged pictures. DrawingTest
 * sets up a view of 64 by 64 pixels and one camera; a test places objects, calls At to draw and
 * read a colour, and compares it through Shows. The draw statistics describe the picture drawn
 * last, so their order relative to At matters. PictureTest opens no graphics by itself, because
 * its tests choose the driver's settings first or run the whole program as another process.
 */
#include <fstream>

#include "engine/data/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Overlay.h"
#include "engine/render/Screen.h"
#include "engine/render/SortingGroup.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"
#include "support/GameTest.h"
#include "support/RunProgram.h"

namespace {

using namespace engine;

constexpr Color RED{1, 0, 0}, GREEN{0, 1, 0}, BLUE{0, 0, 1};

// Alpha is left out, and the colours may lie less than 0.02 apart, about five steps of 255.
MATCHER_P(Shows, wanted, "") {
    *result_listener << arg.R << ' ' << arg.G << ' ' << arg.B;
    return glm::distance(Vec3(arg.R, arg.G, arg.B), Vec3(wanted.R, wanted.G, wanted.B)) < 0.02f;
}

/// The camera looks along z at a square that reaches two metres from the origin to each side.
class DrawingTest : public GameTest {
protected:
    static constexpr int SIZE = 64;

    DrawingTest() {
        Screen::SetSize(SIZE, SIZE);
        Quality::Level = QualityLevel::Low;
        Graphics::OpenOffScreen();
    }

    /// The colour that is seen at a place.
    Color At(float x, float y) const {
        // Screen points count y from the bottom and picture rows from the top. With 16 pixels to a
        // metre at z = 0, At(0, 1) has y = 48 and reads row 16.
        const Vec3 pixel = camera.WorldToScreenPoint({x, y, 0});
        return Graphics::Screenshot().Pixel(pixel.x, SIZE - pixel.y);
    }

    static MeshRenderer& Square(Vec3 place, Color colour, Blending blend = Blending::Opaque) {
        MeshRenderer& renderer = *Make(R"({ "quad": [1, 1] })").GetComponent<MeshRenderer>();
        renderer.Owner().SetPosition(place);
        renderer.SetMaterial(Material::Unlit(colour, blend));
        return renderer;
    }

    Camera& camera = *Make(R"({ "position": [0, 0, -2], "components": [ { "type": "Camera", "FieldOfView": 90 } ] })")
                          .GetComponent<Camera>();
};

TEST_F(DrawingTest, ALargePictureArrivesOverSeveralFramesAndShowsNothingOfTheOneBefore) {
    MeshRenderer& square = Square({0, 0, 0}, WHITE);
    for (const auto& [upper, lower] : {std::pair(1.0f, 0.0f), std::pair(0.0f, 1.0f)}) {
        auto picture = std::make_shared<Texture>(1361, 1760, Texture::Format::Grey);
        const auto bytes = picture->EditBytes();
        std::ranges::fill(bytes.first(bytes.size() / 2), upper * 255);
        std::ranges::fill(bytes.last(bytes.size() / 2), lower * 255);
        picture->PrepareLevels();
        int frames = 0;
        // Prepare answers false while parts of the picture are still to come, so frames are drawn
        // in between. The limit of 10 ends the loop if it does not finish.
        for (; !Graphics::Prepare(*picture) && frames < 10; ++frames) Graphics::DrawFrame();
        EXPECT_THAT(frames, testing::AllOf(testing::Ge(3), testing::Le(5)));

        square.OwnMaterial().Texture = std::move(picture);
        EXPECT_THAT(At(0, 0.3f), Shows(Color{upper, upper, upper}));
        EXPECT_THAT(At(0, -0.3f), Shows(Color{lower, lower, lower}));
        square.OwnMaterial().Texture = nullptr;
        Graphics::DrawFrame();
    }
}

TEST_F(DrawingTest, MergedPartsStillMoveHideAndChange) {
    MeshRenderer& one = Square({-1, 1, 0}, RED);
    MeshRenderer& other = Instantiate(one, Vec3(1, 1, 0), NO_ROTATION);
    other.OwnMaterial().Colour = GREEN;
    EXPECT_THAT(At(-1, 1), Shows(RED));
    EXPECT_THAT(At(1, 1), Shows(GREEN));
    EXPECT_EQ(Graphics::Statistics().DrawCalls, 1);

    one.SetEnabled(false);
    other.Owner().SetPosition({1, -1, 0});
    other.Owner().SetLocalScale({-1, 1, 1});
    EXPECT_THAT(At(-1, 1), Shows(BLACK));
    EXPECT_THAT(At(1, -1), Shows(GREEN));

    // The mesh is mirrored in x about the square's place at (1, -1), so the new quad from 1.5 to
    // 2.5 lands between 1 - 2.5 = -1.5 and 1 - 1.5 = -0.5, around the point looked at.
    other.OwnMesh().AddQuad({{1.5f, -0.5f, 0}}, {{1.5f, 0.5f, 0}}, {{2.5f, 0.5f, 0}}, {{2.5f, -0.5f, 0}});
    EXPECT_THAT(At(-1, -1), Shows(GREEN));
    other.OwnMesh().Paint(BLACK);
    EXPECT_THAT(At(-1, -1), Shows(BLACK));
}

TEST_F(DrawingTest, ASmoothPictureIsKeptUntilAnythingInItChanges) {
    Quality::Level = QualityLevel::Medium;
    MeshRenderer& square = Square({0, 0, 0}, WHITE);
    const TexturePtr texture = square.OwnMaterial().Texture = std::make_shared<Texture>(1, 1);
    MeshRenderer& lamp = Square({1.4f, 1.4f, 0}, WHITE);
    lamp.OwnMaterial().Halo = 1;
    // The first look must already show the change; the second finds nothing new and must reuse the
    // picture, which zero draw calls prove.
    const auto expectAfterChange = [&](Color wanted) {
        EXPECT_THAT(At(0, 0), Shows(wanted));
        EXPECT_THAT(At(0, 0), Shows(wanted));
        EXPECT_EQ(Graphics::Statistics().DrawCalls, 0);
    };
    expectAfterChange(BLACK);
    texture->SetPixel(0, 0, WHITE);
    expectAfterChange(WHITE);
    square.Tint = {1, 1, 0};
    expectAfterChange({1, 1, 0});
    square.OwnMesh().Paint(RED);
    expectAfterChange(RED);

    Color fade = BLUE;
    // The fill reads fade through a reference, so a later assignment changes the picture without a
    // call to the camera or the overlay.
    camera.OnRendered.Add([&](Overlay& overlay) { overlay.Fill(fade); });
    EXPECT_THAT(At(0, 0), Shows(BLUE));
    fade = CLEAR;
    expectAfterChange(RED);
    square.SetEnabled(false);
    expectAfterChange(BLACK);
    camera.Background = GREEN;
    expectAfterChange(GREEN);
}

TEST_F(DrawingTest, ThePoolGrowsAndStartsOverWithoutLosingAnything) {
    Square({-1, 0, 0}, RED);
    MeshRenderer& changing = Square({1, 0, 0}, GREEN);
    Mesh heavy;
    // Quads with all four corners at one point cover no pixel but still take room, so the mesh is
    // heavy and its one visible square comes last.
    for (int i = 0; i < 30'000; ++i) heavy.AddQuad({}, {}, {}, {});
    heavy.AddQuad({{-0.5f, -0.5f, 0}}, {{-0.5f, 0.5f, 0}}, {{0.5f, 0.5f, 0}}, {{0.5f, -0.5f, 0}});
    for (int round = 0; round < 8; ++round) {
        changing.Mesh = std::make_shared<Mesh>(heavy);
        EXPECT_THAT(At(-1, 0), Shows(RED));
        EXPECT_THAT(At(1, 0), Shows(GREEN));
    }
}

TEST_F(DrawingTest, WhatBlendsGoesByOrderThenFromFarToNear) {
    Square({0, 0, 0}, RED.WithAlpha(0.5f), Blending::Transparent);
    MeshRenderer& far = Square({0, 0, 0.1f}, BLUE, Blending::Transparent);
    EXPECT_THAT(At(0, 0), Shows(Color{0.5f, 0, 0.5f}));
    far.RenderOrder = 1;
    EXPECT_THAT(At(0, 0), Shows(BLUE));
    far.OwnMaterial().Blend = Blending::Additive;
    EXPECT_THAT(At(0, 0), Shows(Color{0.5f, 0, 1}));
    Square({0, 0, -0.1f}, GREEN);
    EXPECT_THAT(At(0, 0), Shows(GREEN));
    far.OwnMaterial().IsAlwaysOnTop = true;
    // Blue ignores the green square's depth and adds to it, while red stays hidden behind.
    EXPECT_THAT(At(0, 0), Shows(Color{0, 1, 1}));
}

TEST_F(DrawingTest, PrintOnATiltedFadingPageComesAfterItsPaperAndBehindANearerPage) {
    const auto makePage = [](float z) -> SortingGroup& {
        GameObject& page = Make(R"({ "rotation": [0, 40, 0], "components": [ { "type": "SortingGroup" } ],
            "quad": [3, 3], "material": { "colour": "#ffffff", "unlit": true }, "children": [
            { "position": [-0.6, 0, 0], "rotation": [-90, 0, 0], "text": { "Content": "█", "Size": 0.6 },
              "material": { "colour": "#ff0000", "unlit": true } },
            { "position": [-0.6, 0, 0], "quad": [1, 1],
              "material": { "colour": "#00ff00", "unlit": true, "blend": "Transparent" } } ] })");
        page.SetPosition({0, 0, z});
        return *page.GetComponent<SortingGroup>();
    };
    SortingGroup& near = makePage(0);
    // The print sits 0.6 to the left on a page turned by 40 degrees, at x = -0.6 * cos 40 = -0.46
    // and z = 0.6 * sin 40 = 0.386. Seen from 2 metres before the origin that falls on -0.46 * 2 /
    // 2.386 = -0.385 in the plane At measures in.
    constexpr float PRINT = -0.385f;
    EXPECT_THAT(At(PRINT, 0), Shows(RED));
    near.Opacity = 0.5f;
    // Each part fades by itself: white at half over black gives 0.5, green over that (0.25, 0.75,
    // 0.25), and red over that the wanted colour.
    EXPECT_THAT(At(PRINT, 0), Shows(Color{0.625f, 0.375f, 0.125f}));

    near.Opacity = 0.999f;
    // Without its text the near page shows green at this spot while the far one shows red, so the
    // colour tells which page was drawn last.
    near.Owner().Children()[0]->SetActive(false);
    SortingGroup& far = makePage(0.02f);
    far.Opacity = 0.999f;
    EXPECT_THAT(At(PRINT, 0), Shows(GREEN));
    far.Order = 1;
    EXPECT_THAT(At(PRINT, 0), Shows(RED));
    far.Owner().SetParent(&near.Owner());
    near.Opacity = 0;
    EXPECT_THAT(At(PRINT, 0), Shows(BLACK));
}

TEST_F(DrawingTest, AGreyPictureFromAFileShowsAtEverySize) {
    Texture wide(4, 1);
    for (const int x : {2, 3}) wide.SetPixel(x, 0, WHITE);
    wide.SavePng(Folder / "wide.png");
    EXPECT_FALSE(Texture::Load(Folder / "missing.png"));
    const TexturePtr grey = Square({0, 0, 0}, WHITE).OwnMaterial().Texture = Texture::Load(Folder / "wide.png")->Grey();
    EXPECT_EQ(grey->Bytes().size(), 4u);
    EXPECT_THAT(At(-0.3f, 0), Shows(BLACK));
    EXPECT_THAT(At(0.3f, 0), Shows(WHITE));

    // Too large for the device, it is drawn from the first level that fits, and never from an outdated one.
    const int longestSide = std::exchange(Texture::LongestSide, 1);
    grey->PrepareLevels();
    // Changed after the levels were made, the picture is 0, 0, 0, 1 and averages 0.25. The
    // outdated level would give 0.5.
    grey->SetPixel(2, 0, BLACK);
    EXPECT_THAT(At(0.3f, 0), Shows(Color{0.25f, 0.25f, 0.25f}));
    Texture::LongestSide = longestSide;
}

TEST_F(DrawingTest, APatternRepeatsWithoutTextureCoordinates) {
    const auto stripes = std::make_shared<Texture>(4, 1, Texture::Format::Grey);
    for (const int x : {2, 3}) stripes->SetPixel(x, 0, WHITE);
    // The scaled sheet is 4 metres wide and the stripes repeat once a metre, so the pattern is
    // measured after scaling and not in the mesh's own 0.4.
    GameObject& sheet = Make(R"({ "quad": [0.4, 0.4], "scale": [10, 10, 10], "material": { "unlit": true } })");
    sheet.GetComponent<Renderer>()->OwnMaterial().Pattern = stripes;
    for (const float x : {-1.0f, 1.0f}) {
        EXPECT_THAT(At(x + 0.25f, 0), Shows(BLACK));
        EXPECT_THAT(At(x + 0.75f, 0), Shows(WHITE));
    }
}

TEST_F(DrawingTest, BeyondItsEdgesATextureGoesOnAsEachMaterialSays) {
    const auto halves = std::make_shared<Texture>(4, 1);
    for (const int x : {0, 1}) halves->SetPixel(x, 0, WHITE);
    for (const int x : {2, 3}) halves->SetPixel(x, 0, BLACK);
    const struct {
        Wrapping Across;
        float Y;
        Color Third, Fourth;  ///< the quarters beyond the edge
    } CASES[] = {
        {Wrapping::Repeat, 1, WHITE, BLACK}, {Wrapping::Clamp, 0, BLACK, BLACK}, {Wrapping::Mirror, -1, BLACK, WHITE}};
    for (const auto& one : CASES) {
        MeshRenderer& square = Square({0, one.Y, 0}, WHITE);
        square.OwnMaterial().Texture = halves;
        square.OwnMaterial().Wrappings[0] = one.Across;
        // Doubling makes the coordinates run from 0 to 2, so the right half of a square lies
        // beyond the edge. At x = 0.125 the coordinate is 1.25, which Repeat takes to 0.25
        // (white), Clamp to the last pixel (black) and Mirror to 0.75 (black).
        for (Vertex& vertex : square.OwnMesh().EditVertices()) vertex.Uv.x *= 2;
    }
    for (const auto& one : CASES) {
        EXPECT_THAT(At(0.125f, one.Y), Shows(one.Third));
        EXPECT_THAT(At(0.375f, one.Y), Shows(one.Fourth));
    }
}

TEST_F(DrawingTest, AnOccluderHidesOnlyWhatIsWhollyBehindIt) {
    Make(R"({ "rotation": [90, 0, 0], "components": [ { "type": "Occluder", "Size": [1, 1] } ] })");
    // From 2 metres the half metre of the occluder covers 0.5 * 3 / 2 = 0.75 at z = 1, more than
    // the square's 0.5. Moved by 0.4 the square reaches 0.9 and is drawn whole, even where the
    // occluder stands before it.
    GameObject& square = Square({0, 0, 1}, RED).Owner();
    EXPECT_THAT(At(0, 0), Shows(BLACK));
    for (const Vec3 place : {Vec3(0.4f, 0, 1), Vec3(0, 0, -0.1f)}) {
        square.SetPosition(place);
        EXPECT_THAT(At(0, 0), Shows(RED));
    }
}

TEST_F(DrawingTest, TheShadowFollowsItsCasterAtEveryLevelAndInEitherMap) {
    Make(R"({ "quad": [4, 4], "material": "chalk" })");
    Make(
        R"({ "position": [0, 0, -6], "components": [ { "type": "Light", "Kind": "Key", "Strength": 40, "Cone": 120 } ] })");
    GameObject& focus = Make(R"({ "components": [ { "type": "ShadowFocus", "Radius": 3.2 } ] })");
    GameObject& caster = Make(R"({ "sphere": 0.2 })");
    for (const QualityLevel level : {QualityLevel::Low, QualityLevel::High}) {
        Quality::Level = level;
        for (const float side : {-1.0f, 1.0f}) {
            focus.SetActive(side > 0);
            // The caster is halfway between the light at z = -6 and the wall, so its offset
            // doubles on the wall and side / 2 puts the shadow at side. The ball itself is behind
            // the camera.
            caster.SetPosition({side / 2, 0, -3});
            EXPECT_THAT(At(side, 0), Shows(BLACK));
            EXPECT_GT(At(-side, 0).R, 0.5f);
        }
    }
}

TEST_F(DrawingTest, WhatIsOutOfSightStillCastsItsShadowOnWhatIsSeenCloseUp) {
    Make(R"({ "quad": [2, 2], "material": "chalk", "components": [ { "type": "ShadowFocus", "Radius": 2 } ] })");
    Make(R"({ "position": [-4, 0, -4], "components": [
        { "type": "Light", "Kind": "Key", "Strength": 60, "Cone": 120, "Target": [0, 0, 0] } ] })");
    // The ray from the light through this ball goes on to meet the wall at 4 / 2.4 times the
    // ball's distance, at (0.5, 0.75), where the camera looks. From 0.3 metres the camera sees 0.3
    // to each side, and the ball is behind it.
    Make(R"({ "position": [-1.3, 0.45, -1.6], "sphere": 0.06 })");
    camera.Owner().SetPosition({0.5f, 0.75f, -0.3f});
    EXPECT_THAT(At(0.5f, 0.75f), Shows(BLACK));
    for (const float x : {0.25f, 0.75f})
        for (const float y : {0.5f, 0.95f}) EXPECT_GT(At(x, y).R, 0.5f);
}

TEST_F(DrawingTest, ALampLightsWhatIsInItsRange) {
    Make(R"({ "quad": [4, 4], "material": "chalk" })");
    Make(R"({ "position": [1, 0, -0.1], "components": [ { "type": "Light", "Colour": [1, 0, 0], "Range": 1 } ] })");
    for (const QualityLevel level : {QualityLevel::Low, QualityLevel::High}) {
        Quality::Level = level;
        EXPECT_GT(At(1, 0).R, 0.5f);
        EXPECT_THAT(At(-0.5f, 0), Shows(BLACK));
    }
}

TEST_F(DrawingTest, ALineFacesTheCamera) {
    Make(
        R"({ "components": [ { "type": "LineRenderer", "Points": [[-1, 1, 0], [1, 1, 0]], "StartWidth": 0.3, "EndWidth": 0.3,
                                "Materials": [ { "colour": "#ff0000", "unlit": true } ] } ] })");
    EXPECT_THAT(At(0, 1), Shows(RED));
    EXPECT_THAT(At(0, 0.5f), Shows(BLACK));
}

TEST_F(DrawingTest, CamerasDrawTheirLayersByDepthAndOverlaysComeLast) {
    Square({0, 0, 0}, RED);
    // At 3 metres from the camera this square covers 0.5 * 2 / 3 = 0.33 at z = 0, which leaves red
    // to be seen at 0.45.
    Square({0, 0, 1}, GREEN).Owner().Layer = 5;
    camera.LayerMask = 1;
    Camera& second = Instantiate(camera);
    second.LayerMask = 1 << 5;
    second.ClearsColour = false;
    second.Depth = 1;
    EXPECT_THAT(At(0, 0), Shows(GREEN));
    EXPECT_THAT(At(0.45f, 0), Shows(RED));

    second.Target = std::make_shared<Texture>(8, 8);
    RunFrames();
    EXPECT_THAT(second.Target->Pixel(4, 4), Shows(GREEN));
    EXPECT_THAT(At(0, 0), Shows(RED));

    camera.OnRendered.Add([](Overlay& overlay) { overlay.Fill(BLUE.WithAlpha(0.5f)); });
    Overlay::OnDraw.Add([](Overlay& overlay) {
        // The clip is in pixels from the lower left. At(-1.5, -1.5) falls on (8, 8) inside it, the
        // centre at (32, 32) outside.
        overlay.Clip = Rect{{0, 0}, {16, 16}};
        overlay.Fill(GREEN);
    });
    EXPECT_THAT(At(0, 0), Shows(Color{0.5f, 0, 0.5f}));
    EXPECT_THAT(At(-1.5f, -1.5f), Shows(GREEN));
}

TEST_F(DrawingTest, ADistanceFieldKeepsItsShapesWhenItGrows) {
    const auto field = std::make_shared<Texture>(2, 1, Texture::Format::DistanceField);
    field->EditBytes()[0] = 255;
    MeshRenderer& square = Square({0, 0, 0}, RED);
    square.OwnMaterial().Texture = field;
    // Coordinates into a distance field count pixels here, not shares of the width: x = -0.25
    // reads 0.5, the middle of pixel 0, and x = 0.25 reads 1.5. That is why growing the field
    // leaves them valid.
    for (Vertex& vertex : square.OwnMesh().EditVertices()) vertex.Uv = {vertex.Uv.x * 2, 0.5f};
    for (const int size : {2, 16}) {
        field->Resize(size, size);
        EXPECT_THAT(At(-0.25f, 0), Shows(RED));
        EXPECT_THAT(At(0.25f, 0), Shows(BLACK));
    }

    const std::uint64_t sent = field->Revision().Number();
    field->EditRows({2, 1})[0] = 255;
    field->EditRows({0, 1})[1] = 255;
    EXPECT_EQ(field->RowsChangedSince(sent).value().Count, 3);
    EXPECT_THAT(At(0.25f, 0), Shows(RED));
    field->Resize(32, 32);
    // After a change of size no range of rows describes the difference, so there is no answer.
    EXPECT_FALSE(field->RowsChangedSince(sent));
}

TEST_F(DrawingTest, AnOutlineSurroundsItsMeshAndAScanlineShowsOnlyInItsBand) {
    Make(R"({ "sphere": 0.5, "material": { "colour": "#ff0000", "unlit": true } })");
    Make(R"({ "sphere": 0.5, "material": { "colour": "#00ff00", "unlit": true, "outline": 0.3 } })");
    EXPECT_THAT(At(0, 0), Shows(RED));
    EXPECT_THAT(At(0.7f, 0), Shows(GREEN));

    Square({1.4f, 1.4f, 0}, BLUE).OwnMaterial().IsScanline = true;
    EXPECT_THAT(At(1.4f, 1.4f), Shows(BLACK));
    Material::ScanlineOffset = 0.2f;
    EXPECT_GT(At(1.4f, 1.4f).B, 0.5f);
}

class PictureTest : public GameTest {};

TEST_F(PictureTest, AGraphicsCardDrawsWhatItKeepsAnewOnceASecond) {
    // The driver gives itself out for a card's.
    std::ofstream(Folder / ".drirc") << R"(<driconf><device><application name="all">
        <option name="force_gl_renderer" value="Card"/></application></device></driconf>)";
    // Mesa reads .drirc from the home directory, so HOME must be changed before the graphics open.
    setenv("HOME", Folder.c_str(), /*replace=*/true);
    Screen::SetSize(64, 64);
    Quality::Level = QualityLevel::Medium;
    Graphics::OpenOffScreen();

    Make(R"({ "position": [0, 0, -2], "components": [ { "type": "Camera" } ] })");
    Make(R"({ "quad": [4, 4], "material": "chalk" })");
    Make(R"({ "position": [0, 0, -6], "components": [ { "type": "Light", "Kind": "Key", "Cone": 120 } ] })");
    GameObject& caster = Make(R"({ "sphere": 0.2 })");
    // Runs at least one frame and counts up to the first that draws; 100 is the limit if none
    // does.
    const auto framesUntilDrawn = [] {
        int frames = 0;
        do RunFrames();
        while (++frames < 100 && Graphics::Statistics().DrawCalls == 0);
        return frames;
    };
    RunFrames();
    caster.SetPosition({0, 0, -1});
    EXPECT_EQ(framesUntilDrawn(), 1);
    const int callsWithShadows = Graphics::Statistics().DrawCalls;
    // This run ends on a redraw, so the next count starts from one and measures the full gap of 60
    // frames.
    framesUntilDrawn();
    EXPECT_NEAR(framesUntilDrawn(), 60, 1);
    EXPECT_EQ(Graphics::Statistics().DrawCalls, callsWithShadows);
}

TEST_F(PictureTest, TheProgramDrawsASceneWithoutADisplay) {
    const std::filesystem::path file = Folder / "picture.png";
    const std::string command = "vantorel --size 160x90 --quality 0 --picture " + file.string();
    ASSERT_EQ(RunProgram(command + " --scene showcase").ExitCode, 0);

    const Color paint = Texture::Decode(ReadFile(file).value())->Pixel(80, 60);
    EXPECT_GT(paint.G, paint.R + 0.05f) << "the case is petrol";
    EXPECT_NE(RunProgram(command + " --scene nowhere").ExitCode, 0);
}

TEST_F(PictureTest, OpenGLESDrawsTheSamePicture) {
    const auto draw = [&](const std::string& quality) {
        const std::filesystem::path file = Folder / "picture.png";
        const std::string options = "--scene showcase --size 160x90 --quality " + quality;
        EXPECT_EQ(RunProgram("vantorel --picture " + file.string() + " " + options).ExitCode, 0);
        // Decoded into memory at once, as the next run writes to the same file.
        return Texture::Decode(ReadFile(file).value());
    };
    // Both pictures to compare with are drawn before the override, which later child processes
    // inherit.
    const TexturePtr low = draw("0"), high = draw("2");
    setenv("MESA_GL_VERSION_OVERRIDE", "2.1", /*replace=*/true);  // too old, which leaves only ES
    for (const auto& [wanted, drawn] : {std::pair(low, draw("0")), std::pair(high, draw("2"))})
        for (int x = 0; x < 160; x += 4) EXPECT_THAT(drawn->Pixel(x, 60), Shows(wanted->Pixel(x, 60)));
}

}  // namespace
