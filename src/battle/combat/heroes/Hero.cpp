/*
 * Runs a hero's life cycle and its state machine. OnCreate finds the puppet and builds the states,
 * OnStart loads the saved data and picks the first state, and the updates drive whatever is
 * current. One main state is active at a time and is exchanged through ChangeState, while additive
 * states run beside it and hold back its Update. Abilities take control through forcedState, which
 * has to be cleared before the hero can leave it.
 */
#include "battle/combat/heroes/Hero.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/HeroCommon.h"
#include "battle/combat/heroes/HeroRecords.h"
#include "battle/combat/heroes/states/DeathHeroStates.h"
#include "battle/combat/heroes/states/MeleeHeroState.h"
#include "battle/combat/heroes/states/MovingHeroStates.h"
#include "battle/combat/heroes/states/RangedHeroState.h"
#include "battle/combat/heroes/states/SpecialHeroState.h"
#include "battle/combat/heroes/states/SwapWeaponState.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "core/pools/PoolManager.h"
#include "core/util/CommonUtils.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/SkillsManager.h"

REGISTER_COMPONENT(Hero)

struct Hero::States {
    static constexpr int kMainTrack = 0, kWalkTrack = 1, kSwapTrack = 5;

    // Has to stay the first member: members are initialized in order of declaration, and each
    // state below is built from it.
    Hero& hero;
    MeleeHeroState melee{hero, kMainTrack};
    RangedHeroState ranged{hero, kMainTrack};
    SpecialHeroState special{hero, kMainTrack};
    DieHeroState die{hero, kMainTrack};
    StartHeroState start{hero, kMainTrack};
    WalkHeroState walk{hero, kWalkTrack};
    RunHeroState run{hero, kMainTrack};
    WinHeroState win{hero, kMainTrack};
    RespawnHeroState respawn{hero, kMainTrack};
    SwapWeaponState swap{hero, kSwapTrack};
};

// Constructor and destructor are defined here because the unique_ptr needs the complete States
// type, which the header only declares.
Hero::Hero() = default;
Hero::~Hero() = default;

void Hero::OnCreate() {
    // Comes first, since the aim bone and the grip slots are read from it.
    skeleton = GetComponentInChildren<WorldSkeleton>();
    ability = GetComponent<ActivatedAbility>();
    aimBone = skeleton->GetBone("AIM");
    CreateStates();
    CollectGripSlots(*skeleton, gripSlots, gripSlotsMelee, arrowSlot);
    PoolManager::instance()->CreatePool(common->healParticles, 1);
    PoolManager::instance()->CreatePool(common->shieldParticles, 1);
    NotificationCenter::AddObserver({this, &Hero::HeroLevelIncrease}, "HeroLevelIncrease");
    NotificationCenter::AddObserver({this, &Hero::InvalidateCache}, "InvalidateCache");
    NotificationCenter::AddObserver({this, &Hero::CombatStarted}, "CombatStarted");
    CollectBuffIcons();
}

void Hero::CreateStates() {
    // The pointers set below lead into this one block, so they are valid just as long as it is
    // kept.
    states.reset(new States{*this});
    meleeState = &states->melee;
    rangedState = &states->ranged;
    specialState = &states->special;
    dieState = &states->die;
    startState = &states->start;
    walkState = &states->walk;
    runState = &states->run;
    winState = &states->win;
    respawnState = &states->respawn;
    swapWeapon = &states->swap;
}

void Hero::OnStart() {
    InitializeFromHeroData();
    if (specialWeapon) {
        // A special weapon enters the battle without ammunition and has to be charged first.
        specialWeapon->ammoCurrent = 0;
        specialWeapon->ResetReloadCounter();
        specialWeapon->ResetFireTimer(-1);
    }
    // A state that was set before the start is kept.
    if (!currentState) ChangeToDefaultState();
    if (const Camera* camera = Camera::main()) skeleton->transform().SetRotation(camera->transform().rotation());
}

void Hero::OnUpdate() {
    ShowNextBuffMessage();
    if (data->loadoutChanged) WeaponsManager::instance()->RefreshGameplayLoadout(*this);
    UpdateStatusBars();
    // A special attack breaks in only on melee and ranged fighting, so it cannot cut short a walk,
    // a death or an ability's state.
    if (CanUseSpecial() && IsSpecialReady()) ChangeState(specialState);
    UpdatePowerWeaponBar();
    UpdateBuffIcons();

    // While an additive state is active, the main state's Update pauses, but its LateUpdate goes
    // on.
    if (currentState && additiveStates.empty()) currentState->Update(Time::delta());
    // Goes by index and reads the count on each pass, because an Update can change the list
    // through AddState or RemoveState.
    for (int i = 0; i < additiveStates.count(); ++i) additiveStates[i]->Update(Time::delta());
}

void Hero::OnLateUpdate() {
    // Without a state there is nothing to drive, so the component turns itself off.
    if (!currentState) return SetEnabled(false);
    currentState->LateUpdate(Time::delta());
    for (int i = 0; i < additiveStates.count(); ++i) additiveStates[i]->LateUpdate(Time::delta());
}

