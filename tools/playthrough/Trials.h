#pragma once

#include <functional>
#include <string>

#include "Player.h"

// Which trials of a kind to run. A trial's number and the seed decide all that is random in it.
struct TrialRange {
    int first = 0;
    int count = 0;
};

// The steps from a quiet map through a purchase or a claim.
struct Deal {
    List<Command> steps;
    // Whether the same steps must bring nothing a second time.
    bool isOnceOnly = false;
};

// These put the game in the options' data folder through hardship, on copies of it, and print what came of it. They
// throw when a trial failed. The process that calls them must have no threads.
namespace Trials {

// Kills the game again and again. Each launch must find the last save that was completed.
void Kill(const PlayerOptions& options, TrialRange range);
// Kills the game at each point of the deal at which something changes hands. The next launch must find all of the deal,
// or none.
void CutOff(const PlayerOptions& options, const Deal& deal, int mostTrials);
// Damages a "save", a "cache" file or a "reply" of the server, and takes the tour.
void Damage(const PlayerOptions& options, std::string_view what, TrialRange range);
// Damages the replies to the calls that the deal makes, and then takes the tour.
void DamageDeal(const PlayerOptions& options, const List<Command>& steps, TrialRange range);

// Runs the work in a process of its own, which is stopped if it hangs. Returns the status as waitpid gives it.
int RunApart(const std::function<void()>& work);
// Runs the work apart on a copy of the game, and returns what it returned. Throws when it fails.
std::string Rehearse(const PlayerOptions& options, const std::function<std::string(const PlayerOptions&)>& work);
// A step that finds nothing to tap ends the deal, but an error that the engine caught is thrown.
void PlayAsFarAsItGoes(Player& player, const List<Command>& steps);
// Describes a status of RunApart.
std::string Ending(int status);
// The options for a copy of the game in that folder.
PlayerOptions CopyGame(PlayerOptions options, const Files::Path& folder);
uint64_t SeedOf(const PlayerOptions& options, int trial);
int FinishedMissions();
void* MapSharedMemory(size_t size);

// A record that a trial's process writes and its parent reads, even after a crash. It lasts until the program ends.
template <class Record>
Record& Shared() {
    return *new (MapSharedMemory(sizeof(Record))) Record();
}

}  // namespace Trials
