/*
 * Plays missions through taps, in the order that the road gives. Finish repeats one cycle for a
 * mission: prepare, enter, fight, and then cash in, sleep or go straight back, depending on the
 * outcome and on whether the squad grew. Fight polls the battle and is where the limit on the
 * played time is enforced. The clock readings tie the methods together: began and nights yield the
 * time played, and wokeAt the length of the current sitting. Missions are passed by id and looked
 * up again after each step, since a night restarts the game.
 */
#include "Autoplayer.h"

#include "Errands.h"
#include "Hands.h"
#include "Quartermaster.h"
#include "Road.h"
#include "Wayfinding.h"
#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/hud/HeroHolderMenu.h"
#include "battle/zombies/Zombie.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/picker/HeroChooseItem.h"
#include "heroes/screens/picker/HeroSelectionHeroesList.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/CityPlate.h"
#include "missions/map/plates/HardModeEntry.h"
#include "missions/model/MissionManager.h"

namespace {

// SleepANight stays away for this long and SoFar subtracts the same amount for each night, so both
// must use this constant.
const TimeSpan kNight = TimeSpan::FromHours(8);
// Counted from the last waking and not from the start of a fight, so it can span several cities.
const TimeSpan kLongestSitting = TimeSpan::FromMinutes(30);
// Without a new stage for this long, the squad is stuck.
const TimeSpan kPatience = TimeSpan::FromMinutes(3);
const TimeSpan kRetryBossAfter = TimeSpan::FromSeconds(30);
constexpr double kSecondsBetweenMoves = 0.5;
// The cap leaves time in the same move for abilities and a tap on a zombie, however rich the squad
// is.
constexpr int kPurchasesInAMove = 4;
// With gold for this many steps, the button is held.
constexpr int kPlentyOfSteps = 150;
constexpr Vec3 kZombieChest{0, 5, 0};
// A cash-in loses the squad's levels, so the squad that follows must be this much stronger.
constexpr double kWorthACashIn = 1.25;

using Road::MissionOf;

// A city that is already begun qualifies too. Null when there is none.
const Mission* AnOpenCity() {
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (mission->gameMode() == GameMode::Story && mission->visible() && !mission->locked() && !mission->finished())
            return mission.get();
    }
    return nullptr;
}

// A mission under way keeps the heroes it began with; before that, this is the squad that would be
// sent. The pointers belong to the running game, so they must not be kept over a night.
List<HeroData*> SquadFor(const Mission& mission) {
    if (!mission.started()) return Quartermaster::BestSquad(mission.numberOfHeroes(), mission.missionId());
    List<HeroData*> squad;
    for (const std::string& id : mission.heroesInMission()) squad.push_back(HeroesManager::FindHero(id));
    return squad;
}

// The getter is a parameter, so that the same sum serves base power and full power.
double PowerOf(const List<HeroData*>& squad, int64_t (HeroData::*power)() const) {
    double total = 0;
    for (const HeroData* hero : squad) total += static_cast<double>((hero->*power)());
    return total;
}

// With a base power of 1000 in the battle, the best squad needs more than 1250. For a mission that
// is not started both sides are the same squad, so the answer is no.
bool HasBetterSquad(const Mission& mission) {
    return PowerOf(Quartermaster::BestSquad(mission.numberOfHeroes(), mission.missionId()),
                   &HeroData::GetBaseHeroPower) >
           kWorthACashIn * PowerOf(SquadFor(mission), &HeroData::GetBaseHeroPower);
}

void TapPlate(const Mission& mission) {
    Wayfinding::DragToAndTap(MapManager::instance()->locationScript->GetCityPlate(mission.location())->gameObject());
}

// The position of a card is looked up anew for each hero, so it does not matter if the list
// changes its order after a tap.
void PickSquad(const Mission& mission) {
    const HeroSelectionScreen& picker = *HeroSelectionScreen::instance();
    for (const HeroData* hero : SquadFor(mission)) {
        const auto& cards = picker.heroesList->heroItems;
        const int index = cards.FindIndex([&](const Ref<HeroChooseItem>& card) { return card->data.get() == hero; });
        if (index < 0) throw GameError(fmt::format("the picker does not offer {}", hero->id()));
        Wayfinding::DragToAndTap(cards[index]->button->gameObject());
    }
    // The button tells whether the game accepts the squad. Asking before the tap gives an error
    // that names the cause.
    if (!picker.startButton->interactable())
        throw GameError(fmt::format("no squad meets the conditions of {}", mission.missionId()));
    Wayfinding::TapIfFree(picker.startButton->gameObject());
    Hands::RunFor(1);
}

