/*
 * Checks the scenery around a battle: loading and replacing backgrounds, moving them during an
 * advance, and the props that break when tapped. The tests empty the field of zombies first,
 * except where the effect on zombies is the point. Advances run as routines, so a test starts one
 * and lets frames pass until it ends or is broken off. Broken props go back to a pool and are used
 * again, so a prop must come out of it as good as new.
 */
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/scenery/Background.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/scenery/DestructibleObject.h"
#include "battle/scenery/DestructiblesManager.h"
#include "battle/scenery/EnvironmentOptimizer.h"
#include "core/events/NotificationCenter.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Image.h"
#include "missions/screens/PrestigeMenu.h"
#include "support/BattleTest.h"

class SceneryTest : public BattleTest {
protected:
    static BackgroundChooser& chooser() { return *BackgroundChooser::instance(); }
    static DestructiblesManager& props() { return *DestructiblesManager::instance(); }

    // A battle whose wave is off the field.
    void StartQuietBattle() {
        StartBattle();
        RunFor(0.1);
        // Stopped first, so no routine of the battle goes on while its zombies are put away.
        battle().StopAllRoutines();
        battle().ResetZombies();
    }

    static void Advance() {
        const RoutineHandle advance = chooser().StartAdvanceBackground();
        RunUntil([&] { return !advance.running(); });
    }

    static Ref<DestructibleObject> Place(const char* name, Vec3 position) {
        // With a single template the one item spawned is sure to be of this kind, and the newest
        // is last in the list.
        props().templates = {Templates::Load(name)};
        props().SpawnItems(1);
        props().objects.back()->transform().SetPosition(position);
        return props().objects.back();
    }

    static void ClickAt(Vec3 point) { props().CheckClick(Vec2(Camera::main()->WorldToScreenPoint(point))); }
};

TEST_F(SceneryTest, EveryMissionHasItsBackgroundAndEachReplacesTheLast) {
    StartQuietBattle();
    OrderedSet<std::string> names;
    // Missions may share a background; the set tries each name once.
    for (const auto& [id, each] : MissionManager::instance()->missions) names.Add(each->backgroundName());
    for (const std::string& name : names) {
        // The first load is called off before it arrives.
        NotificationCenter::PostNotification("LoadBackground", "Forest");
        NotificationCenter::PostNotification("LoadBackground", name);
        EXPECT_TRUE(PrestigeMenu::instance()->blackScreen->gameObject().activeSelf());
        RunFor(0.6);
        EXPECT_TRUE(Scenes::IsLoaded(Background::SceneOf(name))) << name;
        EXPECT_EQ(Scenes::FindAll<Background>().count(), 1) << name;
        EXPECT_FALSE(PrestigeMenu::instance()->blackScreen->gameObject().activeSelf());
    }
}

TEST_F(SceneryTest, TheCacheShowsTheMissionsVariantAndFollowsTheScreen) {
    StartQuietBattle();
    const EnvironmentOptimizer& optimizer = *Scenes::FindFirst<EnvironmentOptimizer>();
    // A camera can show an object when its culling mask has the object's layer.
    const auto shows = [](const Camera* camera, const char* name) {
        return camera->cullingMask.Has(chooser().activeBackground->FindDescendant(name)->layer());
    };
    EXPECT_TRUE(shows(optimizer.backgroundCam, "EM_Near"));
    EXPECT_FALSE(shows(optimizer.backgroundCam, "HM_Near"));

    for (const auto& [id, each] : MissionManager::instance()->missions) {
        if (each->HardMode()) chooser().activeBackground->GetComponent<Background>()->Init(each.get());
    }
    Screen::SetSize(600, 800);
    RunFrame();
    EXPECT_FALSE(shows(optimizer.backgroundCam, "EM_Near"));
    EXPECT_TRUE(shows(optimizer.backgroundCam, "HM_Near"));
    // The main camera leaves the layer out and has a backdrop instead, which has to match the new
    // screen size.
    EXPECT_FALSE(shows(optimizer.mainCam, "HM_Near"));
    EXPECT_EQ(optimizer.mainCam->backdrop->size(), Vec2(600, 800));
    // The screen size is global and would carry over into the next test.
    Screen::SetSize(540, 960);
}

