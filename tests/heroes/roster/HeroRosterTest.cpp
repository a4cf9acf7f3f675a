/*
 * Drives hero progress through a launched game: shards buy stars, stars unlock heroes, and
 * evolving, skill points, power, health, mission status, badges and avatars are checked on top of
 * that. The fixture launches without weapons and collects unlock callbacks in a list, so a test
 * can tell one unlock from a repeated one. Tests write the wallet, a save string or a hero's model
 * directly, then call the managers and read the outcome back. The hero helper searches the roster
 * on each call, which matters where a test relaunches halfway.
 */
#include <numeric>

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/tables/HeroTables.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/roster/AvatarManager.h"
#include "heroes/roster/HeroNumbers.h"
#include "heroes/roster/SquadPanel.h"
#include "heroes/skills/SkillTree.h"
#include "missions/mines/MiningManager.h"
#include "state/tuning/GameVars.h"
#include "support/GearTest.h"
#include "support/MissionSupport.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class RosterTest : public GearTest {
protected:
    void SetUp() override {
        LaunchUnarmed();
        // Registered after the launch, so the list holds what a test causes and not what the
        // launch itself announced.
        GlobalCallbacks::OnCharacterUnlock.Register([this](const std::string& id) { unlocked.push_back(id); });
    }

    static HeroesManager& heroes() { return *HeroesManager::instance(); }
    // The id has to be in the roster, because the result is dereferenced without a check.
    static HeroData& hero(std::string_view id) { return *HeroesManager::heroRoster().At(id); }
    // A common hero whose first two stars cost 10 and 20 shards.
    static HeroData& bea() { return hero("H_017_Charlotte"); }
    static void GiveShards(const HeroData& to, int count) {
        InventoryManager::instance()->AddHeroShards(to.id(), count);
    }
    static int64_t ShardsOf(const HeroData& of) { return InventoryManager::instance()->GetShardsForHero(of.id()); }
    static int PointsIn(const HeroGameModeSave& save) {
        return std::accumulate(save.skillPoints.begin(), save.skillPoints.end(), 0);
    }

    // Ids in the order they were announced. Matching the whole list with ElementsAre also catches
    // an unlock that is announced twice.
    List<std::string> unlocked;
};

TEST_F(RosterTest, ShardsBuyStarsUpToTheUnlock) {
    bea().heroModel.unlockRequiredStars = 2;
    GiveShards(bea(), 25);
    const HeroShardProgres progress = heroes().GetHeroShardProgress(bea());
    // The first star has already taken 10 of the 25 shards, which leaves 15. The cumulated figure
    // still counts those 10, and the unlock at two stars needs 10 + 20 = 30.
    EXPECT_EQ(std::tuple(progress.inventoryShards, progress.cumulatedShards, progress.unlockRequiredShards),
              std::tuple(15, 25, 30));
    EXPECT_FALSE(AvatarManager::instance()->avatars().At(bea().id()).IsUnlocked());

    GiveShards(bea(), 110);
    // 15 + 110 = 125, less 20 for the second star, leaves 105. Buying stops at the star that
    // unlocks the hero, even with shards to spare.
    EXPECT_EQ(std::tuple(bea().stars(), ShardsOf(bea())), std::tuple(2, 105));
    EXPECT_THAT(unlocked, ElementsAre(bea().id()));
    EXPECT_TRUE(AvatarManager::instance()->IsNewlyUnlocked(bea().id()));

    // The unlock and its weapons must come back from the save. The hero is looked up again after
    // this, so no reference from before the relaunch is used.
    Relaunch();
    RunFor(0.1);
    EXPECT_TRUE(bea().IsHeroUnlocked());
    EXPECT_EQ(bea().GetEquippedWeapon(WeaponType::eRanged)->weaponId, bea().defaultRange());
    // The launch gave no weapons, so these three come from the unlock, and the relaunch has not
    // added a second set.
    EXPECT_EQ(profile().wpData.count(), 3);
}

