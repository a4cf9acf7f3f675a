// The numbers and messages that float over the battle.

#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/texts/FloatingText.h"
#include "battle/combat/weapons/Weapon.h"
#include "core/pools/PoolManager.h"
#include "devtools/CheatsMenu.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"

namespace {

constexpr int kTextPoolSize = 40;
constexpr double kTextCapSeconds = 1;
constexpr float kEmphasizedMessageScale = 0.9f;
constexpr float kMessageScale = 0.65f;
constexpr Color kScoreColor{0, 1, 1, 1};

// The first match wins: an ability outranks a special weapon, and both outrank the hint, so a
// headshot with a "Special" weapon gets the weapon's colour and not the red one.
FloatingText::Look LookOfHit(const DamageInformation& hit) {
    if (hit.ragdollDamageHint == RagdollDamageHint::Ability || hit.sourceType == DamageSourceType::Ability) {
        return {ActivatedAbility::AbilityColor, 1.6f, true};
    }
    if (hit.sourceWeapon && hit.sourceWeapon->weaponClass == "Special")
        return {{1, 0.92156863f, 0.015686275f, 1}, 1.5f};
    switch (hit.ragdollDamageHint) {
        case RagdollDamageHint::Headshot: return {{1, 0, 0, 1}, 2};
        case RagdollDamageHint::Critical: return {{1, 0.39215687f, 0, 1}, 2};
        case RagdollDamageHint::Tap: return {{0.92f, 0.73f, 0.05f, 1}, 1};
        default: return {Colors::kWhite, 1};
    }
}

void FloatNumber(GameObject* source, const GVNumber& number, Vec3 position, FloatingText::Look look) {
    const Ref<DamageText> text = PoolManager::Get(source)->GetComponent<DamageText>();
    text->SetValue(number);
    text->Init(position, look);
}

}  // namespace

void DamageManager::OnStart() {
    PoolManager::instance()->CreatePool(damageTextPrefab, kTextPoolSize);
    PoolManager::instance()->CreatePool(combatFeedbackTextPrefab, kTextPoolSize);
}

void DamageManager::ShowDamageText(const DamageInformation& dmgInfo, Vec3 position) {
    const Mission* mission = MissionManager::CurrentMission();
    // Hits of exactly 1 show no number, and neither does any hit in a Crux mission. These returns
    // come before AdmitDamageText, so such hits use up nothing of the cap.
    if (dmgInfo.damage == GVNumber(1) || (mission && mission->gameMode() == GameMode::Crux)) return;
    if (!CheatsMenu::enableCombatFeedback || !AdmitDamageText()) return;
    // Normalizing leaves only a random direction; the distance is then drawn separately, between
    // 0.5 and 1.
    const Vec3 scatter = Math::Normalized(Random::InsideUnitSphere());
    FloatNumber(damageTextPrefab, dmgInfo.damage, position + scatter * Random::Range(0.5f, 1.f), LookOfHit(dmgInfo));
}

void DamageManager::ShowNumberText(int64_t number, Vec3 position, float scale) {
    // The number passes through a double, which is exact for whole numbers up to 2^53.
    FloatNumber(damageTextPrefab, GVNumber(static_cast<double>(number)), position, {kScoreColor, scale, true});
}

void DamageManager::ShowCombatFeedback(const std::string& msg, Vec3 position, Color color, bool emphasize,
                                       float duration, bool isABuffMessage, Hero* hero) {
    // A buff message takes its share of the cap here, when it is asked for, and not when the hero
    // gets round to showing it.
    if (!CheatsMenu::enableCombatFeedback || !AdmitCombatText()) return;
    if (isABuffMessage && hero) {
        hero->RegisterBuffMessage({msg, position, color, emphasize, duration});
    } else {
        SetupCombatMessage(msg, position, color, emphasize, duration);
    }
}

void DamageManager::SetupCombatMessage(const std::string& msg, Vec3 position, Color color, bool emphasize,
                                       float duration) {
    const Ref<CombatFeedbackText> text = PoolManager::Get(combatFeedbackTextPrefab)->GetComponent<CombatFeedbackText>();
    text->SetValue(msg);
    text->animationLength = duration;
    text->Init(position, {color, emphasize ? kEmphasizedMessageScale : kMessageScale});
}

// Counts requests and looks at the clock only once the cap is passed. With a cap of 10, the first
// ten go through however slowly they come; the next is refused until a second has gone by since
// the last restart, then it is admitted and the count begins again at zero. A quiet spell alone
// resets nothing.
bool DamageManager::AdmitDamageText() {
    if (++damageTextsShown <= maxDamageTextsPerSec) return true;
    if (Time::now() - firstDamageMessageTime < kTextCapSeconds) return false;
    damageTextsShown = 0;
    firstDamageMessageTime = Time::now();
    return true;
}

// Tests before it counts, so refused texts do not raise the counter, and the text that restarts
// the count is itself the first of the new round.
bool DamageManager::AdmitCombatText() {
    if (combatTextsShown > maxCombatTextsPerSec) {
        if (Time::now() - firstCombatMessageTime < kTextCapSeconds) return false;
        combatTextsShown = 0;
        firstCombatMessageTime = Time::now();
    }
    ++combatTextsShown;
    return true;
}
