/*
 * Finds names in tables, source code, scene objects and animations that lead to nothing. The
 * constructor first gathers the ids that the tables and the chest list define; the checks then
 * pass each name they meet, with the kind of thing it should be, to Expect, which asks Exists and
 * records a fault if there is no such thing. Lists of rules decide the kind, by table column, by
 * the code before a quoted name, by field or by class. What they leave open is judged by how the
 * name begins. Object references are checked as well: an unset one must be listed as optional, and
 * CheckOptionalFields reports entries that no longer apply.
 */
#include "ContentAudit.h"

#include "core/locale/Locale.h"
#include "core/tables/CSVLoader.h"
#include "core/tables/GearTables.h"
#include "core/tables/HeroTables.h"
#include "core/tables/MissionTables.h"
#include "core/tables/SkillTables.h"
#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/codec/Json.h"
#include "engine/platform/Files.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Templates.h"
#include "engine/skeleton/AnimatedSkeleton.h"
#include "engine/text/Utf8.h"
#include "heroes/wallet/ItemIds.h"

namespace {

using Kind = ContentAudit::Kind;

// The faults name this path, so that a reader knows where an intended gap is to be entered.
constexpr std::string_view kOptionalFields = "tests/assets/optional_fields.txt";
// An ability raises this by itself as it starts.
constexpr std::string_view kBeginEvent = "BEGIN";
// An old save's key, which only looks like a hero's id.
constexpr std::string_view kNoId = "H_001_SpokaneskillLevels";

// Whether the name is compared as a beginning, an ending or a whole depends on the test that
// FirstKind is given.
struct NameRule {
    std::string_view name;
    Kind kind;
};

// Says what the cells of a table's columns stand for. The prefix is put before the cell: with
// "cond_", a cell "Rare" is looked up as "cond_Rare".
struct ColumnRule {
    std::string_view table;
    // Separated by spaces.
    std::string_view columns;
    // A column may appear in several rules and then has to satisfy each of them, as a hero's ID
    // needs a text and several pictures.
    Kind kind;
    std::string_view prefix = "";
};

// The columns that define ids.
constexpr ColumnRule kDefinitions[] = {
    {"HeroesData", "ID", Kind::Hero},
    {"WeaponsData", "weaponId", Kind::Weapon},
    {"TrinketsData", "trinketID", Kind::Trinket},
    {"MissionsData", "Mission_ID", Kind::Mission},
    {"MiningMissionsData", "Mission_ID", Kind::Mission},
    {"LocationsData", "Name", Kind::Place},
    {"DifficultyCurvesData", "Curve_ID", Kind::Curve},
    {"GoldCurvesData", "Curve_ID", Kind::Curve},
    {"WaveDefinitionsData", "Wave_ID", Kind::Wave},
    {"HordeDefinitionsData", "ID", Kind::Horde},
    {"SkillListData", "skill_id", Kind::Mechanic},
    {"RulesData", "Rule_ID", Kind::Rule},
    {"SoundsData", "eventID", Kind::Sound},
};

// The columns that hold names which do not show their kind. Every other cell is taken for AnyId.
constexpr ColumnRule kReferences[] = {
    {"HeroesData", "ID desc_id long_desc_id rarity class", Kind::Text},
    {"HeroesData", "ID", Kind::Picture},
    {"HeroesData", "ID", Kind::Picture, "S_"},
    {"HeroesData", "ID", Kind::Picture, "A_"},
    {"HeroesData", "tags class rarity", Kind::Picture, "cond_"},
    {"HeroesData", "class", Kind::Picture, "class_"},
    {"HeroesData", "def_Melee def_Range def_Special", Kind::Weapon},
    {"WeaponsData", "weaponId", Kind::Text},
    {"WeaponsData", "weaponClass", Kind::Text, "String_Rename_"},
    {"WeaponsData", "weaponId", Kind::Picture},
    {"WeaponsData", "rarity", Kind::Picture, "weapon_"},
    {"WeaponsData", "type", Kind::Sound, "hero_attack"},
    {"WeaponsData", "type", Kind::Sound, "zombie_hit"},
    {"WeaponsData", "Visuals", Kind::Template, "Weapons/Visuals/"},
    {"TrinketsData", "trinketID", Kind::Text},
    {"TrinketsData", "type", Kind::Text, "String_"},
    {"TrinketsData", "trinketID", Kind::Picture},
    {"TrinketAbilitiesData", "skill_id title_id", Kind::Text},
    {"TrinketAbilitiesData", "icon", Kind::Picture},
    {"RulesData", "Rule_ID Description_ID Short_Description_Id", Kind::Text},
    {"RulesData", "Rule_ID Icon", Kind::Picture},
    {"MissionsData", "Location", Kind::Place},
    {"MissionsData", "Background", Kind::Scene, "Backgrounds/"},
    {"MissionsData", "Wave_T", Kind::Wave},
    {"MissionsData", "Horde_T", Kind::Horde},
    {"MissionCurvesData", "Diff_C", Kind::Curve},
    {"MiningMissionsData", "Mission_ID", Kind::Text},
    {"MiningMissionsData", "Location", Kind::Place},
    {"LocationsData", "Icon", Kind::Picture},
    {"StoryData", "String_ID", Kind::Text},
    {"FTUEStoryData", "Text_ID", Kind::Text},
    {"OnelinersData", "String_ID", Kind::Text},
    {"TasksData", "String_ID", Kind::Text},
    {"GoalsData", "Goal_Hint_String Goal_Complete_String Goal_Complete_Title", Kind::Text},
    {"GoalsData", "Goal_Bg_Image_Name Goal_Hint_Icon_Name", Kind::Picture},
    {"CruxStringsData", "String_ID", Kind::Text},
    {"CruxStringsData", "Icon_ID", Kind::Picture},
};

// By how an id begins.
constexpr NameRule kPrefixes[] = {
    {"String_", Kind::Text},  {"H_0", Kind::Hero},    {"H_1", Kind::Hero},     {"W_M_", Kind::Weapon},
    {"W_R_", Kind::Weapon},   {"W_S_", Kind::Weapon}, {"T_1_", Kind::Trinket}, {"T_2_", Kind::Trinket},
    {"T_3_", Kind::Trinket},  {"Item_", Kind::Item},  {"S_H_", Kind::Item},    {"Miss_", Kind::Mission},
    {"mec_", Kind::Mechanic}, {"Rule_", Kind::Rule},  {"Chest_", Kind::Chest},
};

// By the code that stands before a quoted name.
constexpr NameRule kCalls[] = {
    {"Locale::GetString(", Kind::Text},
    {"SetTextId(", Kind::Text},
    {"\"card\": {\"bundled_id\": ", Kind::Picture},
    {"\"background\": {\"bundled_id\": ", Kind::Picture},
    {"\"tile_pattern\": {\"bundled_id\": ", Kind::Picture},
    {"\"map_icon\": {\"bundled_id\": ", Kind::Picture},
    {"\"bundled_id\": ", Kind::Text},
    {"\"progress_caret_icon\": ", Kind::Picture},
    {"Sprite::Get(", Kind::Picture},
    {"Sprite::Find(", Kind::Picture},
    {"GetGeneralItemSprite(", Kind::Picture},
    {"BgSprite(", Kind::Picture},
    {"PlaySound(", Kind::Sound},
    {"PlaySoundEffect(", Kind::Sound},
    {"WithRandomPitch(", Kind::Sound},
    {"Templates::Load(", Kind::Template},
    {"GetBone(", Kind::Bone},
    {"FindBone(", Kind::Bone},
    {"FindAnimation(", Kind::Animation},
    {"GetAnimation(", Kind::Animation},
    {"event.name == ", Kind::AnimationEvent},
    {"event.name != ", Kind::AnimationEvent},
};

// By how the name of a component's field ends.
constexpr NameRule kFieldNames[] = {
    {"textId", Kind::Text},
    {"subtitleId", Kind::Text},
    {"descriptionId", Kind::Text},
    {"Key", Kind::Text},
    {"spriteName", Kind::Picture},
    {"sound", Kind::Sound},
    {"soundClipName", Kind::Sound},
    {"Sound", Kind::Sound},
    {"Bone", Kind::Bone},
    {"BoneName", Kind::Bone},
    {"eventName", Kind::AnimationEvent},
    {"animation", Kind::Animation},
    {"Animation", Kind::Animation},
    {"anim", Kind::Animation},
};

// By the class of a component whose texts are all of one kind.
constexpr NameRule kClassNames[] = {
    {"HeroAnimations", Kind::Animation}, {"ZombieAnimations", Kind::Animation}, {"HeroEvents", Kind::AnimationEvent}};

// Indexed by the value of Kind, so the order must follow the enum. AnyId has no name here, because
// Expect replaces it or returns before a fault is written.
constexpr std::string_view kKindNames[] = {
    "text",    "picture", "sound",   "template", "scene", "bone", "animation", "animation event", "hero", "weapon",
    "trinket", "item",    "mission", "place",    "curve", "wave", "horde",     "mechanic",        "rule", "chest"};

// The first rule that matches wins, so order counts within a list. In kCalls the longer beginnings
// that end in "bundled_id" must stand before the bare one, which would otherwise match them too
// and make pictures into texts.
std::optional<Kind> FirstKind(std::span<const NameRule> rules, const std::function<bool(std::string_view)>& matches) {
    const auto rule = std::ranges::find_if(rules, matches, &NameRule::name);
    return rule == rules.end() ? std::nullopt : std::optional(rule->kind);
}

// Some texts are named after an id, such as "H_014_Houston_bio". A bare id needs its row even if it has a text.
bool HasShapeOfId(Kind kind, std::string_view name) {
    // "H_014_Houston" has two underscores and is a bare hero id; "H_014_Houston_bio" has three and
    // may be just a text. Kinds without a fixed shape return false, so for them a text of that
    // name is enough.
    const auto underscores = std::ranges::count(name, '_');
    switch (kind) {
        case Kind::Hero: return underscores == 2;
        case Kind::Weapon: return underscores == 4;
        case Kind::Trinket: return underscores == 3;
        default: return false;
    }
}

// Anything that is neither a bone nor an animation is treated as an event here, so callers may
// pass these three kinds only.
bool HasPart(const SkeletonData& puppet, Kind kind, std::string_view name) {
    if (kind == Kind::Bone) return puppet.FindBone(name) >= 0;
    if (kind == Kind::Animation) return puppet.FindAnimation(name) != nullptr;
    // BEGIN is accepted for each skeleton, as it comes from the ability and need not stand in the
    // animation data.
    return name == kBeginEvent || std::ranges::any_of(puppet.animations(), [&](const Animation* animation) {
               return std::ranges::count(animation->events(), name, &AnimationEvent::name) > 0;
           });
}

// The skeleton on the object or below it; null when it has none.
const SkeletonData* PuppetOf(const GameObject& object) {
    // The object's own skeleton comes before those of its children, which are searched in order
    // and in depth. Parents are not looked at.
    if (const auto* skeleton = object.FindComponent<AnimatedSkeleton>()) return skeleton->data();
    for (int i = 0; i < object.childCount(); ++i) {
        if (const SkeletonData* puppet = PuppetOf(object.child(i))) return puppet;
    }
    return nullptr;
}

}  // namespace

