/*
 * Plays tournament runs in the real battle code and checks scoring, wave strength and pace,
 * refunds, and the wall between a run and the story. Runs are paid for before they start, and the
 * rule set then keeps score and wave state until the run ends. Heroes carry separate saves for the
 * story and the tournament, so many checks compare the story's side before and after. Most time
 * passes by moving the clock and then running frames, because the battle reacts only when a frame
 * runs.
 */
#include "TournamentTest.h"
#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/damage/DamageInformation.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "engine/input/Input.h"
#include "heroes/party/Party.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/page/SkillsTabMenu.h"
#include "heroes/skills/SkillTree.h"
#include "liveops/tournament/CruxPurchases.h"
#include "missions/map/MapManager.h"

namespace {

class TournamentRun : public TournamentTest {
protected:
    using State = RuleSet_ZiRU::CruxPlayState;

    // Launches only on the first call, so one test can start several runs under different rules.
    // The rule goes in before the run starts, and the ticket pays once the free run is gone.
    void StartUnder(GvOnline::TournamentRule rule) {
        if (!CruxManager::exists()) LaunchJoined();
        AlterTournament([&](GvOnline::Tournament& tournament) { tournament.rules[0].rule = rule; });
        Hold(ItemIds::kCruxTicket, 1);
        StartRun();
    }
    // Reuses the first zombie on the field, so one must be there. Type and boss flag are written
    // on every call, which keeps one kill's settings from leaking into the next.
    static Zombie& AnyZombie(ZombieTypes type = ZombieTypes::Zb_01, bool isBoss = false) {
        Zombie& zombie = *battle().activeZombies[0];
        zombie.Type = type;
        zombie.isBoss = isBoss;
        return zombie;
    }
    // Measures the difference in total score, so earlier deeds in the same run do not matter.
    static int64_t PointsFor(const std::function<void()>& deed) {
        const int64_t before = rules().CalculateTotalScore();
        deed();
        return rules().CalculateTotalScore() - before;
    }
};

}  // namespace

TEST_F(TournamentRun, AKillScoresByStageKindTeamAndWeapon) {
    StartUnder({.hero_tag = "Gearheads", .weapon_tag = "Ranged", .hero_mult = 1, .weapon_mult = 5});
    battle().SetCurrentLevel(3);
    const auto kill = [](Zombie& zombie, Ref<Weapon> weapon) {
        const DamageInformation hit(1, Party()[0], {}, {}, weapon);
        return PointsFor([&] { rules().GiveRewardForZombie(&zombie, &hit, false); });
    };
    const Hero& hero = *Party()[0];
    // At stage 3 an ordinary zombie counts 3. The weapon part needs the Ranged tag, so melee earns
    // 1 + 6 = 7 and ranged 1 + 6 + 15 = 22.
    EXPECT_EQ(kill(AnyZombie(), hero.meleeWeapon), 1 + 2 * 3);
    EXPECT_EQ(kill(AnyZombie(), hero.rangedWeapon), 1 + 2 * 3 + 5 * 3);
    // This kind counts 15 where an ordinary one counts 3, giving 31; the next kind counts as
    // ordinary. Neither has a weapon, so the weapon part is missing.
    EXPECT_EQ(kill(AnyZombie(ZombieTypes::Zb_S_Frozen), {}), 1 + 2 * 15);
    EXPECT_EQ(kill(AnyZombie(ZombieTypes::Zb_S_Football), {}), 1 + 2 * 3);
    // Four ordinary kills have dropped no currency; it comes with the boss below.
    EXPECT_EQ(Held(Crux::kKnuckle), 0);

    EXPECT_EQ(kill(AnyZombie(ZombieTypes::Zb_Boss_01, true), hero.rangedWeapon), 1 + 2 * 30 + 5 * 30);
    // The drop varies between runs, so the check is on its range and on the wallet agreeing with
    // the run's own count.
    EXPECT_THAT(Held(Crux::kKnuckle), testing::AllOf(testing::Ge(3), testing::Le(7), rules().result().crux1count));
    EXPECT_THAT(Held(Crux::kGoldBullet), testing::AllOf(testing::Ge(1), testing::Le(3), rules().result().crux2count));
    // The five kills together: 7 + 22 + 31 + 7 + 211 = 278.
    EXPECT_EQ(crux().SessionScore(), 278);
    EXPECT_EQ(InventoryManager::instance()->GetCurrentGold(), GVNumber::Zero);

    // The panel now names the rival who is just ahead.
    RunFrame();
    const auto& board = *crux().GetLastRetrievedLeaderboard();
    const auto ahead = std::ranges::count_if(board, [](const auto& row) { return row.score > 278; });
    // If three rows lie above 278, the nearest of them holds rank 3, so the count is itself the
    // rival's rank.
    EXPECT_EQ(TextOf("BestScore/Rank/Label"), std::to_string(ahead));
    EXPECT_EQ(TextOf("BestScore/Whose"), "Next rival");
}

