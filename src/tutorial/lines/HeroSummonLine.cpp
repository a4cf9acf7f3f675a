// HeroSummonTutorial: a look at the first city, a call for backup, and the squad that goes in.

#include "core/events/NotificationCenter.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/picker/HeroChooseItem.h"
#include "heroes/screens/picker/HeroSelectionHeroesList.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "heroes/screens/picker/SelectedHeroIcons.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/BigPopup_MissionDetails.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonMenu.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/lines/FirstMission.h"
#include "ui/widgets/ButtonWrapper.h"

namespace {

constexpr char kRecruit[] = "H_017_Charlotte";
constexpr float kRecruitShards = 10;
// How long the offers may take to arrive from the server before the recruit comes without them.
constexpr double kSecondsToWaitForOffers = 5;
// She arrives, and her shards are counted, before the finger shows the way out.
constexpr double kSecondsToMeetRecruit = 4;

void ReportSummon(std::string_view milestone) {
    AnalyticsManager::instance()->SendTutorialStep(FtueType::HeroSummonTutorial, milestone);
}

bool HasRecruit() {
    return HeroesManager::FindHero(kRecruit)->IsHeroUnlocked();
}

bool CanSummonRecruit() {
    const auto offer = SummonManager::instance()->GetSummonData(SummonManager::kRegularHeroOffer);
    if (!offer || !offer->IsActive() || !offer->HasChest(ChestSummonType::eSummonOnce)) return false;
    const ChestData& price = offer->GetChestData(ChestSummonType::eSummonOnce);
    return offer->IsDailyFree() || InventoryManager::generalInventory().Item(price.curr1) >= price.C1_Price;
}

FtueCue SummonCue() {
    const FtueTargets& targets = *FtueTargets::instance();
    if (const auto details = BigPopup_MissionDetails::instance())
        return FtueCue::Insist(details->GetCloseButton()->gameObject(), "String_ftue_need_backup");
    if (!CanSummonRecruit()) return FtueCue::Say("String_ftue_no_signal", StorytellerAnchor::Lower);
    if (!SummonMenu::instance()->IsContentActive()) return FtueCue::Insist(*targets.summon, "String_ftue_summon_open");
    if (targets.heroPull->activeSelf()) return FtueCue::Insist(*targets.pullOne, "String_ftue_summon_pull");
    // The hero offer is listed first.
    return targets.summonOffers->childCount() > 0
               ? FtueCue::Insist(targets.summonOffers->child(0), "String_ftue_summon_offer")
               : FtueCue{};
}

FtueCue LeaveSummonsCue(bool hasMetRecruit) {
    const FtueTargets& targets = *FtueTargets::instance();
    if (targets.pullDone->activeInHierarchy()) return hasMetRecruit ? FtueCue::Suggest(*targets.pullDone) : FtueCue{};
    return FtueCue::Insist(targets.heroPull->activeSelf() ? *targets.heroPullClose : *targets.summonClose);
}

FtueCue PickerCue(const HeroSelectionScreen& picker) {
    const List<std::string>& squad = picker.selectedHeroIcons->heroesInMission;
    if (!squad.Contains(""))
        return FtueCue::Suggest(picker.startButton->gameObject(), "String_ftue_pick_start")
            .At(StorytellerAnchor::Middle);

    HeroChooseItem* spare = nullptr;
    for (const Ref<HeroChooseItem>& card : picker.heroesList->heroItems) {
        if (!card || !card->data->IsHeroUnlocked() || squad.Contains(card->data->id())) continue;
        if (card->data->id() == kRecruit) return FtueCue::Insist(card->gameObject(), "String_ftue_pick_recruit");
        if (!spare) spare = card;
    }
    return spare ? FtueCue::Suggest(spare->gameObject(), "String_ftue_pick_more") : FtueCue{};
}

}  // namespace

