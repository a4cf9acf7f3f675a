/*
 * Holds what all weapons share: the data from the table, the tags, the skill bonuses, the timing
 * of shots and reloads, and the pictures on the hero's skeleton. LoadDesign fills the fields from
 * a table row and leaves the fitting to the subclass. Capacity, reload time and rate of fire are
 * computed from those base values on each call, so changes in skills show without rewriting the
 * fields. Each frame, OnUpdate runs down the fire timer and the reload counter that the firing
 * code sets.
 */
#include "battle/combat/weapons/Weapon.h"

#include <utility>

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroRecords.h"
#include "core/events/NotificationCenter.h"
#include "core/tables/GearTables.h"
#include "engine/base/Strings.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/skeleton/Skin.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/stats/SkillsManager.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(Weapon)

namespace {

constexpr float kMinTimeBetweenShots = 0.01f;

// A mechanic's percent points for this weapon, as a fraction.
float SkillShare(const Weapon* weapon, AbilityId mechanic) {
    return SkillsManager::GetTotalSkillValue(weapon, mechanic).ToFloat_Unsafe() / 100;
}

}  // namespace

void Weapon::OnCreate() {
    // Tags that the weapon already holds when it is created are copied here. LoadTags copies again
    // after it has rebuilt the list.
    CopyTags();
}

void Weapon::OnStart() {
    // Done before the check for skills, so that a weapon still has its pictures where no
    // SkillsManager exists and it switches itself off.
    CreateSpineAttachments();
    if (!SkillsManager::exists()) {
        SetEnabled(false);
        return;
    }
    NotificationCenter::AddObserver({this, &Weapon::HandleCacheInvalidationEvent}, "InvalidateCache");
}

void Weapon::OnUpdate() {
    if (!_hero) return;
    // Allowed to fall below zero: ResetFireTimer reads from it how late the next shot came.
    fireTimer -= Time::delta();
    if (isReloading()) {
        status = WeaponStatus::Reloading;
        reloadCounter -= Time::delta();
        if (reloadCounter <= 0) InstantReload();
    } else if (backgroundReload) {
        // A background reload counts down only while the status is Reloading. Once the counter is
        // used up, it fills the magazine and leaves the status as it is.
        if (status == WeaponStatus::Reloading) reloadCounter -= Time::delta();
        if (reloadCounter > 0) return;
        ammoCurrent = GetAmmoCapacity();
        backgroundReload = false;
    }
}

void Weapon::LoadDesign(const WeaponDataEntry& row) {
    gameObject().SetName(row.weaponId);
    id = row.weaponId;
    NO = row.no;
    weaponClass = row.weaponClass;
    weaponType = row.type;
    damageType = row.WeaponDamageType;
    rarity = row.rarity;
    baseDamage = row.baseDamage;
    hitsPerSecond = row.hitsPerSeconds;
    range = row.range;
    ammoMaxCapacity = row.ammo;
    reloadTime = row.reloadTime;
    shouldReload = reloadTime > 0;
    ragdollHint = row.RagdollAnimation;
    canDrop = row.CanDrop;
    ribbon = row.Ribbon;
    bestWith = row.BestWith;
    LoadEffects(row);
    // Must follow LoadEffects, since the names of the effects become tags.
    LoadTags(row);

    const List<Ref<SpriteRenderer>> pictures = GetComponentsInChildren<SpriteRenderer>(true);
    for (const Ref<SpriteRenderer>& picture : pictures) picture->sprite = Sprite::Get(id);
    // The length is the right edge of the first picture, so the new sprite must be set before it
    // is measured. The weapon needs at least one picture.
    FitDesign(row, pictures.front()->bounds().max().x);
}

void Weapon::LoadEffects(const WeaponDataEntry& row) {
    const auto add = [this](WeaponEffectType type, float chancePerStar, float parameter) {
        if (type == WeaponEffectType::None) return;
        // The chance is kept per star, and GetWeaponEffectChance multiplies it by the stars.
        weaponEffects.emplace_back(type, 0, parameter).chanceToTrigger = chancePerStar;
    };
    add(row.Effect_1, row.Effect_1_C, row.Effect_1_Param);
    add(row.Effect_2, row.Effect_2_C, row.Effect_2_Param);
    add(row.Effect_3, row.Effect_3_C, row.Effect_3_Param);
    // This effect does nothing to a zombie: it is how the table sets, and the screens show, a weapon's criticals.
    if (const WeaponEffect* critical = GetEffect(WeaponEffectType::Critical)) {
        critChance = critical->chanceToTrigger;
        critValue = critical->effectParameter;
    }
}

// The table says who may use it. Filters, rewards and skills also look for its id, class, type, rarity and effects.
void Weapon::LoadTags(const WeaponDataEntry& row) {
    tagsList = Strings::Split(row.tags, "|");
    // Decided before the weapon's own tags are appended, since it holds only if the table gives a
    // single tag and that one begins with "H_".
    if (tagsList.count() == 1 && tagsList.front().starts_with("H_")) onlyForHero = tagsList.front();
    tagsList.Append({id, weaponClass, weaponType, rarity});
    for (const WeaponEffect& effect : weaponEffects) tagsList.push_back(EnumName(effect.type));
    CopyTags();
}

void Weapon::CopyTags() {
    for (const std::string& tag : tagsList) tags.Add(tag);
}

List<std::string> Weapon::GetEligibleHeroTypes() const {
    List<std::string> heroTypes{"Tank", "Support", "DPS", "Any"};
    heroTypes.RemoveIf([this](const std::string& type) { return !tags.Contains(type); });
    return heroTypes;
}

