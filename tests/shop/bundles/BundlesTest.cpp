#include "core/locale/Locale.h"
#include "engine/scene/Templates.h"
#include "engine/ui/widgets/Button.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "shop/bundles/screens/BundleDetailsPopup.h"
#include "shop/bundles/screens/GenericBundle.h"
#include "shop/bundles/screens/NewBundleButton.h"
#include "shop/purchases/screens/OfferView.h"
#include "support/StoreTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class Bundles : public StoreTest {
protected:
    static std::shared_ptr<BundleModel> Model(std::string_view fields) {
        return std::make_shared<BundleModel>(FromJson<GvOnline::Bundle>(fmt::format("{{{}}}", fields)));
    }
    // One reward a letter: hero, weapon, trinket, or currency.
    static std::shared_ptr<BundleModel> Holding(std::string_view kinds) {
        const auto model = std::make_shared<BundleModel>();
        for (const char kind : kinds) {
            using enum RewardType;
            const RewardType type = kind == 'h' ? Hero : kind == 'w' ? Weapon : kind == 't' ? Trinket : Token;
            model->rewards.push_back(std::make_shared<Reward>(type, "Unknown", 1));
        }
        return model;
    }
    static BundlesManager& manager() { return *BundlesManager::instance(); }
    static List<std::string> Active() { return manager().GetActiveBundlesBySchedule().Keys(); }
    static List<std::string> Buttons() {
        List<std::string> ids;
        for (const auto& button :
             MapManager::instance()->bundlesButtonParent->GetComponentsInChildren<NewBundleButton>())
            ids.push_back(button->gameObject().name());
        return ids;
    }
    static BundleDetailsPopup& ShowDetails(std::string_view id) {
        manager().ShowBundleDetailsPopup(id);
        RunFor(1);
        return *Scenes::FindFirst<BundleDetailsPopup>();
    }
};

TEST_F(Bundles, ConditionsDecideWhoIsOfferedOne) {
    OpenStore();
    profile().ltvValue = 5;
    Mission& begun = *MissionManager::FindMission("Miss_PvE_01_Burlington");
    begun.save->started = true;
    begun.save->maxLevelReached = 9;
    MissionManager::FindMission("Miss_PvE_FTUE")->save->finished = true;
    const std::pair<const char*, bool> cases[] = {
        {R"("min_condition_ltv": 5, "max_condition_ltv": 5)", true},
        {R"("min_condition_ltv": 5.01)", false},
        {R"("max_condition_ltv": 4.99)", false},
        {R"("min_condition_version": "99.0.0")", false},
        {R"("min_condition_version": "3.5.9", "max_condition_version": "1.0")", true},
        {R"("max_condition_version": "3.5.0")", false},
        {R"("test_category": 1)", true},
        {R"("test_category": 2)", false},
        {R"("min_condition_mission": "Miss_PvE_02_Boston", "min_condition_level": -1)", false},
        {R"("min_condition_mission": "Miss_PvE_01_Burlington")", false},
        {R"("min_condition_mission": "Miss_PvE_01_Burlington", "min_condition_level": 9)", true},
        {R"("min_condition_mission": "Miss_PvE_01_Burlington", "min_condition_level": 10)", false},
        {R"("max_condition_mission": "Miss_PvE_FTUE")", false},
        {R"("max_condition_mission": "Miss_PvE_01_Burlington", "max_condition_level": 10)", true},
        {R"("max_condition_mission": "Miss_PvE_01_Burlington", "max_condition_level": 9)", false},
        {R"("min_condition_mission": "Nowhere", "max_condition_mission": "Nowhere")", true},
    };
    for (const auto& [fields, valid] : cases) {
        const auto model = Model(fields);
        EXPECT_EQ(model->isValidFromLtv && model->isValidFromVersion && model->IsValidFromAbTest() &&
                      model->IsValidByMissionCondition(),
                  valid)
            << fields;
    }
}

TEST_F(Bundles, TextsFallBackToEnglishAndThenToTheirKeys) {
    OpenStore();
    const std::string texts = R"("legacy_i18n": {"title": "String_weekly", "short_title": "String_monthly"},
        "i18n": {"en_US": {"title": "Box", "description1": "Big"}, "ru_RU": {"title": "Ящик"}})";
    Locale::SetLocale(Locale::kRussian);
    const auto served = Model(texts), legacy = Model(texts + R"(, "has_legacy_i18n": true)");
    EXPECT_EQ(served->bundleTitle(), "Ящик");
    EXPECT_EQ(served->description1(), "Big");
    EXPECT_EQ(served->bundleShortTitle(), Locale::GetString("String_monthly"));
    EXPECT_EQ(legacy->bundleTitle(), Locale::GetString("String_weekly"));
    EXPECT_EQ(legacy->description1(), "");
}

