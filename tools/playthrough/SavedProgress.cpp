#include "SavedProgress.h"

#include "Mutator.h"
#include "engine/base/Strings.h"
#include "engine/codec/Json.h"

namespace {

constexpr int kMostLossesNamed = 4;

// What may change when another key is damaged. Each is a part of a key or of a path.
struct Dependence {
    std::string_view on;
    List<std::string_view> dependents;
};

const List<Dependence> kDependences = {
    // A hero and a mission, or a hero and a piece of gear, name each other.
    {"missions", {"attachedToMission", "marketInfo"}},
    {"mingingMissions", {"attachedToMission"}},
    // Whoever is called back from a tower or a raid starts the next fight afresh.
    {"tob", {"attachedToMission", "Miss_ToB", "heroLevel", "Percent", "_chargeStartTime", "_dieTime"}},
    {"RaidSaves", {"attachedToMission", "Miss_Raid", "heroLevel", "Percent", "_chargeStartTime", "_dieTime"}},
    {"MetaSave", {"heroesInMission", "GameMode", "/heroId", "/isUsed", "_crux"}},
    {"weaponData", {"GameMode"}},
    {"trinketCollection", {"equipedTrinketIds"}},
    {"GameMode", {"/heroId", "/isUsed", "_crux"}},
    // The launch drops the weapons that a locked hero holds, and hires the hero anew when there are shards enough.
    {"MetaSave", {"weaponData", "/S_H_"}},
    // It is of the task at that place.
    {"ftueTaskIndex", {"ftueTaskProgress"}},
    // A hero with enough shards can be hired.
    {"generalInventory", {"heroLockState"}},
    // With another identity the player has no guild, and so no raid.
    {"playerID", {"RaidSaves", "mingingMissions", "attachedToMission"}},
    {"lastSeen", {"RaidSaves", "mingingMissions", "attachedToMission"}},
};

// Of a list's item in a path. A mission has its id, which says what it depends on.
std::string NameOf(const Value& item, int index) {
    return item.IsMap() && item["id"].IsString() ? item["id"].AsString() : std::to_string(index);
}

void Flatten(const Value& value, const std::string& path, Value& leaves) {
    if (const auto inner = Mutator::JsonInside(value)) {
        Flatten(*inner, path, leaves);
    } else if (value.IsMap()) {
        for (const auto& [key, part] : value.entries())
            Flatten(part, fmt::format("{}/{}", path, key.ToString()), leaves);
    } else if (value.IsArray()) {
        for (int i = 0; i < value.count(); ++i) Flatten(value[i], path + "/" + NameOf(value[i], i), leaves);
    } else {
        leaves.Set(path, value);
    }
}

Value LeavesOf(const Value& save, const std::string& key) {
    Value leaves = Value::Map();
    Flatten(save[key], key, leaves);
    return leaves;
}

// Zero, false and the empty text are what a new game has.
bool IsEarned(const Value& value) {
    return value.IsNumber() ? value.AsDouble() > 0 : value.IsBool() ? value.AsBool() : !value.ToString().empty();
}

bool DependsOn(std::string_view path, std::string_view damagedKey) {
    const auto isInPath = [&](std::string_view part) { return path.find(part) != path.npos; };
    return std::ranges::any_of(kDependences, [&](const Dependence& each) {
        return damagedKey.find(each.on) != damagedKey.npos && std::ranges::any_of(each.dependents, isInPath);
    });
}

}  // namespace

SavedProgress::SavedProgress(const Value& save, const Value& relaunched) : original(save) {
    for (const auto& entry : save.entries()) {
        const std::string& key = entry.key.AsString();
        const Value before = LeavesOf(save, key), after = LeavesOf(relaunched, key);
        Value& lasting = facts.Set(key, Value::Map());
        for (const auto& [path, value] : before.entries()) {
            if (IsEarned(value) && after[path] == value) lasting.Set(path, value);
        }
    }
}

void SavedProgress::ExpectKept(const Value& damaged, const Value& relaunched) const {
    List<std::string> touched, losses;
    for (const auto& [key, value] : original.entries()) {
        if (damaged[key] != value) touched.push_back(key.AsString());
    }
    for (const auto& [key, lasting] : facts.entries()) {
        if (touched.Contains(key.AsString())) continue;
        const Value found = LeavesOf(relaunched, key.AsString());
        for (const auto& [path, value] : lasting.entries()) {
            if (found[path] == value || std::ranges::any_of(touched, std::bind_front(DependsOn, path.AsString())))
                continue;
            losses.push_back(
                fmt::format("{} was {:.40}, is {:.40}", path.AsString(), Json::Write(value), Json::Write(found[path])));
        }
    }
    if (losses.empty()) return;
    const int count = losses.count();
    losses.resize(std::min(count, kMostLossesNamed));
    throw GameError(fmt::format("{} values were lost with {}: {}", count, Strings::Join(touched, ", "),
                                Strings::Join(losses, "; ")));
}
