// Which happenings of the game feed which kinds of task.

#include "battle/combat/damage/DamageInformation.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/driver/ActionPhaseCallbacks.h"
#include "battle/zombies/Zombie.h"
#include "core/time/TimerUtility.h"
#include "engine/base/Strings.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "liveops/events/EventsManager.h"
#include "liveops/towers/Node.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionManager.h"
#include "rewards/summons/SummonData.h"

namespace Gravewild::Events {

namespace {

using enum ETasks;

void Push(ETasks kind) {
    EventsManager::PushSaveForType(kind);
}

void PushId(ETasks kind, std::string_view id) {
    EventsManager::PushSaveForType(kind, OptionalTags{id});
}

void PushAmount(ETasks kind, int64_t amount, std::string_view tag = "") {
    if (EventsManager::IsTaskActive(kind))
        EventsManager::PushSaveForType(kind, OptionalTags{std::to_string(amount), tag});
}

void PushWithRestriction(ETasks kind, int64_t value, std::string_view restriction) {
    if (value > 0) PushAmount(kind, value, restriction);
}

// A hero has each tag of several words twice, with its spaces and without, and tasks ignore spaces: it counts once.
void PushForEachTag(ETasks kind, const OrderedSet<std::string>& tags) {
    if (!EventsManager::IsTaskActive(kind)) return;
    for (const std::string& tag : tags) {
        if (!Strings::Contains(tag, " ") || !tags.Contains(Strings::Replace(tag, " ", ""))) PushAmount(kind, 1, tag);
    }
}

template <ETasks kind, class... Payload>
void CountCB(Payload...) {
    Push(kind);
}

void OnZombieKilledCB(Zombie* zombie, const DamageInformation& hit) {
    Push(ETask_Kill_X_Zombies);
    if (zombie->Type > ZombieTypes::Special)
        PushAmount(ETask_Kill_X_Special_Zombies_Of_Type_Y, 1, EnumName(zombie->Type));
    if (hit.sourceHero) PushForEachTag(ETask_Kill_X_Zombies_By_Heroes_With_Tag_Y, hit.sourceHero->data->Tags());
    if (const Weapon* weapon = hit.sourceWeapon) {
        PushAmount(ETask_Kill_X_Zombies_With_Weapon_Class_Y, 1, weapon->weaponClass);
        PushAmount(ETask_Kill_X_Zombies_With_Weapon_Rarity_Y, 1, weapon->rarity);
        PushAmount(ETask_Kill_X_Zombies_With_Weapon_Name_Y, 1, weapon->id);
        PushAmount(ETask_Kill_X_Zombies_With_Weapon_Type_Y, 1, weapon->weaponType);
    }
}

void OnWaveFinishedCB(WaveType type) {
    if (type == WaveType::Horde || type == WaveType::HordeAndBoss) Push(ETask_Defeat_X_Hordes);
    Push(ETask_Beat_X_Waves);
}

void OnHeroUsedAbilityCB(Hero* hero) {
    Push(ETask_Use_Abilities_X_Times);
    PushForEachTag(ETask_Use_Abilities_X_Times_By_Heroes_With_Tag_Y, hero->data->Tags());
}

void OnHeroGritUpCB(Hero* hero) {
    Push(ETask_Grit_Up_Any_Hero_X_Times);
    PushAmount(ETask_Grit_Up_X_Times_Y_Hero, 1, hero->data->id());
    PushForEachTag(ETask_Grit_Up_X_Times_Heroes_With_Tag_Y, hero->data->Tags());
}

void OnHeroEvolvedCB(HeroData* hero) {
    Push(ETask_Evolve_Heroes_X_Times);
    PushAmount(ETask_Upgrade_X_Times_Y_Hero, 1, hero->id());
    PushForEachTag(ETask_Evolve_X_Times_Heroes_With_Tag_Y, hero->Tags());
}

void PushOwnedShards(const std::string& heroId) {
    if (!EventsManager::IsTaskActive(ETask_Own_X_Shards_Of_Hero_Y)) return;
    const HeroData* hero = HeroesManager::FindHero(heroId);
    const int64_t total = hero ? HeroesManager::instance()->GetTotalNumberOfShards(*hero)
                               : InventoryManager::instance()->GetShardsForHero(heroId);
    PushWithRestriction(ETask_Own_X_Shards_Of_Hero_Y, total, heroId);
}

void OnHeroShardsAddedCB(const std::string& heroId, int count) {
    PushOwnedShards(heroId);
    PushAmount(ETask_Collect_X_Shards_Of_Hero_Y, count, heroId);
}

void OnWeaponCreatedCB(WeaponData* weapon) {
    PushId(ETask_Own_Weapon_Name_X, weapon->weaponId);
}

void OnWeaponEvolvedCB(WeaponData* weapon) {
    Push(ETask_Evolve_Trinkets_Or_Weapons_X_Times);
    PushWithRestriction(ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Name_Y, weapon->stars, weapon->weaponId);
    PushWithRestriction(ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Rarity_Y, weapon->stars, weapon->weaponRarity);
    PushWithRestriction(ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Class_Y, weapon->stars, weapon->weaponClass);
    PushWithRestriction(ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Type_Y, weapon->stars, weapon->weaponType);
    PushAmount(ETask_Evolve_Weapon_X_Times_With_Weapon_Rarity_Y, 1, weapon->weaponRarity);
    PushAmount(ETask_Evolve_Weapon_X_Times_With_Weapon_Class_Y, 1, weapon->weaponClass);
    PushAmount(ETask_Evolve_Weapon_X_Times_With_Weapon_Type_Y, 1, weapon->weaponType);
}

void OnWeaponUpgradedCB(WeaponData* weapon) {
    Push(ETask_Upgrade_Weapon_X_Times);
    Push(ETask_Upgrade_Trinket_Or_Weapon_X_Times);
    PushWithRestriction(ETask_Upgrade_Weapon_X_Times_With_Weapon_Name_Y, weapon->GetNumberOfPerformedUpgrades(),
                        weapon->weaponId);
    PushAmount(ETask_Upgrade_Weapon_X_Times_With_Weapon_Rarity_Y, 1, weapon->weaponRarity);
    PushAmount(ETask_Upgrade_Weapon_X_Times_With_Weapon_Class_Y, 1, weapon->weaponClass);
    PushAmount(ETask_Upgrade_Weapon_X_Times_With_Weapon_Type_Y, 1, weapon->weaponType);
}

void OnTrinketCreatedCB(TrinketInstance* trinket) {
    PushId(ETask_Own_Trinket_Name_X, trinket->trinketId);
}

void OnTrinketEquippedCB(TrinketInstance* trinket) {
    PushId(ETask_Equip_A_Trinket_Of_X_Rarity, trinket->trinketRarity());
}

void OnTrinketEvolvedCB(TrinketInstance* trinket) {
    Push(ETask_Evolve_Trinkets_Or_Weapons_X_Times);
    PushWithRestriction(ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Name_Y, trinket->stars, trinket->trinketId);
    PushWithRestriction(ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Rarity_Y, trinket->stars,
                        trinket->trinketRarity());
    PushWithRestriction(ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Type_Y, trinket->stars, trinket->trinketType());
    PushAmount(ETask_Evolve_Trinket_X_Times_With_Trinket_Rarity_Y, 1, trinket->trinketRarity());
    PushAmount(ETask_Evolve_Trinket_X_Times_With_Trinket_Type_Y, 1, trinket->trinketType());
}

void OnTrinketUpgradedCB(TrinketInstance* trinket) {
    Push(ETask_Upgrade_Trinket_Or_Weapon_X_Times);
    PushWithRestriction(ETask_Upgrade_Trinket_X_Times_With_Trinket_Name_Y, trinket->GetNumberOfPerformedUpgrades(),
                        trinket->trinketId);
    PushAmount(ETask_Upgrade_Trinket_X_Times_With_Trinket_Type_Y, 1, trinket->trinketType());
    PushAmount(ETask_Upgrade_Trinket_X_Times_With_Trinket_Rarity_Y, 1, trinket->trinketRarity());
}

void OnItemsSummonedCB(const ChestSummonInfo& pull) {
    const bool isTen = pull.summonType == ChestSummonType::eSummonTen;
    const auto isSugar = [](const CurrencyValue& cost) { return cost.currencyId == ItemIds::kSugarloaf; };
    const int other = pull.cost.FindIndex([&](const auto& cost) { return !cost.currencyId.empty() && !isSugar(cost); });
    if (other >= 0) PushAmount(ETask_Summon_X_Times_With_Currency_Y, isTen ? 10 : 1, pull.cost[other].currencyId);
    if (isTen && std::ranges::any_of(pull.cost, [&](const auto& cost) { return isSugar(cost) && cost.value >= 1; }))
        Push(ETask_Get_X_Summons_With_Sugarloafs);

    for (const auto& reward : pull.chest->rewards) {
        if (reward->rewardType == RewardType::Hero) Push(ETask_Summon_Heroes_X_Times);
        if (reward->rewardType == RewardType::Weapon || reward->rewardType == RewardType::Trinket)
            Push(ETask_Summon_Trinkets_Or_Weapons_X_Times);
    }
}

void OnRuleUpgradedCB(Rule* rule) {
    Push(ETask_Find_Or_Upgrade_Rules_X_Times);
    Push(ETask_Upgrade_Rules_X_Times);
    PushAmount(ETask_Level_Any_Rule_To_Level_X, rule->currentLevel);
    if (rule->gameMode == GameMode::Raid) Push(ETask_Upgrade_X_Times_A_Raid_Rule);
}

void OnCurrencyChangedCB(const CurrencyChange& change) {
    const int64_t gain = change.newValue - change.originalValue;
    PushAmount(gain < 0 ? ETask_Spend_X_Currency_Of_Y_Type : ETask_Earn_X_Currency_Of_Y_Type, std::abs(gain),
               change.currencyId);
}

void OnMissionProgressedCB(Mission* mission) {
    if (!mission->IsEvent()) return;
    PushAmount(ETask_Reach_Stage_X_Any_Daily_Mission, mission->currentLevel());
    EventsManager::RefreshEvents();
}

void OnMineMissionStartedCB(MiningMission* mine) {
    if (mine->gameMode() != GameMode::Story) return;
    Push(ETask_Start_X_Mines);
    OrderedSet<std::string> tags;
    for (const std::string& heroId : mine->heroesInMission) {
        if (const HeroData* hero = HeroesManager::FindHero(heroId)) {
            for (const std::string& tag : hero->Tags()) tags.Add(tag);
        }
    }
    PushForEachTag(ETask_Start_X_Mines_Containing_Heroes_With_Tag_Y, tags);
}

void OnTobNodeFinishedCB(TowerEvent::Node* node) {
    PushAmount(ETask_Reach_X_Floor_ToB, node->Floor());
}

void OnRaidNodeCompleteCB(int floor) {
    Push(ETask_Complete_X_Nodes_In_Raids);
    PushAmount(ETask_Finish_Any_Node_On_Floor_X_Or_Above_In_Raids, floor);
}

void OnHeroRaidCooldownReductionCB(bool byAd) {
    Push(ETask_Refresh_Hero_Cooldown_Faster_Than_Regular_X_Times);
    if (byAd) Push(ETask_Watch_X_Ads_To_Reduce_Hero_Cooldown_In_Raids);
}

void OnTaskProgressClaimedCB(TaskModel* task) {
    if (Strings::Contains(task->EventId(), "Weekly_Quests") || Strings::Contains(task->EventId(), "Daily_Quests"))
        PushAmount(ETask_Gain_X_DailyWeekly_XP, task->taskReward);
}

void OnEventCompletedCB(EventModel* event) {
    EventsManager::RefreshEvents();
    // For the event that this one has opened.
    EventsManager::RetroactiveChecks();
    if (Strings::Contains(event->eventId, "Daily_Quests")) Push(ETask_Complete_Daily_Quests_X_Times);
}

// Every piece has its first star from the start, so only a second one shows that it was evolved.
void PushOwnedGear(const GearItem& item, std::string_view designId, ETasks owning, ETasks upgrading, ETasks evolving) {
    PushId(owning, designId);
    PushWithRestriction(upgrading, item.GetNumberOfPerformedUpgrades(), designId);
    if (item.stars >= 2) PushWithRestriction(evolving, item.stars, designId);
}

void CheckInventoryOwnedTasks(const List<std::string>& eventIds) {
    const auto isAsked = [&](std::initializer_list<ETasks> kinds) {
        return std::ranges::any_of(eventIds, [&](const std::string& id) {
            const auto event = EventsManager::GetActiveEvents().ValueOr(id);
            return event && std::ranges::any_of(kinds, [&](ETasks kind) { return event->GetFirstTask(kind); });
        });
    };
    if (isAsked({ETask_Own_Weapon_Name_X, ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Name_Y,
                 ETask_Upgrade_Weapon_X_Times_With_Weapon_Name_Y})) {
        for (const auto& [id, weapon] : InventoryManager::weaponsData())
            PushOwnedGear(*weapon, weapon->weaponId, ETask_Own_Weapon_Name_X,
                          ETask_Upgrade_Weapon_X_Times_With_Weapon_Name_Y,
                          ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Name_Y);
    }
    if (isAsked({ETask_Own_Trinket_Name_X, ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Name_Y,
                 ETask_Upgrade_Trinket_X_Times_With_Trinket_Name_Y})) {
        for (const auto& [id, trinket] : TrinketsManager::trinketCollection)
            PushOwnedGear(*trinket, trinket->trinketId, ETask_Own_Trinket_Name_X,
                          ETask_Upgrade_Trinket_X_Times_With_Trinket_Name_Y,
                          ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Name_Y);
    }
    if (isAsked({ETask_Own_X_Shards_Of_Hero_Y})) {
        for (const auto& [id, hero] : HeroesManager::heroRoster()) PushOwnedShards(id);
    }
}

void CheckETaskLevelAnyRuleToLevelX() {
    if (!RulesManager::exists()) return;
    int highestLevel = 0;
    for (const auto& [id, rule] : RulesManager::instance()->rules)
        highestLevel = std::max(highestLevel, rule->currentLevel);

    const DateTime now = TimerUtility::CurrentTime();
    for (const auto& event : EventsManager::GetActiveEvents().Values()) {
        for (const auto& [uid, task] : event->eventTasksDict) {
            if (uid.kind != ETask_Level_Any_Rule_To_Level_X || now < task->startTime) continue;
            const std::optional<int> target = Strings::TryParse<int>(task->Value1);
            if (target && highestLevel >= *target) PushAmount(ETask_Level_Any_Rule_To_Level_X, *target);
        }
    }
}

void AdvanceTasks(EventSave& save, ETasks kind, const TaskValues& values, DateTime now) {
    const std::shared_ptr<EventModel> event = save.definition();
    bool changed = false;
    for (const auto& entry : save.GetAllTasksOfType(kind)) {
        const TaskModel& task = *event->GetTask(entry->taskId);
        if (now < task.startTime || !TaskRules::SaveProgressForTask(*entry, task, values)) continue;
        changed = true;
        save.OnTaskProgressed(task);
    }
    if (changed) EventsManager::MarkAsDirty(save);
}

template <class... Payload>
void Track(GenericVoidDelegate<Payload...>& event, std::type_identity_t<void (*)(Payload...)> handler, bool on = true) {
    event.Unregister(handler);
    if (on) event.Register(handler);
}

void TrackBattle(bool on) {
    using namespace ActionPhaseCallbacks;
    Track(OnZombieKilled, OnZombieKilledCB, on);
    Track(OnWaveDefeated, OnWaveFinishedCB, on);
    Track(OnHeroAbilityUsed, OnHeroUsedAbilityCB, on);
    Track(OnHeroGritUp, OnHeroGritUpCB, on);
    Track(OnOfflineGoldCollected, CountCB<ETask_Collect_X_Gold_Offline>, on);
    Track(OnPidgeonDroneKilled, CountCB<ETask_Shoot_Down_X_Pidgeons>, on);
}

}  // namespace

void EventsManager::PushSaveForType(ETasks kind, const TaskValues& values) {
    if (!IsTaskActive(kind)) return;
    const DateTime now = TimerUtility::CurrentTime();
    for (const auto& event : GetActiveEvents().Values()) {
        if (const auto save = GetEventSave(event->eventId)) AdvanceTasks(*save, kind, values, now);
    }
}

void EventsManager::RetroactiveChecks() {
    CheckInventoryOwnedTasks(GetActiveEvents().Keys());
    CheckETaskLevelAnyRuleToLevelX();
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (mission->gameMode() == GameMode::Story && mission->finished()) PushId(ETask_Complete_X_Mission, id);
    }
}

