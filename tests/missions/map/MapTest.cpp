#include "battle/driver/LevelManager.h"
#include "core/locale/Locale.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/BlockingGuildPopup.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "home/LeftSideIconController.h"
#include "liveops/events/NewEventsPopupManager.h"
#include "missions/map/Locations.h"
#include "missions/map/MapControl.h"
#include "missions/map/MapManager.h"
#include "missions/map/MapMenu.h"
#include "missions/map/plates/CityPlate.h"
#include "missions/map/plates/HardModeEntry.h"
#include "missions/map/plates/MiningCityPlate.h"
#include "missions/mines/MiningManager.h"
#include "missions/screens/BigPopup_MissionDetails.h"
#include "support/MissionTest.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/QueuePopupManager.h"

namespace {

class MapTest : public MissionTest {
protected:
    using Road = Locations::RoadKind;

    static MapManager& map() { return *MapManager::instance(); }
    static Locations& places() { return *map().locationScript; }
    static MapControl& view() { return *places().mapController; }
    static Vec2 centre() { return {view().x, view().y}; }
    static CityPlate& plate(std::string_view city) { return *places().GetCityPlate(city); }
    static bool Shown(const Component& part) { return part.gameObject().activeInHierarchy(); }
    static bool IsOver(std::string_view city) {
        return glm::distance(centre(), places().GetLocation(city).coordinates) < 1e-4f;
    }

