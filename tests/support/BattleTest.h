#pragma once

#include <deque>

#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/party/Party.h"
#include "heroes/rules/Rule.h"
#include "heroes/stats/AbilityId.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "support/GameTest.h"

// The base of tests that fight in the real scene. A test begins with StartBattle(), or with PrepareMission() and
// Enter() when it wants to change the mission first.
class BattleTest : public GameTest {
protected:
    static constexpr char kBillings[] = "H_018_Billings";
    static constexpr char kHouston[] = "H_014_Houston";

    // Returns with the party placed and the first wave spawned, off the screen.
    void StartBattle(const List<std::string>& party = {kBillings, kHouston},
                     const std::string& missionId = MissionId::Burlington);
    // Launches the game if need be, and gives the mission that party, unlocked and with its default weapons.
    Mission& PrepareMission(const List<std::string>& party = {kBillings, kHouston},
                            const std::string& missionId = MissionId::Burlington);
    // As the map does.
    static void Enter(const Mission& mission);
    // Gives the player a rule of that mechanic.
    void Enact(AbilityId mechanic, float value, float secondaryValue = 0);

    // Replaces the wave on the field with that wave of that stage.
    static void JumpTo(int stage, int waveOfStage);
    // Counts every zombie of the wave dead, without a fight or a reward, and runs until the next wave is out.
    static void ClearWave();
    static void KillParty();
    // Runs until a zombie is in play, and gives the one nearest to the first hero.
    static Zombie& AwaitTarget();

    static LevelManager& battle() { return *LevelManager::instance(); }
    static Mission& mission() { return *MissionManager::instance()->currentMission; }
    static Hero& hero(int slot = 0) { return *Party()[slot]; }

private:
    std::deque<Rule> enacted;
};