TEST_F(RosterTest, ListenersThatAskDuringAnUnlockDoNotRepeatIt) {
    // Set in the wallet before the two listeners exist, so that the unlock happens in the call
    // below while both are listening.
    wallet().SetItem(ItemIds::Shard(bea().id()), 35);
    // Both listeners ask the unlocking question again from inside the purchase, once on the
    // currency change and once on the star increase.
    GlobalCallbacks::OnCurrencyChanged.Register([](const CurrencyChange&) { bea().IsHeroUnlocked(true); });
    NotificationCenter::AddObserver([](const Notification&) { bea().IsHeroUnlocked(true); }, "HeroStarIncreased");
    EXPECT_TRUE(bea().IsHeroUnlocked(true));
    // 35 - 10 = 25. That would still cover the 20 for a second star, so a purchase repeated by a
    // listener could show here as well as in the callback list.
    EXPECT_EQ(std::tuple(bea().stars(), ShardsOf(bea())), std::tuple(1, 25));
    EXPECT_THAT(unlocked, ElementsAre(bea().id()));
}

TEST_F(RosterTest, AHeroThatHasItsStarsAlreadyUnlocksWithoutWeapons) {
    // Sets the stars without spending shards. The unlock is still announced once, but unlike the
    // purchase with shards it adds no weapons to the profile.
    bea().SetStars(3);
    EXPECT_TRUE(bea().IsHeroUnlocked(true));
    EXPECT_THAT(unlocked, ElementsAre(bea().id()));
    EXPECT_TRUE(profile().wpData.empty());
}

TEST_F(RosterTest, EvolvingTakesShardsAndTokensOrNothing) {
    // One shard short, one token short, then exactly enough. The round that succeeds has to come
    // last, because the earlier ones expect the hero to be at one star still.
    for (const auto& [shards, tokens, evolves] : {std::tuple{19, 50, false}, {20, 49, false}, {20, 50, true}}) {
        wallet().SetItem(ItemIds::Shard(walt().id()), shards);
        wallet().SetItem(ItemIds::kToken, tokens);
        EXPECT_EQ(walt().CanEvolve(), evolves);
        walt().EvolveHero();
        EXPECT_EQ(walt().stars(), evolves ? 2 : 1);
        EXPECT_EQ(ShardsOf(walt()), evolves ? 0 : shards);
        EXPECT_EQ(wallet().Item(ItemIds::kToken), evolves ? 0 : tokens);
    }
    walt().SetStars(7);
    // With far more than any price in both currencies, only the cap of seven stars can be the
    // reason for the refusal.
    GiveShards(walt(), 100000);
    wallet().SetItem(ItemIds::kToken, 100000);
    EXPECT_FALSE(walt().CanEvolve());
    EXPECT_TRUE(heroes().GetHeroShardProgress(walt()).isHeroMaxedOut);
}

TEST_F(RosterTest, DrawsRespectTagsAndDropFlags) {
    HeroData* roux = &hero("H_002_Shreveport");
    HeroData* vega = &hero("H_093_Arlington");
    EXPECT_EQ(heroes().GetAllHeroesWithTags({"All"}).size(), HeroesManager::heroRoster().size());
    EXPECT_EQ(heroes().GetRandomHeroWithTags({}), nullptr);
    // Both heroes are still locked, and locked heroes are left out unless the second argument asks
    // for them.
    EXPECT_THAT(heroes().GetAllHeroesWithTags({"3Epic"}), Not(Contains(testing::AnyOf(roux, vega))));
    EXPECT_THAT(heroes().GetAllHeroesWithTags({"3Epic"}, true), testing::IsSupersetOf({roux, vega}));
    EXPECT_EQ(heroes().GetRandomUnlockedHeroOfRarity("3Epic"), nullptr);

    GiveShards(*roux, 40);
    EXPECT_THAT(heroes().GetAllHeroesWithTags({"3Epic", "Tank"}), Contains(roux));
    // The 40 shards have unlocked this hero, now the one unlocked 3Epic, so the random draw has a
    // single possible answer.
    EXPECT_EQ(heroes().GetRandomUnlockedHeroOfRarity("3Epic"), roux);
    roux->heroModel.canDrop2 = false;
    // A hero's own id is one of its tags, which narrows the draw to this hero. With the drop flag
    // off nobody is left and the draw gives null.
    EXPECT_EQ(heroes().GetRandomHeroWithTags({roux->id()}, false, SummonType::Feature_Squad), nullptr);
}

