#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/shards/HeroProgressBar.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "liveops/offers/interstitials/InterstitialDeeplinkManager.h"
#include "missions/map/MapManager.h"
#include "rewards/summons/DailyCrate.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonMenu.h"
#include "support/GameTest.h"
#include "support/StackedChest.h"

class Summons : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Launch();
        profile().ftueProgess[FtueType::ShowMap] = FTUE_Step::endShowMapTutorial;
        RunUntil([] { return SummonManager::instance()->HasSummons(); });
        RunFor(1);
    }

    static int64_t Balance(std::string_view item) { return InventoryManager::generalInventory().Item(item); }
    static int GearCount() {
        return InventoryManager::weaponsData().count() + TrinketsManager::trinketCollection.count();
    }
    static Ref<GameObject> Part(std::string_view path) { return SummonMenu::instance()->gameObject().Find(path); }
    static SummonData& Offer(std::string_view id) { return *SummonManager::instance()->GetSummonData(id); }
    static std::shared_ptr<SummonData> FeaturedHeroOffer() {
        return *std::ranges::find_if(SummonManager::instance()->activeSummons, [](const auto& each) {
            return each->IsFeatured() && each->IsHero() && each->scheduleModel.IsActive();
        });
    }
    static void Open(const std::string& id) {
        SummonMenu::instance()->ShowContent();
        SummonMenu::instance()->ShowDailySummon(id);
    }
    static int ShownCells(std::string_view path) {
        return static_cast<int>(std::ranges::count_if(Part(path)->children(), &GameObject::activeSelf));
    }
    // Makes the offer's ten pull give exactly these.
    static void Rig(std::string_view offerId, const RewardList& rewards) {
        StackChest(Offer(offerId).chest10.chestID, rewards);
        InventoryManager::instance()->AddInventoryItem(Offer(offerId).currency, 10);
    }
    static void Rig(std::string_view offerId, RewardType type, const List<std::string>& ids, float value = 1) {
        RewardList rewards;
        for (const std::string& id : ids) rewards.push_back(std::make_shared<Reward>(type, id, value));
        Rig(offerId, rewards);
    }
    static List<std::string> LockedHeroes(std::string_view rarity) {
        List<std::string> ids;
        for (const auto& [id, hero] : HeroesManager::heroRoster()) {
            if (hero->canDrop() && hero->rarity() == rarity && !hero->IsHeroUnlocked(true)) ids.push_back(id);
        }
        return ids;
    }
    static void Tap(std::string_view path) {
        ASSERT_TRUE(Part(path)->activeInHierarchy()) << path;
        Part(path)->GetComponent<Button>()->Click();
        RunFor(1);
    }
};

TEST_F(Summons, ATenPullIsPaidOnceAndEndsInAGridOfItsPrizes) {
    InventoryManager::instance()->AddInventoryItem("Item_013_Key", 12);
    const int gear = GearCount();
    SummonMenu::instance()->ShowContent();
    SummonMenu::instance()->ShowDailySummon(SummonManager::kRegularWeaponOffer);
    Tap("Screen/PullButtons/PullTen");
    EXPECT_FALSE(Part("Screen/PullButtons")->activeSelf());
    const Rect next = Part("Screen/GearPull/Results/Steps/Next")->rectTransform().WorldBounds();
    for (int i = 0; i < 10; ++i) Tap("Screen/GearPull/Results/Steps/Next");
    EXPECT_TRUE(Part("Screen/PullButtons")->activeSelf());
    EXPECT_FALSE(next.Overlaps(Part("Screen/PullButtons/PullTen")->rectTransform().WorldBounds()));
    EXPECT_EQ(Part("Screen/GearPull/Results/Ten")->childCount(), 10);
    EXPECT_EQ(GearCount(), gear + 10);
    EXPECT_EQ(Balance("Item_013_Key"), 2);
    EXPECT_EQ(Locale::missingKeys().items(), List<std::string>{});
}

TEST_F(Summons, APullCannotBeTakenBackByAKill) {
    InventoryManager::instance()->AddInventoryItem("Item_013_Key", 10);
    Save();
    SummonMenu::instance()->ShowContent();
    SummonMenu::instance()->ShowDailySummon(SummonManager::kRegularWeaponOffer);
    Part("Screen/PullButtons/PullTen")->GetComponent<Button>()->Click();
    RunFrame();
    EXPECT_EQ(ReadSave()["generalInventory"]["Item_013_Key"].AsLong(), 0);
}

