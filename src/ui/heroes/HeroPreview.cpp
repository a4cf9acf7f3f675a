#include "ui/heroes/HeroPreview.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroSpineData.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(HeroPreview)

void HeroPreview::SetCustomHero(const HeroData& hero) {
    const HeroSummonPreviewData* record = heroData->Find(hero.id());
    if (!record) return;
    skel->SetData(record->spineAsset, record->skin);
    skel->SetGreyscale(!hero.IsHeroUnlocked());
    Hero::CollectGripSlots(*skel, gripSlots, gripSlotsMelee, arrowSlot);

    if (currentWeapon) Destroy(currentWeapon->gameObject());
    const WeaponData* held = hero.GetEquippedWeapon(WeaponType::eRanged);
    const Ref<Weapon> design = held ? held->weapon : WeaponData::DefaultRanged()->weapon;
    currentWeapon = Instantiate(design, weaponHolder);
    EquipWeapon();
}

void HeroPreview::EquipWeapon() {
    Hero::SpineEquipWeapon(gripSlots, gripSlotsMelee, arrowSlot, currentWeapon);
    SetIdleAnimation();
}

std::string HeroPreview::GripName() const {
    const Ref<RangedWeapon> ranged = currentWeapon->GetComponent<RangedWeapon>();
    return std::string(EnumName(ranged ? ranged->grip : WeaponGripTypeRanged::handgun));
}

void HeroPreview::SetIdleAnimation() {
    const bool stabs = Hero::IsHeldForStabbing(*currentWeapon);
    skel->state().SetAnimation(0, stabs ? "melee_idle_stab" : "ranged_idle_" + GripName(), true);
    canPlayShootAnim = true;
}

void HeroPreview::PlayHeroAnimation(std::string_view name, Callback then) {
    canPlayShootAnim = false;
    const TrackRef entry = skel->state().SetAnimation(0, name, false);
    entry->onComplete.Add({this, [this, then](TrackRef done) {
                               if (done == skel->state().GetCurrent(0)) then();
                           }});
    entry->onEvent.Add({this, [this](TrackRef, const AnimationEvent& event) {
                            if (event.name.starts_with("FIRE"))
                                SoundManager::instance()->PlayHeroAttackSound(currentWeapon->weaponType);
                        }});
}

void HeroPreview::ShootHero() {
    if (canPlayShootAnim) PlayHeroAnimation("ranged_attack_" + GripName(), {this, &HeroPreview::SetIdleAnimation});
}

void HeroPreview::PlayEvolve() {
    if (!currentWeapon) return;
    const auto celebrate = [this] {
        for (const SlotRef& slot : gripSlots) {
            if (slot) slot.SetAttachment(nullptr);
        }
        if (arrowSlot) arrowSlot.SetAttachment(nullptr);
        PlayHeroAnimation("anim_evolve", {this, &HeroPreview::EquipWeapon});
    };
    PlayHeroAnimation(GripName() == "dual" ? "anim_holster_dual" : "anim_holster", {this, celebrate});
}
