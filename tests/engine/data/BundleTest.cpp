#include "engine/data/Bundle.h"

#include <ogg/ogg.h>

#include <nlohmann/json.hpp>

#include "engine/audio/AudioClip.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/formats/VorbisDecoder.h"
#include "engine/formats/Zip.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"
#include "engine/render/assets/Texture.h"
#include "engine/scene/Preload.h"
#include "engine/scene/Scenes.h"
#include "support/GameTest.h"
#include "support/Zipped.h"

namespace {

using namespace engine;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

class Pointing : public Component {
public:
    Ptr<GameObject> Needed;
    std::vector<Ptr<GameObject>> Several;
    OptionalPtr<GameObject> Spare;
    OptionalPtrs<GameObject> Spares;

    BOOST_DESCRIBE_CLASS(Pointing, (Component), (Needed, Several, Spare, Spares), (), ())
};
ENGINE_REGISTER(Pointing);

class BundleTest : public GameTest {
protected:
    static std::vector<std::string> MistakesIn(Bundle::Files files) {
        Bundle bundle(std::move(files), Bundle::Game());
        return ContentCheck::Run(bundle).Errors();
    }

    static std::string Glb(const Json& document, const std::string& buffer) {
        const auto chunk = [](const std::string& kind, const std::string& bytes) {
            const auto length = std::bit_cast<std::array<char, 4>>(static_cast<std::uint32_t>(bytes.size()));
            return std::string(length.data(), 4) + kind + bytes;
        };
        return std::string("glTF\2\0\0\0\0\0\0\0", 12) + chunk("JSON", document.dump()) + chunk("BIN ", buffer);
    }

    /// A model of one textured triangle, after values have been put at these places of its document.
    static std::string Triangle(const std::map<std::string, Json>& changes = {}) {
        const auto corners = std::bit_cast<std::array<char, 36>>(std::array<float, 9>{0, 0, 0, 2, 0, 0, 0, 1, 0});
        const std::string picture = Texture(2, 3).EncodePng();
        Json document = ParseJson(R"({
            "scenes": [{"nodes": [0]}], "nodes": [{"name": "Sail", "mesh": 0}],
            "meshes": [{"primitives": [{"attributes": {"POSITION": 0, "TEXCOORD_0": 0}, "material": 0}]}],
            "materials": [{"name": "red", "pbrMetallicRoughness":
                {"baseColorFactor": [0, 0.2159, 1, 1], "baseColorTexture": {"index": 0}}}],
            "textures": [{"source": 0}], "images": [{"bufferView": 1}], "buffers": [{}],
            "accessors": [{"bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3"}],
            "bufferViews": [{"byteLength": 36}, {"byteOffset": 36}]})");
        document["bufferViews"][1]["byteLength"] = picture.size();
        for (const auto& [place, value] : changes) document[Json::json_pointer(place)] = value;
        return Glb(document, std::string(corners.data(), corners.size()) + picture);
    }

    static std::string Repeated(const std::string& text, int count) {
        std::string all;
        while (count-- > 0) all += text;
        return all;
    }

    /// The head of a WAV file, before so many bytes of silence.
    static std::string Wave(std::array<std::uint16_t, 8> format, std::size_t size) {
        const auto words = std::bit_cast<std::array<char, 16>>(format);
        return "RIFF\xff\xff\xff\xffWAVEfmt " + std::string("\x10\0\0\0", 4) + std::string(words.data(), 16) +
               "data\xff\xff\xff\xff" + std::string(size, '\0');
    }

    /// A song's first codebook gets more entries, and its page the checksum that goes with them.
    static std::string WithVastCodebook(std::string song) {
        const std::size_t book = song.find("BCV"), page = song.rfind("OggS", book);
        song[book + 7] = '\x40';
        const std::string_view parts =
            std::string_view(song).substr(page + 27, static_cast<unsigned char>(song[page + 26]));
        auto* head = reinterpret_cast<unsigned char*>(&song[page]);
        const long headSize = 27 + std::ssize(parts);
        ogg_page sealed{head, headSize, head + headSize, 0};
        for (const unsigned char part : parts) sealed.body_len += part;
        ogg_page_checksum_set(&sealed);
        return song;
    }

