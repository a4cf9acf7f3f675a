/*
 * Turns a skeleton's XML into a SkeletonData. The reader starts from a copy of the extended
 * skeleton, if there is one, then gathers the root's elements and those of included libraries into
 * one list, sorts that by kind and reads the elements one after another into the same data. Each
 * kind may look up what earlier kinds have stored, which is why bones come first and animations
 * last. An element that names an existing item changes or replaces it in place, so indices taken
 * from the base stay valid.
 */
#include "engine/skeleton/SkeletonReader.h"

#include <fmt/format.h>

#include "engine/base/Strings.h"
#include "engine/skeleton/AnimationReader.h"

namespace {

constexpr std::string_view kDefaultSkin = "default";

// Makes a misspelt attribute an error instead of silently leaving the default in force.
void AllowAttributes(const XmlElement& element, std::string_view allowed) {
    for (const XmlElement::Attribute& attribute : element.attributes) {
        if (Strings::Words(allowed).Contains(attribute.name)) continue;
        element.Fail(fmt::format("there is no attribute \"{}\" among: {}", attribute.name, allowed));
    }
}

// Elements are read kind by kind, so that a file and its libraries may name each other's bones, slots and skins.
int ReadingRank(const XmlElement& element) {
    static const List<std::string_view> kinds = Strings::Words("bone slot aim reach skin pose animation");
    // Kinds that share a rank are not separated by the sort: aims and reaches form one group,
    // poses and animations another.
    if (element.name == "reach") return kinds.IndexOf("aim");
    if (element.name == "animation") return kinds.IndexOf("pose");
    if (!kinds.Contains(element.name)) element.Fail("a skeleton has no such element");
    return kinds.IndexOf(element.name);
}

// The item of that name, added if it is new.
template <class Item>
Item& ItemNamed(List<Item>& items, const std::string& name) {
    // The reference points into the list, so it must not be used after another item has been
    // added.
    const int index = items.FindIndex([&](const Item& item) { return item.name == name; });
    return index >= 0 ? items[index] : items.emplace_back(Item{.name = name});
}

void ReadPlacement(const XmlElement& element, Attachment& attachment) {
    // The attachment's present values serve as defaults, so attributes that are left out change
    // nothing.
    attachment.offset = element.Get("offset", attachment.offset);
    attachment.scale = element.Get("scale", attachment.scale);
    attachment.rotation = element.Get("rotation", attachment.rotation);
}

// "a=b c=d".
OrderedMap<std::string, std::string> ReadPairs(const XmlElement& element, std::string_view attribute) {
    OrderedMap<std::string, std::string> pairs;
    const auto text = element.Get<std::string>(attribute);
    for (const std::string_view word : Strings::Words(text)) {
        const List<std::string> sides = Strings::Split(word, "=");
        // "a=b=c" gives three sides and fails, as does a word without an equals sign.
        if (sides.count() != 2) element.Fail(fmt::format("{}: \"{}\" is not of the form a=b", attribute, word));
        pairs[sides[0]] = sides[1];
    }
    return pairs;
}

}  // namespace

std::string SkeletonReader::PathOf(std::string_view name) {
    return fmt::format("skeletons/{}.xml", name);
}

SkeletonData SkeletonReader::Read(std::string_view name) {
    // The names being read at this moment, outermost first. If a extends b and b extends a, the
    // second read of a finds its own name here and throws, where it would otherwise recurse
    // without end.
    static List<std::string> reading;
    if (reading.Contains(name)) throw GameError(fmt::format("skeleton \"{}\" extends itself", name));
    struct Mark {
        explicit Mark(std::string_view name) { reading.emplace_back(name); }
        // Runs on an exception too, so a broken file does not leave its name behind and look like
        // a cycle the next time.
        ~Mark() { reading.pop_back(); }
    } const mark(name);

    SkeletonReader reader;
    reader.ReadRoot(name);
    return std::move(reader.data);
}

void SkeletonReader::ReadRoot(std::string_view name) {
    const XmlElement root = XmlElement::Load(PathOf(name));
    if (root.name != "skeleton") root.Fail("expected <skeleton>");
    AllowAttributes(root, "extends pixelsPerUnit");
    // The copy shares the base's skins and animations through their pointers, while its bones,
    // slots and constraints are separate and can be changed without touching the base.
    if (const auto* base = root.Get<const SkeletonData*>("extends")) data = *base;
    data.name_ = name;
    // The copied combinations were made from the base's skins, which this file may redefine.
    data.combinedSkins.clear();
    // Lets the lookup at the end succeed even when no element describes this skin.
    data.skins_.Add(kDefaultSkin, std::make_shared<Skin>(std::string(kDefaultSkin)));
    data.pixelsPerUnit_ = root.Get("pixelsPerUnit", data.pixelsPerUnit_);
    // Written as a negation so that NaN is refused as well.
    if (!(data.pixelsPerUnit_ > 0)) root.Fail("pixelsPerUnit must be above 0");

    Gather(root);
    // Order still matters within a kind: a parent must come before its child, and a later
    // definition overrides an earlier one.
    elements.Sort([](const XmlElement& a, const XmlElement& b) { return ReadingRank(a) < ReadingRank(b); });
    for (const XmlElement& element : elements) element.Blame([&] { ReadElement(element); });
    // Looked up last, because ReadSkin stores a new object each time and a pointer taken sooner
    // could be left behind. It also replaces the pointer copied from the base.
    data.defaultSkin_ = data.GetSkin(kDefaultSkin);
}

