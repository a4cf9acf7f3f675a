#pragma once

#include "battle/driver/LevelManager.h"
#include "battle/modes/GameModeManager.h"
#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "engine/codec/Records.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Label.h"
#include "engine/time/Clock.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/RuleSet_ZiRU.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "liveops/tournament/screens/team/CRUXHeroSelectionScreen.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "support/OnlineTest.h"
#include "ui/popups/PopupReferences.h"

// The game, with the tournament open and four heroes to enter it.
class TournamentTest : public OnlineTest {
protected:
    // Two of them are gearheads.
    static inline const List<std::string> kTeam{"H_018_Billings", "H_014_Houston", "H_017_Charlotte", "H_007_Cheyenne"};

    void LaunchTournament() {
        LaunchOnline();
        RunUntil([] { return crux().IsInitialized(); });
        // Or the week's announcement, or a promotion, would cover the hub.
        GameStateManager::Instance()->lastCRUXInstanceId = crux().GetActiveTournamentId();
        profile().lastInterstitialShowTime = DateTime::Max();
        MissionManager::instance()->GetLockMission(CruxManager::FakeCruxMissionId)->save->finished = true;
        MissionManager::instance()->RecalculateUnlockedMissions();
        for (const std::string& id : kTeam) Recruit(id, 1);
    }
    static void Recruit(const std::string& id, int stars) {
        HeroData& hero = *HeroesManager::FindHero(id);
        hero.SetStars(stars);
        hero.SetHeroLockState(HeroData::LockState::Unlocked);
        if (hero.equipedRanged().empty()) hero.GenerateDefaultWeapons();
    }
    static void Finish(Routine routine) {
        const RoutineHandle handle = crux().StartRoutine(std::move(routine));
        RunUntil([&] { return handle.IsDone(); });
    }
    void LaunchJoined(int league = 0) {
        LaunchTournament();
        Finish(crux().JoinTournament(league));
        RunFor(1.1);
    }
    void RelaunchTournament(TimeSpan away = {}) {
        Relaunch(away);
        WatchServer();
        RunUntil([] { return crux().IsInitialized(); });
        RunFor(0.5);
    }
    // The game's own restart, after which the server's next replies are still those that were canned.
    static void RestartTournament() {
        Save();
        Restart();
        RunFor(1);
    }
    template <class Record>
    static RawReply Reply(const Record& record) {
        return {200, Json::Write(Value::Map({{"code", 200}, {"status", "OK"}, {"data", ToValue(record)}}))};
    }
    static RawReply Refusal(int status, int errorCode = ApiRefusal::kBadRequest) {
        return ApiRefusal(status, errorCode, "no").Reply();
    }
    // Lets the client fetch the tournament again, and answers with it changed.
    void AlterTournament(const std::function<void(GvOnline::Tournament&)>& change) {
        auto joined = *Await(online().GetLastJoinedTournament()).payload;
        change(*joined.tournament);
        AnswerNext("/v2/tournaments/recent", {Reply(joined)});
        RestartTournament();
    }
    static void SkipToSecondsBeforeEnd(double seconds) {
        Clock::Advance(crux().TournamentEndTime()->AddSeconds(-seconds) - TimerUtility::CurrentTime());
    }

    static GameObject& Object(std::string_view path) {
        const Ref<GameObject> object = Scenes::Find(path);
        if (!object) throw GameError(fmt::format("there is no {}", path));
        return *object;
    }
    static bool Shows(std::string_view path) { return Scenes::Find(path) && Object(path).activeInHierarchy(); }
    static std::string TextOf(std::string_view path) { return Object(path).GetComponent<Label>()->text(); }
    static void Tap(std::string_view path) {
        TapOn(Object(path));
        RunFor(0.6);
    }
    static void OpenHub() {
        GlobalCallbacks::OnShowCruxMenu.NotifyAction();
        RunFor(0.5);
    }
    // For a player who has joined. The slots may hold the last team.
    static void PickTeam() {
        if (!hub().IsInCruxMenu()) OpenHub();
        Tap("Progress/Content/Column/SelectTeam");
        if (hub().chooseHeroesMenu->CanMissionStart()) return;
        for (const std::string& id : kTeam) hub().chooseHeroesMenu->SelectedHero(*HeroesManager::FindHero(id));
    }
    static void PrepareRun() {
        PickTeam();
        Tap("Team/Content/Column/Start");
    }
    static void StartRun() {
        PrepareRun();
        Tap("TournamentHud/Start");
    }

    static int64_t Held(std::string_view item) { return InventoryManager::generalInventory().Item(item); }
    static void Hold(std::string_view item, int64_t amount) {
        InventoryManager::generalInventory().SetItem(item, amount);
    }
    static CruxManager& crux() { return *CruxManager::instance(); }
    static CRUXMenu& hub() { return *CRUXMenu::instance(); }
    static LevelManager& battle() { return *LevelManager::instance(); }
    static RuleSet_ZiRU& rules() {
        return dynamic_cast<RuleSet_ZiRU&>(*GameModeManager::instance()->GetGameRules(GameMode::Crux));
    }
};
