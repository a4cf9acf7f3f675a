// BigSummonTutorial: ten calls for backup at once, as a present for clearing Boston. It opens the featured offers.

#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonMenu.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/goals/GoalManager.h"

namespace {

// The open cities take no taps during the line, so it cannot wait long for a pull that cannot be made.
constexpr double kSecondsToWaitForTenPull = 5;
// They unlock a hero of any rarity.
constexpr float kWholeHeroShards = 40;

// Null while the server has not offered one.
const ChestData* TenPullPrice() {
    const auto offer = SummonManager::instance()->GetSummonData(SummonManager::kRegularHeroOffer);
    const bool isOffered = offer && offer->IsActive() && offer->HasChest(ChestSummonType::eSummonTen);
    return isOffered ? &offer->GetChestData(ChestSummonType::eSummonTen) : nullptr;
}

bool CanPullTen() {
    const ChestData* price = TenPullPrice();
    return price && InventoryManager::generalInventory().Item(price->curr1) >= price->C1_Price;
}

// The hero that the pull would have brought.
void GivePromisedHero() {
    const HeroData* hero = HeroesManager::FindHero(GameVars::heroForSummonTutorial.Value());
    if (hero && !hero->IsHeroUnlocked())
        RewardsManager::instance()->AddGift({std::make_shared<Reward>(RewardType::Hero, hero->id(), kWholeHeroShards)});
}

bool IsTimeForBigSummon() {
    if (!MissionManager::instance()->IsMissionFinished(MissionId::Boston)) return false;
    if (GoalManager::instance()->HasCompletedGoal() || !TenPullPrice()) return false;
    const bool showsOffers =
        SummonMenu::instance()->IsContentActive() && FTUEui::CanBeTapped(*FtueTargets::instance()->summonClose);
    return showsOffers || MapIsClear();
}

}  // namespace

void FTUEManager::AdvanceBigSummon() {
    using enum FTUE_Step;
    const FTUE_Step step = StepOf(FtueType::BigSummonTutorial);
    if (step == bigSummonHeroTutorialInactive && IsTimeForBigSummon()) {
        MoveTo(FtueType::BigSummonTutorial, bigSummonHero, "big_summon_started");
        const ChestData& price = *TenPullPrice();
        RewardsManager::instance()->AddGift(
            {std::make_shared<Reward>(RewardType::SimCard, price.curr1, static_cast<float>(price.C1_Price))});
        SummonMenu::instance()->Refresh();
    } else if (step == bigSummonHero && SecondsAtStepOf(FtueType::BigSummonTutorial) > kSecondsToWaitForTenPull &&
               !CanPullTen()) {
        GivePromisedHero();
        MoveTo(FtueType::BigSummonTutorial, endBigSummonTutorial, "big_summon_skipped");
    }
}

void FTUEManager::ChestSummoned(const ChestSummonInfo& pull) {
    if (StepOf(FtueType::BigSummonTutorial) == FTUE_Step::bigSummonHero &&
        pull.summonType == ChestSummonType::eSummonTen)
        MoveTo(FtueType::BigSummonTutorial, FTUE_Step::endBigSummonTutorial, "big_summon_completed");
}

FtueCue FTUEManager::BigSummonCue() const {
    if (StepOf(FtueType::BigSummonTutorial) != FTUE_Step::bigSummonHero) return {};
    if (const FtueCue gift = RewardsPopupCue()) return gift;
    if (!CanPullTen()) return {};
    const FtueTargets& targets = *FtueTargets::instance();
    if (!SummonMenu::instance()->IsContentActive()) return FtueCue::Insist(*targets.summon, "String_ftue_big_open");
    if (targets.heroPull->activeSelf()) return FtueCue::Insist(*targets.pullTen, "String_ftue_big_pull");
    return targets.summonOffers->childCount() > 0
               ? FtueCue::Insist(targets.summonOffers->child(0), "String_ftue_big_offer")
               : FtueCue{};
}
