// A hero's equipment slots, and the power, health and damage that follow from them.
#include "battle/combat/weapons/Weapon.h"
#include "core/events/GlobalCallbacks.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroNumbers.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "state/save/GameStateManager.h"
#include "state/tuning/GameVars.h"

namespace {

// From the poorest set to the best.
constexpr std::array<EquipBonus, 4> kSetBonuses{{{"None", 1}, {"1Common", 2}, {"2Rare", 5}, {"3Epic", 10}}};

// Gives the index into kSetBonuses. A rarity that is not in the table ranks 0, the same as "None",
// and so brings no set bonus.
int SetRankOf(std::string_view rarity) {
    const auto bonus = std::ranges::find(kSetBonuses, rarity, &EquipBonus::tier);
    return bonus == kSetBonuses.end() ? 0 : static_cast<int>(bonus - kSetBonuses.begin());
}

// An eMelee answer from WeaponSlotOf is accepted only for the class "Melee" itself. Any other
// class with that answer gets no slot, so it can't overwrite the melee weapon.
std::optional<WeaponType> SlotOfKnownClass(std::string_view weaponClass) {
    const WeaponType slot = WeaponSlotOf(weaponClass);
    if (slot == WeaponType::eMelee && weaponClass != "Melee") return std::nullopt;
    return slot;
}

GVNumber DisplayDamageOf(const WeaponData& data) {
    return data.weapon->GetDamage_OnlyRulesBonuses(&data);
}

// Works on any map whose values point to a design with a bestWith field. The ids come out in the
// order of the catalogue, and the list is empty if no design names the hero.
template <class Catalogue>
List<std::string> DesignsBestWith(const Catalogue& catalogue, const std::string& heroId) {
    List<std::string> ids;
    for (const auto& [id, design] : catalogue) {
        if (design->bestWith == heroId) ids.push_back(id);
    }
    return ids;
}

}  // namespace

void HeroData::SetWeapon(const WeaponData& weaponData) {
    WriteWeaponSlot(SlotOfKnownClass(weaponData.weaponClass), weaponData.id, weaponData.weaponId);
}

void HeroData::RemoveWeapon(WeaponType weaponType) {
    WriteWeaponSlot(weaponType, HeroGameModeSave::kNoWeapon, "");
}

// The slot is found by class alone and emptied without comparing ids, so the caller must pass the
// weapon that is in it.
void HeroData::UnequipWeapon(const WeaponData& weaponData) {
    if (const auto slot = SlotOfKnownClass(weaponData.weaponClass)) RemoveWeapon(*slot);
}

void HeroData::WriteWeaponSlot(std::optional<WeaponType> slot, int instanceId, std::string_view weaponId) {
    HeroGameModeSave& save = HeroSave();
    // The instance id and the design id are assigned as a pair, because GetEquippedWeapon looks up
    // the first and CalculateEquipBonus the second. An empty optional equals none of the three
    // slots, so neither id is written for it.
    const std::tuple content(instanceId, weaponId);
    if (slot == WeaponType::eMelee) std::tie(save.meleeData, save.equipedMelee) = content;
    if (slot == WeaponType::eRanged) std::tie(save.rangedData, save.equipedRanged) = content;
    if (slot == WeaponType::eSpecial) std::tie(save.specialData, save.equipedSpecial) = content;
    loadoutChanged = true;
    GameStateManager::Instance()->RequestSave();
}

int HeroData::GetEquippedWeaponId(WeaponType weaponType) const {
    switch (weaponType) {
        case WeaponType::eMelee: return meleeData();
        case WeaponType::eRanged: return rangedData();
        case WeaponType::eSpecial: return specialData();
    }
    return HeroGameModeSave::kNoWeapon;
}

WeaponData* HeroData::GetEquippedWeapon(WeaponType weaponType) const {
    const int id = GetEquippedWeaponId(weaponType);
    return id == HeroGameModeSave::kNoWeapon ? nullptr : InventoryManager::GetWeaponData(id);
}

void HeroData::EquipTrinket(TrinketInstance& trinket) {
    const TrinketType slot = trinket.GetTrinketType();
    // The slot is used as an index in the next step, so Invalid must be turned away first.
    if (slot == TrinketType::Invalid) return;
    HeroSave().equipedTrinketIds[static_cast<int>(slot)] = trinket.id;
    loadoutChanged = true;
    // Listeners are told after the slot is written, so they already find the trinket in place.
    GlobalCallbacks::OnTrinketEquipped.NotifyAction(&trinket);
    GameStateManager::Instance()->RequestSave();
}

void HeroData::UnequipTrinket(TrinketInstance& trinket) {
    // Searches by id instead of by slot, so it needs no valid trinket type and changes nothing in
    // the list if the trinket isn't worn.
    std::ranges::replace(HeroSave().equipedTrinketIds, trinket.id, HeroGameModeSave::kNoTrinket);
    loadoutChanged = true;
    GlobalCallbacks::OnTrinketUnequip.NotifyAction(&trinket);
    GameStateManager::Instance()->RequestSave();
}

TrinketInstance* HeroData::GetEquippedTrinketOnSlot(TrinketType trinketType) const {
    if (trinketType == TrinketType::Invalid) return nullptr;
    const int id = equipedTrinketIds()[static_cast<int>(trinketType)];
    // Any id at or below kNoTrinket counts as an empty slot and is not looked up.
    return id > HeroGameModeSave::kNoTrinket ? TrinketsManager::GetTrinketInstance(id) : nullptr;
}

List<std::string> HeroData::GetBestWithWeapons() const {
    return DesignsBestWith(WeaponsManager::instance()->weaponDictionary, id());
}

