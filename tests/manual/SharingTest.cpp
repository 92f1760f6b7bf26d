#include <sys/resource.h>

#include <csignal>
#include <fstream>
#include <thread>

#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "engine/desktop/Desktop.h"
#include "engine/desktop/ShareSheet.h"
#include "engine/localization/Localizer.h"
#include "engine/render/Screen.h"
#include "engine/ui/Label.h"
#include "manual/web/FilePlaceNotice.h"
#include "manual/web/ManualSharingUtil.h"
#include "rules/RuleManager.h"
#include "support/GameTest.h"

using namespace game;

namespace {

class SharingTest : public GameTest {
protected:
    SharingTest() {
        RuleManager::Instance().Initialize();
        PDF = "Codexa/en/print/Vantorel-BombDefusalManual-v" + RuleManager::Instance().GetManualVersion() + ".pdf";
        engine::Application::PersistentDataPath = Folder / "-a folder; $(odd)";
        copy = engine::Application::PersistentDataPath / PDF;
        AddResource(PDF, "the manual");
    }

    std::optional<std::string> Marked(int number) const {
        return engine::ReadFile(
            fmt::format("{}-marked-{}.pdf", std::filesystem::path(copy).replace_extension().string(), number));
    }
    /// None while it still waits for a viewer.
    static FilePlaceNotice* Notice() {
        auto* notice = engine::World::FindComponent<FilePlaceNotice>();
        return notice && notice->Place->Owner().IsActiveInHierarchy() ? notice : nullptr;
    }
    /// The opener is a real process, which no frame hurries.
    static void AwaitOpener() {
        while (std::ranges::count(engine::World::Roots(), "Opener", &engine::GameObject::Name) > 0) {
            std::this_thread::yield();
            engine::Application::RunFrame(0);
        }
    }

    std::string PDF;
    std::filesystem::path copy;
};

TEST_F(SharingTest, ACopyOfThePresentManualIsOfferedWithItsWords) {
    static std::vector<engine::ShareSheet::Offer> offers;
    struct Sheet : engine::ShareSheet {
        void Share(const Offer& offer, std::function<void()>) override { offers.push_back(offer); }
    };
    engine::ShareSheet::SetInstance(std::make_unique<Sheet>());

    ManualSharingUtil::CallNativeShareForManualPDF();
    engine::WriteFile(copy, "with a reader's marks");
    last_write_time(copy, last_write_time(copy) - std::chrono::hours(1));  // the game was built again since
    ManualSharingUtil::CallNativeShareForManualPDF();
    EXPECT_EQ(engine::ReadFile(copy), "with a reader's marks");
    AddResource(PDF, "the manual, worded better");
    ManualSharingUtil::CallNativeShareForManualPDF();

    ASSERT_EQ(offers.size(), 3u);
    EXPECT_EQ(offers[1].File, copy);
    EXPECT_EQ(offers[1].Title, "Send the manual to your experts");
    EXPECT_EQ(engine::ReadFile(copy), "the manual, worded better");
    EXPECT_FALSE(Notice());
}

TEST_F(SharingTest, ANewManualTakesThePlaceOfTheOldAndLeavesEachMarkedCopyBesideIt) {
    const auto share = [&](const std::string& manual) {
        AddResource(PDF, manual);
        ManualSharingUtil::CallNativeShareForManualPDF();
        EXPECT_EQ(engine::ReadFile(copy), manual);
    };
    share("the second manual");
    engine::WriteFile(copy, "first marks");
    share("the third manual");
    engine::WriteFile(copy, "second marks");
    share("the fourth manual");
    share("the fifth manual");
    EXPECT_EQ(Marked(1), "first marks");
    EXPECT_EQ(Marked(2), "second marks");
    EXPECT_FALSE(Marked(3));
}

TEST_F(SharingTest, ACopyWithoutAFingerprintIsReplacedByAYoungerManual) {
    create_directories(copy.parent_path());
    engine::WriteFile(copy, "with a reader's marks");
    ManualSharingUtil::CallNativeShareForManualPDF();
    EXPECT_EQ(engine::ReadFile(copy), "with a reader's marks");
    last_write_time(copy, last_write_time(copy) - std::chrono::hours(1));
    ManualSharingUtil::CallNativeShareForManualPDF();
    EXPECT_EQ(engine::ReadFile(copy), "the manual");
    EXPECT_EQ(Marked(1), "with a reader's marks");
}

TEST_F(SharingTest, AFingerprintThatTheDiskHadNoRoomForIsWrittenLater) {
    ManualSharingUtil::CallNativeShareForManualPDF();
    engine::WriteFile(copy.string() + ".fingerprint", "");
    engine::WriteFile(copy, "with a reader's marks");
    ManualSharingUtil::CallNativeShareForManualPDF();
    last_write_time(copy, last_write_time(copy) - std::chrono::hours(1));
    ManualSharingUtil::CallNativeShareForManualPDF();
    EXPECT_EQ(engine::ReadFile(copy), "with a reader's marks");
}

TEST_F(SharingTest, AHalfWrittenCopyIsNeverShared) {
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit limit{4, RLIM_INFINITY};
    ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &limit), 0);
    ManualSharingUtil::CallNativeShareForManualPDF();
    limit.rlim_cur = RLIM_INFINITY;
    setrlimit(RLIMIT_FSIZE, &limit);

    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Could not find PDF manual to share")));
    EXPECT_TRUE(is_empty(copy.parent_path()));
    ManualSharingUtil::CallNativeShareForManualPDF();
    EXPECT_EQ(engine::ReadFile(copy), "the manual");
}

