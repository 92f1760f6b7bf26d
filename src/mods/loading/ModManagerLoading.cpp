// The loading run of the `ModManager`.

#include <deque>
#include <future>
#include <thread>

#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "engine/scene/Preload.h"
#include "mods/loading/Mod.h"
#include "mods/loading/ModAssets.h"
#include "mods/loading/ModManager.h"
#include "mods/loading/ModProblem.h"
#include "mods/loading/ModSource.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/services/AbstractServices.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

using engine::Task;
using Step = ModManager::LoadingStatus::State;

const engine::Logger modLoadingLog("ModManager");

constexpr std::size_t MODS_AT_ONCE = 3;
// Only the loading screen shows meanwhile. A frame or two for each mod would make a large collection take minutes.
constexpr std::chrono::milliseconds LOADING_TIME_PER_FRAME{24}, LOADING_TIME_PER_HEADSET_FRAME{4};
/// A smaller bundle is read sooner than it is handed to a worker and back.
constexpr std::uintmax_t BYTES_WORTH_A_WORKER = 512 << 10;
constexpr std::chrono::microseconds PAUSE_FOR_WORKER{500};

}  // namespace

Task ModManager::CheckAndLoadMods() {
    if (!AbstractPlatformUtil::Instance().AreModsSupported() || !AreModsEnabled()) co_return;
    if (!loadingRun.expired()) {
        modLoadingLog.Warn("Mods are being loaded already.");
        co_return;
    }
    const auto thisRun = std::make_shared<char>();
    loadingRun = thisRun;
    ReloadModMetaData();
    FaultyMods.clear();
    for (const std::string& path : GetModPathsFromFolder()) {
        // What keeps or shares the mods leaves a folder of its own there, such as ".git".
        const bool isHidden = std::filesystem::path(path).filename().native().starts_with('.');
        if (!isHidden && IsModEnabled(path) && !InstalledModInfos.contains(path)) FaultyMods.insert(path);
    }
    CreateDefaultTemplates();  // `UseModsAlways` comes here without `EnableMods`
    co_await UnloadDisabledMods();
    for (const auto& mod : loadedMods)
        if (!mod->IsWhole) FaultyMods.insert(mod->GetModPath());

    const std::vector sources{ModSourceEnum::Local, AbstractServices::Instance().GetModSource()};
    for (const ModSourceEnum source : sources) {
        if (source == ModSourceEnum::Invalid) continue;
        const bool isParallel = PlayerSettingsManager::Instance().PlayerSettings().UseParallelModLoading;
        Task loading = isParallel ? LoadModSourceParallel(source) : LoadModSource(source);
        co_await loading;
    }

    LogLoadedModules();
    localPreviewImageCache.clear();
    UpdateLoadingStatus({Step::LoadComplete});
    AbstractServices::Instance().OnAllModsLoadComplete();
    co_await engine::Seconds(1);
}

void ModManager::UpdateLoadingStatus(const LoadingStatus& status) const {
    modLoadingLog.Debug("Status: {0} {1} of {2} ModName: {3} FilePath: {4}", engine::NameOf(status.CurrentState),
                        status.CurrentItemNum, status.TotalItemNum, status.CurrentModName, status.CurrentFileName);
    OnLoadingStatusChange(status);
}

Task ModManager::UnloadDisabledMods() {
    Paths paths;
    for (const std::string& path : GetDisabledModPaths())
        if (FindLoadedMod(path) && std::ranges::count(paths, path) == 0) paths.push_back(path);
    for (int i = 0, total = std::ssize(paths); i < total; ++i) {
        HaveModsEverBeenUnloaded = true;
        UpdateLoadingStatus({Step::Disabling, GetModTitle(paths[i]), i + 1, total, paths[i]});
        co_await UnloadMod(paths[i]);
        if (slowModLoading) co_await engine::Seconds(1);
    }
}

ModManager::Paths ModManager::GetPathsToLoad(ModSourceEnum source) const {
    Paths paths = GetEnabledModPaths(source);
    std::erase_if(paths, [this](const std::string& path) { return FindLoadedMod(path) != nullptr; });
    return paths;
}