// All ids are gathered here before any check can run, so a table may refer to rows of another
// whatever the order in which they are checked.
ContentAudit::ContentAudit() {
    // A definition names a single column, which serves whole as the key of the cell; lists
    // separated by spaces work only in kReferences.
    for (const ColumnRule& rule : kDefinitions) {
        for (const CSVData& row : CSVLoader::FromPlainText(Assets::Read(fmt::format("tables/{}.csv", rule.table))))
            ids[rule.kind].Add(row[rule.columns]);
    }
    for (const std::string_view item : ItemIds::kFixed) ids[Kind::Item].Add(std::string(item));
    // Each hero also has an item derived from its id. This relies on the heroes having been read
    // above.
    for (const std::string& hero : ids[Kind::Hero].items()) ids[Kind::Item].Add(ItemIds::Shard(hero));
    // A line holds a class and then its fields: "Foo bar baz" gives "Foo.bar" and "Foo.baz". Lines
    // whose first word is "#" are skipped.
    for (const std::string& line : Strings::Split(Files::Read(Assets::root().parent_path() / kOptionalFields), "\n")) {
        const List<std::string_view> words = Strings::Words(line);
        // The count is tested before words[0] is read, so an empty line does no harm.
        for (int i = 1; i < words.count() && words[0] != "#"; ++i)
            optionalFields.Add(fmt::format("{}.{}", words[0], words[i]));
    }
    // Chests are defined in the server's content and not in a table.
    const Value chests = Json::Parse(Assets::Read("server/content/chests.json"));
    for (const Value& chest : chests["data"].items()) ids[Kind::Chest].Add(chest.Get("id", ""));
}

