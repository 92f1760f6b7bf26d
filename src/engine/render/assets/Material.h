#pragma once

#include <map>
#include <string>

#include "engine/render/assets/Assets.h"

namespace engine {

BOOST_DEFINE_ENUM_CLASS(Blending, Opaque, Transparent, Additive)

/// What a texture shows beyond its edges: their last pixels, itself again, or itself and its mirror image by turns.
enum class Wrapping { Clamp, Repeat, Mirror };
using Wrappings = std::array<Wrapping, 2>;  ///< across and down

/// A colour as people write it, turned into amounts of light.
Vec3 Linear(Color colour);

/// How a surface takes light. All of it reaches the shaders as data, so a change costs nothing, and neither does a
/// material of its own for every object. One that is had by name is shared: change a `Copy`, or a renderer's
/// `OwnMaterial`.
class Material {
public:
    std::string Name;
    Color Colour;
    float Roughness = 0.5f;
    float Metalness = 0;
    float Glow = 0;          ///< how strongly it shines in its colour
    Color Emission = BLACK;  ///< further light that it gives off
    float Halo = 0;          ///< strength of the soft glow round it: 1 for a lamp
    bool Wears = false;      ///< its paint chips off exposed edges
    bool IsWood = false;     ///< its grain runs along the boards that `WithGrain` finds in a mesh

    Blending Blend = Blending::Opaque;
    bool IsUnlit = false;  ///< shows its colour on the screen as written, whatever the light
    bool IsTwoSided = false;
    bool IsAlwaysOnTop = false;  ///< nothing hides it
    /// Of what blends, lower orders are drawn first. All that is opaque comes before that.
    int RenderOrder = 0;
    /// Multiplies the colour. A distance field gives the shape instead, and always blends.
    TexturePtr Texture;
    engine::Wrappings Wrappings{};
    /// Without a texture, this multiplies the colour: laid on from the object's sides, and repeated every 0.1 m.
    TexturePtr Pattern;

    /// Above 0, only the far side is drawn, this many metres further out: a rim round the same mesh.
    float Outline = 0;
    /// Shows only in the band of the screen that `ScanlineOffset` and `ScanlineHeight` give.
    bool IsScanline = false;
    /// It looks like this one as far as `BlendAmount` says, from 0 to 1: a lamp that fades in.
    MaterialPtr BlendsTo;
    float BlendAmount = 0;

    /// The band runs in at the top of the screen and out at the bottom while the offset goes from 0 to 1.
    static inline float ScanlineOffset = 0;
    static inline float ScanlineHeight = 0.33f;  ///< in screen heights

    /// The palette's material of this name, or that of "materials/NAME.json". Throws a `ContentError`.
    static MaterialPtr Get(const std::string& name);
    static bool Exists(const std::string& name);
    /// From the keys of a material file.
    static MaterialPtr Read(const Json& json);
    static MaterialPtr Unlit(Color colour, Blending blend = Blending::Opaque);
    MaterialPtr Copy() const { return std::make_shared<Material>(*this); }

    /// Values by name. "_Blend", "_Outline" and "_Glow" are the fields above; any other is kept for whoever asks.
    void SetFloat(const std::string& name, float value);
    float GetFloat(const std::string& name) const;
    /// "_Color" and "_EmissionColor" are the fields above.
    void SetColor(const std::string& name, Color value);
    Color GetColor(const std::string& name) const;

private:
    std::map<std::string, float> floats;
    std::map<std::string, Color> colours;
};

}  // namespace engine
