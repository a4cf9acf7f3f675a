/*
 * Builds the weapon catalogue and upgrade rows from the tables at creation, then answers questions
 * about owned weapons and changes who holds them. Owned records live in the InventoryManager and
 * refer to the designs kept here. EquipWeapon and UnequipWeapon work on those records, while
 * RefreshGameplayLoadout turns a hero's slots into weapon objects by copying the designs' game
 * objects. The searches pass their conditions to GearCollections, so the rules on class, tags and
 * power are here and the walk over the collection is there.
 */
#include "heroes/gear/WeaponsManager.h"

#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/tables/GearTables.h"
#include "engine/base/Strings.h"
#include "engine/scene/Templates.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/gear/GearCollections.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

REGISTER_COMPONENT(WeaponsManager)

namespace {

// Gives the wallet's own map, by record id, so a removal through it takes the weapon from the
// player.
InventoryManager::Weapons& OwnedWeapons() {
    return InventoryManager::instance()->weaponsData();
}

// One matching tag is enough: "Any", the hero's own id or the name of his class. The record must
// have a design.
bool IsUsableBy(const WeaponData& data, const HeroData& hero) {
    const OrderedSet<std::string>& tags = data.weapon->tags;
    return tags.Contains("Any") || tags.Contains(hero.id()) || tags.Contains(EnumName(hero.heroClass()));
}

// Null for an empty special slot.
std::shared_ptr<WeaponData> WeaponToFightWith(const HeroData& hero, WeaponType slot) {
    // The weapon object in battle shares ownership of the record, so the record outlives its
    // removal from the wallet. This needs a record that is already held by a shared_ptr.
    if (WeaponData* owned = hero.GetEquippedWeapon(slot)) return owned->shared_from_this();
    if (slot == WeaponType::eMelee) return WeaponData::DefaultMelee();
    return slot == WeaponType::eRanged ? WeaponData::DefaultRanged() : nullptr;
}

// Brings one of the hero's weapon objects up to date with its slot. Returns whether a new one was made.
template <class Kind>
bool Rearm(Hero& hero, WeaponType slot, Ref<Kind>& carried) {
    // Records are compared by identity. An owned weapon that stays in its slot keeps its object,
    // with its ammo and timers, but a placeholder is new on each call, so a hero with an empty
    // melee or ranged slot gets a new object each time.
    const std::shared_ptr<WeaponData> data = WeaponToFightWith(*hero.data, slot);
    if (carried && carried->wpData == data) return false;
    if (carried) Destroy(carried->gameObject());
    carried = nullptr;
    // An emptied special slot ends here, with the old object destroyed and no new one. The caller
    // gets false and so does not touch the null reference.
    if (!data) return false;
    // The design itself stays in the catalogue; the hero gets a copy under his skeleton.
    carried = Instantiate(data->weapon->gameObject(), &hero.skeleton->gameObject())->template GetComponent<Kind>();
    carried->_hero = &hero;
    carried->wpData = data;
    data->weaponMenuDirty = true;
    return true;
}

void PutInHand(Weapon& weapon) {
    weapon.OnEquip();
    weapon.UpdateWeaponOffset();
}

}  // namespace

void WeaponsManager::OnCreate() {
    LoomSingleton::OnCreate();
    LoadUpgradeRows();
    LoadCatalogue();
    GlobalCallbacks::OnRuleUpgraded.Register(this, &WeaponsManager::RuleUpgraded);
}

// Power is computed from damage with the rules' bonuses, so an upgraded rule makes the cached
// values stale.
void WeaponsManager::RuleUpgraded(Rule*) {
    for (const auto& [id, weapon] : OwnedWeapons()) weapon->power.Invalidate();
}

void WeaponsManager::LoadUpgradeRows() {
    for (const WeaponsUpgradeEntry& row : WeaponsUpgradeData::Get().list) {
        // A melee weapon of rarity "1Common" has its rows under "Melee_1Common", in table order.
        // Weapon rows without a class are left out, while trinket rows need only a rarity.
        if (row.Eq_Type == "Weapon" && !row.Weapon_Class.empty()) {
            weaponUpgrades[row.Weapon_Class + "_" + row.Weapon_Rarity].emplace_back(row);
        } else if (row.Eq_Type == "Trinket") {
            trinketUpgrades[row.Weapon_Rarity].emplace_back(row);
        }
    }
}