TEST_F(TournamentRun, EachKillTypeScoresItsOwnDeedAndNoOther) {
    DamageInformation byAbility;
    byAbility.sourceType = DamageSourceType::Ability;
    // The Slowed entry matches no rule below and must earn nothing even under Debuff Kill, because
    // the rule asks for Stunned.
    const OrderedMap<std::string, std::function<void()>> deeds{
        {"Critical Kill", [] { rules().OnDealtCrit(nullptr, &AnyZombie()); }},
        {"Pierce Kill", [] { rules().OnDealtPierce(nullptr, &AnyZombie()); }},
        {"Knockback Kill", [] { rules().OnDealtKnockback(nullptr, &AnyZombie()); }},
        {"Debuff Kill", [] { rules().OnApplyDebuff(ZombieDebuff::Stunned, nullptr, &AnyZombie()); }},
        {"another debuff", [] { rules().OnApplyDebuff(ZombieDebuff::Slowed, nullptr, &AnyZombie()); }},
        {"Ability Kill", [&] { rules().GiveRewardForZombie(&AnyZombie(), &byAbility, false); }}};
    for (const std::string type : {"Critical Kill", "Pierce Kill", "Knockback Kill", "Debuff Kill", "Ability Kill"}) {
        StartUnder({.kill_type = type, .debuff_type = "Stunned", .kill_mult = 7});
        // Only the ability deed goes through the kill reward, which adds 1 under any rule. It
        // therefore scores 8 under its own rule and 1 under the others, while the remaining deeds
        // score 7 or 0.
        for (const auto& [name, deed] : deeds)
            EXPECT_EQ(PointsFor(deed), (name == type ? 7 : 0) + (name == "Ability Kill")) << type << ", " << name;
    }
}

TEST_F(TournamentRun, WavesGrowByTheLeaguesFormulaAndFromThePlateauByHalf) {
    LaunchJoined(1);
    StartRun();
    const Crux::CruxInfo& league = *crux().FindLeague(1);
    const BaseWaveFormulaData& curve = MissionManager::CurrentMission()->GetDifficultyCurve().regularWave;
    // Exponential growth by tier, shifted by the league's stage offset, plus a constant power of
    // ten from its second offset.
    const auto formula = [&](const GVNumber& factor, const GVNumber& base, int tier) {
        return factor.ToDouble_Unsafe() * std::pow(base.ToDouble_Unsafe(), tier + league.offsetStage) +
               std::pow(10, league.offsetGen);
    };
    const auto health = [] { return rules().GetZombiesHealth(WaveType::Boss, nullptr).ToDouble_Unsafe(); };
    double team = 0;
    for (Hero* hero : Party())
        team += (hero->meleeWeapon->GetDamage(nullptr) + hero->rangedWeapon->GetDamage(nullptr)).ToDouble_Unsafe();
    // The plateau is the first tier, from 3 up, where five times the team's damage is less than an
    // eighth of the boss's health.
    int plateau = 3;
    while (team * 5 >= formula(curve.healthMult, curve.healthBaseValue, plateau) * 0.125) ++plateau;
    GVNumber teamDamage, zombieHealth;
    EXPECT_EQ(rules().GetEstimatedPlateauWave(teamDamage, zombieHealth), plateau);

    // The tier and the rule set's wave must advance together, and the loop goes a few tiers beyond
    // the plateau to cover both branches.
    for (int tier = 1; tier < plateau + 4; ++tier, rules().IncrementWave()) {
        // The switch comes one tier early. With a plateau of 6, tier 5 has the health of tier 6
        // divided by 1.5, tier 6 has it unchanged and tier 7 has it times 1.5. Damage, below,
        // keeps to the formula throughout.
        const double expected = tier < plateau - 1 ? formula(curve.healthMult, curve.healthBaseValue, tier)
                                                   : formula(curve.healthMult, curve.healthBaseValue, plateau) *
                                                         std::pow(1.5, tier - plateau);
        // The values grow too fast for one absolute tolerance, so the ratio is compared with 1.
        EXPECT_NEAR(health() / expected, 1, 1e-4) << tier;
        EXPECT_NEAR(rules().GetZombiesDamage(WaveType::Horde, nullptr).ToDouble_Unsafe() /
                        formula(curve.damageMult, curve.damageBaseValue, tier),
                    1, 1e-4);
    }
}

