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

/// The copy is never refreshed, so it gets its name only once it is whole.
void CopyPackagedFile(const std::string& name, const fs::path& copy) {
    sharingLog.Debug("Local file {0} does not exist. Reading from StreamingAssets...", copy.string());
    const std::optional<std::string> bytes = engine::Resources::TryRead(name);
    if (!bytes || bytes->empty()) return;

    sharingLog.Debug("Writing copy of PDF to {0} so it can be shared.", copy.string());
    const fs::path draft = fmt::format("{}.{}.tmp", copy.string(), getpid());
    std::error_code failure;  // whatever fails, the caller finds no copy
    fs::create_directories(copy.parent_path(), failure);
    std::ofstream file(draft, std::ios::binary);
    file << *bytes;
    file.close();
    if (file && IsOnDisk(draft)) fs::rename(draft, copy, failure);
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
    std::error_code unreadable;
    if (!fs::exists(copy, unreadable)) CopyPackagedFile(name, copy);
    if (!fs::exists(copy, unreadable)) {
        if (const auto packaged = engine::Resources::Find(name)) FilePlaceNotice::Show(*packaged);
        return sharingLog.Error("Could not find PDF manual to share: {0}", copy.string());
    }

    sharingLog.Debug("Sharing {0}...", copy.string());
    engine::ShareSheet::Instance().Share({Localization::GetLocalizedString("General/shareManual_EmailSubject"),
                                          Localization::GetLocalizedString("General/shareManual_ShareTitle"), copy},
                                         [copy] { FilePlaceNotice::Show(copy); });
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