// The reverse of the check in CheckField: an entry whose field was not once found unset is out of
// date. Call it after all objects have been checked, since unsetFields fills up during those
// checks and every entry would be reported before them.
void ContentAudit::CheckOptionalFields() {
    for (const std::string& field : optionalFields.items()) {
        if (!unsetFields.Contains(field)) faults_.Add(fmt::format("{}: always set, yet in {}", field, kOptionalFields));
    }
}

// Columns with a rule are checked by it, and the rest as AnyId, where only cells that begin like
// an id are held to anything.
void ContentAudit::CheckTable(const std::string& name, std::string_view csv) {
    for (const CSVData& row : CSVLoader::FromPlainText(csv)) {
        const auto check = [&](std::string_view column, Kind kind, std::string_view prefix) {
            // A cell may hold several names, so "A|B" is checked as "A" and as "B", each with the
            // prefix. Empty parts count as nothing to check.
            for (const std::string& cell : Strings::Split(row[column], "|")) {
                if (!cell.empty()) Expect(kind, fmt::format("{}{}", prefix, cell), fmt::format("{}.{}", name, column));
            }
        };
        // Starts with all the columns of the row and loses those that a rule covers. What remains
        // is checked after the loop.
        List<std::string> unruled = row.GetKeys();
        for (const ColumnRule& rule : kReferences) {
            if (rule.table != name) continue;
            for (const std::string_view column : Strings::Words(rule.columns)) {
                // Catches a rule that has fallen behind its table, such as after a column was
                // renamed.
                if (!row.ContainsKey(column)) faults_.Add(fmt::format("{}: no column {}", name, column));
                check(column, rule.kind, rule.prefix);
                // Finds nothing when an earlier rule has already taken the column out, which is
                // fine: the rules still all apply.
                unruled.RemoveIf([&](const std::string& each) { return each == column; });
            }
        }
        for (const std::string& column : unruled) check(column, Kind::AnyId, "");
    }
}

