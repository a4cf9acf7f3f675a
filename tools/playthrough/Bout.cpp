/*
 * Lets squads fight a fixed number of waves and measures time and wipes. Play tries one hero among
 * common companions, while Compare sets squads from the player's roster against each other. Both
 * go through Fight, which brings the whole party to one level, skips to a stage and polls until
 * the waves, the time or the wipes run out. A Referee reseeds the random generator between waves,
 * so that squads given the same seed meet the same waves. Compare first searches for a level at
 * which its strongest squad fails, and then runs all its bouts there.
 */
#include "Bout.h"

#include "Autoplayer.h"
#include "Casualties.h"
#include "Hands.h"
#include "Quartermaster.h"
#include "Road.h"
#include "Sortie.h"
#include "Wayfinding.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "engine/base/Strings.h"
#include "engine/time/Clock.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroNumbers.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/skills/SkillTree.h"
#include "missions/model/GoldNumbers.h"
#include "missions/model/Mission.h"
#include "missions/screens/MissionActions.h"

namespace {

// Also the distance between the seeds of two rounds in Compare.
constexpr int kWaves = 10;
constexpr double kLongestBout = 600;
constexpr int kAnyNumber = std::numeric_limits<int>::max();
constexpr double kSecondsToReact = 0.5;
// A squad's limit is sought up to this far above the level that the mission's gold buys.
constexpr int kLevelsAbove = 16;
// Each squad meets the waves this many times, with other luck, since a single wipe can double a bout's time.
constexpr int kRounds = 3;

enum class Help { None, Abilities, AbilitiesAndTaps };

struct Result {
    int waves = 0;
    double seconds = 0;
    int wipes = 0;

    // A bout without a single wave counts as one wave, which avoids a division by zero.
    double SecondsToAWave() const { return seconds / std::max(waves, 1); }
    std::string Describe() const { return fmt::format("{} waves in {:.0f} s with {} wipes", waves, seconds, wipes); }
};

// Keeps the waves the same for every squad.
class Referee : public Object {
public:
    explicit Referee(uint64_t seed) : seed(seed) {}

    // Must be called before the battle opens, as the observer hears of no earlier kills.
    void Watch() { NotificationCenter::AddObserver({this, &Referee::SeedNextWave}, "ZombieDied"); }

private:
    // The next wave comes of the generator as it stands at the last kill.
    void SeedNextWave(const Notification&) {
        const LevelManager& battle = *LevelManager::instance();
        // Earlier kills of a wave leave the generator alone. Adding the wave's number gives each
        // wave its own sequence, however many random numbers the squad has used up in the fight.
        if (battle.activeZombies.empty()) Random::Seed(seed + battle.GetCurrentWave());
    }

    const uint64_t seed;
};

uint64_t DrawSeed() {
    return Random::Range(0, std::numeric_limits<int>::max());
}

// The first common one of that class, besides the hero on trial.
std::string Companion(HeroClass heroClass, const std::string& heroId) {
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        if (id != heroId && hero->heroClass() == heroClass && hero->rarity() == "1Common") return id;
    }
    throw GameError("there are too few common heroes for a squad");
}

// The second and fourth slots are the front line. A tank on trial takes one of them.
List<std::string> SquadAround(const HeroData& hero) {
    List<std::string> squad{hero.id(), Companion(HeroClass::Tank, hero.id()), Companion(HeroClass::DPS, hero.id()),
                            Companion(HeroClass::Support, hero.id())};
    // For a tank the order becomes support, tank, DPS, hero, which puts the hero in the fourth
    // slot and the other tank in the second.
    if (hero.heroClass() == HeroClass::Tank) std::swap(squad.front(), squad.back());
    return squad;
}

// Puts heroes on an equal footing, whatever the player had made of them. The roster itself is
// changed, and Play does not change it back.
void Enlist(HeroData& hero) {
    hero.SetStars(1);
    hero.SetHeroLockState(HeroData::LockState::Unlocked);
    hero.GenerateDefaultWeapons();
}

// The points go round the tree evenly, since the game's own choice is random.
void Train(HeroData& hero, int level) {
    hero.SetHeroLevel(level);
    // Each round gives a node at most one point: 5 points over 3 open nodes end as 2, 2 and 1. A
    // node that opens on the way joins in from then on.
    for (int round = 0; round < level; ++round) {
        for (SkillTreeNode& node : hero.skillTree().skills) {
            if (hero.skillTreePoints() > 0 && node.IsUnlocked(hero) && node.currentLevel < node.maxLevel)
                hero.AddTalentPoint(node, false);
        }
    }
}

