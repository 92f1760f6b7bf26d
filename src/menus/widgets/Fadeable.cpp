#include "menus/widgets/Fadeable.h"

#include "engine/text/TextBlock.h"
#include "engine/ui/Image.h"
#include "flow/visuals/VertexColor.h"

namespace game {

std::vector<Fadeable> Fadeable::AllIn(const engine::GameObject& object, engine::Search search) {
    std::vector<Fadeable> all;
    for (engine::Component* component : object.GetComponentsInChildren<engine::Component>(search)) {
        if (auto* text = dynamic_cast<engine::TextBlock*>(component)) all.push_back({component, text->Colour});
        if (auto* mesh = dynamic_cast<VertexColor*>(component)) all.push_back({component, mesh->VertColor});
        if (auto* image = dynamic_cast<engine::Image*>(component)) all.push_back({component, image->Colour});
    }
    return all;
}

void Fadeable::SetAlpha(float alpha) const {
    if (!component) return;
    colour->A = alpha;
    if (auto* mesh = dynamic_cast<VertexColor*>(component.Get())) mesh->ApplyColor();
}

void AlphaChange::operator()(float progress) const {
    for (const Part& part : parts) part.Fadeable.SetAlpha(engine::Lerp(part.From, part.To, progress));
}

}  // namespace game