void FTUEManager::AdvanceHeroSummon() {
    using enum FTUE_Step;
    const FTUE_Step step = StepOf(FtueType::HeroSummonTutorial);
    if (step == endSummonTutorial) return;
    if (MissionManager::FindMission(MissionId::Burlington)->StartedAtLeastOnce())
        return MoveTo(FtueType::HeroSummonTutorial, endSummonTutorial);

    // The popup reports itself only once it has finished opening, and its button can be tapped before that.
    const auto details = BigPopup_MissionDetails::instance();
    if (details && step != startMission) details->GetOkButton()->SetActionCallback({});

    if (step != summonHero || details || CanSummonRecruit()) {
        couldSummonAt = Time::unscaledNow();
    } else if (Time::unscaledNow() - couldSummonAt > kSecondsToWaitForOffers) {
        if (!HasRecruit())
            RewardsManager::instance()->AddGift({std::make_shared<Reward>(RewardType::Hero, kRecruit, kRecruitShards)});
        MoveTo(FtueType::HeroSummonTutorial, startMission, "hero_given");
    }
}

void FTUEManager::MissionUnlocked() {
    awaitsUnlockAnimation = false;
}

void FTUEManager::MissionDetailsShownOrClosed(BigPopup_MissionDetails& popup, ButtonWrapper& actionButton, Button&,
                                              bool shown) {
    using enum FTUE_Step;
    if (!IsRunning()) return;
    const FTUE_Step step = StepOf(FtueType::HeroSummonTutorial);
    if (step == openMissionScreen || step == summonHero) {
        MoveTo(FtueType::HeroSummonTutorial, summonHero, "mission_screen_opened");
        actionButton.SetActionCallback({});
    } else if (step == startMission && shown) {
        popup.DisableCloseButtonAndBackAction();
        popup.DisableOverlayAndBackAction();
        ReportSummon("mission_screen_shown");
    }
}

void FTUEManager::SummonScreenShown() {
    if (StepOf(FtueType::HeroSummonTutorial) == FTUE_Step::summonHero) ReportSummon("summon_screen_shown");
}

void FTUEManager::DailySummonScreenShown() {
    if (StepOf(FtueType::HeroSummonTutorial) == FTUE_Step::summonHero) ReportSummon("hero_offer_shown");
}

void FTUEManager::SummonCompleted() {
    if (StepOf(FtueType::HeroSummonTutorial) == FTUE_Step::summonHero && HasRecruit())
        MoveTo(FtueType::HeroSummonTutorial, FTUE_Step::startMission, "hero_summoned");
}

void FTUEManager::SummonedHeroHidden() {
    if (StepOf(FtueType::HeroSummonTutorial) == FTUE_Step::startMission) SummonMenu::instance()->HideContent();
}

void FTUEManager::NewMissionStarted() {
    if (!IsRunning()) return;
    if (FirstMission::IsBeingFought()) {
        NotificationCenter::PostNotification("StartTasksDisplay");
    } else if (MissionManager::CurrentMission()->missionId() == MissionId::Burlington) {
        // At once: the picker refuses to close before this step.
        MoveTo(FtueType::HeroSummonTutorial, FTUE_Step::endSummonTutorial, "mission_started");
    }
}

FtueCue FTUEManager::HeroSummonCue() const {
    const FTUE_Step step = StepOf(FtueType::HeroSummonTutorial);
    if (step == FTUE_Step::endSummonTutorial || !MapManager::instance()->IsContentActive()) return {};
    if (StepOf(FtueType::FtueMission) != FTUE_Step::endFTUE) return {};
    if (const FtueCue reward = RewardsPopupCue()) return reward;

    const HeroSelectionScreen& picker = *HeroSelectionScreen::instance();
    if (picker.IsContentActive()) return PickerCue(picker);
    if (step == FTUE_Step::summonHero) return SummonCue();
    if (SummonMenu::instance()->IsContentActive())
        return LeaveSummonsCue(SecondsAtStepOf(FtueType::HeroSummonTutorial) >= kSecondsToMeetRecruit);

    const auto details = BigPopup_MissionDetails::instance();
    GameObject& city = PlateOf(MissionId::Burlington);
    if (step == FTUE_Step::startMission)
        return details ? FtueCue::Insist(details->GetOkButton()->gameObject())
                       : FtueCue::Insist(city, "String_ftue_back_to_city");
    return details || awaitsUnlockAnimation ? FtueCue{} : FtueCue::Insist(city, "String_ftue_next_city");
}