TEST_F(RosterTest, EachModeKeepsItsOwnProgress) {
    walt().SetHeroLevel(12);
    walt().ResetHeroMissionData();
    // The reset takes the level back to 1 but keeps the highest level reached, and the talent
    // points below depend on the latter.
    EXPECT_EQ(std::tuple(walt().heroLevel(), walt().heroMaxLevel()), std::tuple(1, 12));
    walt().HeroSave().autoAssign = true;
    walt().LoadVisualSkillTree();
    walt().AutoAssignTalents();
    EXPECT_EQ(walt().skillTreePoints(), 0);
    const List<int> spent = walt().HeroSave().skillPoints;

    // A running mission in another mode switches the hero to that mode's save, whose highest level
    // is still 1.
    MissionManager::instance()->currentMission = AddRunningMission("Arena", GameMode::Crux);
    EXPECT_EQ(walt().heroMaxLevel(), 1);
    // Loads the tree for the other mode, so that the later load has to replace it with the main
    // mode's points and not mix the two.
    walt().LoadVisualSkillTree();

    // Puts the main mode in force until the end of the test, although the other mission is still
    // the current one.
    const HeroGameModeHelper::Scope main(HeroGameModeEnum::eMain);
    walt().LoadVisualSkillTree();
    EXPECT_EQ(walt().skillTreePoints(), 0);
    EXPECT_EQ(walt().HeroSave().skillPoints, spent);
    // One point for each of the 12 levels reached, even though the current level is 1.
    EXPECT_EQ(PointsIn(walt().HeroSave()), 12);
}

TEST_F(RosterTest, ImpossibleSavedProgressIsReportedAndTheRestKept) {
    walt().DeserializeMetaSave(R"({"stars":12,"heroLockState":30})");
    walt().DeserializeGameMode(HeroGameModeEnum::eMain,
                               R"({"heroLevel":2000000000,"heroMaxLevel":5,"autoAssign":true})");
    EXPECT_THAT(CrashlyticsManager::TakeReports(), testing::SizeIs(2));
    // 12 stars come down to the cap of 7 and the level to 10000. The highest level of 5 is raised
    // to 10000, since it may not lie below the level.
    EXPECT_EQ(std::tuple(walt().stars(), walt().heroLevel(), walt().heroMaxLevel()), std::tuple(7, 10000, 10000));
    // The flag stood in the same string as the impossible level and is still applied.
    EXPECT_TRUE(walt().autoAssign() && walt().IsHeroUnlocked());
}

TEST_F(RosterTest, PowerIsTruncatedAndTheTopSumTakesTheStrongest) {
    profile().heroPowerRarityBase = {{"1Common", 10}};
    // The multiplier is static, so the old value is kept here and put back at the end for whatever
    // runs next.
    const float multiplier = std::exchange(GameVars::heroPowerMul, 0.25f);
    walt().SetStars(3);
    dottie().SetStars(6);
    // Five stars here add nothing to the sums below, which stay at 22 even when nine heroes are
    // asked for.
    hero("H_003_Topeka").SetStars(5);
    // 10 × 3 stars × 0.25 = 7.5, cut to 7. Dottie gives 10 × 6 × 0.25 = 15, so the top two make
    // 22, and a count of -1 gives 0.
    EXPECT_EQ(walt().GetBaseHeroPower(), 7);
    for (const auto& [count, sum] : {std::pair{-1, 0}, {1, 15}, {2, 22}, {9, 22}}) {
        EXPECT_EQ(heroes().GetTopHerosBasePower(count), sum);
    }
    WeaponData& axe = NewWeapon("W_M_AXE_C_01");
    weapons().EquipWeapon(walt(), &axe);
    EXPECT_EQ(heroes().GetCollectionPower(), 22 + axe.GetWeaponPower());
    GameVars::heroPowerMul = multiplier;
}

