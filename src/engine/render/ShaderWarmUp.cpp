#include "engine/render/ShaderWarmUp.h"

#include "engine/base/Assets.h"
#include "engine/render/RenderTexture.h"

ShaderWarmUp::ShaderWarmUp() {
    for (const std::string& path : Assets::Find("shaders", ".frag"))
        waiting.push_back(std::filesystem::path(path).stem());
}

void ShaderWarmUp::Step() {
    if (waiting.empty()) return;
    const Material material(std::move(waiting.back()));
    waiting.pop_back();
    // A software renderer compiles anew for a picture whose sides are no powers of two.
    const RenderTexture flat(3, 3);
    RenderTexture target(1, 1);
    for (const Sprite* picture : {Sprite::White(), flat.sprite()})
        target.DrawQuad(picture, Batcher::kWholePicture, {}, material);
    // Mipmaps are made by shaders of the driver's own.
    const Texture mipmapped(96, 48);
    target.DrawQuad(mipmapped.sprite(), Batcher::kWholePicture);
    target.Read();
}

void ShaderWarmUp::Finish() {
    while (!waiting.empty()) Step();
}
