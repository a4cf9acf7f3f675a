/*
 * Turns a puppet element into SVG markup: it poses a temporary Skeleton with the skin and pose
 * asked for, walks its slots from back to front and stretches each piece's drawing over the
 * corners that the skeleton gives.
 */
#include "engine/skeleton/PuppetDrawing.h"

#include "engine/render/art/SvgImage.h"
#include "engine/skeleton/Skeleton.h"

namespace {

bool HangsFrom(const SkeletonData& data, int bone, int ancestor) {
    while (bone >= 0 && bone != ancestor) bone = data.bones()[bone].parent;
    // A bone counts as hanging from itself. Past the root, bone is negative and matches no real
    // ancestor.
    return bone == ancestor;
}

std::string StretchOverCorners(const SvgImage& image, const std::array<Vec2, 4>& corners) {
    // The corners form a parallelogram, so three of them are enough to fix the matrix.
    const auto& [lowerLeft, lowerRight, upperRight, upperLeft] = corners;
    const Vec2 across = (upperRight - upperLeft) / image.viewBox.width;
    const Vec2 down = (lowerLeft - upperLeft) / image.viewBox.height;
    const Vec2 origin = upperLeft - across * image.viewBox.x - down * image.viewBox.y;
    return fmt::format(R"svg(<g transform="matrix({:f} {:f} {:f} {:f} {:f} {:f})">{}</g>)svg", across.x, across.y,
                       down.x, down.y, origin.x, origin.y, image.markup);
}

}  // namespace

std::string DrawPuppetAsSvg(const XmlElement& element) {
    const SkeletonData& data = *SkeletonData::Get(element.Require("skeleton"));
    Skeleton skeleton(data);
    if (const std::string* skin = element.Find("skin")) skeleton.SetSkin(data.GetSkin(*skin));
    if (const std::string* pose = element.Find("pose")) skeleton.SetLayers(std::array{PoseLayer{data.GetPose(*pose)}});

    const std::string* origin = element.Find("origin");
    const std::string* only = element.Find("only");
    const Vec2 anchor = origin ? skeleton.PlaceOf(data.GetBone(*origin)).origin : Vec2();
    // SVG's y runs downwards, hence the minus. With 100 pixels to a unit and an anchor of (1, 2),
    // the shift below is (-100, 200), which takes the anchor to the picture's origin.
    const Vec2 toPicture(data.pixelsPerUnit(), -data.pixelsPerUnit());
    const Affine placement = Affine::From(-anchor * toPicture, 0, toPicture);

    std::string shapes;
    for (const int slot : skeleton.SlotsInDrawOrder()) {
        const Sprite* sprite = skeleton.SpriteOf(slot);
        if (!sprite || (only && !HangsFrom(data, data.slots()[slot].bone, data.GetBone(*only)))) continue;
        shapes += StretchOverCorners(sprite->Drawing(), skeleton.CornersOf(slot, placement));
    }
    return shapes;
}