Task ModManager::LoadModSource(ModSourceEnum source) {
    modLoadingLog.Info("Loading all mods from source: {0}", engine::NameOf(source));
    const Paths paths = GetPathsToLoad(source);
    for (int i = 0, total = std::ssize(paths); i < total; ++i) {
        UpdateLoadingStatus({Step::Loading, GetModTitle(paths[i]), i + 1, total, paths[i], source});
        co_await LoadMod(paths[i], source);
        if (slowModLoading) co_await engine::Seconds(1);
    }
}

Task ModManager::LoadModSourceParallel(ModSourceEnum source) {
    modLoadingLog.Info("Loading all mods from source (parallel): {0}", engine::NameOf(source));
    const Paths paths = GetPathsToLoad(source);
    std::deque<engine::TaskHandle> running;
    for (int i = 0, started = 0, total = std::ssize(paths); i < total; ++i) {
        while (started < total && running.size() < MODS_AT_ONCE)
            running.push_back(StartTask(LoadMod(paths[started++], source)));
        UpdateLoadingStatus({Step::Loading, GetModTitle(paths[i]), i + 1, total, paths[i], source});
        const engine::TaskHandle oldest = running.front();
        running.pop_front();
        co_await oldest;
    }
}

Task ModManager::LoadMod(std::string modPath, ModSourceEnum source) {
    if (const std::shared_ptr<Mod> kept = TakeUnloadedMod(modPath)) {
        modLoadingLog.Info("Re-enabling mod at path: \"{0}\"", modPath);
        Mod& mod = *loadedMods.emplace_back(kept);
        try {
            AddModContent(mod);
            mod.Reload();
        } catch (...) {
            ReportFailureOf(mod, modPath);
        }
    } else if (FindLoadedMod(modPath)) {
        modLoadingLog.Warn("Tried to load mod path \"{0}\" but it is already loaded.", modPath);
    } else {
        co_await LoadNewMod(modPath, source);
    }
    co_await EndFrameWhenDue();
}

/// None when another version lies in its folder by now, or when another mod has taken its `ID`.
std::shared_ptr<Mod> ModManager::TakeUnloadedMod(const std::string& modPath) {
    const auto found = unloadedMods.find(modPath);
    if (found == unloadedMods.end()) return nullptr;
    const std::shared_ptr<Mod> mod = found->second;
    const auto info = InstalledModInfos.find(modPath);
    const bool isReplaced = info != InstalledModInfos.end() &&
                            std::tie(info->second.ID, info->second.Version) != std::tie(mod->ModID, mod->Version);
    if (isReplaced) retiredMods.push_back(mod);
    if (!isReplaced && !modsByID.try_emplace(mod->ModID, mod).second) return nullptr;
    unloadedMods.erase(found);
    return isReplaced ? nullptr : mod;
}

/// Of two with one `ID`, only one can be on: it names their sounds, missions and settings.
bool ModManager::ClaimID(const std::shared_ptr<Mod>& mod) {
    const auto [entry, isFree] = modsByID.try_emplace(mod->ModID, mod);
    if (isFree) return true;
    ReportModProblem(modLoadingLog, engine::LogLevel::Warn, "Skipping \"{0}\": its ID \"{1}\" is that of \"{2}\"",
                     mod->GetModPath(), mod->ModID, entry->second->GetModPath());
    FaultyMods.insert(mod->GetModPath());
    return false;
}

Task ModManager::LoadNewMod(std::string modPath, ModSourceEnum source) {
    modLoadingLog.Info("Loading mod at path: \"{0}\"", modPath);
    const std::optional<ModInfo> info = GetModInfoFromPath(modPath, source);
    if (!info) {
        modLoadingLog.Info("Skipping \"{0}\": No valid modInfo.json", modPath);
        co_return;
    }
    const auto mod = std::make_shared<Mod>(*info);
    if (!ClaimID(mod)) co_return;
    mod->LoadSettingsAndAssemblies();
    if (!mod->IsWhole) {
        FaultyMods.insert(modPath);
        modsByID.erase(mod->ModID);
        retiredMods.push_back(mod);
        co_return;
    }
    co_await LoadModAssetBundles(mod);
    try {
        AddModContent(*mod);
    } catch (...) {
        ReportFailureOf(*mod, modPath);
    }
    if (!mod->IsWhole) FaultyMods.insert(modPath);
    loadedMods.push_back(mod);
    modLoadingLog.Info("Finished loading mod at path: \"{0}\"", modPath);
}

