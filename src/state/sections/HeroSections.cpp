#include "battle/combat/weapons/Weapon.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/rules/RulesManager.h"
#include "state/save/GameStateManager.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace SaveSections {

using MsgPackExtensions::LoadRequired;
using MsgPackExtensions::LoadValueOrDefault;
using MsgPackExtensions::ReadAs;

namespace {

std::string MetaSaveKey(const std::string& heroId) {
    return heroId + "MetaSave";
}

std::string GameModeKey(const std::string& heroId, HeroGameModeEnum mode) {
    return heroId + "GameMode" + EnumName(mode);
}

void CheckForUncertainLocks(HeroData& hero) {
    using enum HeroData::LockState;
    if (hero.HeroLockState() != Uncertain) return;
    if (hero.stars() < 1) return hero.SetHeroLockState(Locked);
    hero.SetHeroLockState(hero.stars() >= hero.unlockRequiredStars() ? Unlocked : Legacy);
}

Value SaveGearProgress(const GearItem& item) {
    return Value::Map({{"id", item.id}, {"level", item.level}, {"isUsed", item.isUsed()}, {"stars", item.stars}});
}

Value SaveGearHolder(const GearItem& item, HeroGameModeEnum mode) {
    return item.IsUsed(mode) ? Value(item.GetUsingHero(mode)) : Value();
}

void LoadGearProgress(const Value& saved, GearItem& item) {
    item.id = LoadRequired<int>(saved, "id");
    item.level = LoadRequired<int>(saved, "level");
    item.stars = LoadRequired<int>(saved, "stars");
    item.isLocked = LoadValueOrDefault(saved, "isLocked", false);
}

void ClampGearProgress(GearItem& item, std::string_view designId) {
    if (item.ClampProgress()) CrashlyticsManager::LogCustom(fmt::format("Saved {} is beyond its upgrades", designId));
}

// Empty for nobody, and for a hero outside the roster.
std::string LoadGearHolder(const Value& saved) {
    const std::string& heroId = saved.AsString();
    if (heroId.empty() || HeroesManager::FindHero(heroId)) return heroId;
    CrashlyticsManager::LogCustom(fmt::format("Saved gear is held by the unknown hero {}", heroId));
    return {};
}

template <class Equip>
void LoadGearHolders(const Value& saved, std::string_view tournamentKey, Equip equip) {
    {
        const HeroGameModeHelper::Scope scope(HeroGameModeEnum::eMain);
        equip(LoadGearHolder(saved.At("heroId")));
    }
    const HeroGameModeHelper::Scope scope(HeroGameModeEnum::eCrux);
    if (const std::string heroId = LoadGearHolder(saved[tournamentKey]); !heroId.empty()) equip(heroId);
}

// A weapon of an unknown design stays without a template, for the wallet's start-up check to drop.
std::shared_ptr<WeaponData> LoadWeapon(const Value& saved) {
    const auto weapon = std::make_shared<WeaponData>();
    LoadGearProgress(saved, *weapon);
    weapon->weaponId = LoadRequired<std::string>(saved, "weaponId");
    weapon->weaponClass = LoadRequired<std::string>(saved, "weaponClass");
    weapon->weaponRarity = LoadRequired<std::string>(saved, "weaponRarity");
    weapon->weaponType = LoadRequired<std::string>(saved, "weaponType");
    weapon->SetWeaponTypeEnum();
    weapon->weapon = WeaponsManager::instance()->GetWeapon(weapon->weaponId);
    if (weapon->weapon) ClampGearProgress(*weapon, weapon->weaponId);
    LoadGearHolders(saved, "heroId_crux", [&](const std::string& heroId) { weapon->EquipOnHero(heroId); });
    return weapon;
}

// Null for an unknown design.
std::shared_ptr<TrinketInstance> LoadTrinket(const Value& saved) {
    const auto trinketId = LoadRequired<std::string>(saved, "trinketId");
    if (!TrinketsManager::TrinketExists(trinketId)) {
        CrashlyticsManager::LogCustom(fmt::format("Saved trinket {} is unknown", trinketId));
        return nullptr;
    }
    const auto trinket = std::make_shared<TrinketInstance>(TrinketsManager::trinketModels.At(trinketId));
    LoadGearProgress(saved, *trinket);
    ClampGearProgress(*trinket, trinketId);
    LoadGearHolders(saved, "trinketId_crux",
                    [&](const std::string& heroId) { TrinketsManager::EquipTrinketOnHero(heroId, *trinket); });
    if (!trinket->IsUsed(HeroGameModeEnum::eMain)) trinket->isLocked = false;
    return trinket;
}

// Ids are reused, so a slot that names a dropped trinket would come to hold the next one found.
void ClearSlotsOfMissingTrinkets() {
    for (const auto& [heroId, hero] : HeroesManager::heroRoster()) {
        for (const HeroGameModeEnum mode : EnumValues<HeroGameModeEnum>()) {
            for (int& id : hero->GetSave(mode).equipedTrinketIds) {
                if (!TrinketsManager::GetTrinketInstance(id)) id = HeroGameModeSave::kNoTrinket;
            }
        }
    }
}

void LoadRule(const Value& saved, Rule& rule) {
    const int level = LoadRequired<int>(saved, "level");
    const int validLevel = Math::Clamp(level, 0, rule.maxLevel);
    if (level != validLevel) CrashlyticsManager::LogCustom(fmt::format("Saved {} is beyond its levels", rule.id));
    rule.isUnlocked = LoadRequired<bool>(saved, "unlocked");
    rule.currentLevel = rule.isUnlocked ? validLevel : 0;
    rule.currentNugets = LoadValueOrDefault(saved, "nuggets", 0);
}

bool AnyRuleUnlocked() {
    return std::ranges::any_of(RulesManager::instance()->rules,
                               [](const auto& each) { return each.second->isUnlocked; });
}

}  // namespace