GameObject& PartOf(const HeroHolderMenu& card, std::string_view path) {
    return *card.gameObject().Find(path);
}

// The cheapest step first, which keeps the squad level.
void BuyLevels(const List<Ref<HeroHolderMenu>>& cards) {
    // Read again at each comparison, because a purchase changes the price. The list must not be
    // empty, which both callers check.
    const auto price = [](const Ref<HeroHolderMenu>& card) { return card->hero->GetUpgradeCost(); };
    for (int bought = 0; bought < kPurchasesInAMove && Wayfinding::IsInBattle(); ++bought) {
        const Ref<HeroHolderMenu> card = *std::ranges::min_element(cards, std::less(), price);
        const GVNumber gold = InventoryManager::instance()->GetCurrentGold();
        // If the cheapest step is too dear, so are the others.
        if (gold < price(card)) return;
        // At a price of 20 the button is held with more than 3000 gold; with exactly 3000 it gets
        // a plain tap.
        Wayfinding::TapIfFree(PartOf(*card, "Upgrade"), gold > price(card) * kPlentyOfSteps ? 1 : 0);
    }
}

// Needs the battle's HUD in the scene. Cards without a hero are dropped, so callers may use the
// hero of a card they have just fetched.
List<Ref<HeroHolderMenu>> PartyCards() {
    List<Ref<HeroHolderMenu>> cards = Scenes::Find("Hud/HeroList")->GetComponentsInChildren<HeroHolderMenu>();
    cards.RemoveIf([](const Ref<HeroHolderMenu>& card) { return !card->hero; });
    return cards;
}

// The horde's button is tried when the boss's is not there, so at most one of them is tapped.
void RetryLostFight() {
    if (!Wayfinding::TapIfThere("FightBoss")) Wayfinding::TapIfThere("FightHorde");
}

// Needs a current mission, which Fight has checked just before the call.
void ClaimStageRewards() {
    const Mission& mission = *MissionManager::CurrentMission();
    if (mission.missionId() == MissionId::FTUE || mission.GetNbBreadcrubmsToCollect() == 0) return;
    Wayfinding::TapInTurn({"RewardsButton", "ClaimAllButton"});
    Wayfinding::Settle();
}

// Rounds to whole minutes before it splits them, so 59.6 minutes become 1:00 and not 0:60. 125
// minutes become 2:05.
std::string HoursAndMinutes(TimeSpan span) {
    const int minutes = Math::RoundToInt(span.totalMinutes());
    return fmt::format("{}:{:02}", minutes / 60, minutes % 60);
}

}  // namespace

void Autoplayer::MakeAMove() {
    const List<Ref<HeroHolderMenu>> cards = PartyCards();
    if (cards.empty()) return;
    for (const Ref<HeroHolderMenu>& card : cards) {
        // In the first mission only the talents are left alone; purchases, abilities and taps
        // still follow.
        if (MissionManager::instance()->IsFTUEMissionActive()) break;
        card->hero->data->HeroSave().autoAssign = true;
        card->hero->data->AutoAssignTalents();
    }
    BuyLevels(cards);
    UseAbilities();
    WhackAZombie();
}

void Autoplayer::UseAbilities() {
    // Fetches the cards itself, because the purchases before it let the game move on, and because
    // Bout calls this without a move around it.
    for (const Ref<HeroHolderMenu>& card : PartyCards()) {
        // A tap can change the party while the loop runs. The remaining cards then wait for the
        // next call.
        if (!card || !card->hero) return;
        Hero& hero = *card->hero;
        if (hero.ability && hero.ability->status == AbilityStatus::READY &&
            LevelManager::instance()->AcquireTarget(&hero) && Wayfinding::IsInBattle())
            Wayfinding::TapIfFree(PartOf(*card, "AbilityBase/Ability/Use"));
    }
}

void Autoplayer::WhackAZombie() {
    if (!Wayfinding::IsInBattle()) return;
    // The target is the one that the first hero of the party would get.
    const Zombie* zombie = LevelManager::instance()->AcquireTarget(Party()[0].get());
    if (!zombie) return;
    const Vec2 point = Camera::main()->WorldToScreenPoint(zombie->transform().position() + kZombieChest);
    // A press on a point that the interface covers would hit a button instead of the zombie.
    if (!EventSystem::IsOverInterface(point)) Hands::Press(point);
}