void WeaponsManager::LoadCatalogue() {
    // The designs hang under an inactive object, because they are patterns to copy and not weapons
    // in play.
    const Ref<GameObject> shelf = GameObject::Create("Catalogue", &gameObject());
    shelf->SetActive(false);
    // The table is walked once for each slot, which gives the dictionary its order of melee,
    // ranged and special weapons.
    for (const WeaponType slot : kWeaponSlots) {
        for (const WeaponDataEntry& row : WeaponsData::Get().list) {
            if (WeaponSlotOf(row.weaponClass) != slot) continue;
            // Spaces are dropped to get the template's name: "Dual Handgun" loads
            // "Weapons/DualHandgun".
            const Ref<Weapon> design =
                Instantiate(Templates::Load<Weapon>("Weapons/" + Strings::Replace(row.type, " ", "")), shelf);
            design->LoadDesign(row);
            design->CreateSpineAttachments();
            // Records find their design by id, so a second design with the same id stops the
            // loading instead of replacing the first.
            if (!weaponDictionary.Add(design->id, design)) throw GameError("two weapons have the id " + design->id);
        }
    }
}

// Walks the dictionary, since it is keyed by id and not by number. The first match is returned.
Ref<Weapon> WeaponsManager::GetWeaponFromNumber(int nr) const {
    for (const auto& [id, design] : weaponDictionary) {
        if (design->NO == nr) return design;
    }
    return nullptr;
}

RibbonType WeaponsManager::GetRibbonType(std::string_view weaponId) const {
    return GearCollections::RibbonOf(weaponDictionary, weaponId);
}

List<Ref<Weapon>> WeaponsManager::GetDroppableWeaponsWithTags(const List<std::string>& tags) const {
    return GearCollections::DroppableWithTags<Ref<Weapon>>(weaponDictionary, tags);
}

Ref<Weapon> WeaponsManager::GetRandomWeaponWithTags(const List<std::string>& tags) const {
    return GearCollections::RandomWithTags<Ref<Weapon>>(weaponDictionary, tags);
}

// The key is built as in LoadUpgradeRows, but from the design's class and rarity and not from the
// copies in the record.
const GearUpgradeRows& WeaponsManager::GetWeaponUpgradeData(const WeaponData& wpIteration) const {
    return weaponUpgrades.At(wpIteration.weapon->weaponClass + "_" + wpIteration.weapon->rarity);
}

// The id is tested before CanUpgrade, so a placeholder is refused whatever its rows say.
bool WeaponsManager::CanUpgradeWeapon(const WeaponData* data) const {
    return data && data->id != WeaponData::kPlaceholderId && data->CanUpgrade();
}

bool WeaponsManager::CanEvolveeWeapon(const WeaponData* data) const {
    return data && data->id != WeaponData::kPlaceholderId && data->CanEvolve();
}

ItemCounts WeaponsManager::GetBaseCostUpgrade(const WeaponData& wpIteration) const {
    return wpIteration.GetBaseRefund(wpIteration.stars);
}

// The bonus is looked up for the weapon's design and applied to the refund for the stars it has
// now.
ItemCounts WeaponsManager::GetScrapValue(const WeaponData& wpIteration) const {
    const GVNumber bonus = SkillsManager::GetTotalSkillValue(wpIteration.weapon, AbilityId::IncreaseWeaponScrapBonus);
    return GearItem::WithScrapBonus(GetBaseCostUpgrade(wpIteration), bonus.ToFloat_Unsafe());
}

// Only the very object in the wallet can be scrapped. A copy, a placeholder or a weapon that is
// already gone does nothing, so nothing is credited twice.
void WeaponsManager::ScrapWeapon(WeaponData& wpIteration) {
    const std::shared_ptr<WeaponData> scrapped = OwnedWeapons().ValueOr(wpIteration.id);
    if (scrapped.get() != &wpIteration) return;
    const List<CurrencyValue> credited = scrapped->Dismantle(GetScrapValue(*scrapped));
    AnalyticsManager::instance()->SendWeaponScrapEvent(*scrapped, credited);
    // The local shared_ptr keeps the record alive past its removal, for the callback below.
    // Listeners get a plain pointer and must not keep it.
    OwnedWeapons().Remove(scrapped->id);
    GlobalCallbacks::OnWeaponScrapped.NotifyAction(scrapped.get());
}

void WeaponsManager::EquipWeapon(HeroData& heroData, WeaponData* weaponData) {
    if (!weaponData) return;
    // The slot is emptied first, so that the weapon in it loses its holder before the new one gets
    // him.
    UnequipWeapon(heroData, weaponData->slot());
    weaponData->EquipOnHero(heroData.id());
}

// The weapon is told first, while the hero can still name it. The slot is then cleared in either
// case, even when no weapon was found in it.
void WeaponsManager::UnequipWeapon(HeroData& heroData, WeaponType i_type) {
    if (WeaponData* equipped = heroData.GetEquippedWeapon(i_type)) equipped->UnequipFromHero();
    heroData.RemoveWeapon(i_type);
}

