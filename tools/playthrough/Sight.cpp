#include "Sight.h"

#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/text/WorldLabel.h"
#include "engine/ui/CanvasContents.h"
#include "engine/ui/widgets/Button.h"

namespace {

// A backdrop at least this opaque hides what is behind it.
constexpr float kHidingAlpha = 0.4f;

struct Seen {
    GameObject* object;
    Vec2 position;
    std::string text;
};

bool Hides(const VisibleGraphic& cover, const Rect& area) {
    const Rect shared = cover.screenRect.Intersection(area);
    const bool coversNearlyAll = shared.width * shared.height >= 0.9f * area.width * area.height;
    return coversNearlyAll && cover.graphic->blocksTaps() && cover.graphic->alpha() >= kHidingAlpha;
}

std::optional<Vec2> ScreenPointOf(const GameObject& worldObject) {
    const Camera* camera = Camera::main();
    if (!camera) return std::nullopt;
    const Vec2 point = camera->WorldToScreenPoint(worldObject.transform().position());
    if (!Rect::FromCorners({}, Screen::size()).Contains(point)) return std::nullopt;
    return point;
}

// From front to back.
List<Seen> Look() {
    List<Seen> seen;
    const std::vector<VisibleGraphic> graphics = CanvasContents::VisibleGraphics();
    for (auto each = graphics.rbegin(); each != graphics.rend(); ++each) {
        GameObject& object = each->graphic->gameObject();
        const auto hides = [&](const VisibleGraphic& cover) {
            return Hides(cover, each->screenRect) && !cover.graphic->gameObject().IsWithin(object);
        };
        if (std::none_of(graphics.rbegin(), each, hides))
            seen.push_back({&object, each->screenRect.center(), each->graphic->VisibleText()});
    }
    for (WorldLabel* label : Scenes::FindAll<WorldLabel>()) {
        const auto point = ScreenPointOf(label->gameObject());
        if (point && !EventSystem::IsOverInterface(*point))
            seen.push_back({&label->gameObject(), *point, label->plainText()});
    }
    return seen;
}

bool PathEndsIn(const GameObject& object, std::string_view end) {
    return end.ends_with(object.name()) && ("/" + object.path()).ends_with(fmt::format("/{}", end));
}

// Whole texts come before those that only contain the words.
List<Seen> FindText(const std::string& words) {
    const auto comparable = [](const std::string& text) { return Utf8::ToLower(Strings::Replace(text, "\n", " ")); };
    const std::string wanted = comparable(words);
    List<Seen> found = Look();
    found.RemoveIf(
        [&](const Seen& each) { return each.text.empty() || !Strings::Contains(comparable(each.text), wanted); });
    std::ranges::stable_partition(found, [&](const Seen& each) { return comparable(each.text) == wanted; });
    return found;
}

List<Seen> FindObjects(const std::string& path) {
    List<Seen> found;
    for (const auto& [object, position] : EventSystem::Tappables()) {
        if (PathEndsIn(*object, path)) found.push_back({object, position});
    }
    for (const Seen& each : Look()) {
        for (GameObject* object = each.object; object; object = object->parent()) {
            if (!PathEndsIn(*object, path)) continue;
            if (const RectTransform* rect = object->rectTransformOrNull())
                found.push_back({object, rect->WorldBounds().center()});
            found.push_back({object, each.position});
        }
    }
    for (Renderer* renderer : Scenes::FindAll<Renderer>()) {
        for (GameObject* object = &renderer->gameObject(); object; object = object->parent()) {
            const auto point = PathEndsIn(*object, path) ? ScreenPointOf(renderer->gameObject()) : std::nullopt;
            if (point) found.push_back({object, *point});
        }
    }
    return found;
}

List<Seen> Find(const Command::Word& target) {
    return target.quoted ? FindText(target.text) : FindObjects(target.text);
}

bool ReceivesPress(const Seen& target) {
    const GameObject* hit = CanvasContents::ObjectAt(target.position);
    const GameObject* handler = EventSystem::PressTargetAt(target.position);
    return !hit || hit->IsWithin(*target.object) || (handler && target.object->IsWithin(*handler));
}

// "Tap to continue" lies over a button of which it is no part.
bool IsCaption(const Seen& target) {
    const GameObject* handler = EventSystem::PressTargetAt(target.position);
    return !target.text.empty() && handler && handler->parent() && target.object->IsWithin(*handler->parent());
}

std::string ShortPath(const GameObject& object) {
    constexpr int kNamesShown = 4;
    List<std::string> names = Strings::Split(object.path(), "/");
    while (names.count() > kNamesShown) names.RemoveAt(0);
    return Strings::Join(names, "/");
}

}  // namespace

