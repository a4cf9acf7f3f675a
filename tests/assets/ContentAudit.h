#pragma once

#include <string>
#include <string_view>

#include "engine/base/Fields.h"
#include "engine/base/OrderedMap.h"

class Component;
class GameObject;
class SkeletonData;

// Follows the names that tables, templates, server content and code hold as plain text, and notes each that leads
// nowhere. What has a type of its own (a path, a sprite, an enumeration) is checked by whatever loads it.
class ContentAudit {
public:
    enum class Kind {
        Text,
        Picture,
        Sound,
        Template,
        Scene,
        Bone,
        Animation,
        AnimationEvent,
        Hero,
        Weapon,
        Trinket,
        Item,
        Mission,
        Place,
        Curve,
        Wave,
        Horde,
        Mechanic,
        Rule,
        Chest,
        // An id of any kind that its beginning gives away. Other words pass.
        AnyId,
    };

    // Needs a language to be set.
    ContentAudit();

    void CheckTable(const std::string& name, std::string_view csv);
    // C++ or JSON: the quoted names in it.
    void CheckSource(const std::string& path, std::string_view text);
    // With everything below it. A reference that is left empty is a fault too, unless it is listed as optional.
    void CheckObject(GameObject& object);
    // The keys, pictures and templates whose names the code puts together from a row or an enumeration.
    void CheckBuiltNames();
    // Once every object is checked: no reference is listed as optional without need.
    void CheckOptionalFields();

    const List<std::string>& faults() const { return faults_.items(); }

private:
    void Expect(Kind kind, std::string_view name, std::string_view where, const SkeletonData* puppet = nullptr);
    bool Exists(Kind kind, std::string_view name, const SkeletonData* puppet) const;
    void CheckField(Component& owner, std::string_view name, FieldRef value);

    OrderedMap<Kind, OrderedSet<std::string>> ids;
    OrderedSet<std::string> optionalFields, unsetFields;
    OrderedSet<std::string> faults_;
};