void EventsManager::TrackGlobalEvents() {
    using namespace GlobalCallbacks;
    Track(OnEventCompleted, OnEventCompletedCB);
    Track(OnEventsDiscovered, CheckInventoryOwnedTasks);
    Track(OnTaskProgressClaimed, OnTaskProgressClaimedCB);
    Track(OnLoginComplete, CountCB<ETask_Login_X_Times>);
    Track(OnHeroEvolved, OnHeroEvolvedCB);
    Track(OnHeroShardsAdded, OnHeroShardsAddedCB);
    Track(OnWeaponCreated, OnWeaponCreatedCB);
    Track(OnWeaponEvolved, OnWeaponEvolvedCB);
    Track(OnWeaponUpgraded, OnWeaponUpgradedCB);
    Track(OnWeaponScrapped, CountCB<ETask_Scrap_Trinketrs_Or_Weapons_X_Times>);
    Track(OnTrinketCreated, OnTrinketCreatedCB);
    Track(OnTrinketEquipped, OnTrinketEquippedCB);
    Track(OnTrinketEvolved, OnTrinketEvolvedCB);
    Track(OnTrinketUpgraded, OnTrinketUpgradedCB);
    Track(OnTrinketScrapped, CountCB<ETask_Scrap_Trinketrs_Or_Weapons_X_Times>);
    Track(OnChestSummoned, OnItemsSummonedCB);
    Track(OnRuleUpgraded, OnRuleUpgradedCB);
    Track(OnRuleUnlocked, CountCB<ETask_Find_Or_Upgrade_Rules_X_Times>);
    Track(OnCurrencyChanged, OnCurrencyChangedCB);
    Track(OnIapItemPurchased, CountCB<ETask_Purchase_Any_From_Store_X_Times>);
    Track(OnMarketItemPurchased, CountCB<ETask_Get_X_Items_From_Market>);
    Track(OnActiveMissionProgressed, OnMissionProgressedCB);
    Track(OnOfflineMissionProgressed, OnMissionProgressedCB);
    Track(OnMineStarted, OnMineMissionStartedCB);
    Track(OnZeppelinSuccessfulCharge, CountCB<ETask_Charge_Zeppelin_X_Times>);
    Track(OnZombieSpinnerPull, CountCB<ETask_Pull_Zombie_Spinner_X_Times>);
    Track(OnCruxStarted, CountCB<ETask_Start_X_Crux>);
    Track(OnTowerNodeFinished, OnTobNodeFinishedCB);
    Track(OnRaidNodeComplete, OnRaidNodeCompleteCB);
    Track(OnRaidJoin, CountCB<ETask_Participate_In_X_Raids>);
    Track(OnHeroRaidCooldownReduction, OnHeroRaidCooldownReductionCB);
    Track(OnDonationComplete, CountCB<ETask_Donate_X_Times>);
}

