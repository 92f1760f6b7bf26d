#include "manual/web/ManualSharingUtil.h"

#include <fcntl.h>
#include <unistd.h>

#include <fstream>

#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/desktop/Desktop.h"
#include "engine/desktop/ShareSheet.h"
#include "engine/localization/Localizer.h"
#include "input/pointer/DoubleClick.h"
#include "manual/web/FilePlaceNotice.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"
#include "progress/DemoManager.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

namespace fs = std::filesystem;

const engine::Logger sharingLog("ManualSharingUtil");

bool IsOnDisk(const fs::path& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    const bool isSynced = fsync(file) == 0;
    return close(file) == 0 && isSynced;
}

fs::path FingerprintFileOf(const fs::path& copy) {
    return copy.string() + ".fingerprint";
}

std::string FingerprintOf(const std::string& bytes) {
    return fmt::format("{:016x}", std::hash<std::string>()(bytes));
}

/// Its reader may have marked it since, so the manual that it was made from has left a fingerprint beside it. Older
/// versions of the game left none; there the dates decide.
bool IsCopyOf(const fs::path& packaged, const std::string& fingerprint, const fs::path& copy) {
    const auto noted = engine::ReadFile(FingerprintFileOf(copy));
    if (noted && !noted->empty()) return noted == fingerprint;
    std::error_code unreadable;
    const bool isCopy = fs::last_write_time(copy, unreadable) >= fs::last_write_time(packaged, unreadable);
    if (noted && isCopy) std::ofstream(FingerprintFileOf(copy)) << fingerprint;  // the disk was full
    return isCopy;
}

/// Makes way for another manual. A copy that is no longer as the game made it gets a name of its own.
bool KeepMarks(const fs::path& copy, const std::string& manual) {
    const auto present = engine::ReadFile(copy);
    if (!present || present == manual || FingerprintOf(*present) == engine::ReadFile(FingerprintFileOf(copy)))
        return true;
    int number = 1;
    const auto kept = [&] {
        return fmt::format("{}-marked-{}.pdf", fs::path(copy).replace_extension().string(), number);
    };
    std::error_code failure;
    while (fs::exists(kept(), failure)) ++number;
    fs::rename(copy, kept(), failure);
    return !failure;
}

/// The new copy gets its name only once it is whole. Whatever fails, an older one stays.
void BringUpToDate(const fs::path& copy, const fs::path& packaged) {
    std::error_code failure;
    const bool exists = fs::exists(copy, failure);
    if (!exists) sharingLog.Debug("Local file {0} does not exist. Reading from StreamingAssets...", copy.string());
    const std::string bytes = engine::ReadFile(packaged).value_or("");
    const std::string fingerprint = FingerprintOf(bytes);
    if (bytes.empty() || (exists && IsCopyOf(packaged, fingerprint, copy))) return;

    sharingLog.Debug("Writing copy of PDF to {0} so it can be shared.", copy.string());
    const fs::path draft = fmt::format("{}.{}.tmp", copy.string(), getpid());
    fs::create_directories(copy.parent_path(), failure);
    std::ofstream file(draft, std::ios::binary);
    file << bytes;
    file.close();
    if (file && IsOnDisk(draft) && KeepMarks(copy, bytes)) {
        fs::rename(draft, copy, failure);
        if (!failure) std::ofstream(FingerprintFileOf(copy)) << fingerprint;
    }
    fs::remove(draft, failure);
}

}  // namespace

bool ManualSharingUtil::IsOffered() {
    return AbstractPlatformUtil::Instance().IsManualPDFSharingSupported() &&
           !DemoManager::Instance().Settings.ShowRestartDemoLabels;
}

void ManualSharingUtil::CallNativeShareForManualPDF() {
    if (!AbstractPlatformUtil::Instance().IsManualPDFSharingSupported())
        return sharingLog.Debug("Tried to share manual PDF, but that is not supported on this platform.");

    DoubleClick::Ignore();
    const std::string name = GetCodexaFolder() + GetManualFilepath();
    const fs::path copy = fs::absolute(engine::Application::PersistentDataPath / name);
    const auto packaged = engine::Resources::Find(name);
    if (!packaged && TellWebPageUnlessPrinted()) return;
    if (packaged) BringUpToDate(copy, *packaged);
    std::error_code unreadable;
    if (!fs::exists(copy, unreadable)) {
        // Whoever has moved the manual away still has its web page.
        if (const auto rest = packaged ? packaged : engine::Resources::Find(GetWebPageFilepath()))
            FilePlaceNotice::Show(*rest);
        return sharingLog.Error("Could not find PDF manual to share: {0}", copy.string());
    }

    sharingLog.Debug("Sharing {0}...", copy.string());
    FilePlaceNotice::ShowUnlessOpened(copy);
    engine::ShareSheet::Instance().Share({Localization::GetLocalizedString("General/shareManual_EmailSubject"),
                                          Localization::GetLocalizedString("General/shareManual_ShareTitle"), copy},
                                         [copy] { FilePlaceNotice::Show(copy); });
}

bool ManualSharingUtil::TellWebPageUnlessPrinted() {
    Localization::UpdateManualTextureAssets();
    const auto page = engine::Resources::Find(GetWebPageFilepath());
    if (!page || engine::Localizer::FindTexture("Manual/texture_page1")) return false;
    FilePlaceNotice::Show(*page);
    return true;
}

void ManualSharingUtil::TellTerminal() {
    static std::string toldPage;
    const std::string page = GetWebPageFilepath();
    const auto file = engine::Resources::Find(page);
    if (!HasTerminal || !file || std::exchange(toldPage, page) == page) return;
    using engine::Localizer;
    const std::string required = Localizer::FillParameters(
        Localizer::Translate("Title/ManualRequired"), {{"MANUAL_VERSION", RuleManager::Instance().GetManualVersion()}});
    // Unlike fmt::print, this does not throw when the terminal has been closed.
    std::puts(fmt::format("{}\n    {}", required, engine::Desktop::AddressOf(*file)).c_str());
}

std::string ManualSharingUtil::GetCodexaFolder() {
    return fmt::format("Codexa/{0}/print/", Localization::GetManualLanguageCode());
}

std::string ManualSharingUtil::GetManualFilepath() {
    return fmt::format("Vantorel-BombDefusalManual-v{0}.pdf", RuleManager::Instance().GetManualVersion());
}

std::string ManualSharingUtil::GetWebPageFilepath() {
    return fmt::format("Codexa/{0}/web/index.html", Localization::GetManualLanguageCode());
}

}  // namespace game
