#include "engine/ui/Image.h"

#include "engine/render/Batcher.h"
#include "engine/ui/RectGeometry.h"

REGISTER_COMPONENT(Image)

namespace {

// A sweep is cut at the middle of each edge and at each corner.
constexpr int kSweepSectors = 8;

// The part of the unit square that a linear fill shows.
Rect FilledPart(ImageFill fill, float amount) {
    switch (fill) {
        case ImageFill::Right: return {1 - amount, 0, amount, 1};
        case ImageFill::Bottom: return {0, 0, 1, amount};
        case ImageFill::Top: return {0, 1 - amount, 1, amount};
        default: return {0, 0, amount, 1};
    }
}

// Where a ray from the middle of the unit square leaves it. Turns count clockwise from the top.
Vec2 SquareRim(float turns) {
    const Vec2 direction(std::sin(turns * 2 * Math::kPi), std::cos(turns * 2 * Math::kPi));
    return 0.5f + direction * 0.5f / std::max(std::abs(direction.x), std::abs(direction.y));
}

Vec2 PointWithin(const Rect& rect, Vec2 fraction) {
    return rect.min() + rect.size() * fraction;
}

}  // namespace

void Image::SetFillAmount(float amount) {
    fillAmount_ = std::isnan(amount) ? 0 : Math::Clamp01(amount);
}

void Image::Draw(const GraphicContext& context) {
    if (fill_ != ImageFill::None && fillAmount_ <= 0) return;
    const Rect rect = PictureRect(context.rect);
    const Paint paint{.color = context.color, .grey = context.greyscale ? 1.f : 0.f, .additive = additive ? 1.f : 0.f};
    if (material_) context.batcher.SetMaterial(material_.get());
    if (fill_ == ImageFill::None || fillAmount_ >= 1) {
        DrawWhole(context.batcher, rect, paint);
    } else if (fill_ >= ImageFill::RadialTop) {
        DrawRadialFill(context.batcher, rect, paint);
    } else {
        DrawLinearFill(context, rect, paint);
    }
    if (material_) context.batcher.SetMaterial(nullptr);
}

Rect Image::PictureRect(const Rect& rect) const {
    if (!preserveAspect || !sprite_) return rect;
    const Vec2 scales = rect.size() / sprite_->size();
    const Vec2 size = sprite_->size() * std::min(scales.x, scales.y);
    const Vec2 corner = rect.center() - size / 2.f;
    return Rect::FromCorners(corner, corner + size);
}

void Image::DrawWhole(Batcher& batcher, const Rect& rect, const Paint& paint) const {
    if (sprite_ && tiled) return batcher.DrawTiled(sprite_, rect, sprite_->size() * spriteScale, paint);
    if (sprite_ && sprite_->hasBorder()) return batcher.DrawSliced(sprite_, rect, paint, spriteScale);
    batcher.Draw(sprite_, rect, paint);
}

void Image::DrawLinearFill(const GraphicContext& context, const Rect& rect, const Paint& paint) const {
    const Rect part = FilledPart(fill_, fillAmount_);
    const Rect filled = Rect::FromCorners(PointWithin(rect, part.min()), PointWithin(rect, part.max()));
    if (!sprite_ || (!tiled && !sprite_->hasBorder())) return context.batcher.Draw(sprite_, filled, paint, part);
    // A sliced bar keeps both of its rounded ends; a pattern is uncovered, and stays where it is.
    if (!tiled) return DrawWhole(context.batcher, filled, paint);
    context.batcher.PushClip(RectGeometry::Bounds(filled, context.matrix));
    DrawWhole(context.batcher, rect, paint);
    context.batcher.PopClip();
}

void Image::DrawRadialFill(Batcher& batcher, const Rect& rect, const Paint& paint) const {
    static constexpr std::array<uint16_t, 3 * kSweepSectors> kFan{0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5,
                                                                  0, 5, 6, 0, 6, 7, 0, 7, 8, 0, 8, 9};
    const auto vertexAt = [&](Vec2 uv) { return Vertex{Vec3(PointWithin(rect, uv), 0), uv, Colors::kWhite}; };
    const float origin = static_cast<float>(static_cast<int>(fill_) - static_cast<int>(ImageFill::RadialTop)) / 4;
    const auto sectors = static_cast<size_t>(Math::CeilToInt(fillAmount_ * kSweepSectors));

    std::array<Vertex, kSweepSectors + 2> vertices{vertexAt(Vec2(0.5f))};
    for (size_t i = 0; i <= sectors; ++i) {
        const float swept = std::min(static_cast<float>(i) / kSweepSectors, fillAmount_);
        vertices[i + 1] = vertexAt(SquareRim(clockwise_ ? origin + swept : origin - swept));
    }
    batcher.DrawTriangles(sprite_, std::span(vertices).first(sectors + 2), std::span(kFan).first(3 * sectors), paint);
}
