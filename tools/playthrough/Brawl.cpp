/*
 * Enters a random battle, disturbs it in random ways and then checks that the game has kept its
 * state in order. Brawler draws an arena until a battle opens, may skip ahead, fell the party,
 * open screens or go away, and then ends the battle or lets its time run out. A few stray taps
 * follow. Brawl::Fight wraps this in a comparison of hero levels before and after, and also checks
 * the time scale and the places of the heroes. The choices are drawn from the caller's generator.
 */
#include "Brawl.h"

#include "Belongings.h"
#include "GuildLife.h"
#include "Hands.h"
#include "Quartermaster.h"
#include "Sight.h"
#include "Sortie.h"
#include "TournamentTrial.h"
#include "Wayfinding.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "core/time/TimerUtility.h"
#include "engine/base/Strings.h"
#include "engine/ui/events/EventSystem.h"
#include "guilds/raids/client/RaidManager.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroesManager.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/CruxTier.h"
#include "liveops/towers/TowersManager.h"
#include "missions/daily/DailyMissionManager.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/MissionActions.h"

namespace {

constexpr GameMode kArenas[] = {GameMode::Story, GameMode::Event, GameMode::ToB,
                                GameMode::ToD,   GameMode::Raid,  GameMode::Crux};
// Out of a hundred.
constexpr int kFightsInTheLastMinute = 25, kSkipsAhead = 70, kFalls = 35, kAbsences = 20;
// An arena may have nothing to offer at the moment, so an attempt that leads nowhere is normal and
// another is drawn.
constexpr int kMostTriesToEnter = 50;
constexpr int kMostThingsOpened = 5;
constexpr int kMostLateTaps = 12;
constexpr int kMostStepsBack = 6;
constexpr float kSecondsOfAStep = 0.7f;
// In seconds. The upper bound of a whole-number draw is excluded, so an absence lasts 719 s at
// most.
constexpr int kLongestAbsence = 12 * 60;
constexpr float kLastMinute = 60;
// A battle closes some seconds after its time is up.
constexpr float kLongestClosing = kLastMinute + 15;

void Say(std::string_view what) {
    fmt::print("  {}\n", what);
    // A crash would take the rest with it.
    std::fflush(stdout);
}

// Paths rather than objects, so that sets taken at different moments can be compared even if a
// screen was rebuilt in between.
OrderedSet<std::string> ControlsNow() {
    OrderedSet<std::string> paths;
    for (const Tappable& control : EventSystem::Tappables()) paths.Add(control.object->path());
    return paths;
}

bool IsOpen(Mission& mission) {
    // In a tower the node decides, and a mission without a node counts as closed.
    if (mission.IsInTower()) {
        const TowerEvent::Node* node = TowersManager::instance()
                                           ->GetTowerManager(mission.gameMode())
                                           ->FindNode<TowerEvent::NodeDataMission>(mission.missionId());
        return node && node->IsOpen();
    }
    return mission.visible() && !mission.finished() &&
           mission.RestrictionStatus() == Mission::MissionRestriction::eNoRestriction;
}

// May be smaller than the mission asks for, so Enter compares the count before it sets out.
List<HeroData*> FreeSquad(const Mission& mission) {
    return Quartermaster::BestSquad(mission.numberOfHeroes(), mission.missionId());
}

// How long the battles of that mode can still be fought; zero when they have no end, or there are none.
TimeSpan TimeLeft(GameMode arena) {
    if (arena == GameMode::ToB || arena == GameMode::ToD)
        return TowersManager::instance()->GetTowerManager(arena)->RemainingTime();
    if (arena == GameMode::Raid) {
        const auto raids = RaidManager::StartedRaids();
        // Goes by the first of the started raids.
        return raids.empty() ? TimeSpan() : raids[0]->endsAt() - TimerUtility::CurrentTime();
    }
    if (arena == GameMode::Crux) {
        const auto end = CruxManager::instance()->TournamentEndTime();
        return end ? *end - TimerUtility::CurrentTime() : TimeSpan();
    }
    // Only events have an end to be found here. For the story the loop finds nothing and the
    // result is zero.
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (arena == GameMode::Event && mission->IsEvent() && IsOpen(*mission)) return mission->GetTimeLeftInEvent();
    }
    return {};
}

// Of each hero in each battle that is under way. A new attempt at one begins anew.
OrderedMap<std::string, int> LevelsInBattle() {
    OrderedMap<std::string, int> levels;
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (!mission->started() || mission->gameMode() == GameMode::Crux) continue;
        for (const std::string& heroId : mission->heroesInMission()) {
            // The attempt is part of the key, so a hero who starts over after a cash-in gets a new
            // entry and is not compared with the old level.
            if (const HeroData* hero = HeroesManager::FindHero(heroId))
                levels[fmt::format("{} in attempt {} at {}", heroId, mission->attemptCount(), id)] = hero->heroLevel();
        }
    }
    return levels;
}

