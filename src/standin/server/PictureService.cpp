#include "standin/server/PictureService.h"

#include "engine/base/Assets.h"
#include "engine/render/Png.h"
#include "engine/render/art/SvgImage.h"

PictureService::PictureService(ApiRoutes& routes) {
    for (const std::string& file : Assets::Find("server/pictures", ".svg")) {
        routes.AddRaw(
            "GET", fmt::format("/pictures/{}.png", std::filesystem::path(file).stem().string()),
            [this, file](const ApiRequest&) { return Picture(file); }, ApiRoutes::Access::Anyone);
    }
}

RawReply PictureService::Picture(const std::string& file) {
    if (!encoded.Contains(file)) {
        const XmlElement svg = XmlElement::Load(file);
        const Vec2 size = SvgImage::SizeOf(svg);
        const SvgImage drawing = SvgImage::Flatten(svg, svg);
        encoded.Add(file, Png::Encode(drawing.Rasterise(Math::RoundToInt(size.x), Math::RoundToInt(size.y))));
    }
    return {.body = encoded.At(file), .contentType = "image/png"};
}