void WeaponsManager::ResetGameMode(HeroGameModeEnum i_gameMode) {
    GearCollections::CopyMainLoadout(OwnedWeapons(), i_gameMode,
                                     [this](HeroData& hero, WeaponData& weapon) { EquipWeapon(hero, &weapon); });
}

void WeaponsManager::ParseEquippedWeaponsForError(HeroGameModeEnum i_gameMode) {
    GearCollections::RepairHolders(OwnedWeapons(), i_gameMode, kWeaponSlots, &HeroData::GetEquippedWeapon);
}

// All three slots are brought up to date before a weapon is put in hand, so OnEquip runs when the
// hero carries no outdated object. Weapons that did not change are not equipped or reloaded again.
void WeaponsManager::RefreshGameplayLoadout(Hero& hero) {
    const bool newMelee = Rearm(hero, WeaponType::eMelee, hero.meleeWeapon);
    const bool newRanged = Rearm(hero, WeaponType::eRanged, hero.rangedWeapon);
    const bool newSpecial = Rearm(hero, WeaponType::eSpecial, hero.specialWeapon);
    if (newMelee) PutInHand(*hero.meleeWeapon);
    if (newRanged) {
        PutInHand(*hero.rangedWeapon);
        hero.rangedWeapon->InstantReload();
    }
    if (newSpecial) {
        // A new special weapon starts without ammo, with its reload counter reset and its fire
        // timer at a full interval, whereas a new ranged weapon is reloaded at once.
        Weapon& special = *hero.specialWeapon;
        special.ammoCurrent = 0;
        special.ResetReloadCounter();
        special.fireTimer = special.GetTimeBetweenShots();
        PutInHand(special);
    }

    hero.RefreshTrinkets();
    hero.data->loadoutChanged = false;
    NotificationCenter::PostNotification("InvalidateCache");
    GameStateManager::Instance()->RequestSave();
    // The hero is refreshed on his own too, since the loop reaches only those who are already in
    // the party.
    hero.RefreshWeapons();
    for (const Ref<Hero>& each : HeroesManager::instance()->heroesInMission) each->RefreshWeapons();
}

// Compares addresses, so an equal weapon in the slot does not count as this one.
bool WeaponsManager::IsAvailableInInventory(const WeaponData& i_weapon) const {
    return GearCollections::IsAvailable(
        i_weapon, [&](const HeroData& hero) { return hero.GetEquippedWeapon(i_weapon.slot()) == &i_weapon; });
}

WeaponData* WeaponsManager::GetMostPowerfullWeapon(HeroData& heroData, std::string_view wpClass) const {
    const WeaponData* equipped = heroData.GetEquippedWeapon(WeaponSlotOf(wpClass));
    const auto isCandidate = [&](const WeaponData& each) {
        return each.weaponClass == wpClass && !each.isLocked && IsAvailableInInventory(each) &&
               IsUsableBy(each, heroData);
    };
    // The tests go from narrow to wide: weapons that name this hero as their best match, then
    // types he favours, then any candidate. Locked weapons and those he cannot use are already
    // out.
    return GearCollections::ChooseReplacement<WeaponData>(
        OwnedWeapons(), equipped, isCandidate,
        {[&](const WeaponData& each) { return each.GetBestWithHeroId() == heroData.id(); },
         [&](const WeaponData& each) { return heroData.favWeapons().Contains(each.weaponType); },
         [](const WeaponData&) { return true; }});
}

// The power must be strictly higher, so a free weapon of 100 is not better than an equipped one of
// 100. With nothing to compare to, any usable free special weapon will do.
bool WeaponsManager::IsBetterWeaponAvailable(const WeaponData* wpdata, const HeroData& heroData) const {
    if (!wpdata) return AnyUnequipedWeapon(heroData, "Special");
    return GearCollections::AnyFree(OwnedWeapons(), [&](const WeaponData& each) {
        return each.weaponClass == wpdata->weaponClass && each.power.Get() > wpdata->power.Get() &&
               IsUsableBy(each, heroData);
    });
}

bool WeaponsManager::AnyUnequipedWeapon(const HeroData& heroData, std::string_view wpClass) const {
    return GearCollections::AnyFree(OwnedWeapons(), [&](const WeaponData& each) {
        return each.weaponClass == wpClass && IsUsableBy(each, heroData);
    });
}

int64_t WeaponsManager::GetTopWeaponsPower(int topCount) const {
    return GearCollections::TopPower(OwnedWeapons(), topCount);
}