TEST_F(RosterTest, AFullSetMultipliesHealthByItsPoorestRarity) {
    // 160 × 1.1²
    EXPECT_NEAR(walt().GetMaxHealth().ToDouble_Unsafe(), 193.6, 1e-3);
    // Without a weapon the special attack does nothing, while the melee attack still does damage.
    EXPECT_EQ(walt().GetSpecialDamage(), 0);
    EXPECT_GT(walt().GetMeleeDamage(), 0);

    for (const TrinketType slot : kTrinketSlots) {
        TrinketModel& design = *TrinketsManager::GetRandomTrinketWithTags({EnumName(slot), "3Epic"});
        TrinketInstance& trinket = NewTrinket(design.id);
        // Makes each worth 2.
        design.baseValue = 2 / trinket.GetUpgradeMultiplier().ToFloat_Unsafe();
        TrinketsManager::EquipTrinketOnHero(walt().id(), trinket);
    }
    weapons().EquipWeapon(walt(), &NewWeapon("W_M_SWD_L_06"));
    weapons().EquipWeapon(walt(), &NewWeapon("W_R_HDG_L_05"));
    // The special slot is still empty, so the set is incomplete and earns no tier.
    EXPECT_EQ(walt().CalculateEquipBonus().tier, "None");
    for (const auto& [special, tier, factor] :
         {std::tuple{"W_S_STG_C_01", "1Common", 2}, {"W_S_STG_R_05", "2Rare", 5}, {"W_S_STG_L_10", "3Epic", 10}}) {
        weapons().EquipWeapon(walt(), &NewWeapon(special));
        EXPECT_EQ(walt().CalculateEquipBonus().tier, tier);
        // The trinkets, worth 2 each, add up to 6. The first row gives 193.6 × 6 × 2 = 2323.2. In
        // the last row the 3Epic trinkets hold the tier down.
        EXPECT_NEAR(walt().GetMaxHealth().ToDouble_Unsafe(), 193.6 * 6 * factor, 0.1);
    }
}

TEST_F(RosterTest, OnlyWhatIsStillRunningHoldsAHero) {
    // Attaches the hero to the id, lets the manager refresh, and tells whether the attachment
    // survived.
    const auto staysIn = [](const std::string& id) {
        walt().SetAttachedToMission(id);
        heroes().RefreshHeroMissionStatus();
        return walt().attachedToMission() == id;
    };
    EXPECT_FALSE(staysIn("Nowhere"));
    // This mission is running, yet a mission of this mode does not hold its heroes.
    AddRunningMission("Floor", GameMode::ToB);
    EXPECT_FALSE(staysIn("Floor"));

    const auto town = AddRunningMission("Town");
    town->heroesInMission() = {walt().id(), dottie().id()};
    EXPECT_TRUE(staysIn("Town"));
    town->save->finished = true;
    EXPECT_FALSE(staysIn("Town"));
    // The refresh also strikes the released hero from the mission's own list and leaves the other
    // hero there.
    EXPECT_THAT(town->heroesInMission(), ElementsAre(dottie().id()));

    // The map and this variable share one mission, so starting it below is seen by the manager.
    const auto mine = MiningManager::instance()->miningMissions["Mine"] = std::make_shared<MiningMission>();
    EXPECT_FALSE(staysIn("Mine"));
    mine->started = true;
    EXPECT_TRUE(staysIn("Mine"));
}