    static std::string WithBytes(std::string file, std::size_t at, std::string_view bytes) {
        return file.replace(at, bytes.size(), bytes);
    }
};

TEST_F(BundleTest, NamesResolveInTheBundleThenInTheGameAndNeverSideways) {
    const auto lamp = [](const char* colour) {
        return Bundle::Files{
            {"templates/Lamp.json", R"({ "box": 1, "material": "red", "children": [ { "use": "bomb/Cover" } ] })"},
            {"materials/red.json", fmt::format(R"({{ "like": "steel", "colour": "{}" }})", colour)}};
    };
    Bundle green(lamp("#00ff00"), Bundle::Game()), blue(lamp("#0000ff"), Bundle::Game());
    const auto colourIn = [](Bundle& bundle) {
        const Bundle::Scope scope(bundle);
        return Templates::Get("Lamp").GetComponent<MeshRenderer>()->SharedMaterial()->Colour;
    };
    EXPECT_EQ(colourIn(green), (Color{0, 1, 0}));
    EXPECT_EQ(colourIn(blue), (Color{0, 0, 1}));
    EXPECT_FALSE(Templates::Exists("Lamp"));
    EXPECT_GT(Material::Get("red")->Colour.R, 0.5f);
}

TEST_F(BundleTest, AStrangersModelBringsItsOwnColoursAndPictures) {
    const Json lights = Json::array({"KHR_lights_punctual"});
    Bundle bundle({{"models/own.glb", Triangle({{"/extensionsRequired", lights}})},
                   {"models/named.glb", Triangle({{"/scenes/0/extras/palette", 1}})}},
                  Bundle::Game());
    const Bundle::Scope scope(bundle);
    const MeshRenderer& own = *Make(R"({ "mesh": "own.glb#Sail" })").GetComponent<MeshRenderer>();
    EXPECT_NEAR(own.SharedMaterial()->Colour.G, 0.502f, 0.002f);
    EXPECT_EQ(own.SharedMaterial()->Texture->Height(), 3);
    EXPECT_EQ(own.SharedMaterial()->Wrappings, (Wrappings{Wrapping::Repeat, Wrapping::Clamp})) << "it ends at its top";
    EXPECT_EQ(own.Mesh->Vertices().front().Normal, -FORWARD);
    EXPECT_EQ(Make(R"({ "mesh": "named.glb#Sail" })").GetComponent<MeshRenderer>()->SharedMaterial(),
              Material::Get("red"));
}

TEST_F(BundleTest, AClassThatAStrangersTemplateCannotHaveIsSkippedAndNamed) {
    Bundle bundle({{"templates/A.json", R"({ "components": [ { "type": "Absent" }, { "type": "Light" } ] })"}},
                  Bundle::Game());
    EXPECT_THAT(ContentCheck::Run(bundle).Errors(),
                ElementsAre(R"(templates/A.json: A: components: there is no class "Absent")"));
    const Bundle::Scope scope(bundle);
    EXPECT_EQ(Templates::Get("A").Components().size(), 1);
}

TEST_F(BundleTest, ATextureGoesWithItsLastHolder) {
    TexturePtr held = Texture::Get("models/grain.png");
    const std::weak_ptr<Texture> watched = held;
    EXPECT_EQ(Texture::Get("models/grain.png"), held);
    held = nullptr;
    EXPECT_TRUE(watched.expired());
}

TEST_F(BundleTest, AReferenceLeftOutIsNamedUnlessItMayBeOrIsLeftToOthers) {
    const Bundle::Files files{
        {"templates/Base.json", R"({ "components": [ { "type": "Pointing", "Several": ["."], "Spares": [null] } ] })"},
        {"templates/Whole.json", R"({ "use": "Base", "components": [ { "type": "Pointing", "Needed": "." } ] })"},
        {"templates/Hole.json",
         R"({ "use": "Whole", "components": [ { "type": "Pointing", "Several": [".", null] } ] })"},
        {"templates/None.json", R"({ "children": [ { "name": "Arm", "components": [ { "type": "Pointing" } ] } ] })"},
        {"templates/Spawner.json",
         R"({ "use": "Whole", "components": [ { "type": "Pointing", "Spare": "@Base" } ] })"}};
    EXPECT_THAT(MistakesIn(files),
                ElementsAre("templates/Hole.json: Hole: Pointing: Several: [1]: it must name a GameObject",
                            "templates/None.json: None/Arm: Pointing: Needed: it must name a GameObject\n"
                            "templates/None.json: None/Arm: Pointing: Several: it must name at least one GameObject",
                            HasSubstr("Spare: templates/Base.json: Base: Pointing: Needed: it must name")));
}

TEST_F(BundleTest, AMistakeIsToldOnceHoweverManyUseItsFile) {
    EXPECT_THAT(
        MistakesIn({{"templates/A.json", R"({ "scale": "large" })"}, {"templates/B.json", R"({ "use": "A" })"}}),
        ElementsAre(StartsWith("templates/A.json: ")));
}

TEST_F(BundleTest, AnOptionalReferenceIsNamedWhereItsUserNeedsIt) {
    const std::string room = R"({ "use": "rooms/Facility",
                                  "components": [ { "type": "FacilityRoom", "BombSpawnPosition": null } ] })";
    const std::string light = R"({ "components": [ { "type": "CeilingLight" } ] })";
    const std::string page = R"({ "use": "binder/results/Tournament",
                                  "components": [ { "type": "ResultTournamentPage", "CauseOfExplosion": null } ] })";
    EXPECT_THAT(
        MistakesIn({{"templates/Bare.json", room}, {"templates/Light.json", light}, {"templates/Page.json", page}}),
        ElementsAre("templates/Bare.json: Bare: GameplayRoom: BombSpawnPosition: it may not be left empty here",
                    HasSubstr("CeilingLight: LightmappingControl"), HasSubstr("BombBinder"),
                    HasSubstr("ResultTournamentPage: CauseOfExplosion")));
}

