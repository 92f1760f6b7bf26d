#include "engine/render/assets/ModelNotes.h"

#include "engine/data/TypeOf.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(ModelNotes);

float ModelNotes::Number(const std::string& name, float otherwise) const {
    const auto found = Numbers.find(name);
    return found == Numbers.end() || found->second.empty() ? otherwise : found->second.front();
}

Vec3 ModelNotes::Vector(const std::string& name) const {
    Vec3 vector(0);
    if (const auto found = Numbers.find(name); found != Numbers.end())
        std::copy_n(found->second.begin(), std::min<std::size_t>(found->second.size(), 3), &vector.x);
    return vector;
}

std::string ModelNotes::Text(const std::string& name, const std::string& otherwise) const {
    const auto found = Texts.find(name);
    return found == Texts.end() ? otherwise : found->second;
}

}  // namespace engine
