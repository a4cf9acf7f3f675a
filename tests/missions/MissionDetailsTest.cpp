#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/input/Input.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/idle/TimeSkipManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/screens/BigPopup_MineDetails.h"
#include "missions/screens/BigPopup_MissionDetails.h"
#include "missions/screens/MineSkips.h"
#include "missions/screens/MissionConditions.h"
#include "missions/screens/panels/MapMiningMissionInfo.h"
#include "missions/screens/panels/MapMissionInfo.h"
#include "missions/screens/panels/OngoingMissionMenu.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "support/MissionTest.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/PopupReferences.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/ButtonWrapper.h"

namespace {

class MissionDetails : public MissionTest {
protected:
    void TearDown() override {
        EXPECT_TRUE(Locale::missingKeys().empty());
        MissionTest::TearDown();
    }

    static bool Shows(const Component& screen, std::string_view text) {
        return std::ranges::any_of(screen.gameObject().GetComponentsInChildren<Label>(), [&](const Ref<Label>& label) {
            return Utf8::ToUpper(label->plainText()).find(Utf8::ToUpper(text)) != std::string::npos;
        });
    }
    static GameObject& Part(const Component& screen, std::string_view name) {
        return *screen.gameObject().FindDescendant(name);
    }
    static void Press(const Component& screen, std::string_view name) {
        Part(screen, name).GetComponent<ButtonWrapper>()->OnActionCB();
    }
    static Ref<BigPopup_MissionDetails> Details(std::string_view id) {
        const auto popup = PopupReferences::instance()->ShowMissionDetailsPopup(id);
        RunFor(0.5);
        return popup;
    }
    static std::shared_ptr<MiningMission> Mine() {
        return MiningManager::instance()->miningMissions.At("Miss_Mine_01");
    }
    static void StartMine() {
        Mine()->locked = false;
        Mine()->heroesInMission = {kHero};
        MiningManager::instance()->StartMiningMission(Mine()->missionId);
    }
};

TEST_F(MissionDetails, ThePopupFollowsAMissionFromLockedToCompleted) {
    auto popup = Details(MissionId::Burlington);
    EXPECT_TRUE(Shows(*popup, "COMPLETE "));
    EXPECT_FALSE(Part(*popup, "Press").activeSelf());

    Finish({MissionId::FTUE});
    popup = Details(MissionId::Burlington);
    EXPECT_TRUE(Shows(*popup, "Select team") && Shows(*popup, "Heroes: 2") && Shows(*popup, "0/10"));
    Press(*popup, "Action");
    EXPECT_TRUE(Shows(*HeroSelectionScreen::instance(), "Heroes: 2"));
    EventListeners::instance()->PopMenu();

    Begin(MissionId::Burlington).SetCurrentLevel(9);
    popup = Details(MissionId::Burlington);
    EXPECT_TRUE(Shows(*popup, "To battle!") && Shows(*popup, "8/10") && Shows(*popup, "need your help"));
    EXPECT_FALSE(Shows(*popup, "Heroes: 2"));

    Finish({MissionId::Burlington});
    popup = Details(MissionId::Burlington);
    EXPECT_TRUE(Shows(*popup, "COMPLETED") && Shows(*popup, "10/10"));
}

TEST_F(MissionDetails, TheGuidedFormEntersTheBattleAndReportsOneClosing) {
    Begin(MissionId::Burlington);
    const auto popup = PopupReferences::instance()->ShowMissionDetailsPopupForGuidedFTUE(MissionId::Burlington);
    RunFor(0.5);
    EventListeners::instance()->PopMenu();
    EXPECT_TRUE(Shows(*popup, "stage 9") && Shows(*popup, "0/10"));

    const auto closings = std::make_shared<int>();
    GlobalCallbacks::OnPopupClosed.Register([closings] { ++*closings; });
    Press(*popup, "Action");
    popup->DisableObject();
    EXPECT_EQ(*closings, 1);
    EXPECT_FALSE(popup->gameObject().activeSelf());
    RunUntil([] { return MissionManager::CurrentMission() != nullptr; });
}

TEST_F(MissionDetails, ConditionsKeepTheirOrderAndScrollOnlyWhenTheyDoNotFit) {
    const auto popup = Details(MissionId::Burlington);
    MissionConditions& strip = *Part(*popup, "Conditions").GetComponent<MissionConditions>();
    const ScrollView& view = *strip.gameObject().GetComponentInChildren<ScrollView>();
    strip.ShowConditions({"Army", "NO_Tank", kHero}, 3, 500, 4);
    const auto items = strip.gameObject().GetComponentsInChildren<MissionConditionItem>();
    using enum MissionConditionType;
    List<MissionConditionType> types;
    for (const auto& item : items) types.push_back(item->ConditionType());
    EXPECT_EQ(types, (List<MissionConditionType>{HeroesNumber, MinPower, MinStars, HeroTag, HeroTag, HeroName}));
    EXPECT_TRUE(Shows(*items[4], "No Tank"));
    RunFor(2.1);
    EXPECT_NEAR(view.horizontalPosition(), 1, 0.01);

    strip.StartPlayingRedOutline(HeroTag, "NO_Tank");
    EXPECT_FALSE(Part(*items[3], "Outline").activeSelf());
    EXPECT_TRUE(Part(*items[4], "Outline").activeSelf());
    items[3]->OnConditionClicked();
    RunFor(0.1);
    EXPECT_TRUE(Shows(*TooltipManager::gameplayInstance(), "Bring along: Army\n"));
    items[4]->OnConditionClicked();
    RunFor(0.1);
    EXPECT_TRUE(Shows(*TooltipManager::gameplayInstance(), "Leave at home: Tank"));

    strip.ShowConditions({}, 0, 0, 1);
    EXPECT_FLOAT_EQ(view.content()->size().x, view.viewport().size().x);
}

TEST_F(MissionDetails, AMineIsFinishedForItsPriceAndCollected) {
    const auto popup = PopupReferences::instance()->ShowMineDetailsPopup(Mine());
    EXPECT_TRUE(Shows(*popup, "COMPLETE Burlington"));
    StartMine();
    RunFrame();
    const int64_t price = MineSkips::Price(*Mine());
    InventoryManager::generalInventory().SetItem(ItemIds::kSugarloaf, price - 1);
    Press(*popup, "FinishNow");
    EXPECT_TRUE(Mine()->IsOngoing());
    EXPECT_TRUE(Shows(*PopupReferences::instance(), "afford"));

    InventoryManager::generalInventory().SetItem(ItemIds::kSugarloaf, price);
    Press(*popup, "FinishNow");
    EXPECT_EQ(Owned(ItemIds::kSugarloaf), 0);
    EXPECT_EQ(Part(*popup, "SecondReward").activeSelf(), Mine()->secondRewardWin);
    const int64_t tokens = Owned(ItemIds::kToken);
    Press(*popup, "Action");
    EXPECT_EQ(Owned(ItemIds::kToken), tokens + Mine()->firstRewardNumber);
    EXPECT_TRUE(popup->isClosed());
    EXPECT_TRUE(Shows(*PopupReferences::instance()->ShowMineDetailsPopup(Mine()), "New supplies in"));
}

TEST_F(MissionDetails, AVideoTakesAnHourOffOnceInThreeHours) {
    Mine()->timeToLoot = 8;
    StartMine();
    auto popup = PopupReferences::instance()->ShowMineDetailsPopup(Mine());
    Press(*popup, "Video");
    InputFeed::PressBack();
    RunFrame();
    popup->DisableObject();
    QuillstoneSDK::Ads().videoRewarded("Mine");
    EXPECT_NEAR(Mine()->ComputeTimeLeft().totalHours(), 7, 0.01) << "though the page was closed before it paid";
    popup = PopupReferences::instance()->ShowMineDetailsPopup(Mine());
    EXPECT_TRUE(Shows(*popup, "03:00:00"));
    Press(*popup, "Video");
    EXPECT_TRUE(Shows(*PopupReferences::instance(), "not ready yet"));
    Mine()->lastSkipTime = Mine()->lastSkipTime.AddSeconds(-3 * 3600);
    RunFor(1.1);
    EXPECT_TRUE(Shows(*popup, "-1 hour"));
}

TEST_F(MissionDetails, SkipPricesAreInterpolated) {
    auto& prices = MiningManager::instance()->priceDictionary;
    prices = {{0, {60, 10}}, {1, {3600, 100}}, {2, {86400, 1000}}};
    for (const auto& [seconds, price] : {std::pair{-5, 0}, {0, 0}, {1, 10}, {60, 10}, {1830, 55}, {100'000, 1000}}) {
        EXPECT_EQ(TimeSkipManager::GetPriceForSecondsSkipped(seconds), price) << seconds;
    }
    EXPECT_EQ(TimeSkipManager::GetPriceForSecondsSkipped(1830, 0.5f), 27);
    prices = {};
    EXPECT_EQ(TimeSkipManager::GetPriceForSecondsSkipped(100), 0);
}

TEST_F(MissionDetails, TheMissionCardExplainsItsConditionsAndResumesARunningMission) {
    Finish({MissionId::FTUE});
    mission(MissionId::Burlington).model->minStars = 3;
    mission(MissionId::Burlington).model->entryRequirments = {"Tank", "Support"};
    MapMissionInfo& card = *MapMissionInfo::instance();
    card.ShowContent(MissionId::Burlington);
    EXPECT_TRUE(Shows(card, "Select team"));
    EXPECT_TRUE(Part(card, "Slot3").activeSelf() && !Part(card, "Slot4").activeSelf());
    card.OnConditionClicked(2);
    RunFor(0.1);
    EXPECT_TRUE(Shows(*TooltipManager::gameplayInstance(), "Bring along: Tank"));
    TooltipManager::gameplayInstance()->HideContent();
    EventListeners::instance()->PopMenu();
    EXPECT_FALSE(card.IsContentActive());

    Begin(MissionId::Burlington);
    card.ShowContent(MissionId::Burlington);
    EXPECT_FALSE(card.IsContentActive());
    RunUntil([] { return MissionManager::CurrentMission() != nullptr; });
}

TEST_F(MissionDetails, TheMineCardCountsWholeDaysAndKeepsShowingAWonBonus) {
    MapMiningMissionInfo& card = *MapMiningMissionInfo::instance();
    Mine()->timeToLoot = 25;
    Mine()->secondRewardChance = 100;
    card.ShowContent(Mine());
    EXPECT_TRUE(Shows(card, "25:00:00"));
    EXPECT_FALSE(Part(card, "Start").GetComponent<Button>()->interactable());

    StartMine();
    card.ShowContent(Mine());
    Mine()->startTime = Mine()->startTime.AddSeconds(-25 * 3600);
    RunFor(1.1);
    card.ShowContent(Mine());
    EXPECT_TRUE(Part(card, "Claim").FindDescendant("Second")->activeInHierarchy());
    EventListeners::instance()->PopMenu();
    EXPECT_FALSE(card.IsContentActive());

    card.ClaimRewards();
    card.ShowContent(Mine());
    EXPECT_TRUE(Shows(card, "New supplies in"));
}

TEST_F(MissionDetails, TheSummaryCountsClearedStagesAndListsEveryReward) {
    Begin(MissionId::Burlington).SetCurrentLevel(4);
    OngoingMissionMenu& summary = *OngoingMissionMenu::instance();
    summary.ShowContent(MissionId::Burlington);
    EXPECT_TRUE(Shows(summary, "3/10") && Shows(summary, "Stage 2") && Shows(summary, "Stage 10"));
    summary.StartMission();
    EXPECT_FALSE(summary.IsContentActive());
    RunUntil([] { return MissionManager::CurrentMission() != nullptr; });
}

}  // namespace