Task ModManager::LoadModAssetBundles(std::shared_ptr<Mod> mod) {
    const Paths paths = mod->GetAssetBundlePaths();
    for (const std::string& path : paths) {
        modLoadingLog.Debug("Loading bundle \"{0}\"", path);
        try {
            if (engine::Preload::IsEnabled && std::filesystem::file_size(path) >= BYTES_WORTH_A_WORKER)
                co_await LoadBundleInBackground(mod, path);
            else
                mod->LoadBundle(mod->OpenBundle(ModAssets::Unzip(path)));
        } catch (...) {
            ReportFailureOf(*mod, path);
        }
    }
    for (const std::string& path : paths) modLoadingLog.Debug("Unloading bundle \"{0}\"", path);
    mod->CloseBundles();
    co_await EndFrameWhenDue();
}

Task ModManager::LoadBundleInBackground(std::shared_ptr<Mod> mod, std::string path) {
    auto files = std::async(std::launch::async, ModAssets::Unzip, path);
    co_await WorkUntil([&files] { return files.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    engine::Bundle& bundle = mod->OpenBundle(files.get());
    engine::Preload templates(bundle, bundle.List(ModAssets::TEMPLATES, ".json"));
    co_await WorkUntil([&templates] { return templates.Advance(); });
    mod->LoadBundle(bundle);
}

Task ModManager::UnloadMod(std::string modPath) {
    if (const std::shared_ptr<Mod> mod = FindLoadedMod(modPath)) {
        modLoadingLog.Info("Disabling mod at path: \"{0}\"", modPath);
        RemoveModContent(*mod);
        mod->Unload();
        if (mod->IsWhole)
            unloadedMods[modPath] = mod;
        else
            retiredMods.push_back(mod);
        modsByID.erase(mod->ModID);
        std::erase(loadedMods, mod);
        if (!InstalledModInfos.contains(modPath)) {
            engine::Console::Log(
                fmt::format("Disabled mod from path {0}, which is no longer considered installed. Clearing it from "
                            "disabled list in case user re-subscribes.",
                            modPath));
            RemoveModFromDisabledList(modPath);
        }
        co_await engine::Seconds(0.1);
        modLoadingLog.Info("Finished disabling mod at path: \"{0}\"", modPath);
    } else {
        modLoadingLog.Warn("Tried to disable mod path \"{0}\" but it isn't loaded.", modPath);
    }
    co_await engine::EndOfFrame();
}

Task ModManager::WorkUntil(std::function<bool()> isDone) {
    while (!isDone()) {
        std::this_thread::sleep_for(PAUSE_FOR_WORKER);
        co_await EndFrameWhenDue();
    }
}

/// At a fixed step it always is, so that runs repeat.
Task ModManager::EndFrameWhenDue() {
    const auto noteFrame = [this] {
        if (workingFrame != engine::Time::FrameCount()) workingSince = std::chrono::steady_clock::now();
        workingFrame = engine::Time::FrameCount();
    };
    noteFrame();
    const auto share =
        AbstractPlatformUtil::Instance().IsVRMode() ? LOADING_TIME_PER_HEADSET_FRAME : LOADING_TIME_PER_FRAME;
    if (engine::Preload::IsEnabled && std::chrono::steady_clock::now() - workingSince < share) co_return;
    co_await engine::NextFrame();
    noteFrame();
}

void ModManager::ReportFailureOf(Mod& mod, const std::string& place) {
    ReportModProblem(modLoadingLog, engine::LogLevel::Error, "Load of mod \"{0}\" failed: \n{1}\n{2}", mod.ModID,
                     ModSource::DescribeException(), place);
    mod.IsWhole = false;
    FaultyMods.insert(mod.GetModPath());
}

std::shared_ptr<Mod> ModManager::FindLoadedMod(const std::string& modPath) const {
    const auto found = std::ranges::find(loadedMods, modPath, &Mod::GetModPath);
    return found == loadedMods.end() ? nullptr : *found;
}

}  // namespace game
