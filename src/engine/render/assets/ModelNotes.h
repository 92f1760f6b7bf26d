#pragma once

#include <map>

#include "engine/scene/Component.h"

namespace engine {

/// What a model's script noted on a part, such as how far a key goes down. Numbers stand as the script wrote them.
class ModelNotes : public Component {
public:
    std::map<std::string, std::vector<float>> Numbers;
    std::map<std::string, std::string> Texts;

    bool Has(const std::string& name) const { return Numbers.contains(name) || Texts.contains(name); }
    float Number(const std::string& name, float otherwise = 0) const;
    /// Parts that are not noted are 0.
    Vec3 Vector(const std::string& name) const;
    std::string Text(const std::string& name, const std::string& otherwise = {}) const;

private:
    BOOST_DESCRIBE_CLASS(ModelNotes, (Component), (Numbers, Texts), (), ())
};

}  // namespace engine