TEST_F(Summons, ARefusedPullTakesNothing) {
    InventoryManager::instance()->AddInventoryItem(ItemIds::kSim, 9);
    SummonData& offer = *SummonManager::instance()->GetSummonData(SummonManager::kRegularHeroOffer);
    EXPECT_FALSE(offer.GetChest(ChestSummonType::eSummonTen, ItemIds::kSim));
    EXPECT_FALSE(offer.GetChest(ChestSummonType::eSummonTen, ItemIds::kToken));
    EXPECT_FALSE(offer.GetChestWithTwoCurrencies(ChestSummonType::eSummonTen));
    offer.chest1.chestID = "Chest_Unknown";
    EXPECT_FALSE(offer.GetChest(ChestSummonType::eSummonOnce, ItemIds::kSim));
    EXPECT_TRUE(offer.IsDailyFree());
    EXPECT_EQ(Balance(ItemIds::kSim), 9);
}

TEST_F(Summons, TheSaveKeepsWithdrawnOffersAndDropsDamagedEntries) {
    const std::string kept = R"({"summonID":"Gone","freeData":"{}"})";
    RelaunchWith([&](Value& save) { save.Set("SummonSave", Value::Map({{"Broken", "{oops"}, {"Gone", kept}})); });
    Save();
    EXPECT_FALSE(ReadSave()["SummonSave"].Contains("Broken"));
    EXPECT_EQ(ReadSave()["SummonSave"]["Gone"].AsString(), kept);
}

TEST_F(Summons, OneFeaturedOfferOfEachKindRunsOnAnyDay) {
    for (int day = 0; day < 21; day += 4) {
        List<SummonType> running;
        for (const auto& offer : SummonManager::instance()->activeSummons) {
            if (offer->IsFeatured() && offer->scheduleModel.IsActive()) running.push_back(offer->summonType);
        }
        using enum SummonType;
        EXPECT_EQ(running, (List<SummonType>{Feature_Hero, Feature_Squad, Feature_Equipment})) << day;
        Relaunch(TimeSpan::FromDays(4));
        profile().ftueProgess[FtueType::ShowMap] = FTUE_Step::endShowMapTutorial;
        RunFor(5);
    }
}

TEST_F(Summons, AFeaturedOfferIsSoldAndPromotedUntilItsEnd) {
    const auto offer = FeaturedHeroOffer();
    InventoryManager::instance()->AddInventoryItem(offer->currency, 10);
    Open(offer->summonID);
    Tap("Screen/PullButtons/PullTen");
    Tap("Screen/HeroPull/Results/Steps/Skip");
    Clock::Advance(offer->scheduleModel.EndDate() - TimerUtility::CurrentTime());
    RunFor(2);
    // Whoever is still looking at the prizes may finish, but not pull again.
    EXPECT_FALSE(Part("Screen/PullButtons")->activeSelf());
    Tap("Screen/HeroPull/Results/Done");
    RunFor(1);
    EXPECT_FALSE(Part("Screen/HeroPull")->activeSelf());

    SummonMenu::instance()->HideContent();
    InterstitialDeeplinkManager::GoToLink(offer->summonID);
    EXPECT_FALSE(SummonMenu::instance()->IsContentActive());
}

TEST_F(Summons, TheMapCountsTheFreePullsOfANewDay) {
    const auto isBadgeUp = [] { return static_cast<bool>(Scenes::Find("Right/Summon/Free")); };
    MissionManager::FindMission(MissionId::FTUE)->save->finished = true;
    for (const char* id : {SummonManager::kRegularHeroOffer, SummonManager::kRegularWeaponOffer})
        Offer(id).GetChest(ChestSummonType::eSummonOnce, ItemIds::kSim);
    MapManager::instance()->ShowMap();
    RunFor(1);
    EXPECT_FALSE(isBadgeUp());
    Clock::Advance(TimeSpan::FromDays(1));
    RunFor(1);
    EXPECT_TRUE(isBadgeUp());
}