// Works on plain text without parsing the language, so it can read code and JSON alike. Each quote
// is tried as an opening one, closing ones included; a candidate must consist of name characters
// and run straight into another quote.
void ContentAudit::CheckSource(const std::string& path, std::string_view text) {
    // The cast is needed because isalnum is undefined for negative values, which a plain char may
    // have in UTF-8 text.
    const auto isName = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '/'; };
    for (size_t open = text.find('"'); open != text.npos; open = text.find('"', open + 1)) {
        const std::string_view before = text.substr(0, open), rest = text.substr(open + 1);
        const std::string_view name = rest.substr(0, std::ranges::find_if_not(rest, isName) - rest.begin());
        const std::string_view after = rest.substr(name.size());
        // A name that is joined to more text, as in "String_" + type, is only a part and would be
        // reported wrongly. CheckBuiltNames covers names put together in that way.
        const bool isWhole = after.starts_with('"') && !after.starts_with("\" +") && !name.ends_with('_');
        // What is only asked about, or stands in a comment, may rightly be missing.
        const bool isComment = Strings::Trim(before.substr(before.rfind('\n') + 1)).starts_with("//");
        // Tests like starts_with("W_M_") also quote mere parts of names, hence the ending
        // "_with(".
        if (name.empty() || !isWhole || isComment || before.ends_with("StringExists(") || before.ends_with("_with("))
            continue;
        // The code directly before the quote decides: in PlaySound("hit") the name must be a
        // sound. A name further along in the arguments has no such call before it and is judged as
        // AnyId.
        Expect(FirstKind(kCalls, [&](auto call) { return before.ends_with(call); }).value_or(Kind::AnyId), name, path);
    }
}

// Goes through the fields of each component and then down through all the children, so one call on
// the root covers a whole scene or template.
void ContentAudit::CheckObject(GameObject& object) {
    for (Component* component : object.components()) {
        FieldList fields;
        component->componentType().listFields(*component, fields);
        for (const auto& [name, value] : fields) CheckField(*component, name, value);
    }
    for (int i = 0; i < object.childCount(); ++i) CheckObject(object.child(i));
}