TEST_F(TournamentRun, WavesComeOnTheClockUntilTheFieldIsFull) {
    LaunchJoined();
    StartRun();
    // The clock jumps in one step and a single frame lets the battle notice it.
    const auto skip = [](double seconds) {
        Clock::Advance(TimeSpan::FromSeconds(seconds));
        RunFrame();
        return battle().GetCurrentWave();
    };
    // The second wave is due 8 seconds in: not yet at 7, there one second later.
    EXPECT_EQ(skip(7), 1);
    EXPECT_EQ(skip(1), 2);
    while (battle().activeZombies.count() < 40) skip(11);
    const int wave = battle().GetCurrentWave();
    // With 40 or more zombies on the field the same 11 seconds bring no new wave, and holding back
    // must not end the run either.
    EXPECT_EQ(skip(11), wave);
    EXPECT_EQ(rules().state(), State::Gameplay);
}

TEST_F(TournamentRun, OneThatNeverBeganGivesItsPriceBackOnce) {
    LaunchJoined();
    RelaunchTournament();
    crux().SetRunDrops(9, 9);
    // Everything that a payment or a started run may change, taken as one value so that a refund
    // is checked as a whole.
    const auto owned = [] {
        return std::tuple(crux().HasFreeRun(), Held(ItemIds::kCruxTicket), Held(ItemIds::kSugarloaf),
                          crux().GetNbRunsInCurrentTournament(), crux().MostKnuckle());
    };
    Hold(ItemIds::kCruxTicket, 1);
    Hold(ItemIds::kSugarloaf, 50);
    // Each pass must find only its own means of payment next in line: one ticket and 50 sugarloafs
    // are held, and the last line of a pass spends the means just tested.
    for (const RushType price : EnumValues<RushType>()) {
        SCOPED_TRACE(EnumName(price));
        const auto before = owned();
        const auto prepare = [&] {
            PrepareRun();
            if (price == RushType::Sugarloafs) Tap("OtherCurrencyPopup/Panel/Buttons/Buy");
            // The price is taken while the run is still being prepared, which is why a run that
            // never begins owes it back.
            EXPECT_NE(owned(), before);
        };
        prepare();
        // Losing the connection before the battle calls the run off, and the price must be back
        // after the message is closed.
        GlobalCallbacks::OnOffineIconActivated.NotifyAction();
        RunFor(3);
        Tap("InfoPopup/Panel/Buttons/Ok");
        RunFor(1.5);
        EXPECT_EQ(owned(), before);

        prepare();
        // The first relaunch returns the price; the second must not return it again.
        for (int launch = 0; launch < 2; ++launch) {
            RelaunchTournament();
            EXPECT_EQ(owned(), before);
        }
        Crux::PayForRound(price);
    }
}

