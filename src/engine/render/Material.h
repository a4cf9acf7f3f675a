#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Fields.h"
#include "engine/render/Sprite.h"

class Texture;

// A fragment shader and the values of its uniforms. With no shader named it is the standard one, which batches best.
class Material {
public:
    Material() = default;
    explicit Material(std::string shader) : shader(std::move(shader)) {}

    float GetFloat(std::string_view name, float fallback = 0) const { return floats.ValueOr(name, fallback); }
    void SetFloat(std::string_view name, float value) { floats[name] = value; }
    Color GetColor(std::string_view name, Color fallback = Colors::kWhite) const {
        return colors.ValueOr(name, fallback);
    }
    void SetColor(std::string_view name, Color value) { colors[name] = value; }
    bool hasValues() const { return !floats.empty() || !colors.empty(); }

    // The material's own texture of that name, or else the global one, or else null.
    const Texture* GetTexture(std::string_view name) const;
    void SetTexture(std::string_view name, std::shared_ptr<const Texture> texture);
    // Seen by every shader that declares a sampler of that name.
    static void SetGlobalTexture(std::string_view name, std::shared_ptr<const Texture> texture);

    FIELDS(shader, floats, colors, pictures)

    // A file in assets/shaders, without ".frag".
    std::string shader;

private:
    OrderedMap<std::string, float> floats;
    OrderedMap<std::string, Color> colors;
    OrderedMap<std::string, const Sprite*> pictures;
    OrderedMap<std::string, std::shared_ptr<const Texture>> textures;
};

// The shader's name alone. Throws when there is no such shader.
void ParseText(std::string_view text, Material& out);
