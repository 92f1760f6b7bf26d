#include "mods/adapters/ModWidget.h"

#include "engine/Engine.h"
#include "mods/adapters/Proxy.h"
#include "mods/api/JxWidget.h"

namespace game {

ENGINE_REGISTER(ModWidget);

void ModWidget::Init() {
    SizeX = ProxyOf<JxWidget>(*this).SizeX;
    SizeZ = ProxyOf<JxWidget>(*this).SizeZ;
}

void ModWidget::Activate() {
    TellMod(*this, ProxyOf<JxWidget>(*this).OnWidgetActivate);
}

std::string ModWidget::GetQueryResponse(std::string_view queryKey, std::string_view queryInfo) const {
    return AskMod(*this, ProxyOf<JxWidget>(*this).OnQueryRequest, std::string(), std::string(queryKey),
                  std::string(queryInfo));
}

}  // namespace game