TEST_F(RosterTest, BadgesFollowTheHerosTagsAsFarAsThePanelGoes) {
    // Three badges are built, so three is the most the panel can show, however many tags a hero
    // has.
    const Ref<SquadPanel> panel = Build(R"(<Rect><SquadPanel items="Badges/*" data="@Data/Squads"/><Rect name="Badges">
        <Repeat count="3"><Rect name="$(i)Badge"><SquadUIItem text="Name" icon="Icon"/>
          <Rect name="Name"><Label/></Rect><Rect name="Icon"><Image/></Rect>
        </Rect></Repeat></Rect></Rect>)")
                                      ->GetComponent<SquadPanel>();
    const auto badgesOf = [&](const HeroData& of) {
        panel->data->FillSquadInfo(of, *panel, true, true);
        List<std::string> texts;
        for (const Ref<SquadUIItem>& badge : panel->items) {
            // Badges left over for a hero with few tags are switched off, so only active ones
            // count.
            if (badge->gameObject().activeSelf()) texts.push_back(badge->text->text());
        }
        return texts;
    };
    EXPECT_THAT(bea().Tags().items(),
                ElementsAre(bea().id(), "Support", "1Common", "Female", "Civil Servant", "CivilServant"));
    // Six tags give two badges: the id, rarity and gender get none of their own, and the two
    // spellings of the last tag share one. The rarity supplies the colour of the first.
    EXPECT_THAT(badgesOf(bea()),
                ElementsAre("<color=#" + CommonUtils::GetColorFromRarity("1Common").ToHex() + ">Support</color>",
                            "<color=#7FB0F5>Civil Servants</color>"));
    EXPECT_THAT(badgesOf(hero("H_001_Spokane")), testing::SizeIs(3));
    EXPECT_TRUE(panel->data->Contains("CivilServant"));
    EXPECT_FALSE(panel->data->Contains("Gear heads"));
}

TEST_F(RosterTest, AnAvatarThatNamesNoHeroBecomesTheDefault) {
    for (const auto& [saved, loaded] : {std::pair{"H_014_Houston", "H_014_Houston"}, {"Nobody", "H_018_Billings"}}) {
        AvatarManager::instance()->SetCurrentAvatarId(saved);
        // The saved id is checked on loading, so the fallback shows only after a relaunch.
        Relaunch();
        EXPECT_EQ(AvatarManager::instance()->GetCurrentAvatarId(), loaded);
    }
}

TEST_F(RosterTest, EveryShippedHeroIsComplete) {
    // Equal sizes mean that no table row was dropped on loading, so the loop below covers the
    // whole table.
    ASSERT_EQ(HeroesManager::heroRoster().size(), HeroesData::Get().list.size());
    for (const auto& [id, each] : HeroesManager::heroRoster()) {
        SCOPED_TRACE(id);
        EXPECT_TRUE(Locale::StringExists(each->descID()) && Locale::StringExists(each->descLongID()));
        for (const std::string& tag : each->Tags()) {
            // The hero's own id is a tag too, but it needs no icon.
            if (tag != id) EXPECT_TRUE(Sprite::Find("cond_" + tag)) << tag;
        }
        each->GenerateDefaultWeapons();
        for (const WeaponType slot : kWeaponSlots) {
            // The first mission has the player fill this one.
            if (id == "H_018_Billings" && slot == WeaponType::eSpecial) continue;
            ASSERT_TRUE(each->GetEquippedWeapon(slot));
            EXPECT_TRUE(each->GetEquippedWeapon(slot)->weapon->tags.Contains("Any"));
        }
        GVNumber weaker;
        for (int stars = 1; stars <= HeroData::kMaxStars; ++stars) {
            EXPECT_TRUE(heroes().GetHeroUpgradeDataForStars(id, stars - 1));
            each->SetStars(stars);
            const GVNumber damage = HeroNumbers::instance()->GetHeroDamage(*each);
            // The exchange stores this star's damage and hands back the previous one, so each star
            // must beat the one before it.
            EXPECT_GT(damage, std::exchange(weaker, damage));
        }
        EXPECT_GT(each->GetBaseHeroPower(), 0);
        // A rarity name starts with its rank, so 3Epic has to give 3.
        EXPECT_EQ(HeroData::GetRarityInteger(each->rarity()), each->rarity().front() - '0');
    }
    for (const std::string_view item : ItemIds::kFixed)
        EXPECT_TRUE(Locale::StringExists(item) && Sprite::Find(item)) << item;
}

}  // namespace
