#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

class Material;
class Texture;

// A linked program: the batcher's vertex shader, and one fragment shader with common.glsl put before it.
class Shader {
public:
    // What one uniform is set to.
    struct Argument {
        Vec4 value{};
        const Texture* texture = nullptr;

        bool operator==(const Argument&) const = default;
    };

    static std::string PathOf(std::string_view name);
    // Compiled on first use. A broken one is reported once, and the standard shader stands in for it.
    static const Shader& Get(std::string_view name);

    // The shader of a batch with no material. Without `effects` it only tints.
    static const Shader& Ordinary(bool effects);
    bool isOrdinary() const { return this == &Ordinary(false) || this == &Ordinary(true); }

    // Its uniforms, taken from the material by name.
    std::vector<Argument> ArgumentsFrom(const Material& material) const;
    // Makes it current. Texture unit 0 is left for the picture.
    void Use(std::span<const Argument> arguments) const;

private:
    struct Uniform {
        std::string name;
        int location;
        unsigned type;
    };

    explicit Shader(std::string_view name);

    unsigned program = 0;
    std::vector<Uniform> uniforms;
};