// The first sitting starts with the object. This relies on began being declared before wokeAt,
// since members are initialised in that order.
Autoplayer::Autoplayer(TimeSpan limit) : limit(limit), began(Clock::UtcNow()), wokeAt(began) {}

void Autoplayer::PlayThrough(const std::string& lastMissionId) {
    Wayfinding::Settle();
    const List<std::string> road = Road::To(lastMissionId);
    FinishFirstMission();
    for (const std::string& id : road) {
        // Lets a run continue a game in which part of the road is already done.
        if (MissionOf(id).finished()) continue;
        // The last mission is the goal, so it is attempted even when it seems closed. Another one
        // that is closed is passed over for the rest of the run.
        if (id != lastMissionId && IsStillClosed(id)) {
            fmt::print("{:<29} asks for a squad that the player does not have yet\n", id);
            continue;
        }
        // Taken after the check above, so the time which that check spent on preparations is not
        // in the city's line.
        const Tally before = SoFar();
        Finish(id);
        Report(id, before);
    }
    Errands::TakeWhatIsFree();
    // An empty tally as the starting point makes the line cover the whole run.
    Report("in all", {});
    fmt::print("left over: {}\n", Quartermaster::Leftovers());
}

bool Autoplayer::Skirmish(double seconds) {
    if (!Wayfinding::IsInBattle()) {
        const Mission* city = AnOpenCity();
        if (!city) return false;
        TapPlate(*city);
        Wayfinding::TapInTurn({"Buttons/Action/Press"});
        // A city that is already under way opens without the picker.
        if (const auto picker = HeroSelectionScreen::instance(); picker && picker->IsContentActive())
            Wayfinding::StartWithAnySquad(*picker);
        Wayfinding::Settle();
    }
    const bool began = Wayfinding::IsInBattle();
    // Counts down in steps rather than by the clock: 2 seconds make four moves. With 0 there is no
    // move, but the result still says whether there was a battle.
    for (; seconds > 0 && Wayfinding::IsInBattle(); seconds -= kSecondsBetweenMoves) {
        MakeAMove();
        Hands::RunFor(kSecondsBetweenMoves);
    }
    return began;
}

void Autoplayer::PressOn() {
    if (!Wayfinding::IsInBattle()) return;
    if (const List<Ref<HeroHolderMenu>> cards = PartyCards(); !cards.empty()) BuyLevels(cards);
    // Asked again, since the purchases are taps and the battle may have changed meanwhile.
    if (Wayfinding::IsInBattle()) RetryLostFight();
}

// The tutorial leads, and there is neither a way out of it nor anything to prepare.
void Autoplayer::FinishFirstMission() {
    if (MissionOf(MissionId::FTUE).finished()) return;
    // The game may already be inside the mission, and then there is no plate to tap.
    if (Wayfinding::IsOnMap()) TapPlate(MissionOf(MissionId::FTUE));
    do Wayfinding::Settle();
    while (Fight(MissionId::FTUE) != Outcome::Finished);
    Report(MissionId::FTUE, {});
}

// Gear counts towards the power that a hard city asks for.
bool Autoplayer::IsStillClosed(const std::string& id) {
    // An ordinary city is never held to be closed. For a hard one this also spends, since Prepare
    // recruits and shops before the question is asked.
    if (!MissionOf(id).HardMode()) return false;
    Prepare(id);
    return !CanPlayThisHardMission(MissionOf(id));
}

void Autoplayer::Finish(const std::string& id) {
    Prepare(id);
    // The squad may clear the last stages on its own, while the player is away.
    while (!MissionOf(id).finished()) {
        Enter(id);
        const Outcome outcome = Fight(id);
        if (outcome == Outcome::Finished) return;

        // Measured after the fight and before the preparations, so the comparison below shows what
        // the preparations alone have added.
        const double powerBefore = PowerOf(SquadFor(MissionOf(id)), &HeroData::GetHeroPower);
        Prepare(id);
        // The cash-in is reached from inside the battle, hence the second Enter. Without a better
        // squad, a stuck one whose power rose from 5000 to 5200 goes straight back, while one
        // still at 5000 sleeps first.
        if (outcome == Outcome::Stuck && HasBetterSquad(MissionOf(id))) {
            Enter(id);
            CashIn();
        } else if (outcome == Outcome::Tired ||
                   PowerOf(SquadFor(MissionOf(id)), &HeroData::GetHeroPower) <= powerBefore) {
            SleepANight();
        }
        // The night may have brought something free, and after a cash-in another squad may have to
        // be outfitted.
        Prepare(id);
    }
}

