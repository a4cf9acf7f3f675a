#include "core/resources/GlobalTextureProvider.h"

#include "engine/render/Material.h"

void GlobalTextureProvider::Init() const {
    for (const auto& [name, picture] : textures) {
        // Sprites last as long as the program, so the pointer need not own their texture.
        Material::SetGlobalTexture(name, {std::shared_ptr<void>(), picture ? picture->texture() : nullptr});
    }
}
