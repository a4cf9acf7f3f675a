/*
 * Turns expanded XML into objects in two passes over the same elements. Build makes an object,
 * attaches it, applies the attributes of its element, then recurses into child objects and notes
 * each component in unread. ReadFields has to wait until the whole tree stands: it walks that list
 * and fills in the fields, with reading set to the component's own object as the starting point
 * for references.
 */
#include "engine/scene/TemplateBuilder.h"

#include "engine/base/Strings.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/TemplateExpander.h"
#include "engine/scene/Templates.h"

namespace {

// Rotation and scale stay text because the number of words in them decides what they mean.
struct ObjectAttributes {
    FIELDS(name, active, layer, pos, rotation, scale)

    void ApplyTo(GameObject& object) const {
        object.SetName(name);
        Lifecycle::SetActiveQuietly(object, active);
        // A named layer wins, otherwise the parent's is inherited. This is why Build attaches an
        // object before applying its attributes, and finishes those of the parent before it
        // recurses.
        object.SetLayer(!layer.empty()    ? Layers::Named(layer)
                        : object.parent() ? object.parent()->layer()
                                          : Layers::kDefault);
        // One angle turns about z, and two factors leave z alone.
        const auto angles = ParseAs<Vec3>(rotation);
        const auto factors = ParseAs<Vec3>(scale);
        object.transform().SetLocalEulerAngles(Strings::Words(rotation).size() == 1 ? Vec3(0, 0, angles.z) : angles);
        object.transform().SetLocalScale(Strings::Words(scale).size() == 2 ? Vec3(factors.x, factors.y, 1) : factors);
        object.transform().SetLocalPosition(pos);
    }

    std::string name, layer, rotation = "0", scale = "1";
    bool active = true;
    Vec3 pos;
};

struct AnchorPreset {
    std::string_view name;
    Vec2 min, max;
};

const AnchorPreset kAnchorPresets[] = {
    {"fill", {0, 0}, {1, 1}},         {"center", {0.5f, 0.5f}, {0.5f, 0.5f}}, {"top", {0.5f, 1}, {0.5f, 1}},
    {"bottom", {0.5f, 0}, {0.5f, 0}}, {"left", {0, 0.5f}, {0, 0.5f}},         {"right", {1, 0.5f}, {1, 0.5f}},
    {"top-left", {0, 1}, {0, 1}},     {"top-right", {1, 1}, {1, 1}},          {"bottom-left", {0, 0}, {0, 0}},
    {"bottom-right", {1, 0}, {1, 0}}, {"top-edge", {0, 1}, {1, 1}},           {"bottom-edge", {0, 0}, {1, 0}},
    {"left-edge", {0, 0}, {0, 1}},    {"right-edge", {1, 0}, {1, 1}},         {"row", {0, 0.5f}, {1, 0.5f}},
    {"column", {0.5f, 0}, {0.5f, 1}}};

// Tries the preset names first, then two numbers as a single point, then four as the min corner
// followed by the max: "0 0 1 0.5" gives min (0, 0) and max (1, 0.5).
AnchorPreset ParseAnchors(std::string_view text) {
    for (const AnchorPreset& preset : kAnchorPresets) {
        if (preset.name == text) return preset;
    }
    if (Strings::Words(text).size() == 2) return {"", ParseAs<Vec2>(text), ParseAs<Vec2>(text)};
    if (Strings::Words(text).size() != 4) throw GameError(fmt::format("\"{}\" is not an anchor", text));
    const auto corners = ParseAs<Vec4>(text);
    return {"", {corners.x, corners.y}, {corners.z, corners.w}};
}

struct RectAttributes : ObjectAttributes {
    DERIVED_FIELDS(ObjectAttributes, anchor, pivot, size, inset)

    void ApplyTo(GameObject& object) const {
        ObjectAttributes::ApplyTo(object);
        // Without an anchor, a given size means a centered rectangle, and no size means one that
        // fills.
        const AnchorPreset anchors = ParseAnchors(!anchor.empty() ? anchor : size ? "center" : "fill");
        RectTransform& rect = object.rectTransform();
        rect.SetAnchors(anchors.min, anchors.max);
        // A preset puts the pivot midway between its corners, so "top-left" gives (0, 1) and
        // "top-edge" (0.5, 1). Anchors written as numbers have an empty name and get the center.
        rect.SetPivot(pivot.value_or(anchors.name.empty() ? Vec2(0.5f) : (anchors.min + anchors.max) / 2.f));
        // The inset counts only along the axes on which the rectangle stretches.
        const Vec2 stretches(anchors.min.x != anchors.max.x, anchors.min.y != anchors.max.y);
        const Vec2 low = Vec2(inset.x, inset.y) * stretches;
        const Vec2 high = Vec2(inset.z, inset.w) * stretches;
        rect.SetSizeDelta(size.value_or(Vec2()) - low - high);
        // Needs the pivot set above. With "fill", no size, an inset of "10 20 30 40" and a pivot
        // of 0.5, the size delta is (-40, -60) and the position is pos plus (-10, -10).
        rect.SetAnchoredPosition(Vec2(pos) + low - (low + high) * rect.pivot());
    }

