/*
 * Puts the mission's heroes on the battlefield, removes them again and saves their state.
 * PlaceHeroes filters the saved ids, picks the formation by the size of the party and calls
 * PlaceHero for each slot, which creates the object, adds it to heroesInMission and then arms it.
 * PlaceFtueHeroes does this for the two tutorial heroes with fixed places. The formations must
 * have been handed to the HeroesManager before either runs.
 */
#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/states/HeroState.h"
#include "core/events/NotificationCenter.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroSpineData.h"
#include "heroes/roster/HeroesManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "state/startup/GameLoadingManager.h"
#include "tutorial/FTUEManager.h"

namespace {

constexpr std::string_view kFirstTutorialHero = "H_018_Billings";
constexpr std::string_view kSecondTutorialHero = "H_014_Houston";

// A pair is soon overrun. Three or four would never be down together if they came back as fast.
constexpr int kPair = 2;
constexpr float kSecondsDownInAPair = 3, kSecondsDownInASquad = 20;

// The second hero's star is set on each call, the rest only once. The exchange raises the flag as
// it reads it, so later calls stop there and do not generate the default weapons again.
void OutfitTutorialHeroes(HeroData& first, HeroData& second) {
    second.SetStars(1);
    if (std::exchange(GameLoadingManager::instance()->ftueHeroesInitialized, true)) return;
    first.SetStars(1);
    first.GenerateDefaultWeapons();
    second.GenerateDefaultWeapons();
}

}  // namespace

// The id must be in the roster. The object shares the roster's record, so what happens to the hero
// in battle shows on the map too. The record is set last, so code that reads it must wait until
// this returns.
Ref<Hero> HeroesManager::CreateHero(std::string_view heroId, GameObject* parent) {
    const std::shared_ptr<HeroData>& data = heroRoster().At(heroId);
    const Ref<GameObject> body = Instantiate(*HeroTemplate(heroId), parent);
    body->SetName(data->heroModel.heroName);
    const Ref<Hero> hero = body->GetComponent<Hero>();
    hero->data = data;
    return hero;
}

Ref<Hero> HeroesManager::PlaceHero(std::string_view heroId, int partySize, int slot) {
    // Formations are stored by party size, counted from 1. The first hero of three stands at
    // heroParent[2], child 0.
    const Ref<Hero> hero = CreateHero(heroId, &heroParent[partySize - 1]->child(slot));
    // He joins the party before he is armed, because RefreshGameplayLoadout refreshes the weapons
    // of the whole party.
    heroesInMission.push_back(hero);
    // A tournament run does not take the hero away from the map.
    const Mission* mission = MissionManager::CurrentMission();
    if (mission && mission->gameMode() != GameMode::Crux) hero->data->SetAttachedToMission(mission->missionId());
    WeaponsManager::instance()->RefreshGameplayLoadout(*hero);
    hero->data->EnsureAbilityUnlocked();
    hero->data->LoadVisualSkillTree();
    return hero;
}

// Keeps the saved order and drops unknown ids, repeats and those beyond the largest party. A
// dropped id leaves no gap: of A, an unknown id and B, B gets slot 1.
List<std::string> HeroesManager::PlaceableHeroes(const List<std::string>& heroIds) {
    List<std::string> party;
    for (const std::string& id : heroIds) {
        if (party.count() < kMaxPartySize && FindHero(id) && !party.Contains(id)) party.push_back(id);
    }
    return party;
}

// Exactly the obstacles for this size are on: three heroes turn on index 2 and turn off the
// others.
void HeroesManager::ShowObstacles(int partySize) {
    for (int i = 0; i < heroParentObstacles.count(); ++i) heroParentObstacles[i]->SetActive(i == partySize - 1);
}

void HeroesManager::PlaceHeroes() {
    const List<std::string> party = PlaceableHeroes(MissionManager::CurrentMission()->heroesInMission());
    if (party.empty()) return;
    // Two heroes give 3 seconds, three give 20.
    stayDeadForXSeconds = party.count() > kPair ? kSecondsDownInASquad : kSecondsDownInAPair;
    ShowObstacles(party.count());
    for (int slot = 0; slot < party.count(); ++slot) PlaceHero(party[slot], party.count(), slot);
}

void HeroesManager::PlaceFtueHeroes() {
    stayDeadForXSeconds = kSecondsDownInAPair;
    // Index 1, which ShowObstacles uses for a pair, is left as it is.
    for (const int obstacle : {0, 2, 3}) heroParentObstacles[obstacle]->SetActive(false);
    if (MissionManager::instance()->IsFTUEMissionActive()) {
        OutfitTutorialHeroes(*heroRoster().At(kFirstTutorialHero), *heroRoster().At(kSecondTutorialHero));
        // The two stand in the middle of the largest formation, at children 1 and 2, and not in
        // the formation for a pair.
        PlaceHero(kFirstTutorialHero, kMaxPartySize, 1);
        const Ref<Hero> second = PlaceHero(kSecondTutorialHero, kMaxPartySize, 2);

        // This is the mission's own list, so the heroes stay in it. The test keeps a second
        // placement from adding them twice.
        List<std::string>& saved = MissionManager::CurrentMission()->heroesInMission();
        for (const std::string_view id : {kFirstTutorialHero, kSecondTutorialHero}) {
            if (!saved.Contains(id)) saved.emplace_back(id);
        }
        const FTUE_Step step = FTUEManager::instance()->ftueProgess().ValueOr(FtueType::FtueMission);
        // Up to and including this step the second hero is in the party but inactive.
        if (step <= FTUE_Step::activateAdditionalHero) second->gameObject().SetActive(false);
    }
    NotificationCenter::PostNotification("HeroSetChanged", "");
}

void HeroesManager::DeleteHeroes() {
    // Ending a state can raise events that walk the party.
    for (const Ref<Hero>& hero : List<Ref<Hero>>(heroesInMission)) {
        if (!hero) continue;
        // The state ends while the hero is still active and in the party; only then is he switched
        // off.
        if (hero->currentState) hero->currentState->End(nullptr);
        // The object lasts until the end of the frame, and must not act in it.
        hero->gameObject().SetActive(false);
        Destroy(hero->gameObject());
    }
    heroesInMission.clear();
}

void HeroesManager::SaveHeroData() {
    for (const Ref<Hero>& hero : heroesInMission) {
        HeroGameModeSave& save = hero->data->HeroSave();
        const GVNumber capacity = hero->GetShieldCapacity();
        save.healthPercent = hero->GetPercentHealth();
        // A hero without shield capacity gets 0, which avoids a division by zero. A shield of 30
        // out of 120 is saved as 0.25.
        save.shieldPercent = capacity > GVNumber::Zero ? (hero->currentShieldValue / capacity).ToFloat_Unsafe() : 0;
        // Without an ability the saved start of the charge is left alone.
        if (hero->ability) save.chargeStartTime = hero->ability->chargeStartTime;
        save.dieTime = hero->dieTime;
        save.currentDPS = hero->GetDamagePerSecondForOffline();
        save.currentHealth = hero->GetMaxHealth();
    }
}