void SaveHeroRoster(GameStateManager& state) {
    for (const auto& [heroId, hero] : HeroesManager::heroRoster()) {
        state.SaveObject(hero->SerializeMetaSave(), MetaSaveKey(heroId));
        for (const auto& [mode, text] : hero->SerializeGameModes()) state.SaveObject(text, GameModeKey(heroId, mode));
    }
}

void LoadHeroRoster(GameStateManager& state) {
    for (const auto& [heroId, hero] : HeroesManager::heroRoster()) {
        hero->DeserializeMetaSave(state.LoadObject(MetaSaveKey(heroId), ""));
        CheckForUncertainLocks(*hero);
        for (const HeroGameModeEnum mode : EnumValues<HeroGameModeEnum>()) {
            hero->DeserializeGameMode(mode, state.LoadObject(GameModeKey(heroId, mode)).ToString());
        }
    }
}

void SaveInventory(GameStateManager& state) {
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    Value items = Value::Map();
    for (const auto& [itemId, count] : profile.grInventory) items.Set(itemId, count.Get());
    state.SaveObject(std::move(items), "generalInventory");
    state.SaveObject(state.lastNuggetCollectionTime, "nuggetTime");
    state.SaveObject(state.nuggetsCompensationEligible, "nuggetEligible");
    state.SaveObject(static_cast<double>(profile.ltvValue), "ltvValue");
    state.SaveObject(state.marketShopAdTime, "marketShopAdTime");
    state.SaveObject(state.birdShopAdTime, "birdShopAdTime");
}

void LoadInventory(GameStateManager& state) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    profile.ResetInventory();
    for (const auto& [itemId, count] : state.LoadObject("generalInventory").entries()) {
        profile.grInventory[itemId.AsString()] = ReadAs<int64_t>(count);
    }
    state.lastNuggetCollectionTime = state.LoadObject("nuggetTime", DateTime());
    const int eligible = state.LoadObject("nuggetEligible", -1);
    state.nuggetsCompensationEligible = eligible == -1 ? AnyRuleUnlocked() : eligible;
    profile.ltvValue = state.LoadObject("ltvValue", 0.f);
    state.marketShopAdTime = state.LoadObject("marketShopAdTime", DateTime());
    state.birdShopAdTime = state.LoadObject("birdShopAdTime", DateTime());
}