TEST_F(TournamentRun, WhoeverIsFreedOrRecruitedMeanwhileIsSoInTheStory) {
    using enum HeroGameModeEnum;
    LaunchJoined();
    HeroData& walt = *HeroesManager::FindHero(kTeam[0]);
    walt.SetHeroLevel(7);
    StartRun();
    Mission& floor = *MissionManager::FindMission(MissionId::TOB_1_M1);
    floor.heroesInMission() = {walt.id()};
    walt.SetAttachedToMission(floor.missionId());
    // Resetting the floor in the middle of a run frees the hero and sets him back to level 1,
    // which must reach the story's save and leave the tournament's level 15 alone.
    floor.ResetTowerAndRaidMission();
    EXPECT_EQ(walt.GetSave(eMain).heroLevel, 1);
    EXPECT_EQ(walt.GetSave(eCrux).heroLevel, 15);

    HeroData& recruit = *HeroesManager::FindHero("H_010_Bangor");
    ASSERT_FALSE(recruit.IsHeroUnlocked());
    // Enough shards to unlock the hero during the run. The starting weapon belongs in the story's
    // save, not in the one the run is using.
    InventoryManager::instance()->AddHeroShards(recruit.id(), 1000);
    EXPECT_TRUE(recruit.IsHeroUnlocked());
    EXPECT_EQ(recruit.GetSave(eMain).equipedMelee, recruit.defaultMelee());
    EXPECT_EQ(recruit.GetSave(eCrux).equipedMelee, "");
}

TEST_F(TournamentRun, ItsStageBarOpensNoStageRewards) {
    LaunchJoined();
    StartRun();
    Tap("WaveDisplayMenu/Stages");
    EXPECT_FALSE(Shows("StageRewardStrip/Content"));
}