// Returns the element itself and not a copy, so writing through the pointer changes this weapon.
// It is null if the weapon lacks the effect.
WeaponEffect* Weapon::GetEffect(WeaponEffectType type) {
    const auto found = std::ranges::find(weaponEffects, type, &WeaponEffect::type);
    return found != weaponEffects.end() ? &*found : nullptr;
}

float Weapon::GetWeaponEffectChance(int i, int stars) const {
    // A chance of 2 per star gives 6 at three stars. The index must be valid.
    return weaponEffects[i].chanceToTrigger * stars;
}

float Weapon::GetNextWeaponEffectChance(int i, int stars) const {
    // At the star cap of its rarity there is no next star, so the present chance is returned.
    return GetWeaponEffectChance(i, stars < GearItem::GetStarCap(rarity) ? stars + 1 : stars);
}

// The result is base damage times upgrade times rules. Without data the upgrade counts as 1.
GVNumber Weapon::GetDamage_OnlyRulesBonuses(const WeaponData* data) {
    const GVNumber upgrade = data ? data->GetUpgradeMultiplier() : GVNumber(1);
    // Nothing that depends on the holder may count.
    const Ref<Hero> holder = std::exchange(_hero, nullptr);
    const GVNumber rules =
        SkillsManager::GetRulesValue(this, AbilityId::WeaponDamage, nullptr, false, GameMode::Global, true, true);
    _hero = holder;
    return GVNumber(baseDamage) * upgrade * rules;
}

int Weapon::GetAmmoCapacity() {
    // Fractions are dropped: 12 rounds with a bonus of 30 points make 15.6, which gives 15.
    return Math::TruncateToInt((1 + SkillShare(this, AbilityId::WeaponCapacity)) * ammoMaxCapacity);
}

float Weapon::GetReloadTimeFinal() {
    // The bonus shortens the time: 2 seconds with 25 points become 1.5.
    return reloadTime * (1 - SkillShare(this, AbilityId::WeaponReload));
}

float Weapon::GetTimeBetweenShots() {
    // The bonus raises the rate and not the time: 4 hits a second with 25 points become 5, or 0.2
    // seconds between shots. The lower bound limits this to 100 shots a second.
    return std::max(kMinTimeBetweenShots, 1 / (hitsPerSecond * (1 + SkillShare(this, AbilityId::WeaponAttackSpeed))));
}

void Weapon::InstantReload() {
    ammoCurrent = GetAmmoCapacity();
    ResetReloadCounter();
    status = WeaponStatus::Ready;
}

void Weapon::UseAmmo() {
    // The last round readies the counter for the reload that follows.
    if (--ammoCurrent <= 0) ResetReloadCounter();
}

void Weapon::ResetFireTimer(float forcedTimer) {
    const float period = forcedTimer > 0 ? forcedTimer : GetTimeBetweenShots();
    // The part of a frame by which this shot is late counts for the next, so that the rate holds on a slow screen.
    fireTimer = period - Math::Clamp(-fireTimer, 0, std::min(Time::delta(), period / 2));
}

bool Weapon::IsUseable() const {
    // The weapon must have a hero when this is asked.
    return _hero->attackAllowed && !isReloading();
}

void Weapon::PlayShootSound() const {
    SoundManager::instance()->PlayHeroAttackSound(weaponType);
}

void Weapon::CreateSpineAttachments() {
    // Makes repeated calls harmless. It also ends the mutual calls with UpdateWeaponOffset, which
    // calls this method when the attachment is missing.
    if (attachment) return;
    const List<Ref<SpriteRenderer>> pictures = GetComponentsInChildren<SpriteRenderer>(true);
    // The skeleton's attachments show these sprites from now on, so the weapon's own renderers are
    // switched off.
    for (const Ref<SpriteRenderer>& picture : pictures) picture->SetEnabled(false);
    attachment = CreateCustomSpineAttachment(*pictures.front());
    if (pictures.count() > 1) attachment2 = CreateCustomSpineAttachment(*pictures[1]);
    UpdateWeaponOffset();
}

std::shared_ptr<Attachment> Weapon::CreateCustomSpineAttachment(const SpriteRenderer& sprite) {
    return std::make_shared<Attachment>(Attachment{.sprite = sprite.sprite});
}

void Weapon::UpdateWeaponOffset() {
    if (!attachment) CreateSpineAttachments();
    const HeroOffsets* hands = _hero ? _hero->heroOffsets.get() : nullptr;
    // Without a hero there is no grip to allow for, and only the weapon's own scaled offset
    // counts.
    PlacePictures(hands ? GetWeaponOffset(hands->animationOffsets, hands->animationOffsetsRanged)
                        : attachmentOffset * attachmentScale);
}

Vec2 Weapon::GetWeaponOffset(const List<Vec2>& meleeOffsets, const List<Vec2>& rangedOffsets) const {
    return GetGripOffset(meleeOffsets, rangedOffsets) + attachmentOffset * attachmentScale;
}

// The hidden pictures move too, because the muzzle and the striking point ride on them.
void Weapon::PlacePictures(Vec2 offset) {
    // Either attachment may be missing: the second exists only for a weapon with more than one
    // picture.
    for (Attachment* shown : {attachment.get(), attachment2.get()}) {
        if (!shown) continue;
        shown->offset = offset;
        shown->scale = Vec2(attachmentScale);
        shown->rotation = attachmentRotation;
    }
    for (const Ref<SpriteRenderer>& picture : GetComponentsInChildren<SpriteRenderer>(true)) {
        picture->transform().SetLocalPosition({offset, 0});
        picture->transform().SetLocalScale(Vec3(attachmentScale));
    }
}