TEST_F(BundleTest, WhatWouldFailOnlyInPlayIsNamed) {
    const struct {
        std::string Template, Class, Field, Empty = "null";
    } CASES[] = {
        {"binder/contents/MissionLine", "MissionTableOfContentsMissionEntry", "Selectable"},
        {"binder/contents/MissionLine", "Selectable", "Highlight"},
        {"binder/parts/Button", "Selectable", "Highlight"},
        {"bomb/Case", "Selectable", "Highlight"},
        {"bomb/Case", "FloatingHoldable", "Faces", "[]"},
        {"dossier/Entry", "MenuEntry", "EntryText"},
        {"input/InputManager", "QvInputManager", "InGameManualControlsTemplate"},
        {"modules/maze/Layout", "InvisibleWallsLayout", "ButtonAssignments", "[]"},
        {"modules/maze/Layout", "InvisibleWallsLayout", "SelectableAssignments", "[]"},
        {"rooms/Facility", "FacilityRoom", "CameraAnimator"},
        {"rooms/PostGame", "PostGameRoom", "CameraAnimator"},
        {"rooms/Setup", "SetupRoom", "CameraAnimator"},
        {"rooms/Setup", "SetupRoom", "TournamentWhiteboardSpawn"},
        {"rooms/Setup", "SetupRoom", "TournamentWhiteboardTemplate"},
    };
    for (const auto& [name, type, field, empty] : CASES) {
        const std::string text = fmt::format(R"({{ "use": "{}", "components": [ {{ "type": "{}", "{}": {} }} ] }})",
                                             name, type, field, empty);
        EXPECT_THAT(MistakesIn({{"templates/A.json", text}}),
                    testing::Contains(AllOf(StartsWith("templates/A.json"), HasSubstr(field + ": it m"))));
    }
}