    std::string anchor;
    std::optional<Vec2> pivot, size;
    Vec4 inset;
};

template <class Attributes>
void ApplyAttributes(const XmlElement& source, GameObject& object) {
    Attributes attributes;
    // The copy leaves out children and text, so that only attributes are read here; Build deals
    // with the children.
    ReadXml({source.name, source.attributes, {}, "", source.file, source.line}, attributes);
    source.Blame([&] { attributes.ApplyTo(object); });
}

}  // namespace

GameObject& TemplateBuilder::Build(const XmlElement& source, Scene& scene, GameObject* parent) {
    if (!TemplateExpander::IsObject(source)) source.Fail("expected <Object>, <Rect> or <Use>");
    const bool isRect = source.name == "Rect";
    GameObject& object =
        Lifecycle::NewObject("", isRect ? ComponentTypeOf<RectTransform>() : ComponentTypeOf<Transform>());
    Lifecycle::Attach(object, parent, scene);
    if (isRect) {
        ApplyAttributes<RectAttributes>(source, object);
    } else {
        ApplyAttributes<ObjectAttributes>(source, object);
    }
    for (const XmlElement& child : source.children) {
        if (TemplateExpander::IsObject(child)) {
            Build(child, scene, &object);
        } else {
            AddComponent(child, object);
        }
    }
    return object;
}

void TemplateBuilder::AddComponent(const XmlElement& source, GameObject& object) {
    const ComponentType* type = ComponentType::Find(source.name);
    if (!type) source.Fail("there is no such component");
    source.Blame([&] { unread.emplace_back(&Lifecycle::NewComponent(object, *type), &source); });
}

void TemplateBuilder::ReadFields() {
    static const std::vector<std::string> kCommonFields{"enabled"};
    for (const auto& [component, source] : unread) {
        bool enabled = true;
        FieldList fields;
        component->componentType().listFields(*component, fields);
        // Lets every component take "enabled" beside its own fields; it stays true unless the XML
        // says otherwise.
        fields.AddAll(kCommonFields, enabled);
        // ReadText and Resolve look from this object, so it has to be set before the record is
        // read.
        reading = &component->gameObject();
        ReadRecord(*source, fields);
        Lifecycle::SetEnabledQuietly(*component, enabled);
    }
}

void TemplateBuilder::ReadText(const XmlElement& element, std::string_view text, FieldRef value) {
    const FieldType& type = *value.type;
    if (type.kind == FieldKind::Handle) {
        value.As<ObjectId>() = Resolve(text, *static_cast<const std::string_view*>(type.tag));
    } else if (&type == FieldTypeOf<ActionList>()) {
        value.As<ActionList>() = ActionList::Bind(text, *reading);
    } else if (type.kind == FieldKind::Sequence && !text.empty()) {
        List<std::string> items;
        for (const std::string& item : ParseAs<List<std::string>>(text)) {
            // An item that ends in a slash and a star stands for the direct children of the object
            // before it: with A and B under Slots, it becomes Slots/A and Slots/B.
            if (!item.ends_with("/*")) {
                items.push_back(item);
                continue;
            }
            const std::string parent = item.substr(0, item.size() - 2);
            for (const GameObject* child : Templates::Locate(parent, *reading).children())
                items.push_back(parent + "/" + child->name());
        }
        // Resized first, so that each element has an address to read into. The recursion then
        // resolves a list of handles one reference at a time.
        type.resize(value.address, items.size());
        for (int i = 0; i < items.count(); ++i) ReadText(element, items[i], type.element(value.address, i));
    } else {
        value.Parse(text);
    }
}

// An empty reference gives an empty id, not an error. For the class GameObject the object itself
// is meant, otherwise its first component that matches; having none throws.
ObjectId TemplateBuilder::Resolve(std::string_view reference, std::string_view className) const {
    if (reference.empty()) return {};
    const GameObject& object = Templates::Locate(reference, *reading);
    if (className == TypeName<GameObject>()) return object.objectId();
    const ComponentType* type = ComponentType::Find(className);
    if (!type) throw GameError(fmt::format("{} lacks REGISTER_COMPONENT", className));
    for (const Component* component : object.components()) {
        if (type->matches(*component)) return component->objectId();
    }
    throw GameError(fmt::format("{} has no {}", object.path(), className));
}