void SaveWeapons(GameStateManager& state) {
    Value weapons = Value::Map();
    for (const auto& [id, weapon] : GameLoadingManager::instance()->wpData) {
        Value& saved = weapons.Set(weapon->id, SaveGearProgress(*weapon));
        saved.Set("weaponId", weapon->weaponId);
        saved.Set("heroId", SaveGearHolder(*weapon, HeroGameModeEnum::eMain));
        saved.Set("heroId_crux", SaveGearHolder(*weapon, HeroGameModeEnum::eCrux));
        saved.Set("weaponClass", weapon->weaponClass);
        saved.Set("weaponRarity", weapon->weaponRarity);
        saved.Set("weaponType", weapon->weaponType);
        saved.Set("isLocked", weapon->isLocked);
    }
    state.SaveObject(std::move(weapons), "weaponData");
}

void LoadWeapons(GameStateManager& state) {
    auto& owned = GameLoadingManager::instance()->wpData;
    owned.clear();
    for (const auto& [id, saved] : state.LoadObject("weaponData").entries()) owned[ReadAs<int>(id)] = LoadWeapon(saved);
}

void SaveTrinkets(GameStateManager& state) {
    Value trinkets = Value::Map();
    for (const auto& [id, trinket] : TrinketsManager::trinketCollection) {
        Value& saved = trinkets.Set(trinket->id, SaveGearProgress(*trinket));
        saved.Set("trinketId", trinket->trinketId);
        // Despite its name, this key holds a hero's id.
        saved.Set("trinketId_crux", SaveGearHolder(*trinket, HeroGameModeEnum::eCrux));
        saved.Set("heroId", SaveGearHolder(*trinket, HeroGameModeEnum::eMain));
        saved.Set("trinketRarity", trinket->trinketRarity());
        saved.Set("trinketType", trinket->trinketType());
        saved.Set("isLocked", trinket->isLocked);
    }
    state.SaveObject(std::move(trinkets), "trinketCollection");
}

void LoadTrinkets(GameStateManager& state) {
    TrinketsManager::trinketCollection.clear();
    for (const auto& [id, saved] : state.LoadObject("trinketCollection").entries()) {
        const std::shared_ptr<TrinketInstance> trinket = LoadTrinket(saved);
        if (trinket && !TrinketsManager::trinketCollection.Add(ReadAs<int>(id), trinket)) {
            throw CodecError("two trinkets have the id " + id.ToString());
        }
    }
    ClearSlotsOfMissingTrinkets();
}

void SaveRules(GameStateManager& state) {
    Value rules = Value::Map();
    for (const auto& [ruleId, rule] : RulesManager::instance()->rules) {
        rules.Set(ruleId, Value::Map({{"unlocked", rule->isUnlocked},
                                      {"level", rule->currentLevel},
                                      {"nuggets", rule->currentNugets}}));
    }
    state.SaveObject(std::move(rules), "rulesData");
    state.SaveObject(RulesManager::instance()->PurchasedRuleSlots(), "purchasedSlotsNo");
}

void LoadRules(GameStateManager& state) {
    GameLoadingManager::instance()->ResetRulesData();
    for (const auto& [ruleId, saved] : state.LoadObject("rulesData").entries()) {
        if (const auto* rule = RulesManager::instance()->rules.Find(ruleId.AsString())) {
            LoadRule(saved, **rule);
        } else {
            CrashlyticsManager::LogCustom(fmt::format("Saved rule {} is unknown", ruleId.AsString()));
        }
    }
    GameLoadingManager::instance()->purchasedRuleSlots = state.LoadObject("purchasedSlotsNo", 0);
}

}  // namespace SaveSections