TEST_F(BundleTest, AHostileFileIsRefusedByName) {
    Json chain;
    for (unsigned node = 1; node <= 50'000; ++node) chain.push_back({{"children", Json::array({node})}});
    const std::string song = Resources::Read("sounds/music/GameRoomG-6.ogg");
    const struct {
        std::string File, Bytes, Words;
    } CASES[] = {
        {"sounds/bit.ogg", WithBytes(song, 163, "\x40"), "not a readable Ogg"},
        {"sounds/chain.ogg", song + song, "more than one stream"},
        {"sounds/hidden-chain.ogg", song + WithBytes(song, 5, "\6"), "more than one stream"},
        {"sounds/codebook.ogg", WithVastCodebook(song), "codebooks"},
        {"sounds/empty.wav", "", ""},
        {"sounds/packed.wav", Wave({0x11, 1, 44100, 0, 22050, 0, 1024, 4}, 27 << 20), "100 MB"},
        // It claims 255 samples for each byte.
        {"sounds/lie.wav", Wave({1, 255, 44100, 0, 44100, 0, 1, 24}, 110'000), "100 MB"},
        {"models/image.glb", Triangle({{"/bufferViews/1/byteOffset", 2'000'000'000u}}), "does not fit"},
        {"models/uri.glb", Triangle({{"/buffers/0/uri", "/etc/passwd"}}), "uri"},
        {"models/small.glb", Triangle({{"/extensionsRequired", Json::array({"KHR_draco_mesh_compression"})}}),
         "without"},
        {"models/count.glb", Triangle({{"/accessors/0/count", 4u}}), "does not fit"},
        {"models/index.glb", Triangle({{"/meshes/0/primitives/0/indices", 0u}}), "vertex that does not exist"},
        {"models/chain.glb", Triangle({{"/nodes", chain}}), "nested"},
        {"models/loop.glb", Triangle({{"/nodes/0/children/0", 0u}}), "two parents"},
        {"models/far.glb", Triangle({{"/nodes/0/scale", {1, 1e300, 1}}}), "out of range"},
        {"models/huge.png", Texture(16000, 1).EncodePng(), "at most"},
        {"models/cut.png", Texture(9, 9).EncodePng().substr(0, 45), "damaged"},
        {"templates/Deep.json", Repeated(R"({"children":[)", 20'000) + Repeated("]}", 20'000), "nested"},
        {"templates/Wide.json", "{" + Repeated(R"("name":"a",)", 9000) + R"("name":"a"})", "members"},
        {"templates/Far.json", R"({ "position": [0, 1e300, 0] })", "position"},
        {"templates/Vast.json", R"({ "quad": [1e30, 1e30], "scale": 1e39 })", "scale"},
        {"fonts/fonts.json", R"({ "Fonts": { "own": { "File": "DejaVuSans.ttf", "Thickening": -0.2 } } })",
         "own: Thickening"},
    };
    for (const auto& [file, bytes, words] : CASES)
        EXPECT_THAT(MistakesIn({{file, bytes}}), ElementsAre(AllOf(StartsWith(file), HasSubstr(words))));
}

TEST_F(BundleTest, ASoundWhoseCodebookIsBadStaysSilentWhenItLoops) {
    const auto file = Resources::Find("Manual").value() / "../../tests/engine/data/fixtures/bad-codebook.ogg";
    VorbisDecoder decoder(std::make_shared<std::string>(ReadFile(file).value()));
    std::array<std::int16_t, 64> room;
    EXPECT_THAT(decoder.Decode(room), testing::IsEmpty());
    decoder.Rewind();
    EXPECT_THAT(decoder.Decode(room), testing::IsEmpty());
}

TEST_F(BundleTest, TemplatesThatUnfoldWithoutEndAreRefused) {
    const struct {
        int Files;
        std::string Each, Words;  // NEXT stands for the following file
    } CASES[] = {
        {9, R"({ "children": [ { "for": { "i": 10 }, "each": { "use": "NEXT" } } ] })", "unfolds"},
        {2000, R"({ "use": "NEXT" })", "in a chain"},
        {4, Repeated(R"({"children":[)", 50) + R"({ "use": "NEXT" })" + Repeated("]}", 50), "nested"},
        {2,
         R"({ "children": [ { "for": { "i": 40 }, "each": { "use": "NEXT" } } ],
              "components": [ { "type": "ModelNotes", "Texts": { "long": ")" +
             std::string(1'000'000, 'a') + R"(" } } ] })",
         "unfolds"},
        {1,
         R"({ "children": [ { "for": { "i": 40 }, "each": { "components": [ { "type": "NEXT" } ] } } ], "name": ")" +
             std::string(1'000'000, 'a') + R"(" })",
         "unfolds"},
    };
    for (const auto& [count, each, words] : CASES) {
        Bundle::Files files{{fmt::format("templates/{}.json", count), "{}"}};
        for (int i = 0; i < count; ++i)
            files[fmt::format("templates/{}.json", i)] =
                std::string(each).replace(each.find("NEXT"), 4, std::to_string(i + 1));
        Bundle bundle(files, Bundle::Game());
        const Bundle::Scope scope(bundle);
        EXPECT_THAT([] { Templates::Get("0"); },
                    testing::ThrowsMessage<std::exception>(AllOf(StartsWith("templates/0.json"), HasSubstr(words))));
    }
}

TEST_F(BundleTest, FilesAndWhatIsMadeOfThemShareOneLimitWithTheParents) {
    constexpr std::size_t MEGABYTE = 1 << 20;
    const Bundle::Files files{{"ballast", std::string(MEGABYTE, ' ')}};
    Bundle first(files, Bundle::Game()), second(files, first);
    first.Charge(1022 * MEGABYTE);
    EXPECT_THROW(second.Charge(1), ContentError);
    EXPECT_THROW(Bundle(files, second), ContentError);

    Bundle lists({{"list.json", std::string(300'000, ',')}}, Bundle::Game()), more({{"list.json", "[,,"}}, lists);
    lists.ReadJsonText("list.json");
    more.ReadJsonText("list.json");
    EXPECT_THROW(lists.ReadJsonText("list.json"), ContentError);
}

TEST_F(BundleTest, AnAnimationIsReadOnceAndTemplatesCountAmongWhatABundleMayList) {
    EXPECT_THAT(
        MistakesIn({{"animations/long.json", R"({ "A": { "when": [{})" + Repeated(",{}", 200'000) + "] } }"},
                    {"templates/A.json", R"({ "children": [{ "for": { "i": 3 }, "each": { "animation": "long" } }] })"},
                    {"templates/B.json",
                     R"({ "animation": { "A": { "when": [{ "for": { "i": 100000 }, "each": {} }] } } })"}}),
        ElementsAre(AllOf(StartsWith("templates/B.json"), HasSubstr("more than 500000 values"))));
}

TEST_F(BundleTest, AnArchiveIsUnpackedWholeOrNotAtAll) {
    const Bundle::Files files{{"sounds/a.txt", "first"}, {"b", ""}};
    EXPECT_EQ(Unzip(Zipped(files)), files);

    const std::string one = Zipped({{"a", "some words"}});
    const std::size_t claimedSize = one.find("PK\1\2") + 24;
    const std::pair<std::string, std::string> CASES[] = {
        {"", "no zip"},
        {one.substr(0, one.size() - 9), "no zip"},
        {Zipped({{"a/../../b", "x"}}), "leads out"},
        {Zipped({{"/etc/b", "x"}}), "leads out"},
        {WithBytes(one, 33, "?"), "damaged"},
        {WithBytes(one, claimedSize, "\3"), "damaged"},
        {WithBytes(one, claimedSize + 3, "\x09"), "damaged"},
        {WithBytes(one, claimedSize + 3, "\x70"), "more than 256 MB"},
    };
    for (const auto& [archive, words] : CASES)
        EXPECT_THAT([&archive = archive] { Unzip(archive); }, testing::ThrowsMessage<std::exception>(HasSubstr(words)));
}

TEST_F(BundleTest, ASceneThatIsReadInTheBackgroundArrivesWholeOrIsLogged) {
    Preload::IsEnabled = true;
    AddResource("scenes/good.json",
                R"({ "children": [ { "use": "bomb/Cover" }, { "name": "Timer", "model": "timer.glb" } ] })");
    AddResource("scenes/bad.json", R"({ "children": [ { "mesh": "case.glb#Nothing" } ] })");
    const auto good = Scenes::Load("good"), bad = Scenes::Load("bad");
    good->AllowActivation = bad->AllowActivation = false;
    ASSERT_TRUE(RunUntil([&] { return good->IsRead && bad->IsDone; }, /*seconds=*/1e6f));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("scenes/bad.json")));
    EXPECT_THAT(World::Roots(), testing::IsEmpty());

    good->AllowActivation = true;
    RunFrames();
    EXPECT_EQ(World::Roots().size(), 2);
}

}  // namespace
