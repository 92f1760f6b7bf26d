#include "engine/render/gl/Shader.h"

#include <sstream>

#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"
#include "engine/render/gl/Handle.h"

namespace engine::gl {
namespace {

constexpr int LONGEST_LOG = 4096;

constexpr std::pair<const char*, Unit> SAMPLERS[] = {
    {"picture", Unit::Picture}, {"items", Unit::Items}, {"shadowMap", Unit::ShadowMap}, {"grain", Unit::Grain}};

std::string ReadSource(const std::string& file) {
    constexpr std::string_view INCLUDE = "#include \"";
    std::istringstream lines(Resources::Read("shaders/" + file));
    std::string source;
    for (std::string line; std::getline(lines, line);) {
        const bool isInclude = line.starts_with(INCLUDE);
        source += isInclude ? ReadSource(line.substr(INCLUDE.size(), line.rfind('"') - INCLUDE.size())) : line + "\n";
    }
    return source;
}

}  // namespace

Shader::Shader(const std::string& vertexName, const std::string& name) : program(glCreateProgram()) {
    Attach(GL_VERTEX_SHADER, vertexName + ".vert");
    Attach(GL_FRAGMENT_SHADER, name + ".frag");
    glLinkProgram(program);
    GLint isLinked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
    if (!isLinked) {
        char log[LONGEST_LOG] = {};
        glGetProgramInfoLog(program, LONGEST_LOG, nullptr, log);
        throw ContentError("shaders/" + name, log);
    }
    Use();
    for (const auto& [sampler, unit] : SAMPLERS) Set(sampler, static_cast<int>(unit));
}

Shader::~Shader() {
    glDeleteProgram(program);
}

void Shader::Use() const {
    glUseProgram(program);
}

void Shader::Set(const std::string& name, int value) {
    glUniform1i(LocationOf(name), value);
}

void Shader::Set(const std::string& name, float value) {
    glUniform1f(LocationOf(name), value);
}

void Shader::Set(const std::string& name, Vec2 value) {
    glUniform2f(LocationOf(name), value.x, value.y);
}

void Shader::Set(const std::string& name, std::span<const Vec3> values) {
    if (!values.empty()) glUniform3fv(LocationOf(name), static_cast<GLsizei>(values.size()), &values.front().x);
}

void Shader::Set(const std::string& name, std::span<const Vec4> values) {
    if (!values.empty()) glUniform4fv(LocationOf(name), static_cast<GLsizei>(values.size()), &values.front().x);
}

void Shader::Set(const std::string& name, const Mat4& value) {
    glUniformMatrix4fv(LocationOf(name), 1, GL_FALSE, &value[0].x);
}

void Shader::Attach(unsigned stage, const std::string& file) const {
    const char* head = epoxy_is_desktop_gl() ? "#version 330 core\n"
                                             : "#version 300 es\nprecision highp float;\nprecision highp int;\n";
    const std::string source = head + ReadSource(file);
    const char* text = source.c_str();
    const GLuint shader = glCreateShader(stage);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader);  // it lives on with the program

    GLint isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (isCompiled) return;
    char log[LONGEST_LOG] = {};
    glGetShaderInfoLog(shader, LONGEST_LOG, nullptr, log);
    throw ContentError("shaders/" + file, log);
}

int Shader::LocationOf(const std::string& name) {
    const auto [entry, isNew] = locations.try_emplace(name);
    if (isNew) entry->second = glGetUniformLocation(program, name.c_str());
    return entry->second;
}

}  // namespace engine::gl
