/*
 * Kills the game again and again, at random moments, and checks that the next launch finds no less
 * than what was known to be saved. Every trial runs in a process of its own, while the folder with
 * the save and the ledger pass from one to the next, so each launch judges the kill before it.
 * After the last trial one more launch checks the last kill, and that no half-written files
 * remain.
 */
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <thread>

#include "Tour.h"
#include "Trials.h"
#include "engine/time/Clock.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"

namespace {

constexpr int kMostMovesBeforeAKill = 60;
constexpr int kMostMicrosecondsToAKill = 30'000;
constexpr int kMostMicrosecondsIntoALaunch = 400'000;
// Less than any save.
constexpr int kMostBytesOfATornSave = 4000;

enum class KillMoment { InPlay, InAWrite, InTheLaunch };

// What the killed process leaves for the next one to check. Every move gets a number, which the save carries in the
// wallet, as an item that the game does not know.
struct KillLedger {
    // The launch must find a move from savedMove to latestMove: the one is known to be saved, the
    // other is the last that was begun.
    int64_t latestMove = 0;
    int64_t savedMove = 0;
    int savedMissions = 0;
    // Where the save that was being written broke off.
    int tornAt = 0;
    DateTime now;
};

// SIGKILL cannot be caught, so no handler or destructor gets to tidy up. The unused parameter lets
// this serve as a signal handler.
void Die(int = 0) {
    raise(SIGKILL);
}

// The thread is detached, so that play goes on and death can strike in the middle of anything.
void DieAfter(int microseconds) {
    std::thread([=] {
        std::this_thread::sleep_for(std::chrono::microseconds(microseconds));
        Die();
    }).detach();
}

// The system lets that many bytes into the file, and then sends a signal.
void DieWhileSaving(int bytes) {
    const rlimit limit{static_cast<rlim_t>(bytes), static_cast<rlim_t>(bytes)};
    // By default SIGXFSZ would end the process as well, but under its own number, and Kill accepts
    // only SIGKILL.
    signal(SIGXFSZ, Die);
    setrlimit(RLIMIT_FSIZE, &limit);
    GameStateManager::Instance()->RequestSave();
    GameStateManager::Instance()->ForceSaveSynchronously();
}

auto& MoveInTheSave() {
    return GameLoadingManager::instance()->grInventory["Moves"];
}

bool IsPlaying() {
    return GameLoadingManager::exists() && GameLoadingManager::instance()->finished();
}

void CheckTheLaunch(KillLedger& ledger) {
    if (!Tour::AwaitLoading()) throw GameError("the save was refused");
    const int64_t found = MoveInTheSave().Get();
    // With move 10 saved and 13 the latest, 10 to 13 pass. A 9 means that a save was lost, and a
    // 14 that a move came from nowhere.
    if (found < ledger.savedMove || found > ledger.latestMove || Trials::FinishedMissions() < ledger.savedMissions)
        throw GameError(fmt::format("move {} was saved, but the launch found move {}", ledger.savedMove, found));
    // What was found becomes the new floor, so a later launch may not fall back behind it.
    ledger.savedMove = found;
}

void MakeANumberedMove(Player& player, KillLedger& ledger, bool saves) {
    if (!IsPlaying()) Tour::AwaitLoading();
    // Counted before the move, so that the ledger does not promise a mission that was finished
    // only during it.
    const int missions = Trials::FinishedMissions();
    // The ledger gets the number no later than the save does, so a kill cannot leave a save that
    // is ahead of it.
    MoveInTheSave() = ++ledger.latestMove;
    GameStateManager::Instance()->RequestSave();
    player.Perform(Command::Parse("monkey 1"));
    ledger.now = Clock::UtcNow();
    GameStateManager& state = *GameStateManager::Instance();
    if (saves) state.ForceSaveSynchronously();
    // Only with the counter at zero, the game in play and the number still in place does the move
    // count as saved. Otherwise the old floor stands, which is the cautious side.
    if (state.saveCounter() > 0 || !IsPlaying() || MoveInTheSave().Get() != ledger.latestMove) return;
    ledger.savedMove = ledger.latestMove;
    ledger.savedMissions = missions;
}

void PlayUntilKilled(const PlayerOptions& options, KillMoment moment, KillLedger& ledger) {
    RandomGenerator random(options.seed);
    // Started before the player is made, so that death can fall anywhere in the launch.
    if (moment == KillMoment::InTheLaunch) DieAfter(random.Range(0, kMostMicrosecondsIntoALaunch));
    Player player(options);
    CheckTheLaunch(ledger);
    const auto move = [&] { MakeANumberedMove(player, ledger, random.Range(0, 3) == 0); };
    // Goes on past the drawn number until the game is in play.
    for (int left = random.Range(0, kMostMovesBeforeAKill); left > 0 || !IsPlaying(); --left) move();
    if (moment == KillMoment::InAWrite) {
        ledger.tornAt = random.Range(1, kMostBytesOfATornSave);
        DieWhileSaving(ledger.tornAt);
        // Reached only if the save stayed within the limit, as crossing it ends the process.
        throw GameError("no save was written");
    }
    // The moves below have no end of their own. The timer is what stops them.
    DieAfter(random.Range(0, kMostMicrosecondsToAKill));
    while (true) move();
}

List<Files::Path> DraftsIn(const Files::Path& folder) {
    List<Files::Path> drafts = Files::InFolder(folder);
    drafts.RemoveIf([](const Files::Path& file) { return !Files::IsDraft(file); });
    return drafts;
}

}  // namespace

void Trials::Kill(const PlayerOptions& original, TrialRange range) {
    using enum KillMoment;
    constexpr KillMoment kMoments[] = {InPlay, InAWrite, InPlay, InAWrite, InTheLaunch};
    const TemporaryFolder folder;
    PlayerOptions options = CopyGame(original, folder.path());
    KillLedger& ledger = Shared<KillLedger>();
    ledger.now = options.now;
    int torn = 0;
    for (int trial = range.first; trial < range.first + range.count; ++trial) {
        // Goes by the trial's number and not its place in the range, so trial 7 is an InPlay kill
        // wherever the range starts.
        const KillMoment moment = kMoments[trial % std::size(kMoments)];
        options.seed = SeedOf(original, trial);
        // The next launch takes up the clock where the killed game left it, so time does not run
        // backwards.
        options.now = ledger.now;
        const int status = RunApart([&] { PlayUntilKilled(options, moment, ledger); });
        if (!WIFSIGNALED(status) || WTERMSIG(status) != SIGKILL)
            throw GameError(fmt::format("kill {} ended with {}", trial, Ending(status)));
        if (moment != InAWrite) continue;
        // The draft must have exactly as many bytes as were let through, which proves that the
        // write broke off at the limit.
        const auto isTorn = [&](const Files::Path& file) { return std::cmp_equal(file_size(file), ledger.tornAt); };
        if (std::ranges::none_of(DraftsIn(folder.path()), isTorn))
            throw GameError(fmt::format("kill {} left no half-written save", trial));
        ++torn;
    }
    options.now = ledger.now;
    const int status = RunApart([&] {
        const Player player(options);
        CheckTheLaunch(ledger);
    });
    if (status != 0) throw GameError("the last launch ended with " + Ending(status));
    // The drafts of all the torn saves must be gone by now, after a launch that was not killed.
    if (!DraftsIn(folder.path()).empty()) throw GameError("half-written files pile up");
    fmt::print("{} kills in {} moves, {} with a save half written\n", range.count, ledger.latestMove, torn);
}
