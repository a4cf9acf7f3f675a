#include "shop/bundles/screens/BundleHeroHolder.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroSpineData.h"
#include "heroes/roster/HeroesManager.h"

REGISTER_COMPONENT(BundleHeroHolder)

bool BundleHeroHolder::UpdateHeroData(std::string_view heroId) {
    const HeroSummonPreviewData* record = spineData->Find(heroId);
    if (!record || !HeroesManager::heroRoster().Contains(heroId)) return false;
    currentHeroId = heroId;
    spine->SetData(&record->puppet(), record->skin);
    spine->state().SetAnimation(0, record->summonAnimation, true);
    return true;
}

void BundleHeroHolder::UpdateWeaponData(std::string_view weaponId) {
    const Ref<Weapon> design = WeaponsManager::instance()->GetWeapon(weaponId);
    if (!design || currentHeroId.empty()) return;
    if (currentWeapon) Destroy(currentWeapon->gameObject());
    currentWeapon = Instantiate(design, weaponHolder);
    SetupGripSlots(*currentWeapon);
    SetIdleAnimation(*currentWeapon);
}

void BundleHeroHolder::SetupGripSlots(Weapon& weapon) {
    List<SlotRef> rangedSlots, meleeSlots;
    SlotRef arrowSlot;
    Hero::CollectGripSlots(*spine, rangedSlots, meleeSlots, arrowSlot);
    Hero::SpineEquipWeapon(rangedSlots, meleeSlots, arrowSlot, &weapon);
}

void BundleHeroHolder::SetIdleAnimation(const Weapon& weapon) {
    const auto play = [this](const std::string& name) { spine->state().SetAnimation(0, name, true); };
    if (Hero::IsHeldForStabbing(weapon)) {
        play("melee_idle_stab");
    } else if (const auto* melee = dynamic_cast<const MeleeWeapon*>(&weapon)) {
        play(fmt::format("melee_idle_{}", EnumName(melee->meleeGrip)));
    } else if (const auto* ranged = dynamic_cast<const RangedWeapon*>(&weapon)) {
        play(fmt::format("ranged_idle_{}", EnumName(ranged->grip)));
    }
}
