#include "engine/render/assets/Material.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "engine/data/Bundle.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

const std::string PALETTE_FILE = "models/palette.json";
/// What glows as strongly as this is a lamp, and has a halo unless it says otherwise.
constexpr float LAMP_GLOW = 2;

template <auto FIELD>
void ReadField(Material& material, const Json& json) {
    material.*FIELD = FromJson<std::remove_reference_t<decltype(material.*FIELD)>>(json);
}

void ReadValues(Material& material, const Json& json) {
    for (const auto& [name, value] : FromJson<std::map<std::string, float>>(json)) material.SetFloat(name, value);
}

const std::map<std::string_view, void (*)(Material&, const Json&)> KEYS = {
    {"colour", ReadField<&Material::Colour>},
    {"roughness", ReadField<&Material::Roughness>},
    {"metalness", ReadField<&Material::Metalness>},
    {"glow", ReadField<&Material::Glow>},
    {"emission", ReadField<&Material::Emission>},
    {"halo", ReadField<&Material::Halo>},
    {"wears", ReadField<&Material::Wears>},
    {"wood", ReadField<&Material::IsWood>},
    {"blend", ReadField<&Material::Blend>},
    {"unlit", ReadField<&Material::IsUnlit>},
    {"two sided", ReadField<&Material::IsTwoSided>},
    {"on top", ReadField<&Material::IsAlwaysOnTop>},
    {"order", ReadField<&Material::RenderOrder>},
    {"texture", ReadField<&Material::Texture>},
    {"pattern", ReadField<&Material::Pattern>},
    {"outline", ReadField<&Material::Outline>},
    {"scanline", ReadField<&Material::IsScanline>},
    {"blends to", ReadField<&Material::BlendsTo>},
    {"values", ReadValues},
};

const std::map<std::string_view, float Material::*> FLOAT_FIELDS = {
    {"_Blend", &Material::BlendAmount}, {"_Outline", &Material::Outline}, {"_Glow", &Material::Glow}};
const std::map<std::string_view, Color Material::*> COLOUR_FIELDS = {{"_Color", &Material::Colour},
                                                                     {"_EmissionColor", &Material::Emission}};

/// Empty for a bundle that has none.
const Json& PaletteOf(Bundle& bundle) {
    Json& palette = bundle.Cache<Json>()[PALETTE_FILE];
    if (!palette.is_null()) return palette;
    if (!bundle.Has(PALETTE_FILE)) return palette = Json::object();
    return palette = At(PALETTE_FILE, [&] {
               Json file = ParseJson(bundle.ReadJsonText(PALETTE_FILE));
               if (!file.contains("materials") || !file["materials"].is_object())
                   throw ContentError("materials", "expected an object");
               return std::move(file["materials"]);
           });
}

std::string FileOf(const std::string& name) {
    return "materials/" + name + ".json";
}

/// None when no bundle has such a material.
Bundle* HolderOfMaterial(const std::string& name) {
    for (Bundle* bundle = &Bundle::Current(); bundle; bundle = bundle->Parent())
        if (bundle->Cache<MaterialPtr>().contains(name) || PaletteOf(*bundle).contains(name) ||
            bundle->Has(FileOf(name)))
            return bundle;
    return nullptr;
}

MaterialPtr Load(Bundle& bundle, const std::string& name) {
    const Bundle::Scope scope(bundle);
    if (const Json& palette = PaletteOf(bundle); palette.contains(name))
        return At(PALETTE_FILE + ": " + name, [&] { return Material::Read(palette[name]); });
    return At(FileOf(name), [&] { return Material::Read(ParseJson(bundle.ReadJsonText(FileOf(name)))); });
}

const bool CHECKS_MATERIAL = ContentCheck::RegisterForBundles([](ContentCheck& check) {
    Bundle& bundle = Bundle::Current();
    check.Try([&] {
        for (const auto& entry : PaletteOf(bundle).items()) check.Try([&] { Material::Get(entry.key()); });
    });
    for (const std::string& file : bundle.List("materials", ".json")) {
        const std::string name = std::filesystem::path(file).lexically_relative("materials").replace_extension();
        check.Try([&] {
            if (PaletteOf(bundle).contains(name)) throw ContentError(file, "the palette has a material of this name");
            Material::Get(name);
        });
    }
});

}  // namespace

Vec3 Linear(Color colour) {
    const auto linear = [](float part) {
        if (part == 1) return part;
        return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
    };
    return {linear(colour.R), linear(colour.G), linear(colour.B)};
}

MaterialPtr Material::Get(const std::string& name) {
    Bundle* bundle = HolderOfMaterial(name);
    if (!bundle) throw ContentError(fmt::format("there is no material \"{}\"", name));
    auto& known = bundle->Cache<MaterialPtr>();
    const auto [entry, isNew] = known.try_emplace(name);  // empty while it is being read
    MaterialPtr& material = entry->second;
    if (material) return material;
    if (!isNew) throw ContentError(fmt::format("\"{}\" is made from itself", name));
    try {
        material = Load(*bundle, name);
    } catch (const std::exception&) {
        known.erase(entry);
        throw;
    }
    material->Name = name;
    return material;
}

bool Material::Exists(const std::string& name) {
    return HolderOfMaterial(name);
}

MaterialPtr Material::Read(const Json& json) {
    if (!json.is_object()) throw ContentError("expected a material's name or its keys");
    const MaterialPtr material = json.contains("like")
                                     ? At("like", [&] { return Get(FromJson<std::string>(json["like"]))->Copy(); })
                                     : std::make_shared<Material>();
    for (const auto& [key, value] : json.items()) {
        if (key == "like") continue;
        const auto reader = KEYS.find(key);
        if (reader == KEYS.end()) throw ContentError(key, "a material has no such key");
        At(key, [&] { reader->second(*material, value); });
    }
    if (json.contains("glow") && !json.contains("halo")) material->Halo = material->Glow >= LAMP_GLOW ? 1 : 0;
    return material;
}

MaterialPtr Material::Unlit(Color colour, Blending blend) {
    const auto material = std::make_shared<Material>();
    material->Colour = colour;
    material->Blend = blend;
    material->IsUnlit = true;
    return material;
}

void Material::SetFloat(const std::string& name, float value) {
    (FLOAT_FIELDS.contains(name) ? this->*FLOAT_FIELDS.at(name) : floats[name]) = value;
}

float Material::GetFloat(const std::string& name) const {
    if (FLOAT_FIELDS.contains(name)) return this->*FLOAT_FIELDS.at(name);
    return floats.contains(name) ? floats.at(name) : 0;
}

void Material::SetColor(const std::string& name, Color value) {
    (COLOUR_FIELDS.contains(name) ? this->*COLOUR_FIELDS.at(name) : colours[name]) = value;
}

Color Material::GetColor(const std::string& name) const {
    if (COLOUR_FIELDS.contains(name)) return this->*COLOUR_FIELDS.at(name);
    return colours.contains(name) ? colours.at(name) : CLEAR;
}

}  // namespace engine