class Brawler {
public:
    // Must be built on the quiet map, because the controls on the screen at that moment are what
    // TapOn later leaves alone. The generator must outlive the object.
    explicit Brawler(RandomGenerator& random) : random(random) {}

    void Fight() {
        bool isLastMinute = false;
        for (int tries = 0; !battle; ++tries) {
            if (tries == kMostTriesToEnter) throw GameError("there is no battle to be had");
            // The way to a raid can end on any of its screens.
            Wayfinding::GoToMap();
            const GameMode arena = kArenas[random.Range(0, std::ssize(kArenas))];
            // Set anew on each try, so in the end it describes the one that led into a battle. The
            // absence happens only if the draw comes up.
            isLastMinute = Happens(kFightsInTheLastMinute) && AwaitLastMinute(arena);
            Enter(arena);
            // Stays empty when Enter found nothing, which keeps the loop going. Shared ownership
            // keeps the mission usable after the game has let go of it.
            battle = MissionManager::instance()->currentMission;
        }
        fmt::print("{}{}\n", battle->missionId(), isLastMinute ? " in its last minute" : "");
        Wait(0, 3);
        if (Happens(kSkipsAhead)) SkipAhead();
        if (Happens(kFalls)) Fall();
        OpenThings();
        if (Happens(kAbsences)) BeAway();
        // Here the battle's own clock has to end it, so none of the ends below is played.
        if (isLastMinute) {
            AwaitClosing();
        } else {
            static constexpr void (Brawler::*kEnds[])() = {&Brawler::Win, &Brawler::Leave, &Brawler::Retreat};
            (this->*kEnds[random.Range(0, std::ssize(kEnds))])();
        }
        TapOn();
    }

private:
    // Draws from 0 to 99, so 25 comes true for 0 to 24.
    bool Happens(int percent) { return random.Range(0, 100) < percent; }
    void Wait(float shortest, float longest) { Hands::RunFor(random.Range(shortest, longest)); }
    // Compares the object itself, so it is also false when another mission has taken its place or
    // there is none.
    bool IsOn() const { return MissionManager::CurrentMission() == battle.get() && !battle->finished(); }

    // Stays away until then.
    static bool AwaitLastMinute(GameMode arena) {
        // With ten minutes left it stays away for nine. With a minute or less, or no end at all,
        // it does not wait and says so with false.
        const TimeSpan left = TimeLeft(arena) - TimeSpan::FromSeconds(kLastMinute);
        if (left <= TimeSpan::Zero()) return false;
        Hands::PutAway(left);
        Wayfinding::GoToMap();
        return true;
    }

    // May return without a battle; Fight finds out from the current mission and draws again.
    void Enter(GameMode arena) {
        if (arena == GameMode::Raid) return GuildLife::GoRaiding(random);
        if (arena == GameMode::Crux) return EnterTournament();

        List<Mission*> open;
        for (const auto& [id, mission] : MissionManager::instance()->missions) {
            // A battle under way has its squad already. One that is not begun needs enough free
            // heroes to fill it.
            if (mission->gameMode() == arena && IsOpen(*mission) &&
                (mission->started() || FreeSquad(*mission).count() == mission->numberOfHeroes()))
                open.push_back(mission.get());
        }
        if (open.empty()) return;
        Mission& mission = *open[random.Range(0, open.count())];
        if (mission.started()) return MissionActions::EnterBattle(mission.missionId());
        Sortie::SetOut(mission, FreeSquad(mission));
    }

    static void EnterTournament() {
        const Ref<CruxManager> tournament = CruxManager::instance();
        // Resumes in the league that was joined, or else joins the highest one unlocked. If
        // neither is possible, nothing happens.
        if (tournament->IsJoined()) {
            TournamentTrial::OpenRun({.league = tournament->GetJoinedTier()});
        } else if (tournament->CanJoinTournament() == CruxManager::CanJoinStatus::eCanJoin) {
            TournamentTrial::OpenRun({.league = CruxTier::GetHighestUnlockedTier()});
        }
    }

    // To the last wave of a stage, which is a boss's or a horde.
    void SkipAhead() {
        if (!Wayfinding::IsInBattle() || battle->gameMode() == GameMode::Crux || battle->hasALoopingWave()) return;
        // Drawn from all the stages, so it can also lie behind the present one.
        const int stage = random.Range(1, battle->nbLevels() + 1);
        Say(fmt::format("skips to stage {}", stage));
        Sortie::SkipTo(stage, battle->waves());
        Wait(0, 3);
    }

    void Fall() {
        if (!Wayfinding::IsInBattle()) return;
        Say("falls");
        Brawl::FellParty();
        // The random pause lets the next step fall at different moments after the deaths.
        Wait(0, 8);
    }

    // Long enough for waves to be won meanwhile, or not.
    void BeAway() {
        const int seconds = random.Range(1, kLongestAbsence);
        Say(fmt::format("is minimised for {} s", seconds));
        Hands::PutAway(TimeSpan::FromSeconds(seconds));
    }

