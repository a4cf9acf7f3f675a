/*
 * Draws a skeleton as a grid of posed cells. PoseCells makes a row for each pairing of skin and
 * animation, with the same number of frames in each. PreviewSkeleton then finds bounds that hold
 * them all, so that one scale serves every cell and the frames can be compared. The poses are
 * finished before any drawing starts, and DrawContactSheet calls back for each by its index.
 */
#include "Preview.h"
#include "engine/base/Errors.h"
#include "engine/base/Strings.h"
#include "engine/render/Batcher.h"
#include "engine/skeleton/Skeleton.h"

namespace {

constexpr int kMostStripPixels = 12000;
constexpr float kStripMargin = 0.5f;
constexpr int kFramesOfAnAnimation = 8;

template <class Item>
List<std::string> ExpandNames(const std::vector<std::string>& names, const List<const Item*>& all) {
    // No names give one empty name, which stands for the default skin or the setup pose, so the
    // loops in PoseCells still run once. "all" counts only as the first name, and names after it
    // are then ignored.
    if (names.empty()) return {""};
    if (names.front() != "all") return names;
    List<std::string> expanded;
    for (const Item* item : all) expanded.push_back(item->name());
    return expanded;
}

// `share` runs from 0 to 1 over the topmost animation; those below it loop.
std::vector<PoseLayer> LayersAt(const SkeletonData& data, const std::string& animations, float share) {
    std::vector<PoseLayer> layers;
    if (animations.empty()) return layers;
    const List<std::string> names = Strings::Split(animations, "+");
    const float time = data.GetPose(names.back())->duration() * share;
    for (int track = 0; track < names.count(); ++track) {
        const Animation* animation = data.GetPose(names[track]);
        // With idle of 1 s under chop of 1.5 s, a share of 1 gives a time of 1.5: chop stands at
        // its end and idle has wrapped to 0.5. The topmost never wraps, as share is at most 1, and
        // an animation of no length is left alone.
        const bool wraps = animation->duration() > 0 && time > animation->duration();
        layers.push_back({animation, track, wraps ? Math::Repeat(time, animation->duration()) : time});
    }
    return layers;
}

void HoldSprites(Skeleton& skeleton, const std::vector<std::string>& held) {
    for (const std::string& pair : held) {
        const List<std::string> sides = Strings::Split(pair, "=");
        skeleton.SetAttachment(skeleton.data().GetSlot(sides.front()),
                               std::make_shared<Attachment>(Attachment{.sprite = Sprite::Get(sides.back())}));
    }
}

std::string DescribeRow(const SkeletonData& data, const std::string& skin, const std::string& animations) {
    std::string text = fmt::format("{} {}", skin.empty() ? "default" : skin, animations);
    if (animations.empty()) return text;
    // Length and events are those of the topmost animation alone, so "idle+chop" tells about chop.
    // The temporary layers only point to the animation, so it outlasts them.
    const Animation& top = *LayersAt(data, animations, 0).back().animation;
    text += fmt::format(" {:.2f} s", top.duration());
    for (const AnimationEvent& event : top.events()) text += fmt::format(", {} at {:.2f}", event.name, event.time);
    return text;
}

struct StripCell {
    Skeleton skeleton;
    std::string caption;
};

List<StripCell> PoseCells(const SkeletonData& data, const PreviewOptions& options, int frames) {
    List<StripCell> cells;
    for (const std::string& skin : ExpandNames(options.skins, data.skins())) {
        for (const std::string& animations : ExpandNames(options.animations, data.animations())) {
            fmt::print("{}\n", DescribeRow(data, skin, animations));
            for (int frame = 0; frame < frames; ++frame) {
                // Eight frames have shares of 0, 1/7 and so on up to 1, both ends included. A
                // single frame has 0.
                const auto layers = LayersAt(data, animations, static_cast<float>(frame) / std::max(frames - 1, 1));
                Skeleton skeleton(data);
                if (!skin.empty()) skeleton.SetSkin(data.GetSkin(skin));
                HoldSprites(skeleton, options.held);
                skeleton.SetLayers(layers);
                const std::string& title = animations.empty() ? skin : animations;
                // The first cell names its row, and later ones give the time of the topmost
                // animation. Without animations there are no layers to read a time from, so frames
                // must then be 1.
                cells.push_back(
                    {std::move(skeleton), frame == 0 ? title : fmt::format("{:.2f} s", layers.back().time)});
            }
        }
    }
    if (cells.empty()) throw GameError("the skeleton has no animations");
    return cells;
}

Rect BoundsOfAll(List<StripCell>& cells) {
    Vec2 low, high;
    for (StripCell& cell : cells) {
        low = glm::min(low, cell.skeleton.Bounds().min());
        high = glm::max(high, cell.skeleton.Bounds().max());
    }
    return Rect::FromCorners(low - kStripMargin, high + kStripMargin);
}

void DrawBones(Batcher& batcher, Skeleton& skeleton, const Affine& placement) {
    constexpr float kJointPixels = 2;
    for (int i = 0; i < skeleton.data().bones().count(); ++i) {
        const Affine place = placement * skeleton.PlaceOf(i);
        const Vec2 joint = place.origin, tip = place.Point(skeleton.data().bones()[i].tip);
        // Lies across the bone, two pixels long. The quad's last two corners are both the tip,
        // which makes it a wedge that narrows from the joint.
        const Vec2 side = Math::Normalized(Vec2(joint.y - tip.y, tip.x - joint.x)) * kJointPixels;
        batcher.DrawQuad(nullptr, {Vertex{{joint + side, 0}}, {{joint - side, 0}}, {{tip, 0}}, {{tip, 0}}},
                         {Colors::kYellow});
        batcher.Draw(nullptr, Rect::FromCorners(joint - kJointPixels, joint + kJointPixels), {Colors::kGreen});
    }
}

}  // namespace