void Open(Mission& mission, int stage, int level) {
    MissionActions::EnterBattle(mission.missionId());
    Wayfinding::Settle();
    // The party is trained once the battle is open. The cache is dropped before the health is set,
    // so that the health comes from the new levels and talents, and the skip is last, so that the
    // waves meet a trained squad.
    for (Hero* hero : Party()) Train(*hero->data, level);
    NotificationCenter::PostNotification("InvalidateCache");
    for (Hero* hero : Party()) hero->InitializeHealth();

    Sortie::SkipTo(stage, 1);
}

// It ends early at that many wipes.
Result Fight(Mission& mission, int stage, int level, uint64_t seed, Help help, int mostWipes = kAnyNumber) {
    Referee referee(seed);
    // Both observers are in place before the battle opens, so no kill or wipe is missed.
    referee.Watch();
    Casualties casualties;
    casualties.Watch();
    Open(mission, stage, level);
    // Read after the skip, because the result counts waves from where the bout begins.
    const int firstWave = mission.currentWave();
    const DateTime began = Clock::UtcNow();
    const auto seconds = [&] { return (Clock::UtcNow() - began).totalSeconds(); };
    while (mission.currentWave() < firstWave + kWaves && seconds() < kLongestBout && casualties.wipes < mostWipes) {
        if (!Wayfinding::IsInBattle()) Wayfinding::Settle();
        // Goes back to the boss at once. Nobody buys levels here, so waiting would gain nothing.
        if (mission.hasALoopingWave()) LevelManager::instance()->BeginFightBoss();
        if (help != Help::None) Autoplayer::UseAbilities();
        if (help == Help::AbilitiesAndTaps) Autoplayer::WhackAZombie();
        Hands::RunFor(kSecondsToReact);
    }
    return {mission.currentWave() - firstWave, seconds(), casualties.wipes};
}

void Leave(Mission& mission) {
    Wayfinding::GoToMap();
    // Makes the mission look as if it had not begun, so that the next squad can enter. The party
    // is emptied before the refresh, which then finds the heroes in no battle.
    mission.ResetMissionProgress();
    mission.save->started = mission.save->hasALoopingWave = false;
    mission.heroesInMission().clear();
    HeroesManager::instance()->RefreshHeroMissionStatus();
}

// As late as a bout can begin whose second stage ends in a horde.
int LateStage(const Mission& mission) {
    // With 50 stages of 5 waves and a horde every 5 stages, ten waves take two stages, so latest
    // is 48. Rounding 49 down to 45 and taking one off gives stage 44, and its second stage, 45,
    // has the horde. The outer maximum keeps short missions at stage 1 or above.
    const int latest = mission.nbLevels() - (kWaves + mission.waves() - 1) / mission.waves();
    const int hordeEvery = std::max(1, mission.hordeFrequency());
    return std::max(1, (latest + 1) / hordeEvery * hordeEvery - 1);
}

int LevelThatGoldBuys(Mission& mission, int stage) {
    GVNumber gold;
    for (int earlier = 1; earlier < stage; ++earlier)
        gold += GoldNumbers::instance()->GetGoldReferenceValue(&mission, earlier);
    const HeroNumbers& numbers = *HeroNumbers::instance();
    for (int level = 1;; ++level) {
        // Pays for one level of the whole squad at a time and returns the first that the gold does
        // not cover. With 1000 gold and levels that cost the squad 400 and then 700, the rest is
        // 600 and then -100, so the answer is 2. At stage 1 there is no gold, and the answer is 1
        // as long as a step costs anything.
        for (int step = 0; step < numbers.levelUpFrequency; ++step)
            gold -= numbers.GetHeroUpgradeCostForLevel(level, step) * mission.numberOfHeroes();
        if (gold < GVNumber::Zero) return level;
    }
}

bool Suits(const HeroData& hero, const List<std::string>& wish) {
    // One match is enough, so a wish for a class and a tag takes heroes who have either.
    return wish.Contains(hero.rarity()) || wish.Contains(EnumName(hero.heroClass())) ||
           std::ranges::any_of(wish, [&](const std::string& tag) { return hero.Tags().Contains(tag); });
}

