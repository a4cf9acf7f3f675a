#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/screens/picker/HeroChooseItem.h"
#include "heroes/screens/picker/HeroSelectionHeroesList.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "heroes/screens/picker/MineHeroSelectionScreen.h"
#include "heroes/screens/picker/SelectedHeroIcons.h"
#include "missions/mines/MiningManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/screens/MissionActions.h"
#include "missions/screens/MissionConditions.h"
#include "online/session/OnlineManager.h"
#include "support/BattleTest.h"

// Burlington takes two heroes, and the player owns Billings and Houston.
class HeroPickerTest : public BattleTest {
protected:
    using Ids = List<std::string>;

    HeroPickerTest() : city(PrepareMission()) { city.heroesInMission().clear(); }

    static HeroPicker& picker() {
        if (MineHeroSelectionScreen::instance()->IsContentActive()) return *MineHeroSelectionScreen::instance();
        return *HeroSelectionScreen::instance();
    }
    static const Ids& squad() { return picker().selectedHeroIcons->heroesInMission; }
    static GameObject& part(std::string_view name) { return *picker().content->FindDescendant(name); }
    static std::string TextOf(const GameObject& object) { return object.GetComponent<Label>()->text(); }
    static GameObject& card(std::string_view heroId) {
        for (HeroChooseItem* each : picker().content->GetComponentsInChildren<HeroChooseItem>()) {
            if (each->data->id() == heroId) return each->gameObject();
        }
        throw GameError("no such card");
    }
    static void Tap(GameObject& target) { TapOn(target); }
    void Open() const {
        HeroSelectionScreen::instance()->ShowContent(city.missionId());
        RunFor(0.1);
    }

    Mission& city;
};

TEST_F(HeroPickerTest, AFullSquadStartsTheBattleInSlotOrder) {
    Open();
    EXPECT_FALSE(part("EligibleTitle").activeSelf()) << "nobody rests";
    Tap(card(kBillings));
    Tap(part("Start"));
    EXPECT_FALSE(city.started());
    Tap(card(kHouston));
    Tap(card(kBillings));
    EXPECT_EQ(squad(), (Ids{"", kHouston}));
    Tap(card(kBillings));
    Tap(part("Start"));
    EXPECT_TRUE(city.started());
    EXPECT_EQ(city.heroesInMission(), (Ids{kBillings, kHouston}));
    EXPECT_EQ(Party().count(), 2);
    EXPECT_FALSE(picker().IsContentActive());
}

TEST_F(HeroPickerTest, SlotsCanBeEmptiedAfterAnEarlierStart) {
    Open();
    picker().SelectedHero(*HeroesManager::FindHero(kBillings));
    picker().SelectedHero(*HeroesManager::FindHero(kHouston));
    HeroSelectionScreen::instance()->StartMission();
    Open();
    picker().SelectedHero(*HeroesManager::FindHero(kBillings));
    picker().Deselect(0);
    EXPECT_EQ(squad(), (Ids{"", ""}));
}

TEST_F(HeroPickerTest, AHeroWhoCannotGoIsRefusedWithTheReason) {
    HeroData& houston = *HeroesManager::FindHero(kHouston);
    const auto refusal = [&] {
        Open();
        Tap(card(kHouston));
        EXPECT_EQ(squad(), (Ids{"", ""}));
        const GameObject& reason = *card(kHouston).FindDescendant("Reason");
        return reason.activeInHierarchy() ? TextOf(reason) : "";
    };
    houston.SetAttachedToMission(MissionId::Boston);
    EXPECT_EQ(refusal(), "Boston");
    houston.SetAttachedToMission("");
    city.model->minStars = 7;
    EXPECT_EQ(refusal(), "Stars needed: 7");
    city.model->minStars = 0;
    city.model->entryRequirments = {kBillings};
    EXPECT_EQ(refusal(), "");
    EXPECT_EQ(card(kHouston).parent(), &part("NotEligible"));
    city.model->entryRequirments = {"NO_" + std::string(EnumName(houston.heroClass()))};
    Open();
    EXPECT_EQ(card(kHouston).parent(), &part("NotEligible"));
}