    static void Refresh() {
        map().requestCityPlatesUpdate = true;
        RunFrame();
    }
    // Finishes the mission and all that lead to it.
    static void Reach(std::string_view id) {
        for (Mission* each = &mission(id); each; each = missions().GetLockMission(*each)) each->save->finished = true;
        missions().RecalculateUnlockedMissions();
        MiningManager::instance()->RecalculateUnlockedMissions();
        Refresh();
    }
    static HeroData& Recruit(std::string_view id) {
        HeroData& hero = *HeroesManager::FindHero(id);
        hero.SetStars(std::max(hero.unlockRequiredStars(), 1));
        hero.SetHeroLockState(HeroData::LockState::Unlocked);
        return hero;
    }
};

TEST_F(MapTest, PlatesAndRoadsFollowTheStory) {
    EXPECT_TRUE(IsOver("Watertown"));
    EXPECT_TRUE(Shown(*plate("Burlington").locked));
    EXPECT_FALSE(Shown(plate("Richmond")));
    EXPECT_TRUE(places().roads(Road::Active).empty());

    Reach(MissionId::Burlington);
    Begin(MissionId::Boston).SetCurrentLevel(4);
    Refresh();
    EXPECT_TRUE(Shown(*plate("Burlington").checkMark));
    EXPECT_FALSE(Shown(*plate("Burlington").locked));
    EXPECT_EQ(plate("Boston").progressText->text(), "3/15");
    EXPECT_TRUE(plate("Boston").heroContent->child(0).activeInHierarchy());
    EXPECT_FALSE(plate("Boston").heroContent->child(1).activeInHierarchy());
    ASSERT_EQ(places().roads(Road::Active).count(), 1);
    EXPECT_EQ(places().roads(Road::Active)[0].from.get(), &plate("Boston"));
    EXPECT_EQ(places().roads(Road::Inactive).count(), 1);

    // A mission that is off the map shares Laramie's plate.
    Reach(MissionId::ColoradoS);
    EXPECT_TRUE(Shown(plate("Laramie")));
    EXPECT_EQ(plate("Laramie").mission->missionId(), MissionId::Laramie);
}

TEST_F(MapTest, HardModeTakesOverPlatesAndRoadsAfterShreveport) {
    Reach(MissionId::Jacksonville);
    EXPECT_FALSE(plate("Boston").mission->HardMode());
    EXPECT_TRUE(places().roads(Road::HardActive).empty());

    Reach(MissionId::Shreveport);
    EXPECT_TRUE(plate("Boston").mission->HardMode());
    EXPECT_TRUE(Shown(*plate("Boston").skullImage));
    EXPECT_TRUE(places().roads(Road::Inactive).empty());

    Reach(MissionId::Boston_Hard);
    EXPECT_FALSE(Shown(*plate("Boston").skullImage));
    EXPECT_EQ(places().roads(Road::Inactive).count(), 1);
}

TEST_F(MapTest, OnceTheStoryIsWonTheMapOpensOnTheHardFightThatWasLeftLast) {
    Reach(MissionId::Seattle);
    Begin(MissionId::Burlington_Hard).save->closedAt = TimerUtility::CurrentTime().AddHours(-1);
    Begin(MissionId::Boston_Hard).save->closedAt = TimerUtility::CurrentTime();
    Begin(MissionId::Richmond_Hard).save->closedAt = TimerUtility::CurrentTime().AddHours(-2);
    Reopen();
    EXPECT_TRUE(IsOver("Boston"));
}

TEST_F(MapTest, EveryPlateOfTheOpenedMapAnswersATapAndGivesTheControlsBack) {
    // Its announcements would come between the plates' popups.
    NewEventsPopupManager::instance()->gameObject().SetActive(false);
    Reach(MissionId::Seattle);
    RunFor(2);
    const auto mapIsCovered = [] { return QueuePopupManager::instance()->PopupsOnScreen() > 0 || !MapMenu::InMap(); };
    for (const auto& [name, each] : places().cityPlates) {
        // The offers open outside the game's own popups.
        if (!Shown(*each) || name == "OfferWall") continue;
        SCOPED_TRACE(name);
        each->button->Click();
        RunFor(0.4);
        // The first mission cannot be played again.
        const bool answers = name != "Watertown";
        EXPECT_EQ(mapIsCovered(), answers);
        // The guilds' messages ignore the back key.
        if (const auto message = Scenes::FindFirst<BlockingGuildPopup>())
            message->DisableObject();
        else if (answers)
            InputFeed::PressBack();
        RunFor(0.4);
        ASSERT_FALSE(mapIsCovered());
        EXPECT_TRUE(map().mapControls);
    }
    EXPECT_TRUE(Locale::missingKeys().empty());
}

TEST_F(MapTest, AHardAndADailyMissionRunSideBySide) {
    Reach(MissionId::Shreveport);
    RunFor(2);
    const auto isTodays = [](const auto& entry) { return entry.second->IsEvent() && entry.second->visible(); };
    const auto daily = std::ranges::find_if(missions().missions, isTodays);
    ASSERT_NE(daily, missions().missions.end());

    auto recruit = HeroesManager::heroRoster().begin();
    for (const Mission* chosen : {&mission(MissionId::Boston_Hard), daily->second.get()}) {
        plate(chosen->location()).button->Click();
        RunFor(0.4);
        BigPopup_MissionDetails::instance()->OkButtonPressed();
        const Ref<HeroSelectionScreen> picker = HeroSelectionScreen::instance();
        for (int slot = 0; slot < chosen->numberOfHeroes(); ++slot, ++recruit) {
            HeroData& hero = Recruit(recruit->first);
            hero.GenerateDefaultWeapons();
            picker->SelectedHero(hero);
        }
        picker->StartMission();
        RunFor(3);
        ASSERT_EQ(MissionManager::CurrentMission(), chosen);
        map().MapButtonClicked(true);
        RunFor(0.4);
    }
    EXPECT_TRUE(Shown(*plate("Boston").progressText));
    EXPECT_TRUE(Shown(*plate(daily->second->location()).progressText));
}

TEST_F(MapTest, TheGoldHintOutlivesARefreshDuringItsWaitForTheClock) {
    Reach(MissionId::Burlington);
    MissionSave& run = *Begin(MissionId::Boston).save;
    run.closedAt = run.offlineTimeStarted = TimerUtility::CurrentTime();
    Save();
    Quit();
    Clock::Advance(TimeSpan::FromHours(1));
    BeginLaunch();
    server().SetDown(true);
    FinishLoading();
    Refresh();
    Refresh();
    EXPECT_FALSE(Shown(*plate("Boston").goldImage));

    server().SetDown(false);
    RunUntil([] { return Shown(*plate("Boston").goldImage); }, 90);
}

TEST_F(MapTest, ACityThatWasClearedWithoutThePlayerDoesNotLookStuck) {
    Reach(MissionId::Burlington);
    Mission& city = Begin(MissionId::Boston);
    const auto marker = [] {
        return plate("Boston").gameObject().FindDescendant("Offline")->GetComponent<Image>()->sprite()->name();
    };
    for (const auto& [stage, icon] : {std::pair(city.nbLevels(), "icon_pause"), {city.nbLevels() + 1, "icon_check"}}) {
        city.SetCurrentLevel(stage);
        Refresh();
        EXPECT_EQ(marker(), icon);
    }
}

TEST_F(MapTest, TheSkullCountsEachHeroOnce) {
    for (const auto& [id, hero] : HeroesManager::heroRoster()) hero->SetHeroLockState(HeroData::LockState::Locked);
    const HeroData& named = Recruit(kHero);
    const HeroData& other = Recruit("H_014_Houston");
    Recruit(kHero).SetStars(HeroData::kMaxStars);
    const Mission& hard = mission(MissionId::Boston_Hard);
    const auto admits = [&](List<std::string> requirements, int heroes, int64_t power) {
        hard.model->entryRequirments = std::move(requirements);
        hard.model->numberOfHeroes = heroes;
        hard.model->minStars = 1;
        hard.model->minPower = static_cast<int>(power);
        return CanPlayThisHardMission(hard);
    };
    const int64_t both = named.GetHeroPower() + other.GetHeroPower();
    EXPECT_TRUE(admits({kHero}, 2, both));
    EXPECT_FALSE(admits({kHero}, 2, both + 1));
    EXPECT_FALSE(admits({}, 3, 0));
    EXPECT_FALSE(admits({"H_003_Topeka"}, 2, 0));
    EXPECT_FALSE(admits({"NO_" + named.Tags().items().front()}, 2, 0));
}

TEST_F(MapTest, AMineCountsDownInWholeHours) {
    Reach(MissionId::NewYork);
    MiningMission& mine = *MiningManager::instance()->miningMissions.At("Miss_Mine_01");
    mine.timeToLoot = 27;
    mine.heroesInMission = {kHero};
    mine.Start();
    RunFor(1);
    Refresh();
    EXPECT_EQ(places().GetMiningCityPlate(mine.location())->timerText->plainText(), "26:59");
}

TEST_F(MapTest, TheViewFollowsADragGlidesAndStaysOnTheMap) {
    view().SetPosition(0.5f, 0.5f, true);
    const Camera& camera = *view().GetComponent<Camera>();
    const Vec2 from = Screen::size() / 2.f, to = from + Vec2(100, 60);
    const Vec2 grabbed = camera.ScreenToWorldPoint(Vec3(from, 1));
    InputFeed::PressPointer(from);
    RunFrame();
    InputFeed::MovePointer(to);
    RunFor(1);
    EXPECT_LT(glm::distance(Vec2(camera.ScreenToWorldPoint(Vec3(to, 1))), grabbed), 0.01f);

    InputFeed::MovePointer(to + Vec2(50, 0));
    RunFrame();
    InputFeed::ReleasePointer(to + Vec2(50, 0));
    map().DisableControls(false);
    const Vec2 held = centre();
    RunFor(0.2);
    EXPECT_EQ(centre(), held);
    map().EnableControls();
    RunFor(0.2);
    EXPECT_LT(centre().x, held.x);

    view().Step({}, -100);
    view().SetPosition(-1, 2, false);
    EXPECT_EQ(view().crtScale, view().maxZoomOut);
    EXPECT_LT(glm::distance(Vec2(camera.ViewportToWorldPoint({0, 1, 1})), Vec2(-500, 333.33f)), 0.1f);
}

TEST_F(MapTest, ASideIconThatGoesWhileItIsDraggedLeavesTheMapFree) {
    // The launch still gives and takes the controls.
    RunFor(2);
    const Ref<GameObject> icon = LeftSideIconController::instance()->gameObject().Find("Tournament");
    icon->SetActive(true);
    RunFrame();
    const Vec2 from = icon->rectTransform().WorldBounds().center();
    InputFeed::PressPointer(from);
    RunFrame();
    InputFeed::MovePointer(from + Vec2(0, 200));
    RunFrame();
    EXPECT_FALSE(map().mapControls);
    icon->SetActive(false);
    InputFeed::ReleasePointer(from + Vec2(0, 200));
    RunFrame();
    EXPECT_TRUE(map().mapControls);
}

TEST_F(MapTest, APinchZoomsFromItsSecondFrameAndSurvivesFingersOnOnePixel) {
    const auto pinch = [](float gap) { view().Step(std::array{Vec2(200, 400), Vec2(200 + gap, 400)}, 0); };
    const float zoom = view().crtScale;
    pinch(100);
    EXPECT_EQ(view().crtScale, zoom);
    pinch(80);
    EXPECT_FLOAT_EQ(view().crtScale, zoom * 1.25f);
    for (const float gap : {0.f, 0.f, 80.f}) pinch(gap);
    EXPECT_FLOAT_EQ(view().crtScale, zoom * 1.25f);
}

TEST_F(MapTest, AStandingMapShowsTheLandAsItIsAndRestsUntilThePointerMoves) {
    Camera& camera = *view().GetComponent<Camera>();
    const auto pictureIsTrue = [&] {
        RunFor(0.1);
        const Bitmap shown = Screen::Capture();
        const auto picture = std::exchange(camera.backdrop, nullptr);
        camera.cullingMask.Set("MapLand", true);
        const bool isTrue = picture && Screen::Capture().rgba == shown.rgba;
        camera.backdrop = picture;
        camera.cullingMask.Set("MapLand", false);
        return isTrue;
    };
    EXPECT_TRUE(pictureIsTrue());
    Reach(MissionId::Boston);
    Screen::Refresh();
    EXPECT_TRUE(pictureIsTrue());

    RunFor(31);
    EXPECT_TRUE(Screen::resting());
    InputFeed::MovePointer(Screen::size() / 3.f);
    RunFrame();
    EXPECT_FALSE(Screen::resting());
}

TEST_F(MapTest, TheIntroHoldsTapsAndControlsUntilItArrives) {
    FTUEManager::instance()->ftueProgess()[FtueType::ShowMap] = FTUE_Step::showMap;
    map().ShowMap();
    RunFor(1);
    EXPECT_LT(view().x, 0.3f);
    plate("Watertown").button->Click();
    plate("Burlington").button->Click();
    map().EnableControls();
    EXPECT_TRUE(map().IsContentActive());
    EXPECT_EQ(QueuePopupManager::instance()->PopupsOnScreen(), 0);
    EXPECT_FALSE(map().mapControls);

    RunFor(10.1);
    EXPECT_TRUE(IsOver("Watertown"));
    EXPECT_FLOAT_EQ(view().crtScale, view().maxZoomIn);
    EXPECT_TRUE(map().mapControls);
}

TEST_F(MapTest, LeavingABattleClearsItAndAFinishTravelsToTheNextCity) {
    plate("Watertown").button->Click();
    RunFor(1);
    EXPECT_FALSE(map().IsContentActive());
    EXPECT_TRUE(map().otherCanvas->activeSelf());

    const std::shared_ptr<Mission> first = missions().currentMission;
    first->FinishMission();
    map().MapButtonClicked(false);
    EXPECT_FALSE(map().otherCanvas->activeSelf());
    EXPECT_EQ(MissionManager::CurrentMission(), nullptr);
    EXPECT_TRUE(LevelManager::instance()->activeZombies.empty());
    EXPECT_TRUE(HeroesManager::instance()->heroesInMission.empty());

    map().PrepareMissionUnlockAnimation(first);
    map().StartMissionUnlockAnimation();
    EXPECT_TRUE(Shown(*plate("Burlington").locked));
    RunFor(2);
    EXPECT_TRUE(Shown(*plate("Burlington").locked));
    RunFor(2.2);
    EXPECT_TRUE(IsOver("Burlington"));
    EXPECT_FALSE(Shown(*plate("Burlington").locked));
}

TEST_F(MapTest, ACityHeldBackForAGoalsPopupOpensWithTheNextWin) {
    const std::shared_ptr<Mission> earlier = missions().missions.At(MissionId::Burlington);
    earlier->save->finished = true;
    missions().RecalculateUnlockedMissions();
    map().RefreshCityPlates();
    map().PrepareMissionUnlockAnimation(earlier);
    map().HoldBackNextCity(true);
    ASSERT_TRUE(Shown(*plate("Boston").locked));

    plate("Watertown").button->Click();
    RunFor(1);
    LevelManager::instance()->SetCurrentLevel(4);
    missions().CheckMissionEnd();
    map().MapButtonClicked(false);
    RunFrame();
    EXPECT_FALSE(Shown(*plate("Boston").locked));
}

}  // namespace
