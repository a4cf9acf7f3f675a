#include "engine/render/gl/Shader.h"

#include <GLES3/gl3.h>

#include "engine/base/Assets.h"
#include "engine/base/Errors.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace {

constexpr std::string_view kStandardShader = "standard";
constexpr int kLogSize = 1024;

// Drivers begin their messages with "0:LINE".
int LineOfShaderError(const char* log) {
    const std::string_view message = log;
    return message.starts_with("0:") ? std::atoi(log + 2) : 1;
}

void AttachShader(GLuint program, GLenum stage, const std::string& path, const std::string& prelude) {
    const std::string source = fmt::format("#version 300 es\n{}\n#line 1\n{}", prelude, Assets::Read(path));
    const char* text = source.c_str();
    const GLuint shader = glCreateShader(stage);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader);

    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) return;
    char log[kLogSize] = "";
    glGetShaderInfoLog(shader, kLogSize, nullptr, log);
    throw DataError("assets/" + path, LineOfShaderError(log), log);
}

}  // namespace

std::string Shader::PathOf(std::string_view name) {
    return fmt::format("shaders/{}.frag", name);
}

const Shader& Shader::Get(std::string_view name) {
    static OrderedMap<std::string, Shader> shaders;
    if (!shaders.Contains(name) && !Errors::Guard("shader", [&] { shaders.Add(name, Shader(name)); })) {
        shaders.Add(name, Shader(kStandardShader));
    }
    return shaders.At(name);
}

Shader::Shader(std::string_view name) : program(glCreateProgram()) {
    AttachShader(program, GL_VERTEX_SHADER, "shaders/batch.vert", "");
    AttachShader(program, GL_FRAGMENT_SHADER, PathOf(name), Assets::Read("shaders/common.glsl"));
    glLinkProgram(program);

    char text[kLogSize] = "";
    GLint linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (!linked) {
        glGetProgramInfoLog(program, kLogSize, nullptr, text);
        throw DataError("assets/" + PathOf(name), 1, text);
    }

    GLint count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    for (GLint index = 0; index < count; ++index) {
        GLint length = 0;
        GLenum type = 0;
        glGetActiveUniform(program, index, kLogSize, nullptr, &length, &type, text);
        if (std::string_view(text) != "picture") uniforms.push_back({text, glGetUniformLocation(program, text), type});
    }
}

void Shader::Use(const Material* material) const {
    glUseProgram(program);
    if (!material) return;
    int unit = 0;
    for (const auto& [name, location, type] : uniforms) {
        if (type == GL_FLOAT) {
            glUniform1f(location, material->GetFloat(name));
        } else if (type == GL_FLOAT_VEC4) {
            const Color color = material->GetColor(name);
            glUniform4f(location, color.r, color.g, color.b, color.a);
        } else if (type == GL_SAMPLER_2D || type == GL_SAMPLER_3D) {
            glUniform1i(location, ++unit);
            glActiveTexture(GL_TEXTURE0 + unit);
            const Texture* texture = material->GetTexture(name);
            (texture ? texture : Sprite::White()->texture())->Bind();
        }
    }
    glActiveTexture(GL_TEXTURE0);
}