TEST_F(Summons, EveryOfferGivesTenPrizesOfWhatItFeatures) {
    SummonMenu::instance()->ShowContent();
    for (const auto& offer : List(SummonManager::instance()->activeSummons)) {
        SCOPED_TRACE(offer->summonID);
        InventoryManager::instance()->AddInventoryItem(offer->currency, 10);
        const int gear = GearCount();
        ASSERT_TRUE(offer->GetChest(ChestSummonType::eSummonTen, offer->currency));
        const auto& shards = SummonManager::instance()->shardsReceived;
        EXPECT_EQ(offer->IsHero() ? shards.count() : GearCount() - gear, 10);
        for (const ShardsReceivedHistory& record : shards) {
            const HeroData& hero = *HeroesManager::FindHero(record.heroID);
            if (!offer->IsFeatured() || hero.rarity() == "1Common") continue;
            EXPECT_TRUE(hero.id() == offer->featuredHero1 || hero.id() == offer->featuredHero2 ||
                        hero.Tags().Contains(offer->featuredHero1))
                << hero.id();
        }
    }
    EXPECT_EQ(Locale::missingKeys().items(), List<std::string>{});
}

TEST_F(Summons, AFreePullIsNotGivenAgainWhenTheOffersAreRebuiltUnderAnOpenView) {
    Open(SummonManager::kRegularHeroOffer);
    const auto stale = SummonManager::instance()->GetSummonData(SummonManager::kRegularHeroOffer);
    GlobalCallbacks::OnContentRefreshed.NotifyAction(ContentKeysEnum::Summons);
    RunFor(1);
    ASSERT_NE(stale.get(), &Offer(SummonManager::kRegularHeroOffer));
    Tap("Screen/PullButtons/PullOne");
    EXPECT_FALSE(Offer(SummonManager::kRegularHeroOffer).IsDailyFree());
}

TEST_F(Summons, AViewClosedInMidRevealReopensWithItsButtonsAndTheFirstCurrency) {
    InventoryManager::instance()->AddInventoryItem(ItemIds::kSugarloaf, 900);
    InventoryManager::instance()->AddInventoryItem(ItemIds::kSim, 10);
    Open(SummonManager::kRegularHeroOffer);
    Tap("Screen/HeroPull/Content/PayWith");
    Tap("Screen/PullButtons/PullTen");
    EXPECT_EQ(Balance(ItemIds::kSugarloaf), 0);
    RunFor(1);
    SummonMenu::instance()->OnBackPressed();
    EXPECT_FALSE(Part("Screen/HeroPull")->activeSelf());

    Open(SummonManager::kRegularHeroOffer);
    EXPECT_EQ(Part("Screen/PullButtons/PullTen/Face/Price/Amount")->GetComponent<Label>()->text(), "10");
    Tap("Screen/PullButtons/PullTen");
    EXPECT_EQ(Balance(ItemIds::kSim), 0);
}

TEST_F(Summons, TheGridHasExactlyTheCellsOfTheLastPull) {
    InventoryManager::instance()->AddInventoryItem("Item_013_Key", 20);
    Open(SummonManager::kRegularWeaponOffer);
    for (const auto& [chest, cells] : {std::pair{"Chest_Gear_Ten", 10}, {"Chest_Gear", 1}}) {
        Offer(SummonManager::kRegularWeaponOffer).chest10.chestID = chest;
        Tap("Screen/PullButtons/PullTen");
        Tap("Screen/GearPull/Results/Steps/Skip");
        EXPECT_EQ(ShownCells("Screen/GearPull/Results/Ten"), cells);
    }
}

TEST_F(Summons, WhatTheServerNamesWronglyIsNotShown) {
    Open("Summon_Unknown");
    EXPECT_FALSE(Part("Screen/PullButtons")->activeSelf());
    EXPECT_FALSE(CratePrize::Of(Reward(RewardType::Weapon, "W_Unknown", 1)));
    EXPECT_FALSE(CratePrize::Of(Reward(RewardType::Trinket, "T_Unknown", 1)));
    SummonData& squad = Offer("Summon_Squad_Headliners");
    EXPECT_TRUE(squad.SquadIcon());
    squad.featuredHero1 = squad.activeAfterMission = "Unknown";
    EXPECT_FALSE(squad.SquadIcon());
    EXPECT_FALSE(squad.ActiveRestraint());
}

