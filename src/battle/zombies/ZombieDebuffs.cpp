#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/modes/RuleSet.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/ZombieCommon.h"
#include "battle/zombies/debuffs/AilingStates.h"
#include "battle/zombies/debuffs/KnockbackZombieState.h"
#include "battle/zombies/debuffs/StoppingStates.h"
#include "battle/zombies/debuffs/StrayingStates.h"
#include "battle/zombies/debuffs/ZappedZombieState.h"
#include "battle/zombies/states/TauntedZombieState.h"
#include "core/locale/Locale.h"
#include "devtools/CheatsMenu.h"
#include "engine/base/Random.h"
#include "heroes/stats/SkillsManager.h"

namespace {

constexpr Color kDebuffTextColor{0, 1, 1, 1};
constexpr float kDebuffTextSeconds = 0.9f;
// In effect, until the zombie dies.
constexpr float kLastingDebuffSeconds = 1000;
constexpr float kScaredSeconds = 8;
// These have no icon, and do not make a zombie count as debuffed.
constexpr DebuffSet kUnseenDebuffs = DebuffBits(ZombieDebuff::Knocked_Back);

std::unique_ptr<ZombieAdditiveState> MakeDebuffState(ZombieDebuff kind, Zombie& zombie) {
    switch (kind) {
        case ZombieDebuff::Slowed: return std::make_unique<SlowedZombieState>(zombie);
        case ZombieDebuff::Stunned: return std::make_unique<StunnedZombieState>(zombie);
        case ZombieDebuff::Frozen: return std::make_unique<FrozenZombieState>(zombie);
        case ZombieDebuff::Knocked_Back: return std::make_unique<KnockbackZombieState>(zombie);
        case ZombieDebuff::Bleeding: return std::make_unique<BleedingZombieState>(zombie);
        case ZombieDebuff::Incapacitated: return std::make_unique<IncapacitatedZombieState>(zombie);
        case ZombieDebuff::Sleeping: return std::make_unique<SleepingZombieState>(zombie);
        case ZombieDebuff::Headbanging: return std::make_unique<HeadbangingZombieState>(zombie);
        case ZombieDebuff::Holdup: return std::make_unique<HoldupZombieState>(zombie);
        case ZombieDebuff::Swooning: return std::make_unique<SwooningZombieState>(zombie);
        case ZombieDebuff::Confused: return std::make_unique<ConfusedZombieState>(zombie);
        case ZombieDebuff::Scared: return std::make_unique<ScaredZombieState>(zombie);
        case ZombieDebuff::Zapped: return std::make_unique<ZappedZombieState>(zombie);
        // Blinded, Sedated and Vulnerable only last; the attack and the hit ask for them.
        default: return std::make_unique<ZombieAdditiveState>(zombie, kind);
    }
}

struct DebuffTerms {
    float strength = 0;
    float seconds = 0;
};

DebuffTerms TermsOf(ZombieDebuff kind, float parameter, const Hero* hero) {
    using namespace ZombieStateDefaults;
    const auto given = [&](float fallback) { return parameter != 0 ? parameter : fallback; };
    const auto lengthened = [&](AbilityId id) {
        return SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(given(DefaultDebuffDuration), hero, id)
            .ToFloat_Unsafe();
    };
    switch (kind) {
        case ZombieDebuff::Bleeding: return {given(DefaultBleedAmount), kLastingDebuffSeconds};
        case ZombieDebuff::Incapacitated: return {given(DefaultIncapacitateAmount), kLastingDebuffSeconds};
        case ZombieDebuff::Vulnerable: return {given(DefaultVulnerableAmount), kLastingDebuffSeconds};
        case ZombieDebuff::Scared: return {given(DefaultScaredAmount), kScaredSeconds};
        case ZombieDebuff::Frozen: return {.seconds = lengthened(AbilityId::HeroAuraFreezeDuration)};
        case ZombieDebuff::Stunned: return {.seconds = lengthened(AbilityId::HeroAuraStunDuration)};
        default: return {.seconds = given(DefaultDebuffDuration)};
    }
}

ZombieDebuff DebuffNamedLike(EnemyType type) {
    static const List<ZombieDebuff> kByType = [] {
        List<ZombieDebuff> kinds;
        for (const EnemyType each : EnumValues<EnemyType>())
            kinds.push_back(TryParseEnum<ZombieDebuff>(EnumName(each)).value_or(ZombieDebuff::None));
        return kinds;
    }();
    return kByType[static_cast<int>(type)];
}

}  // namespace