void Hero::ChangeState(HeroState* newState) {
    // The lock holds only once the forced state is current; until then a change to it, or to
    // another state, goes through.
    if (newState == currentState || (forcedState && forcedState == currentState)) return;
    HeroState* oldState = currentState;
    // The old state is still current during its End, and the new one is already current during its
    // Begin.
    if (oldState) oldState->End(newState);
    currentState = newState;
    newState->Begin(oldState);
}

void Hero::ChangeToDefaultState() {
    // Asked first because the call has an effect of its own: when the time is over it heals the
    // hero, and the choices below are then made for a living one.
    if (GetDieTimeRemaining() > 0) return ChangeState(dieState);
    if (forcedState) return ChangeState(forcedState);
    if (IsSpecialReady()) return ChangeState(specialState);
    // Ranged is the fallback, whether or not that weapon has a target.
    ChangeState(meleeWeapon && meleeWeapon->HasTarget(0) ? meleeState : rangedState);
}

void Hero::AddState(AdditiveState* state) {
    additiveStates.push_back(state);
    state->Begin();
}

void Hero::RemoveState(AdditiveState* state) {
    // The state is still in the list while it ends, just as AddState lists it before it begins.
    state->End();
    additiveStates.Remove(state);
}

void Hero::Celebrate() {
    // ChangeState would ignore winState while a forced state is current, so the ability is
    // interrupted before the change.
    if (ability) ability->Interrupt();
    if (IsDead()) Revive();
    ChangeState(winState);
    data->ResetHealthAndAbilitiesStatus();
    if (ability) ability->status = AbilityStatus::READY;
}

void Hero::CancelAbility() {
    // Must come before ChangeToDefaultState, which would otherwise pick the forced state again.
    forcedState = nullptr;
    if (IsAbilityActive()) ability->Finish();
    // Set after Finish and even if the ability was not active, so a cancelled ability ends up on
    // cooldown either way.
    if (ability) ability->status = AbilityStatus::COOLDOWN;
    ChangeToDefaultState();
}

bool Hero::CanUseSpecial() const {
    return currentState == meleeState || currentState == rangedState;
}

// Lists the states that forbid an ability; all others allow it, including respawn, special and
// having no state yet.
bool Hero::CanUseAbility() const {
    const std::array busy{startState, walkState, winState, dieState, runState};
    return std::ranges::find(busy, currentState) == busy.end();
}

bool Hero::IsAbilityActive() const {
    return ability && ability->status == AbilityStatus::ACTIVE;
}

bool Hero::IsSwapWeaponInProgress() const {
    return swapWeapon->stateActive;
}

bool Hero::IsSpecialReady() {
    return specialWeapon && specialWeapon->IsUseable() && specialWeapon->HasTarget(0);
}

float Hero::Total(AbilityId mechanic) const {
    return SkillsManager::GetTotalSkillValue(this, mechanic).ToFloat_Unsafe();
}

void Hero::CombatStarted(const Notification& note) {
    // Reacts only to a note sent by a melee state, but does not check whose. Invincibility is
    // decided anew each time, so it also ends here when the skill total is no longer above zero.
    if (!note.sender.As<MeleeHeroState>()) return;
    isInvincible = Total(AbilityId::HeroInvincibility) > 0;
    if (isInvincible) PlayShieldVFX();
}

void Hero::RefreshTrinkets() {
    for (size_t slot = 0; slot < trinkets.size(); ++slot) {
        TrinketInstance* trinket = TrinketsManager::GetTrinketInstance(data->equipedTrinketIds()[slot]);
        // Shares ownership with the existing holders of the trinket. A slot whose id finds no
        // trinket is emptied.
        trinkets[slot] = trinket ? trinket->shared_from_this() : nullptr;
    }
}

HeroClass Hero::GetHeroClass() const {
    return data->heroClass();
}

Color Hero::GetHeroClassColor() const {
    switch (GetHeroClass()) {
        case HeroClass::DPS: return Colors::kRed;
        case HeroClass::Support: return Colors::kGreen;
        case HeroClass::Tank: return Colors::kBlue;
        case HeroClass::Other: return Colors::kYellow;
    }
    // Reached only by a value outside the four classes.
    return Colors::kGray;
}

List<std::string> Hero::GetHeroSquads() const {
    List<std::string> squads;
    for (const SquadEntry& squad : HeroesManager::instance()->squadData->entries) {
        // Class names are tags too, so they are filtered out to leave the real squads.
        if (!CommonUtils::IsHeroClassString(squad.tagName) && data->Tags().Contains(squad.tagName))
            squads.push_back(squad.tagName);
    }
    return squads;
}

Vec3 Hero::GetAttackPosition(const Zombie* z) const {
    const float angle = Random::Pick(common->AttackAngles) * Math::kDegToRad;
    // Both radii and the zombie's range add up: 2, 1 and 3 put the spot 6 away from the hero. The
    // angle is picked at random on each call, so a caller that needs a steady spot has to keep the
    // result.
    return transform().position() + Vec3(std::cos(angle), 0, std::sin(angle)) * (radius + z->radius + z->attackRange);
}

Vec3 Hero::GetHitBonePosition() const {
    return skeleton->GetBone("spine").worldPosition();
}

Vec3 Hero::GetHeadBonePosition() const {
    return skeleton->GetBone("head").worldPosition();
}

Vec3 Hero::GetCombatMsgPosition() const {
    return GetHeadBonePosition() + Vec3(3, 5, 0);
}
