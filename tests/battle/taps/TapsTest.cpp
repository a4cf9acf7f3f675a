#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/taps/TapIndicator.h"
#include "battle/taps/TappingManager.h"
#include "battle/taps/WantedZombiePopup.h"
#include "battle/taps/WantedZombiesManager.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/text/Label.h"
#include "support/BattleTest.h"
#include "ui/widgets/ButtonWrapper.h"

class TapsTest : public BattleTest {
protected:
    static TappingManager& taps() { return *TappingManager::instance(); }
    static Vec2 OnScreen(Vec3 point) { return Vec2(Camera::main()->WorldToScreenPoint(point)); }

    static Zombie& PlaceZombie(int index, Vec3 position) {
        Zombie& zombie = *battle().activeZombies[index];
        zombie.transform().SetPosition(position);
        zombie.currentHp = zombie.hp = 1000;
        return zombie;
    }
};

TEST_F(TapsTest, ATapHitsTheNearestZombieForAQuarterOfTheWeakestGunOnTheField) {
    StartBattle();
    RunFor(0.1);
    const Zombie& behind = PlaceZombie(0, {10, 0, 3});
    const Zombie& inFront = PlaceZombie(1, {10, 0, 0});
    const auto gun = [](int index) { return hero(index).rangedWeapon->GetDamage(nullptr).ToDouble_Unsafe(); };
    const int weaker = gun(1) < gun(0) ? 1 : 0;

    taps().TapAtPosition(OnScreen({10, 6, 0}));
    EXPECT_NEAR(inFront.currentHp.ToDouble_Unsafe(), 1000 - gun(weaker) / 4, 0.01);
    EXPECT_EQ(behind.currentHp, behind.hp);
    EXPECT_EQ(hero(1).followTarget.get(), &inFront);

    taps().TapAtPosition(OnScreen({-15, 6, 0}));
    EXPECT_FALSE(taps().followedZombie);
    EXPECT_FALSE(hero(1).followTarget);
    EXPECT_EQ(mission().nbTapsMission, 2);

    hero(weaker).gameObject().SetActive(false);
    EXPECT_NEAR(taps().GetCurrentTapDamage().ToDouble_Unsafe(), gun(1 - weaker) / 4, 0.01);
}

TEST_F(TapsTest, APressShowsTheIndicatorForAWhileUnlessTheInterfaceTakesIt) {
    StartBattle();
    RunFor(1);
    const TapIndicator& indicator = *TapIndicator::instance;
    TapAt(OnScreen({0, 0, 0}));
    RunFor(2.8);
    EXPECT_EQ(indicator.content->transform().localPosition().x, 0);
    EXPECT_EQ(indicator.damageText->text(), taps().GetCurrentTapDamage().ToString());
    RunFor(0.8);
    EXPECT_FALSE(indicator.content->activeSelf());

    TapAt(OnScreen({0, 0, 0}));
    RunFor(1);
    TapAt(Vec2(indicator.content->transform().position()));
    EXPECT_EQ(mission().nbTapsMission, 2);
    EXPECT_TRUE(Scenes::Find("Layer/Box"));
}

TEST_F(TapsTest, ABossIsFoundFromFartherAway) {
    StartBattle();
    RunFor(0.1);
    Zombie& zombie = PlaceZombie(0, {0, 0, 0});
    const Vec3 beside(OnScreen(zombie.GetAttackPosition(false)) - Vec2(80, 0), 0);
    EXPECT_EQ(taps().FindZombieAtPosition(beside, true), nullptr);
    zombie.isBoss = true;
    EXPECT_EQ(taps().FindZombieAtPosition(beside, true), &zombie);
}

TEST_F(TapsTest, TheFirstWaveWaitsForThePosterWhichIsUsedAgain) {
    StartBattle({kBillings}, MissionId::NewYork);
    RunFor(2);
    WantedZombiesManager& wanted = *WantedZombiesManager::instance();
    const Ref<WantedZombiePopup> poster = wanted.zombiePopup;
    EXPECT_EQ(poster->headerTitleRef->text(), "The Linebacker");
    EXPECT_TRUE(battle().activeZombies.empty());
    TapAt(Vec2(poster->goToButtonRef->transform().position()) + Vec2(0, 20));
    RunFor(0.5);
    EXPECT_FALSE(poster->gameObject().activeSelf());
    EXPECT_FALSE(battle().activeZombies.empty());

    for (const WantedZombieData& row : wanted.zombieData) {
        MissionManager::instance()->currentMission = MissionManager::instance()->missions.At(row.missionID);
        wanted.ShowWantedPopup();
        RunFrame();
        EXPECT_EQ(wanted.zombiePopup, poster);
        EXPECT_FALSE(wanted.PopupClosed());
        InputFeed::PressBack();
        RunFrame();
        EXPECT_TRUE(wanted.PopupClosed()) << row.missionID;
    }
}
