#include "mods/adapters/AdapterTable.h"

#include <typeindex>

#include "mods/adapters/ModBomb.h"
#include "mods/adapters/ModGameCommands.h"
#include "mods/adapters/ModHoldable.h"
#include "mods/adapters/ModInfoServices.h"
#include "mods/adapters/ModModules.h"
#include "mods/adapters/ModRooms.h"
#include "mods/adapters/ModSelectable.h"
#include "mods/adapters/ModServices.h"
#include "mods/adapters/ModWidget.h"
#include "mods/api/JxFramework.h"

namespace game {
namespace {

/// A template that begins as a copy of another may have its adapter already.
template <class Adapter>
void AddAdapter(engine::GameObject& object, [[maybe_unused]] const std::string& modID) {
    [[maybe_unused]] Adapter& adapter = object.GetOrAddComponent<Adapter>();
    if constexpr (requires { adapter.ModName; }) adapter.ModName = modID;
    if constexpr (requires { adapter.OnLoadFromBundle(); }) adapter.OnLoadFromBundle();
}

const std::map<std::type_index, void (*)(engine::GameObject&, const std::string&)> MOD_TYPE_MAP = {
    {typeid(JxBomb), AddAdapter<ModBomb>},
    {typeid(JxBombModule), AddAdapter<ModBombComponent>},
    {typeid(JxNeedyModule), AddAdapter<ModNeedyComponent>},
    {typeid(JxBombInfo), AddAdapter<ModBombInfo>},
    {typeid(JxGameCommands), AddAdapter<ModGameCommands>},
    {typeid(JxGameplayRoom), AddAdapter<ModGameplayRoom>},
    {typeid(JxSetupRoom), AddAdapter<ModSetupRoom>},
    {typeid(JxHighlightable), AddAdapter<ModHighlightable>},
    {typeid(JxSelectable), AddAdapter<ModSelectable>},
    {typeid(JxAudio), AddAdapter<ModAudio>},
    {typeid(JxService), AddAdapter<ModService>},
    {typeid(JxWidget), AddAdapter<ModWidget>},
    {typeid(JxGameInfo), AddAdapter<ModGameInfo>},
    {typeid(JxGamepad), AddAdapter<ModGamepad>},
    {typeid(JxModSettings), AddAdapter<adapters::ModSettings>},
    {typeid(JxHoldable), AddAdapter<ModHoldable>},
};

}  // namespace

void AdapterTable::AddAdapterBeside(const engine::Component& component, const std::string& modID) {
    const auto found = MOD_TYPE_MAP.find(typeid(component));
    if (found != MOD_TYPE_MAP.end()) found->second(component.Owner(), modID);
}

}  // namespace game