List<std::string> HeroData::GetBestWithTrinkets() const {
    return DesignsBestWith(TrinketsManager::trinketModels, id());
}

List<std::string> HeroData::GetBestWith() const {
    List<std::string> ids = GetBestWithWeapons();
    ids.Append(GetBestWithTrinkets());
    return ids;
}

void HeroData::GenerateDefaultWeapons() {
    // A prize can recruit the hero during a tournament run.
    const HeroGameModeHelper::Scope main(HeroGameModeEnum::eMain);
    const std::pair<WeaponType, const std::string&> defaults[] = {{WeaponType::eMelee, defaultMelee()},
                                                                  {WeaponType::eRanged, defaultRange()},
                                                                  {WeaponType::eSpecial, defaultSpecial()}};
    const Ref<WeaponsManager> weapons = WeaponsManager::instance();
    for (const auto& [slot, weaponId] : defaults) {
        // Slots already filled are left alone, so a second call doesn't replace a weapon the hero
        // holds. A default without a design is skipped before an instance is created for it.
        if (GetEquippedWeaponId(slot) != HeroGameModeSave::kNoWeapon || !weapons->WeaponExists(weaponId)) continue;
        const int instanceId = InventoryManager::instance()->CreateNewWeapon(weaponId);
        // Goes through WeaponsManager and not SetWeapon, which would write only the hero's side of
        // the link.
        weapons->EquipWeapon(*this, InventoryManager::GetWeaponData(instanceId));
    }
}

int64_t HeroData::GetBaseHeroPower() const {
    const float base = HeroesManager::heroPowerRarityBase().ValueOr(rarity(), 0);
    // The fraction is dropped after the whole product: a base of 10.5, a factor of 1 and 3 stars
    // make 31.5, which gives 31. A rarity missing from the table gives 0.
    return Math::TruncateToLong(base * GameVars::heroPowerMul * static_cast<float>(stars()));
}

int64_t HeroData::GetHeroPower() const {
    int64_t power = GetBaseHeroPower();
    for (const WeaponType slot : kWeaponSlots) {
        if (const WeaponData* weapon = GetEquippedWeapon(slot)) power += weapon->power.Get();
    }
    for (const TrinketType slot : kTrinketSlots) {
        if (const TrinketInstance* trinket = GetEquippedTrinketOnSlot(slot)) power += trinket->power.Get();
    }
    return power;
}

EquipBonus HeroData::CalculateEquipBonus() const {
    // Starts at the best rank and lets each piece pull it down. Five pieces of "3Epic" and one of
    // "2Rare" give rank 2 and a factor of 5, while a single empty slot gives rank 0 and a factor
    // of 1.
    int rank = static_cast<int>(kSetBonuses.size()) - 1;
    for (const std::string* weaponId : {&equipedMelee(), &equipedRanged(), &equipedSpecial()}) {
        const Ref<Weapon> design = WeaponsManager::instance()->GetWeapon(*weaponId);
        rank = std::min(rank, design ? SetRankOf(design->rarity) : 0);
    }
    for (const TrinketType slot : kTrinketSlots) {
        const TrinketInstance* trinket = GetEquippedTrinketOnSlot(slot);
        rank = std::min(rank, trinket ? SetRankOf(trinket->trinketRarity()) : 0);
    }
    const auto [tier, base] = kSetBonuses[rank];
    const float percent = SkillsManager::GetTotalSkillValue(AbilityId::IncreaseEquipmentRarityBonus).ToFloat_Unsafe();
    // The skill raises the factor by a percentage of itself: 5 with 20 percent becomes 6. It also
    // applies without a full set, where 1 becomes 1.2.
    return {tier, base + base * percent / 100};
}

// Trinkets add up among themselves, and the sum then multiplies the hero's health. Trinkets worth
// 1.5 and 2 make 3.5, so 100 health becomes 350 before the set factor.
GVNumber HeroData::GetMaxHealth() const {
    GVNumber fromTrinkets;
    for (const TrinketType slot : kTrinketSlots) {
        const TrinketInstance* trinket = GetEquippedTrinketOnSlot(slot);
        if (!trinket) continue;
        const GVNumber percent = SkillsManager::GetMultiplierForTrinket(*trinket, AbilityId::HeroHealth);
        fromTrinkets +=
            GVNumber(trinket->baseValue()) * TrinketsManager::GetBaseHealthUpgrade(*trinket) * (1 + percent / 100);
    }
    // The lower limit of 1 keeps a hero without trinkets from ending up with no health. It also
    // means that a sum below 1 can't reduce health.
    return HeroNumbers::instance()->GetHeroHealth(*this) * std::max(fromTrinkets, GVNumber(1)) *
           CalculateEquipBonus().multiplier;
}

GVNumber HeroData::GetMeleeDamage() const {
    const WeaponData* weapon = GetEquippedWeapon(WeaponType::eMelee);
    // An empty melee slot shows the damage of the default melee weapon, and ranged works the same
    // way.
    return weapon ? DisplayDamageOf(*weapon) : DisplayDamageOf(*WeaponData::DefaultMelee());
}

GVNumber HeroData::GetRangedDamage() const {
    const WeaponData* weapon = GetEquippedWeapon(WeaponType::eRanged);
    return weapon ? DisplayDamageOf(*weapon) : DisplayDamageOf(*WeaponData::DefaultRanged());
}

GVNumber HeroData::GetSpecialDamage() const {
    const WeaponData* weapon = GetEquippedWeapon(WeaponType::eSpecial);
    // There is no default for the special slot, so an empty one shows zero.
    return weapon ? DisplayDamageOf(*weapon) : GVNumber::Zero;
}
