/*
 * Looks up the textures of a material and reads its shader's name from text. Global textures live
 * in one map that all materials share and that is emptied when the engine resets.
 */
#include "engine/render/Material.h"

#include "engine/base/Assets.h"
#include "engine/base/Errors.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Shader.h"
#include "engine/scene/Engine.h"

namespace {

OrderedMap<std::string, std::shared_ptr<const Texture>>& GlobalTextures() {
    static OrderedMap<std::string, std::shared_ptr<const Texture>> textures;
    return textures;
}

void ForgetGlobalTextures() {
    GlobalTextures().clear();
}

}  // namespace

ON_ENGINE_RESET(ForgetGlobalTextures)

const Texture* Material::GetTexture(std::string_view name) const {
    // An entry that holds null counts as missing, so setting a null texture uncovers the picture
    // or global texture of that name.
    if (const auto texture = textures.ValueOr(name)) return texture.get();
    if (const Sprite* picture = pictures.ValueOr(name)) return picture->texture();
    return GlobalTextures().ValueOr(name).get();
}

void Material::SetTexture(std::string_view name, std::shared_ptr<const Texture> texture) {
    textures[name] = std::move(texture);
}

void Material::SetGlobalTexture(std::string_view name, std::shared_ptr<const Texture> texture) {
    GlobalTextures()[name] = std::move(texture);
}

void ParseText(std::string_view text, Material& out) {
    // Empty text passes and selects the standard shader. The check comes before the assignment, so
    // a failure leaves the material as it was.
    if (!text.empty() && !Assets::Exists(Shader::PathOf(text))) {
        throw GameError(fmt::format("there is no shader \"{}\"", text));
    }
    out.shader = text;
}
