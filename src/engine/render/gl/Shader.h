#pragma once

#include <map>
#include <span>
#include <string>

#include "engine/math/Math.h"

namespace engine::gl {

/// The program of "shaders/NAME.vert" and "shaders/NAME.frag", in which `#include "FILE"` stands for a file beside
/// them. Values that it does not use are passed over. Mistakes are thrown as `ContentError`.
class Shader {
public:
    explicit Shader(const std::string& name) : Shader(name, name) {}
    Shader(const std::string& vertexName, const std::string& name);
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;
    ~Shader();

    void Use() const;

    // For the shader in use.
    void Set(const std::string& name, int value);
    void Set(const std::string& name, float value);
    void Set(const std::string& name, Vec2 value);
    void Set(const std::string& name, Vec3 value) { Set(name, std::span<const Vec3>(&value, 1)); }
    void Set(const std::string& name, Vec4 value) { Set(name, std::span<const Vec4>(&value, 1)); }
    void Set(const std::string& name, std::span<const Vec3> values);
    void Set(const std::string& name, std::span<const Vec4> values);
    void Set(const std::string& name, const Mat4& value);

private:
    void Attach(unsigned stage, const std::string& file) const;
    int LocationOf(const std::string& name);

    unsigned program;
    std::map<std::string, int> locations;
};

}  // namespace engine::gl
