#include "flow/visuals/LayerChanger.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(LayerChanger);

void LayerChanger::Change(engine::GameObject& object) const {
    object.Layer = Layer;
    if (!ModifyChildren) return;
    for (engine::GameObject* child : object.Children()) Change(*child);
}

}  // namespace game
