#include "heroes/screens/page/HeroPreview.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroRecords.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroSpineData.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(HeroPreview)
REGISTER_ACTIONS(HeroPreview, PlayEvolve)

void HeroPreview::SetCustomHero(const HeroData& hero) {
    const HeroSummonPreviewData* record = heroData->Find(hero.id());
    if (!record) return;
    StopAllRoutines();
    skel->SetData(&record->puppet(), record->skin);
    skel->SetGreyscale(!hero.IsHeroUnlocked());
    Hero::CollectGripSlots(*skel, gripSlots, gripSlotsMelee, arrowSlot);

    if (currentWeapon) Destroy(currentWeapon->gameObject());
    const WeaponData* held = hero.GetEquippedWeapon(WeaponType::eRanged);
    const Ref<Weapon> design = held ? held->weapon : WeaponData::DefaultRanged()->weapon;
    currentWeapon = Instantiate(design, weaponHolder)->GetComponent<RangedWeapon>();
    EquipWeapon();
    UpdateWeaponOffset(record->weaponOffsets());
    SetIdleAnimation();
}

void HeroPreview::UpdateWeaponOffset(const HeroOffsets& hands) {
    const Vec2 offset = currentWeapon->GetWeaponOffset(hands.animationOffsets, hands.animationOffsetsRanged);
    for (const auto& picture : {currentWeapon->attachment, currentWeapon->attachment2}) {
        if (picture) picture->offset = offset;
    }
}

void HeroPreview::EquipWeapon() {
    Hero::SpineEquipWeapon(gripSlots, gripSlotsMelee, arrowSlot, currentWeapon);
}

std::string HeroPreview::GripName() const {
    return std::string(EnumName(currentWeapon->grip));
}

std::string HeroPreview::GetHolsterAnimation() const {
    return currentWeapon->grip == WeaponGripTypeRanged::dual ? "anim_holster_dual" : "anim_holster";
}

void HeroPreview::SetIdleAnimation() {
    const bool stabs = Hero::IsHeldForStabbing(*currentWeapon);
    skel->state().SetAnimation(0, stabs ? "melee_idle_stab" : "ranged_idle_" + GripName(), true);
    canPlayShootAnim = true;
}

void HeroPreview::PlayHeroAnimation(std::string_view name, Callback then) {
    canPlayShootAnim = false;
    const TrackRef entry = skel->state().SetAnimation(0, name, false);
    entry->onComplete.Add({this, [then](TrackRef) { then(); }});
    entry->onEvent.Add(this, &HeroPreview::PlayMuzzleFlash);
}

void HeroPreview::ShootHero() {
    if (canPlayShootAnim) PlayHeroAnimation("ranged_attack_" + GripName(), {this, &HeroPreview::SetIdleAnimation});
}

void HeroPreview::PlayMuzzleFlash(TrackRef, const AnimationEvent& event) {
    if (event.name == "FIRE") PlayMuzzle(0);
    if (event.name == "FIRE2") PlayMuzzle(1);
}

// Particles are drawn in the world, so an image stands in for the main shape of the weapon's flash.
void HeroPreview::PlayMuzzle(int idx) {
    constexpr float kFlashSeconds = 0.2f;
    SoundManager::instance()->PlayHeroAttackSound(currentWeapon->weaponType);
    const auto* effects = currentWeapon->visuals->For(currentWeapon->GetActiveVisualEffect());
    if (!currentWeapon->muzzle.HasIndex(idx) || !effects || !effects->muzzlePrefab) return;
    const ParticleSystem& look = *effects->muzzlePrefab->GetComponentInChildren<ParticleSystem>(true);
    const Sprite* shape = look.sprites.front();
    const BoneRef hand = (idx == 0 ? gripSlots[static_cast<int>(currentWeapon->grip)] : gripSlots.back()).bone();
    const Vec2 barrelEnd = currentWeapon->attachment->offset +
                           currentWeapon->attachmentScale * Vec2(currentWeapon->muzzle[idx]->localPosition());

    Image& flash = *muzzleFlashList[idx];
    flash.SetSprite(shape);
    flash.SetColor(look.startColor);
    RectTransform& place = flash.rectTransform();
    place.SetPivot(shape->pivot());
    place.SetSize(shape->size() * (look.size.x * skel->unitSize / shape->size().x));
    place.SetPosition(hand.TransformPoint(barrelEnd));
    place.SetRotation(hand.worldRotation());
    Tween::KillAllOf(flash);
    Tween::Fade(flash, 0, kFlashSeconds).SetEase(Ease::InQuad).Unscaled();
}

void HeroPreview::PlayEvolve() {
    if (currentWeapon) PlayHeroAnimation(GetHolsterAnimation(), {this, &HeroPreview::Celebrate});
}

void HeroPreview::Celebrate() {
    for (const List<SlotRef>& slots : {gripSlots, gripSlotsMelee, List<SlotRef>{arrowSlot}}) {
        for (const SlotRef& slot : slots) {
            if (slot) slot.SetAttachment(nullptr);
        }
    }
    PlayHeroAnimation("anim_evolve", {this, [this] { StartRoutine(DrawWeapon()); }});
}

Routine HeroPreview::DrawWeapon() {
    EquipWeapon();
    const TrackRef holster = skel->state().SetAnimation(0, GetHolsterAnimation(), false);
    holster->SetTime(holster->duration());
    holster->timeScale = -1;
    co_await RealSeconds(holster->duration());
    SetIdleAnimation();
}