// Follows the reflected type of the field: texts are looked up, references must be set, and
// containers and records are opened until one of these is reached. Other types hold no names and
// are passed over.
void ContentAudit::CheckField(Component& owner, std::string_view name, FieldRef value) {
    const std::string_view className = owner.componentType().name;
    switch (value.type->kind) {
        case FieldKind::String: {
            // The class is asked before the field's name, because in these classes all texts are
            // of one kind whatever the fields are called.
            auto kind = FirstKind(kClassNames, [&](auto each) { return each == className; });
            if (!kind) kind = FirstKind(kFieldNames, [&](auto ending) { return name.ends_with(ending); });
            // An empty text passes whatever its kind, unlike an unset reference below.
            if (value.As<std::string>().empty()) return;
            // With a known kind the component's own skeleton is handed on, so that a bone must
            // exist in that very puppet and not just in some other. If the object has none, null
            // lets any skeleton count.
            return Expect(kind.value_or(Kind::AnyId), value.As<std::string>(),
                          fmt::format("{}.{}", owner.Describe(), name), kind ? PuppetOf(owner.gameObject()) : nullptr);
        }
        case FieldKind::Handle: {
            if (value.As<ObjectId>().Resolve()) return;
            const std::string field = fmt::format("{}.{}", className, name);
            // Noted even when the field is optional, because CheckOptionalFields needs to know
            // which entries are still in use.
            unsetFields.Add(field);
            if (!optionalFields.Contains(field))
                faults_.Add(fmt::format("{}: unset, and not in {}", field, kOptionalFields));
            return;
        }
        case FieldKind::Sequence:
        case FieldKind::Optional:
            // Elements keep the name of their field, so a rule for names ending in "Bone" also
            // holds for each entry of a list of bones.
            for (size_t i = 0; i < value.type->size(value.address); ++i)
                CheckField(owner, name, value.type->element(value.address, i));
            return;
        case FieldKind::Record:
            // Members are checked under their own names but with the component as owner. An
            // optional member is therefore listed as the component's class and the member, without
            // the record's name between them.
            for (const auto& [member, each] : FieldList(value)) CheckField(owner, member, each);
            return;
        default: return;
    }
}

// Covers the names that code puts together while the game runs, which CheckSource leaves out. Each
// loop repeats one such way of building a name for all the values it can take, so a new way of
// building names needs its counterpart here.
void ContentAudit::CheckBuiltNames() {
    // Spaces are dropped from the variable part, so "New Place" with the prefix "Place_" becomes
    // "Place_NewPlace".
    const auto expect = [&](Kind kind, std::string_view prefix, std::string_view name) {
        Expect(kind, fmt::format("{}{}", prefix, Strings::Replace(name, " ", "")), "built names");
    };
    const std::string previews = Assets::Read("templates/Data/HeroPreviews.xml");
    for (const HeroEntry& hero : HeroesData::Get().list) {
        if (!Strings::Contains(previews, hero.ID)) faults_.Add("Data/HeroPreviews: no " + hero.ID);
        // Cuts off the first six characters, so "H_014_Houston" needs the template
        // "Heroes/Houston". An ID shorter than that would make substr throw.
        expect(Kind::Template, "Heroes/", hero.ID.substr(std::string_view("H_000_").size()));
        expect(Kind::Text, "String_", Utf8::ToLower(EnumName(hero.heroClass)));
        // Spaces become underscores before the lambda could drop them, so "Two Words" is looked up
        // as "String_fav_Two_Words".
        for (const std::string& type : {hero.favorite_weapon1, hero.favorite_weapon2})
            if (!type.empty()) expect(Kind::Text, "String_fav_", Strings::Replace(type, " ", "_"));
        // Male and Female are left out, so they need no squad text.
        for (const std::string& tag : Strings::Split(hero.tags, "|"))
            if (tag != "Male" && tag != "Female") expect(Kind::Text, "String_Squad_", tag);
    }
    for (const WeaponDataEntry& weapon : WeaponsData::Get().list) {
        // Each effect in use needs a name, a description and a picture; empty slots are skipped.
        for (const WeaponEffectType effect : {weapon.Effect_1, weapon.Effect_2, weapon.Effect_3}) {
            if (effect == WeaponEffectType::None) continue;
            expect(Kind::Text, "Effect_", EnumName(effect));
            expect(Kind::Text, "EffectDesc_Effect_", EnumName(effect));
            expect(Kind::Picture, "weapfx_", EnumName(effect));
        }
    }
    for (const MissionDataEntry& mission : MissionsData::Get().list) {
        expect(Kind::Text, "Place_", mission.Location);
        if (mission.Type == GameMode::Event) expect(Kind::Text, "String_", mission.Mission_ID);
        // A limit of 3 heroes needs the picture "cond_number_3"; without a limit there is nothing
        // to look up.
        if (mission.No_Heroes > 0) expect(Kind::Picture, "cond_number_", std::to_string(mission.No_Heroes));
    }
    // These values are exempt from needing a text. Any other value, including one added to the
    // enum later, must have its "String_Debuff_" text.
    const List<ZombieDebuff> unshown{ZombieDebuff::None, ZombieDebuff::All, ZombieDebuff::Random,
                                     ZombieDebuff::Taunted};
    for (const ZombieDebuff debuff : EnumValues<ZombieDebuff>())
        if (!unshown.Contains(debuff)) expect(Kind::Text, "String_Debuff_", EnumName(debuff));
    for (const BuffDisplayType buff : EnumValues<BuffDisplayType>())
        if (buff != BuffDisplayType::none) expect(Kind::Text, "String_Buff_", EnumName(buff));
    // The fixed items need both a text and a picture under their bare id.
    for (const Kind kind : {Kind::Text, Kind::Picture})
        for (const std::string_view item : ItemIds::kFixed) expect(kind, "", item);
    for (const std::string& chest : ids[Kind::Chest].items()) expect(Kind::Text, "", chest);

    constexpr std::string_view kSoundMark = "PLAY_";
    for (const std::string& puppet : SkeletonData::AllNames()) {
        if (puppet.starts_with("test/")) continue;
        // An animation event named "PLAY_hit" asks for the sound "hit". The skeletons below test/
        // are left out.
        for (const Animation* animation : SkeletonData::Get(puppet)->animations()) {
            for (const AnimationEvent& event : animation->events())
                if (event.name.starts_with(kSoundMark))
                    Expect(Kind::Sound, event.name.substr(kSoundMark.size()), puppet);
        }
    }
}