TEST_F(SceneryTest, AnAdvanceWalksThePartyBringsPropsAndWraps) {
    StartQuietBattle();
    // Started this far along, the offset wraps: it ends near 26 rather than above 190.
    chooser().backgroundOffset = chooser().targetOffset = 190;
    chooser().StartAdvanceBackground();
    EXPECT_EQ(hero().currentState, hero().walkState);
    RunUntil([] { return !chooser().backgroundIsMoving; });
    EXPECT_NE(hero().currentState, hero().walkState);
    EXPECT_NEAR(chooser().backgroundOffset, 26, 0.5);

    // These reuse the props of the advance before.
    for (int advance = 0; advance < 4; ++advance) {
        Advance();
        // Old props are replaced, not added to, so the count is the same after each advance.
        ASSERT_EQ(props().objects.count(), mission().maxItemsPerSpawn());
        for (const DestructibleObject* prop : props().objects) EXPECT_NEAR(prop->transform().position().x, 6, 11);
    }
    props().Cleanup();
    RunFor(0.1);
    EXPECT_EQ(BackgroundChooser::world->gameObject().childCount(), 0);
}

TEST_F(SceneryTest, LeavingInTheMiddleOfAnAdvanceEndsIt) {
    StartQuietBattle();
    chooser().StartAdvanceBackground();
    RunFor(0.5);
    // The manager's list is emptied before the heroes are destroyed, so it holds none that is
    // gone.
    for (Hero* each : std::exchange(HeroesManager::instance()->heroesInMission, {})) Destroy(each->gameObject());
    chooser().HideGameplay();
    RunFor(0.1);
    EXPECT_FALSE(chooser().backgroundIsMoving);
    EXPECT_EQ(chooser().backgroundOffset, 0);
    EXPECT_FALSE(Scenes::FindFirst<Background>());
}

TEST_F(SceneryTest, ATapBreaksTheNearestPropAndDropsThosePassed) {
    StartQuietBattle();
    const Ref<DestructibleObject> behind = Place("Props/Crate", {5, 0, 2});
    // At the same x as the crate but with a z of 0 instead of 2, this is the one the tap takes.
    const Ref<DestructibleObject> inFront = Place("Props/TrashCan", {5, 0, 0});
    const Ref<DestructibleObject> passed = Place("Props/Crate", {-11, 0, 0});
    ClickAt({5, 3, 0});
    ASSERT_EQ(props().objects.count(), 1);
    EXPECT_EQ(props().objects[0], behind);
    EXPECT_FALSE(passed->gameObject().activeSelf());

    RunFor(1);
    EXPECT_FALSE(inFront->gameObject().Find("Body")->activeSelf());
    RunFor(2.1);
    EXPECT_FALSE(inFront->gameObject().activeSelf());
    // The same object comes back from the pool, and its body, hidden after it broke, must show
    // again.
    EXPECT_EQ(Place("Props/TrashCan", {5, 0, 0}), inFront);
    RunFor(1);
    EXPECT_TRUE(inFront->gameObject().Find("Body")->activeInHierarchy());
}

TEST_F(SceneryTest, BarrelsHurtAndCoolersFreezeThoseInPlay) {
    StartBattle({kBillings});
    RunFor(0.1);
    Zombie& inPlay = *battle().activeZombies[0];
    Zombie& waiting = *battle().activeZombies[1];
    inPlay.transform().SetPosition({15, 0, 0});
    waiting.transform().SetPosition({battle().minPositionForTarget + 1, 0, 0});
    Place("Props/Cooler", {10, 0, 0});
    ClickAt({10, 3, 0});
    EXPECT_TRUE(inPlay.HasEffect(ZombieDebuff::Frozen));
    EXPECT_FALSE(waiting.HasEffect(ZombieDebuff::Frozen));

    for (Zombie* zombie : battle().activeZombies) zombie->currentHp = zombie->hp = 1000;
    // Unlike the cooler, the barrel also reaches the waiting zombie, for one and a half times the
    // gun's damage: with a damage of 100, health would fall from 1000 to 850.
    Place("Props/Barrel", {10, 0, 0});
    ClickAt({10, 3, 0});
    EXPECT_NEAR(waiting.currentHp.ToDouble_Unsafe(),
                1000 - 1.5 * hero().rangedWeapon->GetDamage(nullptr).ToDouble_Unsafe(), 1);
}
