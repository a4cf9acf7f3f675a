#include "core/curves/AnimationCurveExtensions.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/pools/GameObjectPool.h"
#include "core/pools/PoolManager.h"
#include "core/time/TimedCounter.h"
#include "core/time/TimerUtility.h"
#include "engine/time/Clock.h"
#include "support/EngineTest.h"

namespace {

class Counter : public LoomSingleton<Counter> {
public:
    void Count() { ++calls; }
    void Observe(const Notification& notification) { calls += notification.sender.As<Counter>() == this ? 10 : 1; }

    int calls = 0;
};

class Survivor : public LoomSingleton<Survivor> {
    bool ResetBehaviour() override { return false; }
};

using Foundation = EngineTest;

TEST_F(Foundation, APurgeResetsTheFirstInstanceAndSparesSurvivors) {
    const auto first = Spawn<Counter>();
    const auto duplicate = Spawn<Counter>();
    Spawn<Survivor>();
    EXPECT_EQ(Counter::instance(), first);
    LoomSingletonHolder::PurgeSingletons();
    EXPECT_FALSE(Counter::exists());
    Engine::Step();
    EXPECT_TRUE(!first && duplicate && Survivor::exists());
}

TEST_F(Foundation, TypedEventsCountRegistrationsUntilTheRestart) {
    Counter* counter = Spawn<Counter>();
    auto& event = GlobalCallbacks::OnNameChanged;
    for (int i = 0; i < 3; ++i) event.Register(counter, &Counter::Count);
    event.Unregister(counter, &Counter::Count);
    event.NotifyAction();
    CallbacksHolder::UnregisterAllDelegates();
    event.NotifyAction();
    EXPECT_EQ(counter->calls, 2);
}

TEST_F(Foundation, ObserversAreListedOnceAndOutliveAFailingOne) {
    Counter* counter = Spawn<Counter>();
    const NotificationCenter::Observer observer{counter, &Counter::Observe};
    NotificationCenter::AddObserver([](const Notification&) { throw GameError("broken"); }, "Ping");
    NotificationCenter::AddObserver(observer, "Ping");
    NotificationCenter::RemoveObserver(observer, "Ping");
    NotificationCenter::AddObserver(observer, "Ping");
    NotificationCenter::PostNotification("Ping", counter);
    NotificationCenter::RemoveObserver(observer, "Ping");
    NotificationCenter::PostNotification("Ping");
    EXPECT_EQ(counter->calls, 10);
    EXPECT_THAT(Errors::Take(), testing::Contains("Ping: broken"));
}

TEST_F(Foundation, PoolsReuseWhatIsSwitchedOff) {
    Spawn<PoolManager>();
    const auto coin = GameObject::Create("Coin");
    const auto first = PoolManager::Get(coin);
    const auto second = PoolManager::Get(coin);
    const SpawnRef<Transform> firstLife = &second->transform();
    DestroyImmediate(first);
    PoolManager::Release(second);
    EXPECT_EQ(PoolManager::Get(coin), second);
    EXPECT_FALSE(firstLife);
    PoolManager::FreePool(coin, false);
    EXPECT_FALSE(second->activeSelf());
    PoolManager::FreePool(coin, true);
    Engine::Step();
    EXPECT_FALSE(second || PoolManager::GetPool(coin));

    GameObjectPool<Transform> cells(&coin->transform(), GameObject::Create("Grid"), 1);
    const auto oldest = cells.GetNext();
    const auto extra = cells.GetNext();
    cells.Return(extra);
    cells.Return(oldest);
    EXPECT_EQ(cells.GetNext(), extra);
}

TEST_F(Foundation, CountersRefillAtTenOnTheServersClock) {
    const DateTime nine(2030, 5, 1, 9, 0, 0, DateTimeKind::Utc);
    Clock::Fix(nine.AddDays(3).AddSeconds(0.7));
    TimerUtility::SetServerDateTime(nine);
    EXPECT_EQ(TimerUtility::TimeOffsetSeconds(), 3 * 86400);

    TimedCounter pulls = TimedCounter::LoadTimedCounter("", 2, [] { return 1; });
    EXPECT_TRUE(pulls.ConsumeCharge());
    pulls = TimedCounter::LoadTimedCounter(pulls.SerialisizeSave(), 2, [] { return 1; });
    Clock::Advance(TimeSpan::FromHours(1));
    EXPECT_FALSE(pulls.ConsumeCharge());
    EXPECT_EQ(TimerUtility::NextRefreshDate(), nine.AddHours(25));
    Clock::Advance(TimeSpan::FromSeconds(1));
    EXPECT_TRUE(pulls.CanConsume());
    EXPECT_EQ(pulls.NextResetDt(), nine.AddHours(49));

    // One that was used while the clock ran years ahead.
    TimerUtility::SetServerDateTime(nine.AddYears(9));
    EXPECT_TRUE(pulls.ConsumeCharge());
    TimerUtility::SetServerDateTime(nine);
    EXPECT_TRUE(pulls.CanConsume());
    Clock::FollowSystem();
}

TEST_F(Foundation, CountdownsChangeOnlyWithAShownUnit) {
    const auto hours = TimeSpan::FromHours(25);
    EXPECT_FALSE(TimerUtility::FormatTimeIntervalIfDifferent(hours, hours + TimeSpan::FromMinutes(5), true));
    EXPECT_TRUE(TimerUtility::FormatTimeIntervalIfDifferent(hours, hours + TimeSpan::FromMinutes(5), false));
    EXPECT_EQ(TimerUtility::FormatSecondsDeprecated(90061, true), "1d 1h");
    EXPECT_EQ(TimerUtility::FormatSecondsDeprecated(90000, false), "25h");
}

TEST_F(Foundation, AnArcPassesThroughAPointInTheAir) {
    const Curve hop{{0, 0}, {0.5f, 1.5f}, {1, 0}};
    const auto arc = AnimationCurveExtensions::GetOffsetsForLine(hop, {4, 0, 0}, {10, 0, 0}, 3, 0.5f);
    EXPECT_EQ(AnimationCurveExtensions::EvaluateOnLine(hop, 0.5f, arc.newStart, {10, 0, 0}, arc.height), Vec3(4, 3, 0));
}

}  // namespace