TEST_F(SharingTest, WhereTheManualIsNotPrintedTheGameTellsThePlaceOfItsWebPage) {
    AddResource(ManualSharingUtil::GetWebPageFilepath(), "");
    RuleManager::Instance().CurrentRules = nullptr;  // no print has that version
    engine::Localizer::Sources().front()->Terms.erase("Manual/texture_page1");
    engine::WriteFile(engine::Application::PersistentDataPath / ManualSharingUtil::GetCodexaFolder() /
                          ManualSharingUtil::GetManualFilepath(),
                      "an earlier print");
    ManualSharingUtil::CallNativeShareForManualPDF();
    ASSERT_TRUE(Notice());
    EXPECT_THAT(Notice()->Place->Content, testing::HasSubstr(Folder / "resources/Codexa/en/web/"));
}

TEST_F(SharingTest, WhoeverHasMovedTheManualAwayIsToldThePlaceOfItsWebPage) {
    AddResource(ManualSharingUtil::GetWebPageFilepath(), "");
    RuleManager::Instance().CurrentRules = nullptr;  // no print has that version
    ManualSharingUtil::CallNativeShareForManualPDF();
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Could not find PDF manual to share")));
    ASSERT_TRUE(Notice());
    EXPECT_THAT(Notice()->Place->Content, testing::HasSubstr(Folder / "resources/Codexa/en/web/"));
}

TEST_F(SharingTest, TheOpenerGetsThePathAsItIsAndWhereItFailsTheGameTellsThePlace) {
    for (const char* opener : {"", "no-such-program", "false"}) {
        engine::Desktop::Opener = opener;
        ManualSharingUtil::CallNativeShareForManualPDF();
        AwaitOpener();
        ASSERT_TRUE(Notice()) << opener;
        EXPECT_THAT(Notice()->Place->Content, testing::HasSubstr(copy.parent_path()));
        engine::Destroy(&Notice()->Owner());
    }

    engine::Desktop::Opener = "unlink";  // takes exactly one path, and leaves a trace
    ManualSharingUtil::CallNativeShareForManualPDF();
    AwaitOpener();
    EXPECT_FALSE(exists(copy));
    EXPECT_FALSE(Notice());
}

TEST_F(SharingTest, WhereNoViewerComesUpTheGameTellsThePlaceUntilOneDoes) {
    const auto share = [](const char* opener) {
        engine::Desktop::Opener = opener;
        ManualSharingUtil::CallNativeShareForManualPDF();
        AwaitOpener();
    };
    const auto lookAway = [] {
        engine::Screen::HasKeyboard = false;
        RunFrames();
        engine::Screen::HasKeyboard = true;
    };
    share("true");
    RunSeconds(3);
    EXPECT_FALSE(Notice());
    lookAway();
    RunSeconds(9);
    EXPECT_FALSE(Notice()) << "after a viewer has come up";

    share("true");
    RunSeconds(5);
    EXPECT_TRUE(Notice());
    lookAway();
    EXPECT_FALSE(Notice());

    share("true");
    share("false");
    RunSeconds(5);
    lookAway();
    EXPECT_TRUE(Notice()) << "for a player who looks for the file";
    share("true");
    lookAway();
    EXPECT_FALSE(Notice()) << "of an earlier try";
}

}  // namespace