TEST_F(Bundles, TheFirstThreeFeaturedOnesGetAButtonAndOnlyThoseBegin) {
    for (const int priority : {30, 10, 20, 11, 50})
        AddBundle(fmt::format("P{}", priority), 1, fmt::format(R"("ui_priority": {}, "duration_hours": 48)", priority),
                  kAlways);
    AddBundle("Plain", 1, R"("ui_priority": 0)", kAlways, false);
    AddBundle("P10", 999, R"("ui_priority": 99)", kAlways);
    OpenStore();
    EXPECT_THAT(Active(), ElementsAre("P30", "P10", "P20", "P11", "P50", "Plain"));
    EXPECT_THAT(Buttons(), ElementsAre("P10", "P11", "P20"));
    EXPECT_NEAR(bundle("P10")->TimeLeftToExpire().totalHours(), 48, 0.01);
    EXPECT_FALSE(bundle("P30")->IsActivated() || bundle("Plain")->IsActivated());

    // The buttons notice the end by themselves.
    Clock::Advance(TimeSpan::FromHours(48));
    RunFor(1.5);
    EXPECT_THAT(Buttons(), ElementsAre("P30", "P50"));
}

TEST_F(Bundles, BuyingOneOutSpendsItsGroupForGoodOrForOneRun) {
    AddBundle("Once", 10, R"("iap_id": "a", "group": "starter", "purchase_limit": 1, "duration_hours": 999)", kAlways);
    AddBundle("Sister", 1, R"("group": "starter", "duration_hours": 999)", kAlways);
    AddBundle("Daily", 200, R"("iap_id": "b", "group": "lo_daily", "purchase_limit": 2)", kEveryDay);
    AddBundle("Endless", 3000, R"("iap_id": "c", "group": "lo_daily")", kEveryDay, false);
    OpenStore();
    const int64_t before = Tokens();
    for (const char* id : {"Once", "Daily", "Daily", "Endless"}) Buy(bundle(id)->iapProduct);
    RunFor(1.5);
    EXPECT_EQ(Tokens() - before, 3410);
    EXPECT_THAT(Active(), ElementsAre("Endless"));

    Relaunch(TimeSpan::FromHours(23));
    AwaitStore();
    EXPECT_THAT(Active(), ElementsAre("Daily", "Endless"));
    EXPECT_EQ(bundle("Daily")->Stock(), 2);
    EXPECT_THAT(profile().invalidBundleGroups, ElementsAre("starter"));
}

TEST_F(Bundles, OnesThatThePlayerHasOutgrownGoInTheMiddleOfTheirCountdown) {
    AddBundle("Novice", 1, R"("duration_hours": 48, "max_condition_mission": "Miss_PvE_01_Burlington")", kAlways);
    AddBundle("Thrifty", 1, R"("duration_hours": 48, "max_condition_ltv": 5)", kAlways);
    AddBundle("Anyone", 1, R"("duration_hours": 48)", kAlways);
    OpenStore();
    EXPECT_THAT(Buttons(), ElementsAre("Novice", "Thrifty", "Anyone"));
    MissionManager::FindMission("Miss_PvE_01_Burlington")->save->finished = true;
    profile().ltvValue = 6;
    manager().RequestRefresh();
    RunFor(1);
    EXPECT_THAT(Buttons(), ElementsAre("Anyone"));
}

TEST_F(Bundles, OneThatStartsLaterIsInTheStoresListAndComesByItself) {
    AddBundle("Soon", 1, R"("iap_id": "a", "group": "lo")", kNoonHour);
    Clock::Advance(TimeSpan::FromSeconds(-18));
    OpenStore();
    EXPECT_TRUE(store().GetStoreProductWithId("a"));
    EXPECT_THAT(Buttons(), ElementsAre());
    RunFor(18);
    EXPECT_THAT(Buttons(), ElementsAre("Soon"));
}

TEST_F(Bundles, TheRewardsChooseTheStageAndTheButton) {
    using enum BundleContentType;
    const std::pair<const char*, BundleContentType> stages[] = {
        {"", Empty},        {"ct", Common},       {"ht", OneHero},      {"hw", HeroWeapon}, {"hwt", HeroWeaponTrinket},
        {"hhw", TwoHeroes}, {"hhh", ThreeHeroes}, {"hhhh", FourHeroes}, {"hhhw", Weapon},   {"wt", WeaponTrinket},
        {"hhhhh", Common}};
    for (const auto& [kinds, type] : stages)
        EXPECT_EQ(BundleDetailsPopup::DetermineContentType(*Holding(kinds)), type) << kinds;

    const std::pair<const char*, const char*> buttons[] = {{"hw", "SingleHero"},
                                                           {"tw", "SingleTrinket"},
                                                           {"wh", "SingleWeapon"},
                                                           {"wt", "WeaponTrinket"},
                                                           {"ch", "GeneralReward"}};
    for (const auto& [kinds, type] : buttons) {
        const RewardList rewards = Holding(kinds)->rewards;
        EXPECT_EQ(EnumName(NewBundleButton::DetermineBundleType(rewards[0].get(), rewards[1].get())), type);
    }
    EXPECT_EQ(Offers::ClockText(TimeSpan::FromSeconds(93784)), "1:02:03:04");
    EXPECT_EQ(Offers::ClockText(TimeSpan::FromSeconds(18367)), "05:06:07");
    EXPECT_EQ(Offers::ClockText(TimeSpan::FromHours(24)), "24:00:00");
}