// All checks of names end here. A kind that is known is looked up at once; AnyId must first be
// settled from the beginning of the name.
void ContentAudit::Expect(Kind kind, std::string_view name, std::string_view where, const SkeletonData* puppet) {
    if (kind == Kind::AnyId) {
        const auto byPrefix = FirstKind(kPrefixes, [&](auto prefix) { return name.starts_with(prefix); });
        // A name with no known beginning is taken for ordinary text and raises no fault.
        if (!byPrefix || name == kNoId) return;
        // "H_014_Houston_bio" passes if there is such a text, though it begins like a hero.
        // "H_014_Houston" has the shape of an id and must be a hero even if a text of that name
        // exists.
        if (!HasShapeOfId(*byPrefix, name) && Locale::StringExists(name)) return;
        kind = *byPrefix;
    }
    if (Exists(kind, name, puppet)) return;
    faults_.Add(fmt::format("{}: no {} \"{}\"", where, kKindNames[static_cast<int>(kind)], name));
}

// Texts, pictures, templates and scenes are asked of the places that load them. The kinds that
// fall to the default are the ones whose ids the constructor has gathered.
bool ContentAudit::Exists(Kind kind, std::string_view name, const SkeletonData* puppet) const {
    switch (kind) {
        case Kind::Text: return Locale::StringExists(name);
        case Kind::Picture: return Sprite::Find(name) != nullptr;
        case Kind::Template: return Templates::Exists(name);
        case Kind::Scene: return Assets::Exists(fmt::format("scenes/{}.xml", name));
        case Kind::Bone:
        case Kind::Animation:
        case Kind::AnimationEvent:
            // With a skeleton given, that one alone decides, even if another has a part of that
            // name.
            if (puppet) return HasPart(*puppet, kind, name);
            // Names in source code come without a skeleton, so it is enough that one has the part.
            // Test skeletons do not count, or they could hide a gap in the real ones.
            return std::ranges::any_of(SkeletonData::AllNames(), [&](const std::string& each) {
                return !each.starts_with("test/") && HasPart(*SkeletonData::Get(each), kind, name);
            });
        default: return ids.At(kind).Contains(name);
    }
}
