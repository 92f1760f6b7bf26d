#pragma once

#include "engine/math/Shapes.h"
#include "engine/render/Enlisted.h"
#include "engine/render/assets/Assets.h"

namespace engine {

struct DrawList;

/// Base of everything that a camera can see; it shows while it is active and enabled. A subclass that overrides
/// `OnEnabled` or `OnDisabled` calls the base's.
class Renderer : public Component, public Enlisted<Renderer> {
public:
    /// One for each submesh, shared with other objects; the last serves for all further ones.
    std::vector<MaterialPtr> Materials;
    Color Tint;           ///< multiplies the colour of all its materials
    int RenderOrder = 0;  ///< added to that of its materials
    bool CastsShadow = true;

    /// None when it has no such material.
    MaterialPtr SharedMaterial(std::size_t index = 0) const;
    void SetMaterial(MaterialPtr material, std::size_t index = 0);
    /// By its name in the palette or below materials/.
    void SetMaterial(const std::string& name, std::size_t index = 0);
    /// The material to change for this object alone: copied when it is first asked for, and gone with the renderer.
    Material& OwnMaterial(std::size_t index = 0);

    /// What shows along a ray, other than print, light, and glass and the like; none when there is nothing.
    static const Renderer* FirstAlong(const Ray& ray);

    virtual engine::Bounds LocalBounds() const = 0;
    /// In the world.
    engine::Bounds Bounds() const { return LocalBounds().Transformed(Owner().WorldMatrix()); }

    /// The metres to what it shows along a ray, if nothing shows through that.
    virtual std::optional<float> DistanceAlong(const Ray&) const { return std::nullopt; }
    /// Hands in what it shows. Never called without a graphics device.
    virtual void Submit(DrawList& list) = 0;

protected:
    void OnEnabled() override { Enlist(); }
    void OnDisabled() override { Delist(); }

    /// Hands in each submesh with its material, at the object's place.
    void SubmitMesh(DrawList& list, const Mesh& mesh, const Texture* texture = nullptr) const;

private:
    std::vector<MaterialPtr> ownMaterials;

    BOOST_DESCRIBE_CLASS(Renderer, (Component), (Materials, Tint, RenderOrder, CastsShadow), (), ())
};

/// The box in the world round all that shows on and below the object; none when nothing does.
std::optional<Bounds> VisibleBoundsOf(const GameObject& object);

}  // namespace engine