Bitmap PreviewSkeleton(const std::string& name, const PreviewOptions& options) {
    // Asking for one frame is the same as not asking: an animation then gets eight.
    const int frames = options.animations.empty() ? 1 : options.frames > 1 ? options.frames : kFramesOfAnAnimation;
    List<StripCell> cells = PoseCells(*SkeletonData::Get(name), options, frames);
    const Rect bounds = BoundsOfAll(cells);
    // The longer side fills the cell: bounds of 10 by 20 at 160 pixels give a scale of 8 and a
    // cell of 80 by 160.
    const float scale = static_cast<float>(options.cellSize) / std::max(bounds.width, bounds.height);
    const Vec2 size = glm::ceil(bounds.size() * scale);
    const int rows = cells.count() / frames;
    // Padding and captions are not counted. 200 frames of 160 pixels would be 32000 wide and are
    // refused.
    if (frames > 1 && std::max(size.x * frames, size.y * rows) > kMostStripPixels) {
        throw GameError("the picture would be too large: ask for fewer rows or frames, or smaller cells");
    }

    const auto drawCell = [&](Batcher& batcher, int index, const Rect& room) {
        // Puts the lower left corner of the bounds at that of the room. The skeleton's own origin
        // lands on placement.origin, and the ground is shaded from there down.
        const Affine placement = Affine::From(room.min() - bounds.min() * scale, 0, Vec2(scale));
        const Rect ground = Rect::FromCorners(room.min(), {room.max().x, placement.origin.y});
        batcher.PushClip(room);
        batcher.Draw(nullptr, ground, {Colors::kBlack.WithAlpha(0.2f)});
        cells[index].skeleton.Draw(batcher, {}, placement);
        if (options.bones) DrawBones(batcher, cells[index].skeleton, placement);
        batcher.PopClip();
        return cells[index].caption;
    };
    return DrawContactSheet(cells.count(), size, options.background, drawCell, frames > 1 ? frames : 0);
}
