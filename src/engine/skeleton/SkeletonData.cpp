/*
 * Loads skeletons by name on first request and answers lookups of their bones, slots, constraints,
 * skins, animations and poses. A first request goes from Find to the reader, which comes back
 * through Get for a skeleton that is extended, so the base is in the table before the one built on
 * it. The Find lookups report an unknown name through their result, and the Get lookups turn that
 * into an error naming the skeleton. Skins joined with a plus are put together on demand and
 * cached.
 */
#include "engine/skeleton/SkeletonData.h"

#include <fmt/format.h>

#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/skeleton/SkeletonReader.h"

namespace {

template <class Item>
int IndexOfName(const List<Item>& items, std::string_view name) {
    return items.FindIndex([&](const Item& item) { return item.name == name; });
}

template <class Item>
List<const Item*> PointersOf(const OrderedMap<std::string, std::shared_ptr<const Item>>& items) {
    List<const Item*> pointers;
    for (const auto& [name, item] : items) pointers.push_back(item.get());
    return pointers;
}

}  // namespace

const SkeletonData* SkeletonData::Find(std::string_view name) {
    static OrderedMap<std::string, SkeletonData> loaded;
    if (const SkeletonData* data = loaded.Find(name)) return data;
    if (!Assets::Exists(SkeletonReader::PathOf(name))) return nullptr;
    // Added only once the whole file has been read, so a file that throws leaves nothing in the
    // table and is read again on the next request.
    loaded.Add(name, SkeletonReader::Read(name));
    return loaded.Find(name);
}

const SkeletonData* SkeletonData::Get(std::string_view name) {
    if (const SkeletonData* data = Find(name)) return data;
    throw GameError(fmt::format("there is no skeleton \"{}\"", name));
}

List<std::string> SkeletonData::AllNames() {
    List<std::string> names;
    for (const std::string& path : Assets::Find("skeletons", ".xml")) {
        if (XmlElement::Load(path).name == "library") continue;
        // Keeps the folders below the first one: "skeletons/npc/guard.xml" becomes "npc/guard",
        // the form that Find takes.
        const size_t start = path.find('/') + 1;
        names.push_back(path.substr(start, path.rfind('.') - start));
    }
    return names;
}

List<const Skin*> SkeletonData::skins() const {
    return PointersOf(skins_);
}

List<const Animation*> SkeletonData::animations() const {
    return PointersOf(animations_);
}

bool SkeletonData::Fits(const Animation& animation) const {
    return std::ranges::all_of(animation.timelines(), [&](const ChannelKeys& timeline) {
        // Targets are plain indices, so this tests their range and not any names. A channel that
        // is neither a mix nor moves a bone is taken to be a slot's.
        if (timeline.channel == ChannelKeys::Channel::Mix) return constraints_.HasIndex(timeline.target);
        return ChannelKeys::MovesBone(timeline.channel) ? bones_.HasIndex(timeline.target)
                                                        : slots_.HasIndex(timeline.target);
    });
}

int SkeletonData::FindBone(std::string_view name) const {
    return IndexOfName(bones_, name);
}

int SkeletonData::FindSlot(std::string_view name) const {
    return IndexOfName(slots_, name);
}

const Animation* SkeletonData::FindAnimation(std::string_view name) const {
    return animations_.ValueOr(name).get();
}

const Skin* SkeletonData::FindSkin(std::string_view name) const {
    if (!Strings::Contains(name, "+")) return skins_.ValueOr(name).get();
    if (const auto* combined = combinedSkins.Find(name)) return combined->get();
    auto combined = std::make_shared<Skin>(std::string(name));
    // For "a+b", a goes in first and b then replaces whatever shares a slot and name, or a colour,
    // with it. One unknown part makes the result null, and nothing is cached.
    for (const std::string& partName : Strings::Split(name, "+")) {
        const Skin* part = FindSkin(Strings::Trim(partName));
        if (!part) return nullptr;
        combined->AddAll(*part);
    }
    // Cached under the spelling asked for, so "a+b" and "a + b" are two entries. The cache owns
    // the skin, and the raw pointer holds no longer than the entry does.
    combinedSkins.Add(name, combined);
    return combined.get();
}

int SkeletonData::GetBone(std::string_view name) const {
    if (const int index = FindBone(name); index >= 0) return index;
    ThrowUnknown("bone", name);
}

int SkeletonData::GetSlot(std::string_view name) const {
    if (const int index = FindSlot(name); index >= 0) return index;
    ThrowUnknown("slot", name);
}

int SkeletonData::GetConstraint(std::string_view name) const {
    if (const int index = IndexOfName(constraints_, name); index >= 0) return index;
    ThrowUnknown("constraint", name);
}

const Animation* SkeletonData::GetAnimation(std::string_view name) const {
    if (const Animation* animation = FindAnimation(name)) return animation;
    ThrowUnknown("animation", name);
}

const Skin* SkeletonData::GetSkin(std::string_view name) const {
    if (const Skin* skin = FindSkin(name)) return skin;
    ThrowUnknown("skin", name);
}

const Animation* SkeletonData::GetPose(std::string_view name) const {
    // A pose hides an animation of the same name.
    if (const auto* pose = poses.Find(name)) return pose->get();
    if (const Animation* animation = FindAnimation(name)) return animation;
    ThrowUnknown("pose or animation", name);
}

void SkeletonData::ThrowUnknown(std::string_view kind, std::string_view name) const {
    throw GameError(fmt::format("skeleton \"{}\" has no {} \"{}\"", name_, kind, name));
}

void ParseText(std::string_view text, const SkeletonData*& out) {
    out = text.empty() ? nullptr : SkeletonData::Get(text);
}

std::string ToText(const SkeletonData* data) {
    return data ? data->name() : "";
}