bool Sight::IsVisible(const Command::Word& target) {
    return !Find(target).empty();
}

std::optional<Tappable> Sight::AnyControl(RandomGenerator& random,
                                          const std::function<bool(const std::string& path)>& accepts) {
    List<Tappable> controls = EventSystem::Tappables();
    controls.RemoveIf([&](const Tappable& control) { return !accepts(control.object->path()); });
    if (controls.empty()) return std::nullopt;
    return controls[random.Range(0, controls.count())];
}

Vec2 Sight::PointOf(const Command::Word& target) {
    const List<Seen> found = Find(target);
    if (found.empty()) throw GameError(fmt::format("{} is not visible", target.text));
    for (const auto reaches : {ReceivesPress, IsCaption}) {
        if (const int index = found.FindIndex(reaches); index >= 0) return found[index].position;
    }
    throw GameError(fmt::format("{} would take the press", CanvasContents::ObjectAt(found[0].position)->path()));
}

List<std::string> Sight::Texts() {
    List<std::string> texts;
    for (const Seen& each : Look()) {
        if (!each.text.empty()) texts.push_back(each.text);
    }
    std::ranges::reverse(texts);
    return texts;
}

List<std::string> Sight::ClippedLabels() {
    List<std::string> clipped;
    for (const Seen& each : Look()) {
        const Label* label = each.object->FindComponent<Label>();
        if (label && label->Overflows())
            clipped.push_back(fmt::format("{} \"{}\"", ShortPath(*each.object), each.text));
    }
    return clipped;
}

List<std::string> Sight::CrowdedButtons(const std::string& path) {
    const Ref<GameObject> root = Scenes::Find(path);
    if (!root) throw GameError(fmt::format("{} is not visible", path));
    const Rect screen = Rect::FromCorners({}, Screen::size());
    List<std::string> crowded;
    List<const GameObject*> earlier;
    for (const Ref<Button>& button : root->GetComponentsInChildren<Button>()) {
        const GameObject& object = button->gameObject();
        const Rect area = object.rectTransform().WorldBounds();
        if (!screen.Contains(area.min()) || !screen.Contains(area.max()))
            crowded.push_back(fmt::format("{} and the edge", ShortPath(object)));
        for (const GameObject* other : earlier) {
            const Rect shared = area.Intersection(other->rectTransform().WorldBounds());
            if (shared.width > 0 && shared.height > 0)
                crowded.push_back(fmt::format("{} and {}", ShortPath(object), ShortPath(*other)));
        }
        earlier.push_back(&object);
    }
    return crowded;
}

List<std::string> Sight::UntranslatedLabels() {
    List<std::string> untranslated;
    for (const std::string& key : Locale::missingKeys()) {
        // Plain words are looked up too, such as a server's texts, and rightly stand for themselves.
        if (!Strings::Contains(key, "_") || Strings::Contains(key, " ")) continue;
        for (const Seen& each : FindText(key))
            untranslated.push_back(fmt::format("{} in {}", key, ShortPath(*each.object)));
    }
    return untranslated;
}

std::string Sight::Describe() {
    std::string lines;
    const auto describe = [&](std::string_view kind, const Seen& each) {
        const std::string text =
            each.text.empty() ? "" : fmt::format(" \"{}\"", Strings::Replace(each.text, "\n", " "));
        lines += fmt::format("{} {}{} at {:.0f} {:.0f}\n", kind, ShortPath(*each.object), text, each.position.x,
                             Screen::height() - each.position.y);
    };
    const List<Seen> seen = Look();
    for (auto each = seen.rbegin(); each != seen.rend(); ++each) {
        if (!each->text.empty()) describe("text", *each);
    }
    for (const auto& [object, position] : EventSystem::Tappables()) describe("tap ", {object, position});
    return lines;
}
