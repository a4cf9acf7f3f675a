#pragma once

#include <string>
#include <string_view>
#include <vector>

class Material;

// A linked program: the batcher's vertex shader, and one fragment shader with common.glsl put before it.
class Shader {
public:
    static std::string PathOf(std::string_view name);
    // Compiled on first use. A broken one is reported once, and the standard shader stands in for it.
    static const Shader& Get(std::string_view name);

    // Makes it current. Its uniforms are taken from the material by name; texture unit 0 is left for the picture.
    void Use(const Material* material) const;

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