// Those whom the wish names, then the strongest whom it describes, then simply the strongest.
List<HeroData*> SquadFor(const Mission& mission, const List<std::string>& wish) {
    List<HeroData*> squad;
    const auto enlist = [&](HeroData* hero) {
        // Ignores heroes who are already in and those beyond the squad's size, so the passes below
        // may overlap freely.
        if (squad.count() < mission.numberOfHeroes() && !squad.Contains(hero)) squad.push_back(hero);
    };
    // Asking for as many heroes as the roster has yields everyone who can be sent.
    const List<HeroData*> roster = Quartermaster::BestSquad(HeroesManager::heroRoster().count(), mission.missionId());
    for (const std::string& id : wish) {
        if (HeroData* hero = HeroesManager::FindHero(id)) {
            // Throws even when the squad is already full, so that a wish for an unavailable hero
            // is not dropped silently.
            if (!roster.Contains(hero)) throw GameError(fmt::format("the player cannot send {}", id));
            enlist(hero);
        }
    }
    for (HeroData* hero : roster) {
        if (Suits(*hero, wish)) enlist(hero);
    }
    for (HeroData* hero : roster) enlist(hero);
    return squad;
}

std::string NamesOf(const List<HeroData*>& squad) {
    List<std::string> names;
    for (const HeroData* hero : squad) names.push_back(fmt::format("{} {}*", hero->heroModel.heroName, hero->stars()));
    return Strings::Join(names, ", ");
}

}  // namespace

std::string Bout::Play(const Terms& terms) {
    const HeroData* hero = HeroesManager::FindHero(terms.heroId);
    if (!hero) throw GameError(fmt::format("there is no hero \"{}\"", terms.heroId));
    Mission& mission = Road::MissionOf(terms.missionId);
    // In a mission of 50 stages with 5 waves each, stage 48 gives 245 and is allowed, while stage
    // 49 gives 250 and is refused.
    if (terms.stage < 1 || (terms.stage - 1) * mission.waves() + kWaves >= mission.nbLevels() * mission.waves())
        throw GameError("a bout must end before the mission does");

    mission.heroesInMission() = SquadAround(*hero);
    for (const std::string& id : mission.heroesInMission()) Enlist(*HeroesManager::FindHero(id));
    return Fight(mission, terms.stage, terms.level, DrawSeed(), Help::Abilities).Describe();
}

void Bout::Compare(const std::string& missionId, const List<std::string>& wishes) {
    Mission& mission = Road::MissionOf(missionId);
    const int stage = LateStage(mission);
    const uint64_t seed = DrawSeed();
    const auto fight = [&](const List<HeroData*>& squad, int level, Help help, int round, int mostWipes) {
        Quartermaster::Equip(squad);
        mission.heroesInMission().clear();
        for (const HeroData* hero : squad) mission.heroesInMission().push_back(hero->id());
        // Each wave adds its own number to the seed, so steps of ten keep the rounds from sharing
        // a wave's seed.
        const Result result = Fight(mission, stage, level, seed + round * kWaves, help, mostWipes);
        Leave(mission);
        return result;
    };

    const List<HeroData*> strongest = SquadFor(mission, {});
    // The level at which they fail, and the next, at which they get through without a wipe.
    const int bought = LevelThatGoldBuys(mission, stage);
    // Halves the range until the two are neighbours. With 20 bought it starts from 1 and 36 and
    // tries 18 first. Neither end is tried itself; they are taken for granted.
    int fails = 1, holds = bought + kLevelsAbove;
    while (holds - fails > 1) {
        const int level = (fails + holds) / 2;
        // A single wipe settles the question, so the bout ends there. Round 0 is used throughout,
        // which gives each level the same waves.
        const Result result = fight(strongest, level, Help::AbilitiesAndTaps, 0, 1);
        (result.wipes == 0 && result.waves >= kWaves ? holds : fails) = level;
    }
    fmt::print("{} from stage {} of {}, at level {} where the gold buys {}\n", missionId, stage, mission.nbLevels(),
               fails, bought);

    double yardstick = 0;
    const auto report = [&](const List<HeroData*>& squad, Help help, std::string_view name) {
        Result result;
        for (int round = 0; round < kRounds; ++round) {
            const Result bout = fight(squad, fails, help, round, kAnyNumber);
            result.waves += bout.waves;
            result.seconds += bout.seconds;
            result.wipes += bout.wipes;
        }
        // The first report sets the measure, so the strongest squad must come first and gets 1.00.
        // If it needs 20 s for a wave, a squad that needs 25 s gets 0.80.
        if (yardstick == 0) yardstick = result.SecondsToAWave();
        fmt::print("  {:4.2f} times as fast: {}, {}: {}\n", yardstick / result.SecondsToAWave(), result.Describe(),
                   name, NamesOf(squad));
        std::fflush(stdout);
    };
    report(strongest, Help::AbilitiesAndTaps, "the strongest");
    // The same squad at the same level without abilities or taps, which shows how much the
    // player's help is worth.
    report(strongest, Help::None, "left alone");
    for (const std::string& wish : wishes)
        report(SquadFor(mission, Strings::Split(wish, "|")), Help::AbilitiesAndTaps, wish);
}
