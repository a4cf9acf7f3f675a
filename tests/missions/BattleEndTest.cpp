#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/states/RangedHeroState.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/page/HeroTabMenu.h"
#include "heroes/wallet/ItemIds.h"
#include "liveops/offers/pigeon/screens/AdPopup.h"
#include "missions/idle/PrestigeManager.h"
#include "missions/map/MapManager.h"
#include "missions/screens/MissionFinishedMenu.h"
#include "rewards/model/Reward.h"
#include "support/BattleTest.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/StoryMenu.h"
#include "ui/popups/PopupReferences.h"

using BattleEndTest = BattleTest;

TEST_F(BattleEndTest, AVictoryClosesTheHeroPageWithItsQuestionAndKeepsItClosed) {
    StartBattle();
    hero().data->SetStars(1);
    HeroMenu& page = *HeroMenu::gameplayInstance();
    page.ShowHeroMenu(*hero().data, 0, true);
    page.HeroTab->RedirectToSummon();
    RunFor(0.5);
    ASSERT_TRUE(AnyPopupIsOpen());

    JumpTo(mission().nbLevels(), battle().wavesInLevel);
    battle().EndCurrentWave();
    RunFor(0.5);
    EXPECT_FALSE(AnyPopupIsOpen());
    TapOn(*MapManager::instance()->otherCanvas->FindDescendant("Card0")->Find("Portrait"));
    RunFor(2);
    StoryMenu::instance()->FinishStory();
    EXPECT_FALSE(page.IsContentActive());
    EXPECT_TRUE(MissionFinishedMenu::instance()->content->activeSelf());
}

TEST_F(BattleEndTest, ThePigeonsOfferGoesWithItsBattleButNotWhatItsVideoHasEarned) {
    StartBattle();
    const auto reward = std::make_shared<Reward>(RewardType::Token, ItemIds::kToken, 1.f);
    const Ref<AdPopup> offer = PopupReferences::instance()->CreateAdPopup(reward);
    const Ref<AdPopup> earned = PopupReferences::instance()->ShowAdFinishedPopup(reward);
    EXPECT_TRUE(MapManager::instance()->LeaveBattle());
    RunFor(0.5);
    EXPECT_FALSE(offer);
    EXPECT_TRUE(earned);
}

TEST_F(BattleEndTest, ARetreatTakesAlongAHeroWhoseAbilityHoldsHerToHerGun) {
    StartBattle({"H_024_Fremont", kHouston});
    RunUntil([] { return hero().CanUseAbility(); });
    hero().ability->Use();
    ASSERT_EQ(hero().forcedState, hero().rangedState);
    PrestigeManager::instance()->ExecutePrestige();
    RunFor(1.2);
    EXPECT_EQ(hero().currentState, hero().runState);
}

// As when a tower ends in the first second of the retreat from it.
TEST_F(BattleEndTest, ARetreatFromABattleThatEndsMeanwhileSparesTheNextOne) {
    StartBattle();
    PrestigeManager::instance()->ExecutePrestige();
    RunFor(0.3);
    MapManager::instance()->ShowMap();
    RunFor(0.2);
    StartBattle({kHouston}, MissionId::Boston);
    RunFor(5);
    EXPECT_TRUE(MissionManager::FindMission(MissionId::Boston)->started());
    EXPECT_TRUE(battle().IsMissionOngoing());
}
