#pragma once

#include "Script.h"
#include "app/Application.h"
#include "app/ScreenSize.h"
#include "engine/base/Random.h"
#include "engine/time/DateTime.h"

struct PlayerOptions {
    LaunchOptions launch;
    ScreenSize size{540, 960};
    uint64_t seed = 1;
    int framesPerSecond = 60;
    DateTime now;
    // Before this one. Each has other luck.
    int launches = 0;
    std::string serverState = "up";
};

// Plays one run of the game through the same input as a person, on a clock that moves only with the frames.
class Player {
public:
    explicit Player(const PlayerOptions& options);

    // Throws when the command fails, or the engine caught an error meanwhile.
    void Perform(const Command& command);
    void Quit() { application.reset(); }
    // Throws when the game talks to a server elsewhere.
    GameServer& localServer() const;

private:
    void See(const Command& command);
    void Shot(const Command& command);
    void Mark(const Command& command);
    void Tap(const Command& command);
    void Hold(const Command& command);
    void Drag(const Command& command);
    void Wheel(const Command& command);
    void Type(const Command& command);
    void Back(const Command& command);
    void Wait(const Command& command);
    void Await(const Command& command);
    void Crowd(const Command& command);
    void Follow(const Command& command);
    void Fight(const Command& command);
    void Wipe(const Command& command);
    void Hunt(const Command& command);
    void Tutorials(const Command& command);
    void Expect(const Command& command);
    void ExpectNo(const Command& command);
    void ExpectFit(const Command& command);
    void ExpectOwned(const Command& command);
    void ExpectApart(const Command& command);
    void ExpectHeroesBack(const Command& command);
    void Resize(const Command& command);
    void Background(const Command& command);
    void Server(const Command& command);
    void Slow(const Command& command);
    void Give(const Command& command);
    void Finish(const Command& command);
    void Climb(const Command& command);
    void Promotions(const Command& command);
    void Announcements(const Command& command);
    void Settle(const Command& command);
    void PlayTournament(const Command& command);
    void PlayBout(const Command& command);
    void CompareSquads(const Command& command);
    void PlaySortie(const Command& command);
    void Explore(const Command& command);
    void Mingle(const Command& command);
    void ClaimLetters(const Command& command);
    void Monkey(const Command& command);
    void PlayBrawls(const Command& command);
    void Autoplay(const Command& command);

    std::optional<Application> application;
    RandomGenerator monkey;
};
