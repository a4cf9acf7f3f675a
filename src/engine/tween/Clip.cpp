/*
 * Poses objects from the tracks of a clip at a given time, and parses colour and sprite keys.
 * `Apply` picks the object, then sets position, scale and rotation, look and finally the active
 * state, passing over what has no keys. No state is kept between calls, so any time can be applied
 * after any other. Curves and colours are blended between keys, while sprites and the active state
 * step from one key to the next.
 */
#include "engine/tween/Clip.h"

#include "engine/base/Strings.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/WorldLabel.h"
#include "engine/tween/Tinting.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace {

// Reads the time of a key, and returns the text of its value.
std::string_view ReadKeyTime(std::string_view text, float& time) {
    // Trimming comes first so that the first space found is the one after the time: " 0.5
    // mine_lit" gives 0.5 and "mine_lit".
    text = Strings::Trim(text);
    const size_t gap = text.find(' ');
    if (gap == text.npos) Strings::ThrowNotA("time followed by a value", text);
    time = Strings::Parse<float>(text.substr(0, gap));
    return Strings::Trim(text.substr(gap));
}

// The last key that is not after `time`, or else the first.
template <class Key>
int KeyIndexAt(const List<Key>& keys, float time) {
    // Needs at least one key, in order of time. With keys at 0, 1 and 2, a time of 1.5 finds index
    // 2 and steps back to 1; a time of -1 would give -1 and is raised to 0.
    return std::max(static_cast<int>(std::ranges::upper_bound(keys, time, {}, &Key::time) - keys.begin()) - 1, 0);
}

// An empty curve evaluates to 0, which would move or flatten the object, so the present value is
// passed in to stand for it.
float EvaluateOr(const Curve& curve, float time, float unchanged) {
    return curve.empty() ? unchanged : curve.Evaluate(time);
}

void ShowSprite(Image& image, const Sprite* sprite) {
    image.SetSprite(sprite);
}

void ShowSprite(SpriteRenderer& renderer, const Sprite* sprite) {
    renderer.sprite = sprite;
}

// Calls `change` with the object's component of the first of these kinds that it has.
template <class... Kinds>
void ChangeFirstOf(GameObject& object, std::string_view property, auto change) {
    const auto tryChange = [&](auto* component) {
        if (component) change(*component);
        return component != nullptr;
    };
    // The fold stops at the first component found, so the order of `Kinds` is an order of
    // preference.
    if (!(tryChange(object.FindComponent<Kinds>()) || ...)) {
        throw GameError(fmt::format("{} has no {} to animate", object.path(), property));
    }
}

}  // namespace

void ParseText(std::string_view text, ColorKey& out) {
    ParseText(ReadKeyTime(text, out.time), out.color);
}

void ParseText(std::string_view text, SpriteKey& out) {
    ParseText(ReadKeyTime(text, out.time), out.sprite);
}

void ClipTrack::Apply(GameObject& self, float time) const {
    // An id without a live object means that the named target is gone. The track is then skipped
    // rather than applied to `self`.
    const bool hasTarget = target.objectId() != ObjectId();
    if (hasTarget && !target) return;
    GameObject& object = hasTarget ? *target : self;
    ApplyPosition(object, time);
    ApplyScaleAndRotation(object.transform(), time);
    ApplyLook(object, time);
    // Reads the key's own value instead of evaluating the curve: between "0 0" and "1 1" a blend
    // would already be nonzero at 0.1 and show the object too early.
    if (!active.empty()) object.SetActive(active.keys()[KeyIndexAt(active.keys(), time)].value != 0);
}

float ClipTrack::EndTime() const {
    float end = std::max(color.empty() ? 0 : color.back().time, sprite.empty() ? 0 : sprite.back().time);
    for (const Curve* curve :
         {&x, &y, &z, &scale, &scaleX, &scaleY, &angle, &angleX, &angleY, &alpha, &fill, &active}) {
        end = std::max(end, curve->endTime());
    }
    return end;
}

void ClipTrack::ApplyPosition(GameObject& object, float time) const {
    if (x.empty() && y.empty() && z.empty()) return;
    // A rectangle takes x and y only; its z curve is not used.
    if (RectTransform* rect = object.rectTransformOrNull()) {
        const Vec2 now = rect->anchoredPosition();
        return rect->SetAnchoredPosition({EvaluateOr(x, time, now.x), EvaluateOr(y, time, now.y)});
    }
    const Vec3 now = object.transform().localPosition();
    object.transform().SetLocalPosition(
        {EvaluateOr(x, time, now.x), EvaluateOr(y, time, now.y), EvaluateOr(z, time, now.z)});
}

void ClipTrack::ApplyScaleAndRotation(Transform& transform, float time) const {
    if (!scale.empty() || !scaleX.empty() || !scaleY.empty()) {
        // `scale` sets all three axes and the single axes then override it: a scale of 2 with a
        // scaleX of 3 gives (3, 2, 2).
        const Vec3 base = scale.empty() ? transform.localScale() : Vec3(scale.Evaluate(time));
        transform.SetLocalScale({EvaluateOr(scaleX, time, base.x), EvaluateOr(scaleY, time, base.y), base.z});
    }
    if (!angle.empty() || !angleX.empty() || !angleY.empty()) {
        // One angle curve is enough to set all three angles, and those without keys become 0.
        transform.SetLocalEulerAngles({angleX.Evaluate(time), angleY.Evaluate(time), angle.Evaluate(time)});
    }
}

void ClipTrack::ApplyLook(GameObject& object, float time) const {
    if (!color.empty()) {
        ChangeFirstOf<Graphic, SpriteRenderer, WorldLabel>(
            object, "colour", [&](auto& drawn) { Tinting::SetColor(drawn, ColorAt(time)); });
    }
    // Comes after the colour because it replaces the alpha which that has just set, where both
    // reach the same component. The clamp absorbs eases that overshoot.
    if (!alpha.empty()) {
        ChangeFirstOf<CanvasGroup, Graphic, SpriteRenderer, WorldLabel>(
            object, "alpha", [&](auto& drawn) { Tinting::SetAlpha(drawn, Math::Clamp01(alpha.Evaluate(time))); });
    }
    if (!fill.empty()) {
        ChangeFirstOf<Image>(object, "fill", [&](Image& image) { image.SetFillAmount(fill.Evaluate(time)); });
    }
    if (!sprite.empty()) {
        ChangeFirstOf<Image, SpriteRenderer>(
            object, "sprite", [&](auto& drawn) { ShowSprite(drawn, sprite[KeyIndexAt(sprite, time)].sprite); });
    }
}

Color ClipTrack::ColorAt(float time) const {
    const int index = KeyIndexAt(color, time);
    const ColorKey& from = color[index];
    // At the last key both ends are the same key, which keeps the index within the list.
    const ColorKey& to = color[std::min(index + 1, color.count() - 1)];
    return Math::Lerp(from.color, to.color, Math::InverseLerp(from.time, to.time, time));
}

float Clip::Duration() const {
    if (length > 0) return length;
    float end = 0;
    for (const ClipTrack& track : tracks) end = std::max(end, track.EndTime());
    for (const Moment& moment : moments) end = std::max(end, moment.time);
    return end;
}
