/*
 * Compiles, links and caches the shader programs, and carries a material's values into their
 * uniforms. The constructor lists the active uniforms, ArgumentsFrom makes one argument for each
 * in that order, and Use pairs the two by index. Arguments therefore have to come from the same
 * shader they are used with.
 */
#include "engine/render/gl/Shader.h"

#include <map>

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
    // While it is attached, the shader is merely marked for deletion, so its status and log can
    // still be read below.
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

// A map does not move its entries, so the references returned stay valid as more shaders are
// added, and isOrdinary can compare addresses.
const Shader& Shader::Get(std::string_view name) {
    static std::map<std::string, Shader, std::less<>> shaders;
    if (const auto known = shaders.find(name); known != shaders.end()) return known->second;
    Errors::Guard("shader", [&] { shaders.emplace(name, Shader(name)); });
    // Storing the substitute under the broken name keeps later calls from compiling the broken one
    // again. It is made outside the guard, so a failure of the standard shader itself reaches the
    // caller.
    if (!shaders.contains(name)) shaders.emplace(name, Shader(kStandardShader));
    return shaders.find(name)->second;
}

// Most batches need no more than a tint, and a software renderer feels every instruction.
const Shader& Shader::Ordinary(bool effects) {
    static const Shader &standard = Get(kStandardShader), &tint = Get("tint");
    return effects ? standard : tint;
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
        // `picture` is left out because a sampler starts at unit 0 after linking, which is where
        // the batch's texture is bound.
        if (std::string_view(text) != "picture") uniforms.push_back({text, glGetUniformLocation(program, text), type});
    }
}

std::vector<Shader::Argument> Shader::ArgumentsFrom(const Material& material) const {
    std::vector<Argument> arguments;
    for (const auto& [name, location, type] : uniforms) {
        // Added for every uniform, even one of a type not handled below, since skipping one would
        // shift those after it in Use.
        Argument& argument = arguments.emplace_back();
        if (type == GL_FLOAT) {
            argument.value.x = material.GetFloat(name);
        } else if (type == GL_FLOAT_VEC4) {
            const Color color = material.GetColor(name);
            argument.value = {color.r, color.g, color.b, color.a};
        } else if (type == GL_SAMPLER_2D || type == GL_SAMPLER_3D) {
            const Texture* texture = material.GetTexture(name);
            argument.texture = texture ? texture : Sprite::White()->texture();
        }
    }
    return arguments;
}

void Shader::Use(std::span<const Argument> arguments) const {
    glUseProgram(program);
    int unit = 0;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const auto& [value, texture] = arguments[i];
        const Uniform& uniform = uniforms[i];
        if (texture) {
            // Counts up before use, so the first texture gets unit 1 and the second unit 2, and
            // unit 0 stays free.
            glUniform1i(uniform.location, ++unit);
            glActiveTexture(GL_TEXTURE0 + unit);
            texture->Bind();
        } else if (uniform.type == GL_FLOAT) {
            glUniform1f(uniform.location, value.x);
        } else if (uniform.type == GL_FLOAT_VEC4) {
            glUniform4f(uniform.location, value.x, value.y, value.z, value.w);
        }
    }
    // Later binds act on the active unit, so without this the picture would replace the last
    // argument's texture.
    glActiveTexture(GL_TEXTURE0);
}
