/*
 * Turns a weapon design into an owned record and works out its power, damage and upgrades. A
 * record copies the design's id, class, rarity and type as text, and keeps a reference to the
 * design for the numbers. Upgrade and Evolve share one order: check, pay, drop the cached power,
 * then tell the listeners, so that a listener who reads the power gets the new one. Placeholders
 * take the same shape, so code that handles a hero's weapon need not treat an empty slot apart.
 */
#include "heroes/gear/WeaponData.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "engine/base/Strings.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "missions/model/MissionManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/TasksManager.h"
#include "ui/sound/SoundManager.h"

namespace {

// The table is read in two directions: from the mark in an id to the word, and from the word to
// the enum value. Rows without a mark serve only the second.
struct WeaponFamily {
    std::string_view idMark;
    std::string_view word;
    WeaponsType type;
};

// An id is searched for the marks in this order.
constexpr WeaponFamily kWeaponFamilies[] = {
    {"_AXE_", "Axe", WeaponsType::Axe},         {"_CLB_", "Club", WeaponsType::Club},
    {"_SWD_", "Sword", WeaponsType::Sword},     {"_DHG_", "Dual Handgun", WeaponsType::DualHandgun},
    {"_SMG_", "SMG", WeaponsType::SMG},         {"_STG_", "Shotgun", WeaponsType::Shotgun},
    {"_ASS_", "Assault", WeaponsType::Assault}, {"_HVM_", "Heavy Melee", WeaponsType::HeavyMelee},
    {"_RIF_", "Rifles", WeaponsType::Rifles},   {"_BOW_", "Bow", WeaponsType::Bow},
    {"_HDG_", "Handgun", WeaponsType::Handgun}, {"_DCY_", "Decoy", WeaponsType::Power},
    {{}, "Ranged", WeaponsType::Ranged},        {{}, "Special", WeaponsType::Power},
    {{}, "Melee", WeaponsType::Melee},
};

// GetWeapon gives null for an unknown id, and the placeholder then has no design. The type must be
// set before SetWeaponTypeEnum, which reads it.
std::shared_ptr<WeaponData> MakePlaceholder(const std::string& weaponId, std::string_view weaponClass) {
    const auto data = std::make_shared<WeaponData>();
    data->id = WeaponData::kPlaceholderId;
    data->level = 0;
    data->weaponId = weaponId;
    data->weaponRarity = "1Common";
    data->weaponClass = weaponClass;
    data->weaponType = WeaponData::GetWeaponTypeFromWeaponId(weaponId);
    data->SetWeaponTypeEnum();
    data->weapon = WeaponsManager::instance()->GetWeapon(weaponId);
    return data;
}

}  // namespace

// The id holds "_SWD_", so the type becomes "Sword" and the enum value WeaponsType::Sword.
std::shared_ptr<WeaponData> WeaponData::DefaultMelee() {
    return MakePlaceholder("W_M_SWD_C_02", "Melee");
}

std::shared_ptr<WeaponData> WeaponData::DefaultRanged() {
    return MakePlaceholder("W_R_HDG_C_02", "Ranged");
}

std::string WeaponData::GetWeaponTypeFromWeaponId(std::string_view weaponId) {
    // The first mark found wins. Rows with an empty mark are skipped, so "Ranged", "Special" and
    // "Melee" never come from an id.
    for (const WeaponFamily& family : kWeaponFamilies) {
        if (!family.idMark.empty() && Strings::Contains(weaponId, family.idMark)) return std::string(family.word);
    }
    return {};
}

void WeaponData::LinkTemplate(Weapon& design) {
    weapon = &design;
    weaponId = design.id;
    weaponClass = design.weaponClass;
    weaponRarity = design.rarity;
    weaponType = design.weaponType;
    SetWeaponTypeEnum();
}

// The whole word must match, case included. A word that is not in the table, such as the empty one
// from an unmarked id, gives Assault.
void WeaponData::SetWeaponTypeEnum() {
    const auto family = std::ranges::find(kWeaponFamilies, weaponType, &WeaponFamily::word);
    weaponTypeFromEnum = family != std::end(kWeaponFamilies) ? family->type : WeaponsType::Assault;
}

// The holder is recorded before the callback, so listeners already see the new one.
void WeaponData::EquipOnHero(std::string i_heroId) {
    SetUsed(std::move(i_heroId));
    GlobalCallbacks::OnWeaponEquipped.NotifyAction(this);
}

