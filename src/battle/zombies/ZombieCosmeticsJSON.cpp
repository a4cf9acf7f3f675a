#include "battle/zombies/ZombieCosmeticsJSON.h"

#include <map>

#include "battle/zombies/Zombie.h"
#include "core/util/RandomLists.h"
#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/codec/Json.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "liveops/offers/pigeon/PigeonContentManager.h"
#include "state/tuning/GameVars.h"

REGISTER_COMPONENT(ZombieCosmeticsJSON)

namespace {

constexpr std::string_view kSpecialSkinKeyword = "bks_";
constexpr std::string_view kSkinKey = "skin";
// Values of the server's switch.
constexpr int kSpecialSkinsForAll = 1;
constexpr int kSpecialSkinsForBossesAndHalf = 2;

const Value& LoadCosmetics(const std::string& name) {
    static std::map<std::string, Value> cosmeticDictionary;
    auto found = cosmeticDictionary.find(name);
    if (found == cosmeticDictionary.end())
        found = cosmeticDictionary.emplace(name, Json::Parse(Assets::Read("cosmetics/" + name + ".json"))).first;
    return found->second.At("cosmetics");
}

// What follows "Event,Other:", or nothing while none of those events is running.
std::optional<std::string> AfterEventPrefix(const std::string& text) {
    const size_t colon = text.find(':');
    if (colon == std::string::npos) return text;
    const List<std::string> events = Strings::Split(text.substr(0, colon), ",");
    if (std::ranges::none_of(events, &ZombieCosmeticsJSON::IsActiveEvent)) return std::nullopt;
    return text.substr(colon + 1);
}

List<std::string> NamesInSeason(const Value& array) {
    List<std::string> names;
    for (const Value& item : array.items()) {
        if (const auto name = AfterEventPrefix(item.AsString())) names.push_back(*name);
    }
    return names;
}

List<std::string> DefaultPiecesOf(const SlotRef& slot) {
    List<std::string> names;
    for (const auto& attachment : slot.defaultAttachments()) names.push_back(attachment->name);
    return names;
}

// Nothing when the slot is left to the skin.
std::optional<List<std::string>> ReadSlotOptions(const SlotRef& slot, const Value& node) {
    if (node.IsArray()) return NamesInSeason(node);
    const std::optional<std::string> text = AfterEventPrefix(node.AsString());
    if (!text) return std::nullopt;
    if (!Strings::Contains(*text, "*")) return List<std::string>{*text};
    if (text == "*") return DefaultPiecesOf(slot);

    const std::string rest = Strings::Replace(*text, "*", "");
    if (rest != "o") return List<std::string>(std::max(Strings::TryParse<int>(rest).value_or(0), 0));
    List<std::string> options = DefaultPiecesOf(slot);
    options.emplace_back();
    return options;
}

const std::string& OneOf(const Value& node) {
    return (node.IsArray() ? RandomItem(node.items()) : node).AsString();
}

}  // namespace

void ZombieCosmeticsJSON::OnCreate() {
    InitVariables();
    cosmetics = &LoadCosmetics(text);
    ProcessPresets();
}

void ZombieCosmeticsJSON::InitVariables() {
    skeleton = GetComponent<WorldSkeleton>();
    if (const Zombie* zombie = GetComponentInParent<Zombie>()) zombieType = zombie->Type;
}

void ZombieCosmeticsJSON::ProcessPresets() {
    for (const Value& node : cosmetics->items()) {
        ZombieCosmeticPreset preset;
        for (const auto& [key, value] : node.entries()) {
            if (key.AsString() == kSkinKey) {
                preset.possibleSkins = ReadSkins(value);
                continue;
            }
            const SlotRef slot = skeleton->GetSlot(key.AsString());
            if (auto options = ReadSlotOptions(slot, value)) preset.slotOptions.push_back({slot, std::move(*options)});
        }
        const bool special = std::ranges::any_of(preset.possibleSkins, [](const Skin* skin) {
            return Strings::Contains(skin->name(), kSpecialSkinKeyword);
        });
        (special ? specialPresets : presets).push_back(std::move(preset));
    }
}

List<const Skin*> ZombieCosmeticsJSON::ReadSkins(const Value& node) const {
    const SkeletonData& data = *skeleton->data();
    if (!node.IsArray())
        return node.AsString() == "*" ? data.skins() : List<const Skin*>{data.GetSkin(node.AsString())};
    List<const Skin*> skins;
    for (const std::string& name : NamesInSeason(node)) skins.push_back(data.GetSkin(name));
    return skins;
}

bool ZombieCosmeticsJSON::IsActiveEvent(std::string_view eventName) {
    return PigeonContentManager::exists() && PigeonContentManager::instance()->HasActiveContentOfType(eventName);
}

bool ZombieCosmeticsJSON::WearsSpecialPreset() const {
    if (!GameVars::enableSpecialZombiesSkins || specialPresets.empty()) return false;
    const int audience = GameVars::specialZombiesSkinSwitch;
    if (audience != kSpecialSkinsForBossesAndHalf) return audience == kSpecialSkinsForAll;
    return (zombieType > ZombieTypes::Bosses && zombieType < ZombieTypes::Special) || Random::Value() > 0.5f;
}

void ZombieCosmeticsJSON::Wear(const Skin* skin) {
    skeleton->SetSkin(skin);
    skeleton->SetSlotsToSetupPose();
}

void ZombieCosmeticsJSON::ApplyRandomPreset() {
    const ZombieCosmeticPreset& preset = RandomItem(WearsSpecialPreset() ? specialPresets : presets);
    Wear(RandomItem(preset.possibleSkins));
    for (const auto& [slot, options] : preset.slotOptions) slot.Show(RandomItem(options));
}

void ZombieCosmeticsJSON::ApplyRandomCosmetic() {
    const SkeletonData& data = *skeleton->data();
    for (const auto& [key, value] : RandomItem(cosmetics->items()).entries()) {
        const std::string& choice = OneOf(value);
        if (key.AsString() == kSkinKey) {
            Wear(choice == "*" ? RandomItem(data.skins()) : data.GetSkin(choice));
        } else {
            ApplyAttachment(key.AsString(), choice);
        }
    }
}

void ZombieCosmeticsJSON::ApplyAttachment(std::string_view slot, std::string_view option) {
    const SlotRef place = skeleton->GetSlot(slot);
    if (option != "*" && option != "*o") return place.Show(option);
    const bool bare = option == "*o" && Random::Value() <= 0.5f;
    place.Show(bare ? "" : RandomItem(place.defaultAttachments())->name);
}

void ZombieCosmeticsJSON::ApplySet(const Value& setNode) {
    for (const auto& [slot, option] : setNode.entries()) ApplyAttachment(slot.AsString(), option.AsString());
}
