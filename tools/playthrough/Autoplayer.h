#pragma once

#include <string>

#include "Casualties.h"
#include "engine/base/List.h"
#include "engine/time/DateTime.h"

class HeroData;
class Mission;

// Plays the story as a sensible player would, city by city. It fights until it is stuck or has had enough for the day,
// takes what is free, spends what it has earned, and stays away for a night when that does not help. The map, the
// picker, the battle and whatever pops up are played by taps. A night away restarts the game, so nothing of the game is
// kept here.
class Autoplayer {
public:
    // The limit is on the time played, without the time away.
    explicit Autoplayer(TimeSpan limit);

    // Prints a line for each city up to that one. Throws for an unknown id, at the limit, and on a screen with no way
    // out.
    void PlayThrough(const std::string& lastMissionId);
    // Fights for that long in the battle that is on the screen, or else in an open city. False when there is none.
    bool Skirmish(double seconds);
    // In a battle with nothing in front of it, spends the gold on levels and takes up a fight that was lost.
    static void PressOn();
    // What a player does in a moment of battle: spends points and gold, uses abilities and taps a zombie.
    static void MakeAMove();
    // Those that are ready, if there is a zombie to use them on.
    static void UseAbilities();
    static void WhackAZombie();

private:
    enum class Outcome { Finished, Stuck, Tired };

    struct Tally {
        TimeSpan played;
        int nights = 0;
        int cashIns = 0;
        int wipes = 0;
        int fallen = 0;
    };

    void FinishFirstMission();
    bool IsStillClosed(const std::string& id);
    void Finish(const std::string& id);
    void Prepare(const std::string& id);
    void Enter(const std::string& id);
    Outcome Fight(const std::string& id);
    void CashIn();
    void SleepANight();

    Tally SoFar() const;
    void Report(std::string_view name, const Tally& since) const;

    const TimeSpan limit;
    const DateTime began;
    DateTime wokeAt;
    int nights = 0;
    int cashIns = 0;
    Casualties casualties;
};