// An empty hero id stands for no holder.
void WeaponData::UnequipFromHero() {
    SetUsed({});
    GlobalCallbacks::OnWeaponUnequipped.NotifyAction(this);
}

// The result is a reference, so the empty answer must outlive the call and is therefore static.
const std::string& WeaponData::GetBestWithHeroId() const {
    static const std::string nobody;
    return weapon ? weapon->bestWith : nobody;
}

// The design must be set here, as in the other figures below that use it without a test.
int64_t WeaponData::GetWeaponPower() const {
    return PowerOf(weaponRarity, weapon->GetDamage_OnlyRulesBonuses(this));
}

// The next step is tried on a temporary record, so this one and its cached power stay as they are.
// The preview is on the stack and has no shared_ptr, so shared_from_this must not be called on it.
int64_t WeaponData::GetNextWeaponPower() const {
    WeaponData preview;
    preview.LinkTemplate(*weapon);
    CopyNextStepTo(preview);
    return preview.GetWeaponPower();
}

GVNumber WeaponData::GetDamage_OnlyWeapon() const {
    return GVNumber(weapon->baseDamage) * GetUpgradeMultiplier();
}

// Averages over a whole magazine and the reload after it. With 10 shots, 5 hits a second, a reload
// of 2 seconds and 20 damage, a cycle takes 2 + 10 / 5 = 4 seconds, which gives 20 * 10 / 4 = 50.
GVNumber WeaponData::GetDPS() const {
    const int shots = weapon->GetAmmoCapacity();
    const float cycleSeconds = weapon->reloadTime + shots / weapon->hitsPerSecond;
    return GetDamage_OnlyWeapon() * GVNumber(shots) / GVNumber(cycleSeconds);
}

GVNumber WeaponData::GetDamage(Zombie* enemy) const {
    return weapon ? weapon->GetDamage(enemy) : GVNumber(1);
}

const GearUpgradeRows& WeaponData::upgradeRows() const {
    return WeaponsManager::instance()->GetWeaponUpgradeData(*this);
}

int WeaponData::GetLevelCost(const GearUpgradeData& row) const {
    return row.GetUpgradeScrapsNumberForWeapon(weapon);
}

// The check also turns away placeholders, which are not owned. What was paid is kept because the
// analytics event reports it, together with the level and stars read after the purchase.
void WeaponData::Upgrade() {
    if (!WeaponsManager::instance()->CanUpgradeWeapon(this)) return;
    const List<CurrencyValue> paid = BuyLevel();
    power.Invalidate();
    if (MissionManager::instance()->IsFTUEMissionActive()) FTUEManager::instance()->WeaponUpgraded();
    AnalyticsManager::instance()->SendWeaponUpgradeEvent(*this, level, stars, paid);
    GlobalCallbacks::OnWeaponUpgraded.NotifyAction(this);
    SoundManager::instance()->PlaySound("weapon_upgrade");
    NotificationCenter::PostNotification("WeaponUpgrade", this);
    NotificationCenter::PostNotification("InvalidateCache");
    TasksManager::Advance("upgrade_Weapon_X_Times");
    weaponMenuDirty = true;
}

// Follows the same order as Upgrade, but buys a star.
void WeaponData::Evolve() {
    if (!WeaponsManager::instance()->CanEvolveeWeapon(this)) return;
    const List<CurrencyValue> paid = BuyStar();
    power.Invalidate();
    GlobalCallbacks::OnWeaponEvolved.NotifyAction(this);
    NotificationCenter::PostNotification("WeaponEvolved", this);
    NotificationCenter::PostNotification("InvalidateCache");
    SoundManager::instance()->PlaySound("weapon_evolve");
    weaponMenuDirty = true;
    AnalyticsManager::instance()->SendWeaponEvolveEvent(*this, level, stars, paid);
    AnalyticsManager::instance()->UpdateWeaponStatus();
}

GearItem* WeaponData::GetOccupant(const HeroData& hero) const {
    return hero.GetEquippedWeapon(slot());
}

void WeaponData::EnterSlot(HeroData& hero) {
    hero.SetWeapon(*this);
    weaponMenuDirty = true;
}

void WeaponData::LeaveSlot(HeroData& hero) {
    hero.UnequipWeapon(*this);
}