TEST_F(HeroPickerTest, TheSquadMustReachTheMinimumPower) {
    const int64_t power =
        HeroesManager::FindHero(kBillings)->GetHeroPower() + HeroesManager::FindHero(kHouston)->GetHeroPower();
    for (const int shortfall : {1, 0}) {
        city.model->minPower = static_cast<int>(power) + shortfall;
        Open();
        Tap(card(kBillings));
        EXPECT_FALSE(part("Required").activeSelf());
        Tap(card(kHouston));
        EXPECT_EQ(part("Required").activeSelf(), shortfall > 0);
        EXPECT_EQ(picker().startButton->interactable(), shortfall == 0);
    }
    InputFeed::PressBack();
    RunFrame();
    EXPECT_FALSE(picker().IsContentActive());
}

TEST_F(HeroPickerTest, EveryEntryConditionFitsInBothLanguages) {
    Open();
    MissionConditions& conditions = *picker().content->GetComponentInChildren<MissionConditions>();
    for (const char* language : {Locale::kEnglish, Locale::kRussian}) {
        Locale::SetLocale(language);
        for (const auto& [id, mission] : MissionManager::instance()->missions) {
            conditions.ShowConditions(mission->entryRequirments(), mission->minStars(), mission->minPower(), 4);
            for (const Label* label : conditions.GetComponentsInChildren<Label>())
                EXPECT_FALSE(label->Overflows()) << id << ": " << label->text();
        }
    }
}

TEST_F(HeroPickerTest, ARaidThatHasEndedRefusesTheStart) {
    RunUntil([] { return OnlineManager::instance()->IsCurrentTimeValid(); });
    city.model->gameMode = GameMode::Raid;
    Open();
    Tap(card(kBillings));
    Tap(card(kHouston));
    ASSERT_TRUE(picker().startButton->interactable());
    Tap(part("Start"));
    EXPECT_FALSE(city.started());
    EXPECT_TRUE(picker().IsContentActive());
}

TEST_F(HeroPickerTest, AMineTakesTheHeroesOfAMissionThatIsOver) {
    HeroesManager::FindHero(kBillings)->SetAttachedToMission(city.missionId());
    MissionActions::PickSquad(*MiningManager::instance()->miningMissions.At("Miss_Mine_01"));
    RunFor(0.1);
    Tap(card(kBillings));
    EXPECT_EQ(squad(), Ids{kBillings});
}

TEST_F(HeroPickerTest, AStrongHeroRaisesTheMinesChanceAndIsSentThere) {
    RunUntil([] { return OnlineManager::instance()->IsCurrentTimeValid(); });
    MiningMission& mine = *MiningManager::instance()->miningMissions.At("Miss_Mine_01");
    mine.secondRewardChance = 10;
    mine.secondRewardChanceIncrease = 2.5f;
    mine.secondRewardPowerReq = 1;
    MineHeroSelectionScreen::instance()->ShowContent(mine.missionId);
    RunFor(0.1);
    Tap(card(kBillings));
    EXPECT_TRUE(TextOf(part("Chance")).find(">12.5%") != std::string::npos);
    // As if the hero had given up his weapon on his own screen.
    mine.secondRewardPowerReq = 1'000'000;
    GlobalCallbacks::OnHeroMenuClosed.NotifyAction();
    EXPECT_TRUE(TextOf(part("Chance")).find(">10%") != std::string::npos);
    Tap(part("Start"));
    EXPECT_TRUE(mine.IsOngoing());
    EXPECT_EQ(HeroesManager::FindHero(kBillings)->attachedToMission(), mine.missionId);
    EXPECT_FALSE(picker().IsContentActive());
}