// The order matters: what is free can be spent, a recruit can join the squad, and Outfit comes
// last because SquadFor picks from the roster as it is by then.
void Autoplayer::Prepare(const std::string& id) {
    Errands::TakeWhatIsFree();
    Quartermaster::Recruit(id);
    Quartermaster::GoShopping(id);
    Quartermaster::Outfit(SquadFor(MissionOf(id)));
}

void Autoplayer::Enter(const std::string& id) {
    Wayfinding::GoToMap();
    const Mission& mission = MissionOf(id);
    // Must be read before the taps, which start the mission. One that resumes has its squad and
    // shows no picker.
    const bool resumes = mission.started();
    TapPlate(mission);
    Wayfinding::TapInTurn({"Buttons/Action/Press"});
    if (!resumes) PickSquad(mission);
    Wayfinding::Settle();
    // A mission that the squad finished while the player was away is no error; Fight reports it as
    // finished.
    if (MissionManager::CurrentMission() != &mission && !mission.finished())
        throw GameError(fmt::format("{} did not start", id));
}

Autoplayer::Outcome Autoplayer::Fight(const std::string& id) {
    casualties.Watch();
    const Mission& mission = MissionOf(id);
    int stage = mission.currentLevel();
    DateTime advancedAt = Clock::UtcNow(), triedAt = advancedAt;
    while (true) {
        Hands::RunFor(kSecondsBetweenMoves);
        if (!Wayfinding::IsInBattle()) Wayfinding::Settle();
        if (SoFar().played > limit) throw GameError(fmt::format("the time ran out at stage {} of {}", stage, id));
        // A battle that is gone without being finished counts as stuck.
        if (MissionManager::CurrentMission() != &mission)
            return mission.finished() ? Outcome::Finished : Outcome::Stuck;

        const DateTime now = Clock::UtcNow();
        if (std::exchange(stage, mission.currentLevel()) != stage) advancedAt = now;
        ClaimStageRewards();
        if (!Wayfinding::IsInBattle()) continue;
        // Tested before tiredness, so a squad that is both counts as stuck and may cash in.
        if (now - advancedAt > kPatience) return Outcome::Stuck;
        if (now - wokeAt > kLongestSitting) return Outcome::Tired;

        MakeAMove();
        if (!mission.hasALoopingWave()) {
            // Follows the clock while the waves advance, so the wait is measured from the moment
            // they begin to loop. A retry does not reset it: if the waves still loop, the next
            // round taps again.
            triedAt = now;
        } else if (now - triedAt > kRetryBossAfter) {
            RetryLostFight();
        }
    }
}

void Autoplayer::CashIn() {
    // The mission may have ended on the way here, and then there is nothing to cash in.
    if (!MissionManager::CurrentMission()) return;
    Wayfinding::TapInTurn({"RewardsButton", "CashInButton", "Confirm"});
    while (MissionManager::CurrentMission()) Hands::RunFrame();
    ++cashIns;
}

void Autoplayer::SleepANight() {
    Hands::PutAway(kNight);
    // Goes together with the absence above. Without it SoFar would take the eight hours for time
    // played.
    ++nights;
    wokeAt = Clock::UtcNow();
    // Until the restart has torn the old game down.
    Hands::RunFor(2);
}

Autoplayer::Tally Autoplayer::SoFar() const {
    // If the clock has moved on by 17 hours with two nights among them, one hour was played. The
    // values must keep the order of the fields in Tally.
    return {Clock::UtcNow() - began - TimeSpan::FromHours(kNight.totalHours() * nights), nights, cashIns,
            casualties.wipes, casualties.fallen};
}

void Autoplayer::Report(std::string_view name, const Tally& since) const {
    const Tally now = SoFar();
    fmt::print("{:<29} played {:>5}, away {:>3} h, cash-ins {}, wipes {}, fallen {}; {}\n", name,
               HoursAndMinutes(now.played - since.played), (now.nights - since.nights) * kNight.totalHours(),
               now.cashIns - since.cashIns, now.wipes - since.wipes, now.fallen - since.fallen,
               Quartermaster::Stocktaking());
    // Shows each line at once in a long run, even when the output goes to a file or a pipe.
    std::fflush(stdout);
}