void SkeletonReader::Gather(const XmlElement& parent) {
    for (const XmlElement& child : parent.children) {
        if (child.name == "include") {
            child.Blame([&] { Include(child); });
        } else {
            elements.push_back(child);
        }
    }
}

void SkeletonReader::Include(const XmlElement& element) {
    AllowAttributes(element, "file");
    const std::string& name = element.Require("file");
    // A library counts once however many files include it. It is noted before its own includes are
    // followed, so two libraries that include each other do not loop.
    if (included.Contains(name)) return;
    included.push_back(name);
    const XmlElement library = XmlElement::Load(PathOf(name));
    if (library.name != "library") element.Fail(fmt::format("\"{}\" is not a <library>", name));
    // The library's elements land where the include stands, so what follows the include can
    // override them.
    Gather(library);
}

void SkeletonReader::ReadElement(const XmlElement& element) {
    // Sorting a single element compares nothing, so an unknown kind has to be caught here as well.
    ReadingRank(element);
    const std::string& name = element.Require("name");
    // The file is part of the key, so "bone arm" may appear in both a library and the file that
    // includes it, but not twice among the gathered elements of one file.
    if (!defined.insert(fmt::format("{} {} {}", *element.file, element.name, name)).second) {
        element.Fail(fmt::format("\"{}\" is defined twice", name));
    }
    if (element.name == "bone") return ReadBone(element, -1);
    if (element.name == "skin") return ReadSkin(element);
    // Bones and skins are the kinds that may hold children, so they are dispatched before this
    // check.
    if (!element.children.empty()) element.children.front().Fail("this element does not belong here");
    if (element.name == "slot") return ReadSlot(element);
    if (element.name == "aim" || element.name == "reach") return ReadConstraint(element);
    ReadAnimation(element);
}

void SkeletonReader::ReadBone(const XmlElement& element, int parent) {
    if (element.name != "bone") element.Fail("only bones go inside a bone");
    AllowAttributes(element, "name parent position rotation scale tip radius swing");
    // A parent that is named wins over the bone that this one is nested in.
    if (const std::string* parentName = element.Find("parent")) parent = data.GetBone(*parentName);
    BoneData& bone = ItemNamed(data.bones_, element.Require("name"));
    const int index = data.FindBone(bone.name);
    // Keeps parents at lower indices than their children, so one pass through the list meets a
    // parent first. A new bone is last and passes; an existing bone 2 cannot be moved under bone
    // 5.
    if (parent >= index) element.Fail("a parent has to be defined before its child");
    // Redefining a bone at the top level without naming a parent leaves it where it was.
    if (parent >= 0) bone.parent = parent;
    bone.setup.position = element.Get("position", bone.setup.position);
    bone.setup.rotation = element.Get("rotation", bone.setup.rotation);
    bone.setup.scale = element.Get("scale", bone.setup.scale);
    bone.tip = element.Get("tip", bone.tip);
    bone.radius = element.Get("radius", bone.radius);
    bone.swing = std::abs(element.Get("swing", bone.swing));
    // Reading a child can add to the list and move its items, so from here on only the index is
    // used, not `bone`.
    for (const XmlElement& child : element.children) child.Blame([&] { ReadBone(child, index); });
}

void SkeletonReader::ReadSlot(const XmlElement& element) {
    AllowAttributes(element, "name bone show color before after offset rotation scale");
    const std::string& name = element.Require("name");
    const bool isNew = data.FindSlot(name) < 0;
    SlotData& slot = ItemNamed(data.slots_, name);
    // A new slot goes on top of the order and shows the attachment that bears its own name.
    if (isNew) {
        slot.shown = name;
        slot.order = static_cast<float>(data.slots_.count() - 1);
    }
    // A new slot without a bone attribute sits on the bone of the same name, and fails if there is
    // none.
    if (isNew || element.Find("bone")) slot.bone = data.GetBone(element.Get("bone", name));
    slot.shown = element.Get("show", slot.shown);
    if (slot.shown == AnimationReader::kNothing) slot.shown.clear();
    slot.color = element.Get("color", slot.color);
    ReadPlacement(element, slot.placement);
    PlaceSlot(element, data.FindSlot(name));
}