TEST_F(Summons, ARegularPullBringsOneNewRareOrEpicHeroAndAFeaturedOneAnyNumber) {
    const auto pullThreeStrangers = [](std::string_view offerId) {
        List<std::string> strangers = LockedHeroes("3Epic");
        strangers.resize(3);
        Rig(offerId, RewardType::Hero, strangers, 40);
        const auto chest = Offer(offerId).GetChest(ChestSummonType::eSummonTen, Offer(offerId).currency);
        List<float> replacements;
        for (const auto& reward : chest->rewards) {
            if (!strangers.Contains(reward->GetPrimaryTag())) replacements.push_back(reward->value);
        }
        return replacements;
    };
    // The others turn into a common hero while no epic is owned, and into an owned epic afterwards.
    EXPECT_EQ(pullThreeStrangers(SummonManager::kRegularHeroOffer), (List<float>{10, 10}));
    EXPECT_EQ(pullThreeStrangers(SummonManager::kRegularHeroOffer), (List<float>{40, 40}));
    EXPECT_EQ(pullThreeStrangers("Summon_Hero_Topeka"), List<float>{});
}

TEST_F(Summons, TheGridGrowsForALargeChestAndTurnsAMaxedHerosShardsIntoDogTagsOnce) {
    HeroData& maxed = *HeroesManager::FindHero("H_018_Billings");
    maxed.SetStars(HeroData::kMaxStars);
    List<std::string> heroes;
    heroes.resize(14, maxed.id());
    Rig(SummonManager::kRegularHeroOffer, RewardType::Hero, heroes, 5);
    const int64_t shards = Balance(ItemIds::Shard(maxed.id()));
    Open(SummonManager::kRegularHeroOffer);
    Tap("Screen/PullButtons/PullTen");
    Tap("Screen/HeroPull/Results/Steps/Skip");
    Tap("Screen/HeroPull/Results");
    EXPECT_EQ(ShownCells("Screen/HeroPull/Results/Ten"), 14);
    EXPECT_EQ(Balance(ItemIds::Shard(maxed.id())), shards);
    EXPECT_EQ(Balance(ItemIds::kDogTag), 14 * 5 * HeroProgressBar::DogTagsPerShard(maxed.rarity()));
}

TEST_F(Summons, ARepeatedHerosBarRunsOnFromPrizeToPrizeHoweverTheyWereDrawn) {
    // A regular offer would replace most new heroes.
    const std::string offer = FeaturedHeroOffer()->summonID;
    Open(offer);
    const auto bar = Part("Screen/HeroPull/Results/One/Captions/Rows/HeroProgress/ShardBar/Label");
    const List<std::string> epics = LockedHeroes("3Epic");
    // An epic hero takes 40 shards to unlock, and 30 more for his next star.
    const std::pair<List<float>, List<std::string>> cases[]{{{10, 10, 40}, {"0/30", "10/30", "20/30"}},
                                                            {{20, 30}, {"Collected: 30/40", "10/30"}}};
    // The chest gives them in any order.
    for (int pull = 0; pull < 12; ++pull) {
        const auto& [sizes, counts] = cases[pull % 2];
        RewardList prizes;
        for (const float shards : sizes)
            prizes.push_back(std::make_shared<Reward>(RewardType::Hero, epics[pull], shards));
        Rig(offer, prizes);
        Tap("Screen/PullButtons/PullTen");
        for (const std::string& count : counts) {
            RunFor(6);
            EXPECT_EQ(bar->GetComponent<Label>()->text(), count);
            Tap("Screen/HeroPull/Results/Steps/Next");
        }
        Tap("Screen/HeroPull/Results");
    }
}

TEST_F(Summons, OnlyTwinPistolsShowTwoPictures) {
    Open(SummonManager::kRegularWeaponOffer);
    for (const auto& [id, twin] : {std::pair{"W_R_DHG_C_01", true}, {"W_R_SMG_C_01", false}}) {
        Rig(SummonManager::kRegularWeaponOffer, RewardType::Weapon, {id});
        Tap("Screen/PullButtons/PullTen");
        Tap("Screen/GearPull/Results/Steps/Skip");
        EXPECT_EQ(Part("Screen/GearPull/Results/Ten")->child(0).Find("Twin")->activeSelf(), twin) << id;
    }
}