TEST_F(Bundles, TheDetailsPageRoundSellToTheLimitAndCloseAtTheEnd) {
    AddBundle("First", 1, R"("iap_id": "a", "group": "lo", "purchase_limit": 1, "pretty_extra_value": 250)", kEveryDay);
    AddBundle("Second", 1, R"("iap_id": "b", "group": "lo")", kEveryDay);
    AddBundle("Third", 1, R"("iap_id": "c", "group": "lo")", kNoonHour);
    OpenStore();
    const Ref<BundleDetailsPopup> popup = &ShowDetails("First");
    GameObject& page = popup->gameObject();
    const auto turn = [&](int step) {
        popup->SwapBundle(step);
        RunFor(0.6);
        return Texts(page);
    };
    EXPECT_THAT(Texts(page), testing::AllOf(HasSubstr("+250%"), HasSubstr("In stock: 1"), HasSubstr("$7.50")));
    EXPECT_THAT(turn(-1), testing::AllOf(HasSubstr("THIRD"), Not(HasSubstr("In stock"))));
    EXPECT_TRUE(Part(page, "Buy").GetComponent<Button>()->interactable());
    EXPECT_THAT(turn(1), HasSubstr("FIRST"));

    TapOn(Part(page, "Buy"));
    Pay();
    RunFor(1.5);
    EXPECT_THAT(PopupTexts(), testing::AllOf(HasSubstr("has arrived"), HasSubstr("In stock: 0")));
    EXPECT_FALSE(Part(page, "Buy").GetComponent<Button>()->interactable());
    EXPECT_THAT(turn(1), HasSubstr("SECOND"));
    EXPECT_THAT(turn(-1), HasSubstr("THIRD"));
    PassHours(1);
    EXPECT_FALSE(popup);
}

TEST_F(Bundles, ARepeatedIdKeepsItsFirstRecordAndALimitOfZeroNeverSellsOut) {
    AddBundle("Twin", 30, R"("group": "lo", "iap_id": "a", "purchase_limit": 0)", kEveryDay);
    AddBundle("Twin", 7, R"("group": "lo", "iap_id": "b", "purchase_limit": 1)", kEveryDay);
    OpenStore();
    const int64_t before = Tokens();
    for (int i = 0; i < 2; ++i) {
        GameObject& details = ShowDetails("Twin").gameObject();
        EXPECT_THAT(Texts(details), testing::Not(HasSubstr("In stock")));
        TapOn(Part(details, "Buy"));
        ASSERT_TRUE(checkout());
        Pay();
        ClosePopups();
    }
    EXPECT_EQ(Tokens() - before, 60);
}

TEST_F(Bundles, OddRewardsBreakNoScreen) {
    AddBundle("Odd", 1, R"("group": "lo")", kEveryDay);
    OpenStore();
    for (const char* kinds : {"", "h", "hwt", "wt", "hhhh", "t"}) {
        bundle("Odd")->rewards = Holding(kinds)->rewards;
        EXPECT_THAT(Texts(ShowDetails("Odd").gameObject()), HasSubstr("TAP FOR PRICE")) << kinds;
        ClosePopups();
    }
}

TEST_F(Bundles, TheSinglePopupAndTheOlderButtonShowABundleToo) {
    AddBundle("Box", 1, R"("iap_id": "a", "group": "lo", "purchase_limit": 3, "legacy_graphics": "../Kit/")",
              kEveryDay);
    OpenStore();
    const auto box = bundle("Box");
    box->rewards.push_back(std::make_shared<Reward>(RewardType::Weapon, "W_M_SWD_L_05", 1));
    Buy(box->iapProduct);
    ClosePopups();
    manager().ShowBundlePopup(box, false);
    RunFor(0.5);
    const Ref<GenericBundle> popup = Scenes::FindFirst<GenericBundle>();
    EXPECT_THAT(PopupTexts(), testing::AllOf(HasSubstr("Bought: 1/3"), HasSubstr("NEON KATANA"),
                                             HasSubstr("Ends in 21:59:"), Not(HasSubstr("new hero"))));
    EXPECT_FALSE(Part(popup->gameObject(), "Row1").activeSelf());
    popup->BuyBundle();
    Pay();
    EXPECT_FALSE(popup);
    EXPECT_EQ(box->nbPurchases(), 2);

    const Ref<GameObject> button =
        Build(R"(<Rect><BundleButton nameTextRef="Name" timerTextRef="Timer" buttonImage="."/><Image/>
        <Rect name="Name"><Label/></Rect><Rect name="Timer"><Label/></Rect></Rect>)");
    button->GetComponent<BundleButton>()->SetBundle(box);
    EXPECT_THAT(Texts(*button), HasSubstr("21:59:"));
    Buy(box->iapProduct);
    RunFor(1);
    EXPECT_FALSE(Part(*button, "Timer").activeSelf());
}
