#include <malloc.h>

#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "EventfulGame.h"
#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/render/Batcher.h"
#include "engine/render/Screen.h"
#include "engine/render/ShaderWarmUp.h"
#include "engine/time/ThreadStopwatch.h"
#include "heroes/party/Party.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "tutorial/StoryMenu.h"

namespace {

constexpr int kBattleFramesPerMinute = 3600;
constexpr size_t kPartySize = 4;

// Four fully equipped heroes, who never fall, in a mission of plain zombies with that many to a wave.
class LateBattle {
public:
    explicit LateBattle(int zombies) {
        const auto oneKind = std::make_shared<ZombieWaveTemplate>();
        oneKind->zombieHealthRelative[ZombieTypes::Zb_01] = 1;
        mission.model->waveTemplates = {oneKind};
        mission.model->averageZombies = zombies;
        Send(HeroesManager::heroRoster().Keys());
    }

    // The first four of them.
    void Send(List<std::string> heroes) {
        if (MissionManager::CurrentMission()) MapManager::instance()->MapButtonClicked(false);
        heroes.resize(std::min(heroes.size(), kPartySize));
        mission.heroesInMission() = heroes;
        MapManager::instance()->HideMap();
        battle.StartMission(mission.missionId());
        StoryMenu::instance()->FinishStory();
    }

    void Step(float seconds = Engine::kFrameSeconds) {
        for (Hero* hero : Party()) hero->currentHealth = hero->GetMaxHealth();
        battle.ResetEnrage();
        Clock::Advance(TimeSpan::FromSeconds(seconds));
        Engine::Step(seconds);
    }

    EventfulGame game;
    Mission& mission = *MissionManager::FindMission(MissionId::Burlington);
    LevelManager& battle = *LevelManager::instance();
};

// A wave that never thins, all of it in play. Damage kills nobody, and whoever a skill kills outright is replaced.
class EndlessFight : public LateBattle {
public:
    explicit EndlessFight(int zombies) : LateBattle(zombies), size(zombies) {
        constexpr int kWarmUpFrames = 600;
        battle.ResetZombies();
        for (int i = 0; i < kWarmUpFrames; ++i) {
            Step();
            // So that the launch's downloads arrive now, and not among the measured frames.
            Workers::Settle();
        }
    }

    void Step(float seconds = Engine::kFrameSeconds) {
        if (battle.activeZombies.count() < size) Reinforce();
        LateBattle::Step(seconds);
    }

    static int CountInPlay() { return LevelManager::instance()->GetZombies_OrderByHP(-1, true, false).count(); }

private:
    void Reinforce() {
        const int standing = battle.activeZombies.count();
        mission.model->averageZombies = size - standing;
        battle.SpawnWave(WaveType::Standard);
        for (int i = standing; i < battle.activeZombies.count(); ++i) {
            Zombie* zombie = battle.activeZombies[i];
            zombie->hp = zombie->currentHp = 1e30;
            const float x = Random::Range(0.0f, battle.minPositionForTarget);
            zombie->transform().SetPosition({x, 0, battle.GetRandomLane()});
        }
    }

    int size;
};

void BattleFrame(benchmark::State& state) {
    EndlessFight fight(static_cast<int>(state.range()));
    MeasureWarm(state, [&] { fight.Step(); });
    state.counters["zombies"] = EndlessFight::CountInPlay();
}
BENCHMARK(BattleFrame)->Arg(60)->Arg(480)->Iterations(1200)->Unit(benchmark::kMillisecond);

// With the scenery and the HUD, at 540 by 960. The time includes reading the picture back.
void BattleFrameDrawn(benchmark::State& state) {
    constexpr int kWarmUpPictures = 10;
    EndlessFight fight(60);
    const auto drawFrame = [&] {
        const int callsBefore = Batcher::drawCalls();
        fight.Step();
        benchmark::DoNotOptimize(Screen::Capture());
        return Batcher::drawCalls() - callsBefore;
    };
    for (int i = 0; i < kWarmUpPictures; ++i) drawFrame();
    int mostCalls = 0;
    for (auto _ : state) mostCalls = std::max(mostCalls, drawFrame());
    state.counters["mostDrawCalls"] = mostCalls;
    state.counters["zombies"] = EndlessFight::CountInPlay();
}
BENCHMARK(BattleFrameDrawn)->Iterations(200)->UseRealTime()->Unit(benchmark::kMillisecond);

// Every hero's ability for the first time, one after the other. The time is the main thread's longest frame, drawing
// included, and the label names whose it was. Run it alone for a cold figure.
void WorstFrameOfAnyAbility(benchmark::State& state) {
    constexpr float kSecondsOfAFrame = 0.1f;
    constexpr int kFramesOfAUse = 20;
    EndlessFight fight(60);
    ShaderWarmUp().Finish();
    const auto worstFrameAfter = [&](const std::function<void()>& tap) {
        double worst = 0;
        for (int frame = 0; frame < kFramesOfAUse; ++frame) {
            const ThreadStopwatch stopwatch;
            if (frame == 0) tap();
            fight.Step(kSecondsOfAFrame);
            Screen::Refresh();
            worst = std::max(worst, stopwatch.seconds());
            // As showing it would, this waits until the picture is done.
            Screen::Read();
        }
        return worst;
    };
    List<std::pair<double, std::string>> uses;
    for (auto _ : state) {
        for (List<std::string> waiting = HeroesManager::heroRoster().Keys(); !waiting.empty();) {
            fight.Send(waiting);
            worstFrameAfter([] {});
            for (const Ref<Hero> hero : List(Party())) {
                const double worst = worstFrameAfter([&] {
                    hero->ability->status = AbilityStatus::READY;
                    hero->ability->Use();
                });
                uses.emplace_back(worst, hero->data->id());
            }
            for (const std::string& sent : fight.mission.heroesInMission()) waiting.Remove(sent);
        }
        uses.Sort(std::greater());
        state.SetIterationTime(uses[0].first);
    }
    state.SetLabel(uses[0].second);
    state.counters["abilities"] = uses.count();
    state.counters["median_ms"] = uses[uses.count() / 2].first * 1000;
}
BENCHMARK(WorstFrameOfAnyAbility)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

double HeapKilobytes() {
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1024;
}

// Real waves, with their deaths, coins, bosses, hordes, scrolls and saves: the mission's first stages, over and over.
// The heap is read once the pools have filled, and after each half of the hour that follows.
void BattleMemoryOverAnHour(benchmark::State& state) {
    constexpr int kWarmUpMinutes = 10;
    LateBattle fight(60);
    int laps = 0;
    const auto heapAfter = [&](int minutes) {
        for (int frame = 0; frame < minutes * kBattleFramesPerMinute; ++frame) {
            fight.Step();
            if (fight.mission.currentLevel() < fight.mission.nbLevels()) continue;
            fight.battle.SetCurrentLevel(1);
            fight.battle.SetCurrentWave(fight.battle.GetCurrentWaveForLevel());
            ++laps;
        }
        Workers::Settle();
        return HeapKilobytes();
    };
    const double atStart = heapAfter(kWarmUpMinutes);
    for (auto _ : state) {
        state.counters["kBGrownAt30min"] = heapAfter(30) - atStart;
        state.counters["kBGrownAt60min"] = heapAfter(30) - atStart;
    }
    state.counters["kBAtStart"] = atStart;
    state.counters["laps"] = laps;
}
BENCHMARK(BattleMemoryOverAnHour)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
