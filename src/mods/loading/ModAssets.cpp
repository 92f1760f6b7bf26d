#include "mods/loading/ModAssets.h"

#include "core/Bomb.h"
#include "engine/Engine.h"
#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/formats/Zip.h"
#include "engine/localization/LanguageSource.h"
#include "engine/render/Renderer.h"
#include "engine/scene/RequiredReferences.h"
#include "mods/api/JxFramework.h"
#include "mods/loading/ModMission.h"

namespace game::ModAssets {
namespace {

using engine::Bundle;
using engine::ContentError;

// Far beyond any case, and still built in a moment.
constexpr int MOST_PER_BOMB = 1000;
/// In all tables of a mod. The binder makes each of them.
constexpr std::size_t MOST_TABLE_LINES = 2000;
/// In bytes: far more than a page holds, and still laid out at once.
constexpr std::size_t LONGEST_TEXT = 10'000;

/// Where the game looks in a bundle. Pictures may lie anywhere.
constexpr std::string_view FOLDERS[] = {"templates", "missions",  "tables",     "languages", "sounds",
                                        "models",    "materials", "animations", "fonts"};

/// An archive often holds a folder in place of what lies in it.
void RequireSomethingToRead(const Bundle::Files& files) {
    std::string below;  // the uppermost folder that lies too deep
    bool hasPicture = false;
    for (const auto& [file, bytes] : files) {
        hasPicture |= file.ends_with(".png") || file.ends_with(".jpg");
        for (const std::string_view folder : FOLDERS) {
            const std::size_t place = ("/" + file).find(fmt::format("/{}/", folder)), end = place + folder.size();
            if (place == 0) return;
            if (place != file.npos && (below.empty() || end < below.size())) below = file.substr(0, end);
        }
    }
    if (!below.empty())
        throw ContentError(below, "the game looks for this folder at the archive's top, and reads nothing");
    if (!hasPicture) throw ContentError("the game reads nothing of what it holds");
}

template <class Asset>
Asset ReadAsset(const std::string& file) {
    auto asset = engine::FromJsonText<Asset>(Bundle::Current().ReadJsonText(file));
    asset.Name = std::filesystem::path(file).stem();
    return asset;
}

/// Of several on one object, the game finds the first.
template <class... Apis>
void RequireVery(const engine::GameObject& object) {
    const auto require = [](const engine::Component* first, const engine::Type& api) {
        if (first && typeid(*first) != *api.Id)
            throw ContentError(first->Describe(),
                               fmt::format("it must not derive from {}, but stand beside one", api.Name));
    };
    (require(object.GetComponent<Apis>(), engine::TypeOf<Apis>()), ...);
}

template <class Module>
void RequireFreeType(const engine::GameObject& root) {
    const Module* module = root.GetComponent<Module>();
    if (module && engine::ParseEnum<JxComponentPool::ComponentTypeEnum>(module->ModuleType))
        throw ContentError(module->Describe(), "ModuleType: the game has a module of this type");
}

template <class Module>
void RequireModuleType(const engine::GameObject& root) {
    const Module* module = root.GetComponent<Module>();
    if (module && module->ModuleType.empty())
        throw ContentError(module->Class()->Name, "ModuleType: a module needs one");
}

void RequireClip(const JxSoundOverride& sound) {
    if (!sound.AudioClip && std::ranges::all_of(sound.AdditionalVariants, std::logical_not()))
        throw ContentError(sound.Owner().Path(), "JxSoundOverride: AudioClip: it has none");
}

/// The timer goes on whichever face is drawn.
void RequireSlotForTimer(const JxBombFace& face) {
    const auto isSlot = [&face](const engine::GameObject* anchor) {
        return std::ranges::count(face.Anchors, anchor, &engine::Ptr<engine::GameObject>::Get) > 0;
    };
    if (!face.TimerAnchors.empty() && std::ranges::none_of(face.TimerAnchors, isSlot))
        throw ContentError(face.Owner().Path(), "JxBombFace: TimerAnchors: none of them is among the Anchors");
}

void RequireRoomForARound(const JxGameplayRoom& room) {
    if (!room.BombSpawnPosition) throw ContentError("JxGameplayRoom", "BombSpawnPosition: it must name a GameObject");
    const engine::GameObject* bombCase = room.BombTemplateOverride;
    if (bombCase && !bombCase->GetComponent<JxBomb>() && !bombCase->GetComponent<Bomb>())
        throw ContentError("JxGameplayRoom", "BombTemplateOverride: it must name a case, which has a JxBomb");
}

void RequireNameForEachMaterial(const JxMaterialInfo& info) {
    const auto* renderer = info.GetComponent<engine::Renderer>();
    if (renderer && info.ShaderNames.size() < renderer->Materials.size())
        throw ContentError(info.Owner().Path(), "JxMaterialInfo: ShaderNames: there are fewer than materials");
}

bool IsInside(const engine::GameObject& root, engine::Object* named) {
    const auto* component = dynamic_cast<engine::Component*>(named);
    const auto* object = component ? &component->Owner() : dynamic_cast<engine::GameObject*>(named);
    return !object || object->IsInside(root);
}

/// The adapters change what the API's components name, which must not be a template of the game's.
void RequireOwnParts(const engine::GameObject& root, engine::Component& component) {
    const engine::Type& type = *component.Class();
    if (!engine::Classes::OriginOf(type).empty()) return;
    for (const engine::Field& field : type.Fields) {
        if (field.Name == std::string_view("BombTemplateOverride")) continue;  // is only copied
        const auto require = [&](const engine::Type& handle, const void* value) {
            if (handle.Is == engine::Type::Kind::Reference && !IsInside(root, handle.GetTarget(value)))
                throw ContentError(component.Owner().Path(),
                                   fmt::format("{}: {}: it must lie in the same template", type.Name, field.Name));
        };
        const void* value = field.In(dynamic_cast<void*>(&component));
        require(field.Type(), value);
        if (field.Type().Is == engine::Type::Kind::List)
            field.Type().ForEach(value, [&](auto, const void* item) { require(field.Type().Element(), item); });
    }
}

void RequireSoundRoot(const engine::GameObject& root) {
    for (engine::Component* component : root.GetComponentsInChildren<engine::Component>(engine::Search::WithInactive))
        RequireOwnParts(root, *component);
    RequireModuleType<JxBombModule>(root);
    RequireModuleType<JxNeedyModule>(root);
    if (root.GetComponent<JxBombModule>() && root.GetComponent<JxNeedyModule>())
        throw ContentError("JxNeedyModule", "a module is needy or regular, not both");
    if (root.GetComponent<JxService>() && (root.GetComponent<JxRoom>() || root.GetComponent<JxNeedyModule>()))
        throw ContentError("JxService", "no room or needy module can be one");
    if (const auto* widget = root.GetComponent<JxWidget>(); widget && (widget->SizeX < 1 || widget->SizeZ < 1))
        throw ContentError("JxWidget", "SizeX, SizeZ: a widget takes at least one cell");
    if (root.GetComponent<JxHoldable>() && !root.GetComponent<JxSelectable>())
        throw ContentError("JxHoldable", "it needs a JxSelectable beside it");
    if (root.GetComponent<JxRoom>() && root.GetComponent<JxSelectable>())
        throw ContentError("JxSelectable", "a room has holdables, and no parts to press");
    if (const auto* room = root.GetComponent<JxGameplayRoom>()) RequireRoomForARound(*room);
    for (const JxBombFace* face : root.GetComponentsInChildren<JxBombFace>(engine::Search::WithInactive))
        RequireSlotForTimer(*face);
    for (const JxSoundOverride* sound : root.GetComponentsInChildren<JxSoundOverride>(engine::Search::WithInactive))
        RequireClip(*sound);
    for (const JxMaterialInfo* info : root.GetComponentsInChildren<JxMaterialInfo>(engine::Search::WithInactive))
        RequireNameForEachMaterial(*info);
    // The game walks a tree of selectables up and down until it ends.
    const auto nodes = root.GetComponentsInChildren<JxSelectable>(engine::Search::WithInactive);
    std::map<const JxSelectable*, const JxSelectable*> parents;
    for (const JxSelectable* node : nodes)
        if (node->Parent) parents[node] = node->Parent;
    for (const JxSelectable* node : nodes)
        for (const JxSelectable* child : node->Children)
            if (child && parents.try_emplace(child, node).first->second != node)
                throw ContentError(child->Owner().Path(), "JxSelectable: it has two parents");
    for (const JxSelectable* node : nodes) {
        std::size_t steps = 0;
        for (auto above = parents.find(node); above != parents.end(); above = parents.find(above->second))
            if (++steps > nodes.size())
                throw ContentError(node->Owner().Path(), "JxSelectable: its parents form a ring");
    }
}

void RequireShort(const std::string& place, const std::string& text) {
    if (text.size() > LONGEST_TEXT) throw ContentError(place, fmt::format("it is longer than {} bytes", LONGEST_TEXT));
}

void RequirePlayable(const GeneratorSetting& bomb, const std::vector<std::string>& needyModTypes) {
    if (!(bomb.TimeLimit > 0)) throw ContentError("TimeLimit", "it is out of range");
    if (bomb.NumStrikes < 1) throw ContentError("NumStrikes", "it is out of range");
    if (bomb.OptionalWidgetCount > MOST_PER_BOMB) throw ContentError("OptionalWidgetCount", "it is out of range");
    if (bomb.ComponentPools.size() > MOST_PER_BOMB) throw ContentError("ComponentPools", "there are too many");
    std::int64_t modules = 0;
    for (const ComponentPool& pool : bomb.ComponentPools)
        if (pool.Count < 0 || (modules += pool.Count) > MOST_PER_BOMB)
            throw ContentError("ComponentPools", "a count is out of range");
    if (!bomb.MayHaveSomethingToSolve(needyModTypes))
        throw ContentError("ComponentPools", "a bomb needs a module to solve");
}

}  // namespace

Bundle::Files Unzip(const std::string& path) {
    Bundle::Files files = engine::UnzipFile(path);
    engine::At(path, [&] { RequireSomethingToRead(files); });
    return files;
}

std::vector<Template> ReadTemplates() {
    const std::vector<std::string> files = Bundle::Current().List(TEMPLATES, ".json");
    for (const std::string& file : files) engine::Templates::Read(file);  // only then is it known which are bases

    std::vector<Template> templates;
    for (const std::string& file : files) {
        engine::GameObject& root = engine::Templates::Read(file);
        const bool isPart = engine::Templates::IsBase(file) || !root.IsActiveSelf();
        templates.push_back({&root, isPart});
        if (isPart) continue;
        engine::RequireReferences(root, file);
        engine::At(file, [&] { RequireSoundRoot(root); });
    }
    return templates;
}

void RequireKnown(const engine::GameObject& root) {
    // Keys, cases and widgets get their adapters all the same.
    RequireVery<JxBombModule, JxGameplayRoom, JxHoldable, JxNeedyModule, JxService, JxSetupRoom>(root);
    RequireFreeType<JxBombModule>(root);
    RequireFreeType<JxNeedyModule>(root);
}

JxMission ReadMission(const std::string& file, const std::vector<std::string>& needyModTypes) {
    return engine::At(file, [&] {
        const auto mission = ReadAsset<JxMission>(file);
        RequireShort("DisplayName", mission.DisplayName);
        RequireShort("Description", mission.Description);
        const GeneratorSetting bomb = ModMission::CreateGeneratorSettingsFromMod(mission.GeneratorSetting);
        engine::At("GeneratorSetting", [&] { RequirePlayable(bomb, needyModTypes); });
        return mission;
    });
}

void RequireSureToPlay(const JxMission& mission, const std::vector<std::string>& needyModTypes) {
    for (const JxComponentPool& pool : mission.GeneratorSetting.ComponentPools)
        for (const std::string& type : pool.ModTypes)
            if (engine::ParseEnum<JxComponentPool::ComponentTypeEnum>(type))
                throw ContentError("GeneratorSetting: ComponentPools: ModTypes",
                                   fmt::format("the game's own \"{}\" goes into ComponentTypes", type));
    const GeneratorSetting bomb = ModMission::CreateGeneratorSettingsFromMod(mission.GeneratorSetting);
    if (!bomb.HasSomethingToSolve(needyModTypes))
        throw ContentError("GeneratorSetting: ComponentPools", "a bomb needs a pool that gives only modules to solve");
}

JxMissionTableOfContents ReadTable(const std::string& file, std::size_t& lines) {
    return engine::At(file, [&] {
        const auto table = ReadAsset<JxMissionTableOfContents>(file);
        RequireShort("Title", table.Title);
        std::size_t own = 1;
        for (const JxMissionTableOfContents::Section& section : table.Sections) {
            RequireShort("Sections", section.Title);
            own += 1 + section.MissionIDs.size();
        }
        if (lines + own > MOST_TABLE_LINES)
            throw ContentError("Sections",
                               fmt::format("the mod's tables have more than {} lines together", MOST_TABLE_LINES));
        lines += own;
        return table;
    });
}

void RequireSections(const JxMissionTableOfContents& table) {
    const auto isEmpty = [](const auto& section) { return section.MissionIDs.empty(); };
    if (table.Sections.empty() || std::ranges::any_of(table.Sections, isEmpty))
        throw ContentError("Sections", "a table needs a section, and a section a mission");
}

std::vector<engine::AudioClip> ListSounds() {
    std::vector<engine::AudioClip> clips;
    for (const std::string& file : Bundle::Current().List("sounds"))
        if (engine::AudioClip::IsSound(file)) clips.push_back(engine::AudioClip::Load(file));
    return clips;
}

void ReadTerms(const std::string& file, engine::LanguageSource& terms) {
    engine::At(file, [&] {
        const std::string code = std::filesystem::path(file).parent_path().filename();
        using Texts = std::map<std::string, std::string>;
        for (auto& [term, text] : engine::FromJsonText<Texts>(Bundle::Current().ReadJsonText(file))) {
            RequireShort(term, text);
            if (!terms.Terms[term].Translations.emplace(code, std::move(text)).second)
                throw ContentError(term, "another file gives this term too");
        }
    });
}

}  // namespace game::ModAssets
