/*
 * Starts the game online while the test is constructed, so that the test body finds it running
 * with its reward table replaced. Both ways of reopening quit first and come back through the same
 * opening step, which puts the table in again and waits for the server's time. The other helpers
 * start, finish or play out missions by changing their state directly.
 */
#pragma once

#include "core/tables/RewardTables.h"
#include "core/time/TimerUtility.h"
#include "engine/time/Clock.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/idle/OfflineProgress.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "support/OnlineTest.h"

// The real game, online, with a few known stage rewards in place of the shipped ones.
class MissionTest : public OnlineTest {
protected:
    static constexpr char kHero[] = "H_018_Billings";

    MissionTest() { Open(); }

    // The device's clock can be set wrong while the game is closed.
    void Reopen(TimeSpan away = {}, TimeSpan deviceClockError = {}) {
        // Quitting saves, so it comes before the clock moves: the time away then lies between the
        // save and the next launch.
        Quit();
        Clock::Advance(away);
        Clock::Adjust(deviceClockError);
        Open(deviceClockError);
    }
    // Unlike RelaunchWith, this goes through Open, so the known rewards are in place again.
    void ReopenWith(const std::function<void(Value& save)>& change) {
        Save();
        Quit();
        Value save = ReadSave();
        change(save);
        WriteSave(save);
        Open();
    }

    static MissionManager& missions() { return *MissionManager::instance(); }
    static Mission& mission(std::string_view id) { return *missions().missions.At(id); }
    static int64_t Owned(std::string_view item) { return InventoryManager::generalInventory().Item(item); }

    // Starts a run without a battle.
    static Mission& Begin(std::string_view id) {
        Mission& begun = mission(id);
        begun.ResetMissionProgress();
        // Set after the reset, so that it cannot undo them.
        begun.save->started = true;
        begun.save->startTime = TimerUtility::CurrentTime();
        begun.heroesInMission() = {kHero};
        NoteEventEnd(begun);
        return begun;
    }
    static void Finish(std::initializer_list<const char*> ids) {
        for (const char* id : ids) Begin(id).FinishMission();
    }
    static void PlayToTheEnd(Mission& played) {
        missions().ChangeCurrentMission(played.missionId());
        // One past the last level: with 10 levels this sets 11. The check that follows takes no
        // mission, which is why this one is made current first.
        played.SetCurrentLevel(played.nbLevels() + 1);
        missions().CheckMissionEnd();
        missions().ResetCurrentMission();
    }

private:
    void Open(TimeSpan deviceClockError = {}) {
        BeginLaunch();
        // Cancels the device's error on the server: a device one hour fast gives it an offset of
        // minus one hour.
        server().SetClockOffset(-deviceClockError);
        // Done between the two halves of the launch, so the table is there before loading ends.
        // The stages come as 10, 2, 5, not in rising order.
        BreadcrumbsData::Substitute(
            "Mission_ID,Stage,Reward_Type,Reward_Tag1,Value\n"
            "Miss_PvE_01_Burlington,10,Token,Item_001_Token,100\n"
            "Miss_PvE_01_Burlington,2,Token,Item_001_Token,1\n"
            "Miss_PvE_01_Burlington,5,Token,Item_001_Token,10\n"
            "Miss_Daily_Supplies,15,Token,Item_001_Token,7\n");
        FinishLoading();
        RunUntilOnline();
    }
};
