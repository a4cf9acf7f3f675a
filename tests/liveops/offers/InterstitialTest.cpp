#include "OffersTest.h"
#include "engine/base/Strings.h"
#include "engine/scene/RectTransform.h"
#include "guilds/GuildsRaidsManager.h"
#include "liveops/events/screens/EventsMenu.h"
#include "liveops/offers/interstitials/InterstitialDeeplinkManager.h"
#include "liveops/offers/wheel/screens/WheelController.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "tutorial/MapIsClear.h"

namespace {

class Promotions : public OffersTest {
protected:
    // Leaves only these to be shown, all of them in the run of the county fair.
    static void Offer(List<GvOnline::Interstitial> records) {
        OnlineManager& online = *OnlineManager::instance();
        auto& schedule = const_cast<List<ScheduleInstance>&>(*online.GetScheduling());
        for (GvOnline::Interstitial& record : records) {
            record.title.strings.en_US = record.id;
            if (!record.popup.IsValid()) record.popup.url = "/pictures/promo_wheel.png";
            if (record.min_condition_mission.empty()) record.min_condition_mission = MissionId::FTUE;
            for (ScheduleInstance run : List(schedule)) {
                if (std::exchange(run.item_id, record.id) == "Promo_CountyFair") schedule.push_back(run);
            }
        }
        std::dynamic_pointer_cast<GvOnline::InterstitialPayload>(online.GetContentCache(ContentKeysEnum::Interstitials))
            ->data = records;
        InterstitialManager::instance()->RequestRefresh();
        RunFor(0.5);
    }
    static void ShowMap() {
        MapManager::instance()->ShowMap();
        RunFor(1);
    }
    // Closes it again. Empty when none comes.
    static std::string ShownAfter(double hours) {
        Clock::Advance(TimeSpan::FromHours(hours));
        ShowMap();
        if (!IsShown("Promotion")) return "";
        const std::string title = TextAt("Promotion/Panel/Ribbon/Title");
        EXPECT_FALSE(MapManager::instance()->mapControls);
        PressBack();
        EXPECT_TRUE(MapManager::instance()->mapControls);
        return title;
    }
};

TEST_F(Promotions, ComeByPriorityAnHourApartOnceADayAndSoOftenInARun) {
    LaunchWithOffers();
    const List<GvOnline::Interstitial> records{
        {.id = "Later", .nb_shows = 1, .ui_priority = 5},
        {.id = "First", .nb_shows = 2, .ui_priority = 2},
        {.id = "Locked", .nb_shows = 1, .min_condition_mission = MissionId::Raleigh},
        {.id = "Unknown", .nb_shows = 1, .min_condition_mission = "Nowhere"},
        {.id = "Blank", .popup = {.bundled_id = "icon_wheel"}, .nb_shows = 1}};
    Offer(records);
    EXPECT_EQ(ShownAfter(0), "First");
    EXPECT_EQ(ShownAfter(0.9), "");
    EXPECT_EQ(ShownAfter(0.2), "Later");
    EXPECT_EQ(ShownAfter(20.8), "");
    EXPECT_EQ(ShownAfter(0.2), "First");
    ComeBackAfter(25);
    Offer(records);
    EXPECT_EQ(ShownAfter(0), "");
    ComeBackAfter(28 * 24);
    Offer(records);
    EXPECT_EQ(ShownAfter(0), "First");
}

TEST_F(Promotions, OneForBlockedRaidsHoldsTheOthersBack) {
    Launch();
    server().Tamper([](const ApiRequest& request, RawReply& reply) {
        if (request.path == "/v2/auth/login")
            reply.body = Strings::Replace(reply.body, R"("status":64)", R"("status":4)");
    });
    Restart();
    AwaitOffers();
    ASSERT_TRUE(GuildsRaidsManager::instance()->BlockGuildsAndRaids());
    Offer({{.id = "Raids", .nb_shows = 1, .target = "Raid"}, {.id = "Other", .nb_shows = 1, .ui_priority = 1}});
    EXPECT_EQ(ShownAfter(0), "");
}

TEST_F(Promotions, PassOverWhatIsSoldOutOverOrLocked) {
    LaunchWithOffers();
    Offer({{.id = "Sold out", .nb_shows = 1, .target = "Bundle_Nowhere"},
           {.id = "Over", .nb_shows = 1, .ui_priority = 1, .target = "Event|Event_Nowhere"},
           {.id = "Locked", .nb_shows = 1, .ui_priority = 2, .target = "Wheel"},
           {.id = "Next", .nb_shows = 1, .ui_priority = 5}});
    EXPECT_EQ(ShownAfter(0), "Next");
}

TEST_F(Promotions, HaveAButtonOrALineAndAPanelThatFitsTheirBullets) {
    LaunchWithOffers();
    Finish(MissionId::NewYork);
    const ServerString text{.bundled_id = "String_ok"};
    Offer({{.id = "Plain", .text_cta = text, .text_item2 = text, .nb_shows = 1},
           {.id = "Link",
            .text_cta = text,
            .text_item1 = text,
            .text_item2 = text,
            .text_item3 = text,
            .nb_shows = 1,
            .target = "Wheel"}});
    const auto panelHeight = [] { return Scenes::Find("Lines/Bullets")->rectTransform().size().y; };
    ShowMap();
    EXPECT_TRUE(IsShown("Buttons/Cta") && !IsShown("Buttons/Go"));
    EXPECT_EQ(panelHeight(), 15 + 56 + 15);
    PressBack();

    Clock::Advance(TimeSpan::FromHours(1));
    ShowMap();
    EXPECT_FALSE(IsShown("Buttons/Cta"));
    EXPECT_EQ(panelHeight(), 15 + 3 * 56 + 30);
    Tap("Go/Press");
    EXPECT_TRUE(WheelController::instance()->IsContentActive());
}

TEST_F(Promotions, ComeOnceTheirFeatureIsOpen) {
    LaunchWithOffers();
    Finish(MissionId::Burlington);
    EventsManager::RefreshEvents();
    const MissionManager& missions = *MissionManager::instance();
    const std::pair<const char*, std::string> cities[] = {
        {"Promo_Jackpot", missions.GetLockMission("Miss_ToD1_M1")->missionId()},
        {"Promo_RaidRally", missions.GetLockMission("Miss_GuildRaid")->missionId()},
        {"Promo_RoadPass", EventsManager::GetEvent("Event_200_RoadPass")->ActiveAfterMission}};
    for (const auto& [id, city] : cities) {
        const auto promotion = InterstitialManager::instance()->GetAllModels().At(id);
        EXPECT_EQ(missions.GetLockMission(promotion->ConditionMission)->missionId(), city) << id;
    }
}

TEST_F(Promotions, LinksLeadToWhatTheyName) {
    Clock::Advance(TimeSpan::FromDays(4));
    LaunchWithOffers();
    profile().lastInterstitialShowTime = DateTime::Max();
    for (const char* city : {MissionId::Burlington, MissionId::Augusta, MissionId::Boston}) Finish(city);
    ComeBackAfter(0);
    const std::pair<const char*, bool (*)()> targetsAndOutcomes[] = {
        {"Summon|Nothing|Summon_Hero_Regular", [] { return IsShown("HeroPull"); }},
        {"Event|Nothing|Event_200_RoadPass", [] { return EventsMenu::instance()->IsOpen(); }},
        {"Bundle|Nothing|Bundle_Weekend", AnyPopupIsOpen},
        {"SpecialDeals", [] { return MarketShopMenu::instance()->IsContentActive(); }},
        {"Market|Market_Peace_1|Market_Peace_2|Market_Peace_3|Market_Peace_4",
         [] { return MarketShopMenu::instance()->IsContentActive(); }},
        {"ToD2", AnyPopupIsOpen},
        {"Summon|Nothing", MapIsClear},
        {"Bundle|Nothing", MapIsClear},
        {"Market|Nothing", MapIsClear},
        {"EventSummon|Summon_Hero_Regular", MapIsClear},
        {"Wheel", MapIsClear},
        {"Elsewhere|SpecialDeals", MapIsClear}};
    for (const auto& [target, isAsExpected] : targetsAndOutcomes) {
        ASSERT_TRUE(MapIsClear()) << "before " << target;
        InterstitialDeeplinkManager::GoToLink(target);
        RunFor(1);
        EXPECT_TRUE(isAsExpected()) << target;
        for (int presses = 0; presses < 3 && !MapIsClear(); ++presses) {
            PressBack();
            RunFor(1);
        }
    }

    // That tower was still locked.
    Finish(MissionId::Pueblo);
    ComeBackAfter(0);
    InterstitialDeeplinkManager::GoToLink("ToD2");
    EXPECT_TRUE(TowersManager::instance()->IsTowerOnScreen());
}

}  // namespace
