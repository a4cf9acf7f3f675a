#pragma once

#include <string>

// Measures what a run of the weekly tournament scores, which the rivals and the leagues are tuned by.
namespace TournamentTrial {

// Whether heroes and weapons are chosen against the week's rule, just for their power, or for the rule.
enum class Team { Unfit, Strongest, Fitting };

struct Terms {
    int league = 0;
    Team team = Team::Strongest;
    // The level of all six upgrades, which are not paid for.
    int upgrades = 0;
    // A hero of the player's who is in the team whatever the rule, or none.
    std::string guestId;
};

// From the map, and back to it. It joins the league if need be, and returns a line on the result.
std::string Play(Terms terms);
// From the map onto the field of a run, which does not begin by itself.
void OpenRun(const Terms& terms);

}  // namespace TournamentTrial