// Keeps the orders at 0, 1, 2 and so on.
void SkeletonReader::PlaceSlot(const XmlElement& element, int slot) {
    const std::string* before = element.Find("before");
    const std::string* neighbour = before ? before : element.Find("after");
    if (!neighbour) return;
    // Half a step puts the slot between two whole orders. With orders 0, 1, 2, moving the first
    // after the second gives it 1.5, and renumbering makes the three 1, 0, 2. If both attributes
    // are given, before wins.
    data.slots_[slot].order = data.slots_[data.GetSlot(*neighbour)].order + (before ? -0.5f : 0.5f);
    List<SlotData*> ordered;
    // Pointers are sorted and not the slots themselves, because skins refer to slots by index.
    for (SlotData& each : data.slots_) ordered.push_back(&each);
    ordered.Sort([](const SlotData* a, const SlotData* b) { return a->order < b->order; });
    for (int i = 0; i < ordered.count(); ++i) ordered[i]->order = static_cast<float>(i);
}

void SkeletonReader::ReadConstraint(const XmlElement& element) {
    const bool reaches = element.name == "reach";
    AllowAttributes(element, reaches ? "name bone target mix bend" : "name bone target mix");
    ConstraintData& constraint = ItemNamed(data.constraints_, element.Require("name"));
    constraint.kind = reaches ? ConstraintData::Kind::Reach : ConstraintData::Kind::Aim;
    constraint.bone = data.GetBone(element.Require("bone"));
    constraint.target = data.GetBone(element.Require("target"));
    // Unlike bones and slots, a redefined constraint does not keep its earlier mix and bend; both
    // return to 1 when left out.
    constraint.mix = element.Get("mix", 1.f);
    // Only the sign counts: -0.3 becomes -1, and 0 becomes 1.
    constraint.bend = element.Get("bend", 1.f) < 0 ? -1 : 1;
    const BoneData& bone = data.bones_[constraint.bone];
    if (reaches && (bone.parent < 0 || bone.tip == Vec2())) element.Fail("the bone needs a parent and a tip");
}

void SkeletonReader::ReadSkin(const XmlElement& element) {
    AllowAttributes(element, "name extends colors pieces");
    const std::string& name = element.Require("name");
    // FindSkin splits names at the plus, so such a skin could never be found.
    if (Strings::Contains(name, "+")) element.Fail("a skin's name cannot hold a +");
    auto skin = std::make_shared<Skin>(name);
    // Works on a new skin, since the stored one may be shared with the base skeleton. Later layers
    // win: the earlier skin of this name, then the extended ones, then this element's own colours
    // and pieces.
    if (const Skin* earlier = data.FindSkin(name)) skin->AddAll(*earlier);
    const auto bases = element.Get<std::string>("extends");
    for (const std::string_view base : Strings::Words(bases)) skin->AddAll(*data.GetSkin(base));

    const Sprite::ColorMap colors = ReadPairs(element, "colors");
    for (const auto& [from, to] : colors) {
        // Parsed only to check the text; the map keeps the strings.
        ParseAs<Color>(from);
        ParseAs<Color>(to);
    }
    skin->AddColors(colors);

    for (const auto& [place, sprite] : ReadPairs(element, "pieces")) {
        // "hand:open=x" fills the name open in slot hand. Without a colon, front and back are the
        // same word, so the slot's name serves for both. The pair is then read like a written-out
        // piece.
        const List<std::string> slotAndName = Strings::Split(place, ":");
        XmlElement piece{.name = "piece", .file = element.file, .line = element.line};
        piece.attributes = {{"slot", slotAndName.front()}, {"name", slotAndName.back()}, {"sprite", sprite}};
        ReadPiece(piece, *skin);
    }
    for (const XmlElement& child : element.children) child.Blame([&] { ReadPiece(child, *skin); });
    data.skins_[name] = std::move(skin);
    // Extending "a+b" fills this cache during reading, and a combination made from the replaced
    // skin would be out of date.
    data.combinedSkins.clear();
}

void SkeletonReader::ReadPiece(const XmlElement& element, Skin& skin) const {
    if (element.name != "piece") element.Fail("only pieces go inside a skin");
    AllowAttributes(element, "slot name sprite offset rotation scale");
    const int slot = data.GetSlot(element.Require("slot"));
    // Copies the slot's placement as it stands; slots have all been read by now, so their
    // overrides are included.
    auto attachment = std::make_shared<Attachment>(data.slots_[slot].placement);
    // The slot's own name matches what a new slot shows by default, so a piece without a name
    // appears unless told otherwise.
    attachment->name = element.Get("name", data.slots_[slot].name);
    if (element.Require("sprite") != AnimationReader::kNothing)
        attachment->sprite = element.Get<const Sprite*>("sprite");
    ReadPlacement(element, *attachment);
    skin.Add(slot, std::move(attachment));
}

void SkeletonReader::ReadAnimation(const XmlElement& element) {
    const bool isPose = element.name == "pose";
    AllowAttributes(element, isPose ? "name base" : "name base duration ease");
    // By now the data holds the bones, slots and constraints that an animation can refer to.
    auto animation = std::make_shared<const Animation>(AnimationReader(data, element).Read());
    (isPose ? data.poses : data.animations_)[element.Require("name")] = std::move(animation);
}