    // Follows what each tap brings up, which leads deep into the screens.
    void OpenThings() {
        OrderedSet<std::string> seen;
        for (int left = random.Range(0, kMostThingsOpened + 1); left > 0 && IsOn(); --left) {
            // Keeps what could be tapped before the last tap, so that only controls which have
            // appeared since are accepted. The first look has nothing to compare with and accepts
            // almost anything.
            const OrderedSet<std::string> earlier = std::exchange(seen, ControlsNow());
            const auto mayOpenMore = [&](const std::string& path) {
                return !earlier.Contains(path) && !path.ends_with("/MapButton") && !path.ends_with("/Upgrade");
            };
            if (!TapOneOf(mayOpenMore)) return;
            Wait(0.05f, 1.5f);
        }
    }

    void Win() {
        // After a long absence the game starts again, and there is no battle.
        if (!IsOn() || battle->gameMode() == GameMode::Crux) return;
        LevelManager& driver = *LevelManager::instance();
        // Waves that loop must be ended by the boss fight first. If they still loop after that,
        // the win is given up.
        if (battle->hasALoopingWave()) driver.BeginFightBoss();
        if (battle->hasALoopingWave()) return;
        Say("wins");
        // Puts the mission one stage past its last and lets the game's own check find that it is
        // over.
        driver.SetCurrentLevel(battle->nbLevels() + 1);
        MissionManager::instance()->CheckMissionEnd();
    }

    // Each step needs the one before it, and the chain stops at the first control that is not
    // there.
    void Leave() { CloseThingsAndTap({"TopMenu/MapButton", "GenericPopup/Panel/Buttons/Ok"}); }
    void Retreat() { CloseThingsAndTap({"TopMenu/RewardsButton", "CashInButton", "Buttons/Confirm"}); }

    void CloseThingsAndTap(std::initializer_list<const char*> steps) {
        // Screens left by OpenThings may cover the buttons, so it goes back until the battle is in
        // front, with a limit in case it never is.
        for (int left = kMostStepsBack; left > 0 && IsOn() && !Wayfinding::IsInBattle(); --left) {
            Hands::PressBack();
            Hands::RunFor(kSecondsOfAStep);
        }
        for (const char* step : steps) {
            if (!Wayfinding::TapIfThere(step)) return;
            Say(step);
            Hands::RunFor(kSecondsOfAStep);
        }
    }

    void AwaitClosing() {
        // Looks once a second for up to 75 seconds. A battle that stays open is reported but is
        // not an error here.
        for (float seconds = 0; IsOn() && seconds < kLongestClosing; ++seconds) Hands::RunFor(1);
        Say(IsOn() ? "is not closed" : "is closed");
    }

    // On anything but what the map always offers.
    void TapOn() {
        // Up to twelve taps, each after a short random pause, so that they also hit screens which
        // are still opening or closing.
        for (int left = random.Range(0, kMostLateTaps + 1); left > 0; --left) {
            Wait(0.02f, 0.8f);
            TapOneOf(
                [&](const std::string& path) { return !usual.Contains(path) && !Strings::Contains(path, "/Plates/"); });
        }
    }

    bool TapOneOf(const std::function<bool(const std::string& path)>& accepts) {
        const std::optional<Tappable> control = Sight::AnyControl(random, accepts);
        if (!control) return false;
        // Said before the press, so that if the press brings the game down, the last line names
        // the control.
        Say("taps " + control->object->path());
        Hands::Press(control->position);
        return true;
    }

    RandomGenerator& random;
    // What can be tapped on the quiet map.
    const OrderedSet<std::string> usual = ControlsNow();
    std::shared_ptr<Mission> battle;
};

}  // namespace

void Brawl::Fight(RandomGenerator& random) {
    Wayfinding::GoToMap();
    const auto levelsBefore = LevelsInBattle();
    Brawler(random).Fight();
    Wayfinding::GoToMap();
    // Shows a pause or a change of speed that was not undone on the way back to the map.
    if (Time::scale() != 1) throw GameError(fmt::format("on the map, the time runs at {}", Time::scale()));
    Belongings::ExpectHeroesInOnePlace();
    for (const auto& [hero, level] : LevelsInBattle()) {
        // A hero at level 12 before and 9 after, in the same attempt, is an error. Battles begun
        // in between have no earlier entry and count from 0.
        if (const int before = levelsBefore.ValueOr(hero); level < before)
            throw GameError(fmt::format("{} has fallen from level {} to {}", hero, before, level));
    }
}

void Brawl::FellParty() {
    // Loops over a copy, since a death may change the party while the loop runs.
    for (Hero* hero : List(Party())) {
        hero->currentHealth = 0;
        // An ability may hold a hero to their gun.
        hero->forcedState = nullptr;
        // Last, so that the hero enters this state with no health and no forced state left.
        hero->ChangeState(hero->dieState);
    }
}