TEST_F(TournamentRun, EveryEndLeavesTheStoryAsItWas) {
    LaunchJoined();
    for (const auto type : {Crux::UpgradeType::eGameSpeed, Crux::UpgradeType::eGameDuration})
        crux().UpgradeCruxStat(type);
    Hold(ItemIds::kCruxTicket, 9);
    HeroData& walt = *HeroesManager::FindHero(kTeam[0]);
    walt.SetHeroLevel(7);
    walt.SetAttachedToMission(MissionId::Boston);
    Mission& boston = *MissionManager::FindMission(MissionId::Boston);
    // Boston has to be open and started, or the hero's attachment to it would not be a valid state
    // to come back to.
    MissionManager::instance()->GetLockMission(MissionId::Boston)->save->finished = boston.save->started = true;
    MissionManager::instance()->RecalculateUnlockedMissions();
    walt.LoadVisualSkillTree();
    walt.SaveSkillTreeSnapshot();
    // The reference for all the endings: each run must leave this text exactly as it is now.
    const std::string storyHero = walt.SerializeGameModes().At(HeroGameModeEnum::eMain);

    // The end of the week has to come last, because afterwards the player is no longer in a
    // tournament and could not start another run.
    const OrderedMap<std::string, std::function<void()>> ends{
        {"timer",
         [] {
             // The jump stops just short of the longer time that the duration upgrade gives, and
             // the next second uses it up.
             Clock::Advance(TimeSpan::FromSeconds(135));
             RunFrame();
             EXPECT_EQ(rules().state(), State::Gameplay);
             RunFor(1);
         }},
        {"wipe",
         [] {
             // Loops over a copy, so a death that changes the party cannot disturb the iteration.
             for (Hero* hero : List(Party())) hero->currentHealth = 0, hero->ChangeState(hero->dieState);
         }},
        {"map button",
         [] {
             Tap("TopMenu/MapButton");
             // Refusing the question must leave the run going; only the second answer ends it.
             Tap("GenericPopup/Panel/Buttons/Cancel");
             EXPECT_EQ(rules().state(), State::Gameplay);
             Tap("TopMenu/MapButton");
             Tap("GenericPopup/Panel/Buttons/Ok");
         }},
        {"offline",
         [] {
             // Two losses of connection may show only one message, so a single tap has to clear
             // it.
             for (int absence = 0; absence < 2; ++absence) {
                 GlobalCallbacks::OnOffineIconActivated.NotifyAction();
                 RunFor(0.5);
             }
             Tap("InfoPopup/Panel/Buttons/Ok");
             EXPECT_FALSE(Shows("InfoPopup/Panel"));
         }},
        {"end of the week", [] { SkipToSecondsBeforeEnd(0); }}};
    for (const auto& [name, end] : ends) {
        SCOPED_TRACE(name);
        StartRun();
        // Both are kept from here because the checks after the run need the same objects, one
        // hidden and one shown again.
        const Ref<GameObject> hud = Scenes::Find("TournamentHud"), gold = hud->parent()->FindDescendant("Gold");
        EXPECT_FALSE(gold->activeSelf());
        EXPECT_EQ(walt.heroLevel(), 15);
        EXPECT_FLOAT_EQ(GameTimeManager::speedMultiplier(), 1.1f);
        const SkillTreeNode& ability = *walt.skillTree().GetFirstNodeForSkill(AbilityId::HeroAbility);
        // In a run the ability recharges in a fifth of the time its skill node gives, so 20
        // seconds become 4.
        EXPECT_FLOAT_EQ(Party()[0]->ability->GetBaseCooldownTime(), ability.GetCurrentDuration() / 5);
        // Spends talents inside the run on purpose, to leave changes that would show if they
        // reached the story's save.
        walt.HeroSave().autoAssign = true;
        walt.AutoAssignTalents();
        end();
        // It must not ask about leaving, over the result, once the run is over.
        InputFeed::PressBack();
        RunFor(3.5);
        EXPECT_EQ(rules().state(), State::Victory);
        // Once the week is over there is no result to claim, and a blocking notice takes its
        // place.
        Tap(crux().IsJoined() ? "TournamentResult/Content/Column/Claim"
                              : "BlockingPopupWithButton/Panel/Buttons/Action");
        RunFor(1.5);

        EXPECT_TRUE(MapManager::instance()->IsContentActive() && Shows("TabBar") && Shows("TopBar"));
        EXPECT_EQ(hub().IsInCruxMenu(), crux().IsJoined());
        EXPECT_TRUE(gold->activeSelf() && !hud->activeSelf() && !Shows("StartBlock"));
        EXPECT_EQ(GameTimeManager::speedMultiplier(), 1);
        EXPECT_EQ(walt.SerializeGameModes().At(HeroGameModeEnum::eMain), storyHero);
        EXPECT_EQ(walt.skillTreePoints(), 6);
        EXPECT_EQ(walt.attachedToMission(), MissionId::Boston);
    }
}

TEST_F(TournamentRun, TalentsLookedAtInItStayOutOfTheStory) {
    LaunchJoined();
    HeroData& reserve = *HeroesManager::FindHero("H_010_Bangor");
    Recruit(reserve.id(), 1);
    reserve.SetHeroLevel(7);
    reserve.LoadVisualSkillTree();
    // Gives the story three spent points, so an accidental change in either direction would show.
    for (int point = 0; point < 3; ++point) reserve.AddTalentPoint(reserve.skillTree().skills[4], false);
    const List<int> talents = reserve.HeroSave().skillPoints;

    PrepareRun();
    HeroMenu& page = *HeroMenu::mapInstance();
    page.ShowHeroMenu(reserve, 0, false);
    page.ShowSkillsTab();
    // The connection drops while the hero's page is open over the preparation, so the game returns
    // to the map with that page possibly still up.
    GlobalCallbacks::OnOffineIconActivated.NotifyAction();
    RunFor(0.5);
    Tap("InfoPopup/Panel/Buttons/Ok");
    RunUntil([] { return MapManager::instance()->IsContentActive(); });
    // The page may close or stay. If it stays, tapping a node must not alter the story's talents.
    if (page.IsContentActive()) {
        page.SkillsTab->ToggleTapToUpgrade();
        page.SkillsTab->TapNode(6);
    }
    EXPECT_EQ(reserve.HeroSave().skillPoints, talents);
}