void EventsManager::TrackActionPhaseEvents() {
    TrackBattle(true);
}

void EventsManager::StopTrackingActionPhaseEvents() {
    TrackBattle(false);
}

void EventsManager::OnStoryMissionCompletedByUser(const Mission& mission) {
    PushId(ETask_Complete_X_Mission, mission.missionId());
    Push(ETask_Cashin_Or_Complete_X_Missions);
    Push(ETask_Complete_X_Missions);
    RefreshEvents();
}

void EventsManager::OnTobMissionCompletedByUser(const Mission&) {
    Push(ETask_Complete_X_Missions);
}

void EventsManager::OnDailyMissionCompletedByUser(const Mission&) {
    Push(ETask_Complete_X_Missions);
}

void EventsManager::OnMissionCashedIn(const Mission&) {
    Push(ETask_Cashin_Or_Complete_X_Missions);
    RefreshEvents();
}

void EventsManager::OnDailyMissionStarted(const Mission&) {
    Push(ETask_Start_X_Daily_Missions);
}

void EventsManager::OnDailyMissionCompleted(const Mission&) {
    Push(ETask_Cashin_Or_Complete_X_Missions);
    Push(ETask_Complete_X_Daily_Missions);
}

void EventsManager::OnDailyMissionTimerExpired(const Mission&) {
    Push(ETask_Cashin_Or_Complete_X_Missions);
}

}  // namespace Gravewild::Events