ZombieDebuff Zombie::DrawRandomDebuff() {
    using enum ZombieDebuff;
    static const List<ZombieDebuff> kKinds{Slowed,        Stunned,    Frozen,   Blinded, Bleeding, Sedated,
                                           Incapacitated, Vulnerable, Confused, Zapped,  Scared};
    return ::Random::Pick(kKinds);
}

void Zombie::ApplyDebuffStates(ZombieDebuff effectToApply, float effectParam, Hero* sourceHero, int debuffIdx) {
    // A taunt is a main state, begun by Taunt.
    if (effectToApply <= ZombieDebuff::None || effectToApply == ZombieDebuff::Taunted) return;
    if (IsDead() || !IsOnScreen()) return;
    const ZombieDebuff kind = effectToApply == ZombieDebuff::Random ? DrawRandomDebuff() : effectToApply;
    if (RuleSet* rules = LevelManager::instance()->currentGameRules) rules->OnApplyDebuff(kind, sourceHero, this);

    ZombieAdditiveState& state = CreateDebuffState(kind);
    if (kind != ZombieDebuff::Knocked_Back) {
        const DebuffTerms terms = TermsOf(kind, effectParam, sourceHero);
        state.stateParameter = terms.strength;
        state.duration = terms.seconds;
    }
    state.sourceHero = sourceHero;
    AddState(state);
    ShowDebuffText("String_Debuff_" + EnumName(kind), debuffIdx);
}

void Zombie::ShowDebuffText(const std::string& key, int debuffIdx) const {
    DamageManager::instance()->ShowCombatFeedback(Locale::GetString(key), GetCombatFeedbackTextPosition(debuffIdx),
                                                  kDebuffTextColor, false, kDebuffTextSeconds, false, nullptr);
}

ZombieAdditiveState& Zombie::CreateDebuffState(ZombieDebuff kind) {
    auto& state = debuffStates[static_cast<int>(kind)];
    if (!state) state = MakeDebuffState(kind, *this);
    return *state;
}

void Zombie::AddState(ZombieAdditiveState& state) {
    if (HasState(state)) {
        state.RefreshDebuff(state.stateParameter, state.sourceHero);
        return;
    }
    state.Begin();
    additiveStates.push_back(&state);
    activeDebuffs |= DebuffBits(state.kind());
}

void Zombie::RemoveState(ZombieAdditiveState& state) {
    if (!additiveStates.Remove(&state)) return;
    activeDebuffs &= ~DebuffBits(state.kind());
    state.End();
}

void Zombie::RemoveAllAdditiveStates() {
    while (!additiveStates.empty()) RemoveState(*additiveStates.front());
}

// A debuff may end itself, or by killing the zombie all of them.
void Zombie::UpdateDebuffs(float dt) {
    for (int index = 0; index < additiveStates.count();) {
        ZombieAdditiveState& state = *additiveStates[index];
        state.Update(dt);
        if (HasState(state)) ++index;
    }
}

bool Zombie::HasState(const ZombieAdditiveState& state) const {
    return additiveStates.Contains(&state);
}

DebuffSet Zombie::CurrentEffects() const {
    if (IsDead()) return 0;
    return currentState == taunt.get() ? activeDebuffs | DebuffBits(ZombieDebuff::Taunted) : activeDebuffs;
}

bool Zombie::HasEffect(ZombieDebuff kind) const {
    return (CurrentEffects() & DebuffBits(kind)) != 0;
}

float Zombie::GetStateParam(ZombieDebuff kind) const {
    return HasEffect(kind) && debuffState(kind) ? debuffState(kind)->stateParameter : 0;
}

bool Zombie::IsOfType(EnemyType type) const {
    switch (type) {
        case EnemyType::All: return true;
        case EnemyType::Debuffed: return !IsDead() && (activeDebuffs & ~kUnseenDebuffs) != 0;
        case EnemyType::Selected: return IsZombieFollowed();
        default: return HasEffect(DebuffNamedLike(type));
    }
}

bool Zombie::HasVisualEffectsToShow() const {
    return CheatsMenu::enableCombatFeedback && (CurrentEffects() & ~kUnseenDebuffs) != 0;
}

void Zombie::UpdateEffectsBar() {
    common->ShowEffects(HasVisualEffectsToShow() ? CurrentEffects() : 0);
}
