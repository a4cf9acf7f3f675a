#include "core/events/GlobalCallbacks.h"
#include "core/tables/GameVariablesData.h"
#include "engine/base/Strings.h"
#include "missions/model/MissionManager.h"
#include "online/flags/CreateFlagVariable.h"
#include "state/tuning/GameVars.h"
#include "support/EngineTest.h"

using GvOnline::FlagType;

class TuningTest : public EngineTest {
protected:
    void StartUp() {
        CreateFlagVariable::instance().Subscribe(saved);
        GameVars::LoadGameVariables();
    }

    void Receive(const GvOnline::Flag& flag) {
        saved.AddFlag(flag);
        GlobalCallbacks::OnServerFlagRefresh.NotifyAction(flag);
    }

    static void RenameVariable(std::string_view from, std::string_view to) {
        GameVariablesData::Substitute(Strings::Replace(Assets::Read("tables/GameVariablesData.csv"), from, to));
    }

    FlagVariableSave saved;
};

TEST_F(TuningTest, WholeConstantsAreTruncatedAndAMissingKeyIsNamed) {
    EXPECT_THROW(GameVars::marketRefreshCost.Value(), GameError);
    RenameVariable("bossPercent,", "bossPercent,12.9\nspare,");
    StartUp();
    EXPECT_EQ(GameVars::bossPercent, 12);
    RenameVariable("heroBaseHeal", "spare");
    EXPECT_THAT(GameVars::LoadGameVariables, testing::ThrowsMessage<GameError>(testing::HasSubstr("heroBaseHeal")));
}

TEST_F(TuningTest, VariablesFollowTheServerAlsoAfterARestart) {
    saved.AddFlag({"Enrage.enrageTimer", FlagType::Float, 2.5});
    StartUp();
    EXPECT_EQ(GameVars::GetEnrageTimer(), 2.5f);
    EXPECT_EQ(GameVars::GetZombieMinimumDamagePercent(), 0.01f);
    EXPECT_EQ(GameVars::marketRefreshCost.Value(), 300);
    Receive({"Shop.marketRefreshCost", FlagType::Integer, 5});
    Receive({"Tutorials.Upgrade_Hero", FlagType::Boolean, false});
    Receive({"CinemaOverride.type_2", FlagType::String, "Item_001_Token"});
    EXPECT_FALSE(GameVars::IsTutorialEnabled(TutorialName::Upgrade_Hero));
    EXPECT_TRUE(GameVars::IsTutorialEnabled(TutorialName::None));
    EXPECT_EQ(GameVars::cinemaRewardTypeOverrides[1].Value(), "Item_001_Token");

    CallbacksHolder::UnregisterAllDelegates();
    StartUp();
    EXPECT_EQ(GameVars::marketRefreshCost.Value(), 5);
    Receive({"Shop.marketRefreshCost", FlagType::Integer, 6});
    EXPECT_EQ(GameVars::marketRefreshCost.Value(), 6);
}

TEST_F(TuningTest, AFlagVariableTellsOnlyOfRealChanges) {
    auto& registry = CreateFlagVariable::instance();
    registry.Subscribe(saved);
    const auto x = registry.Define("x", 3);
    EXPECT_EQ(registry.Define("x", 4), x);
    EXPECT_EQ(registry.Define("x", 4.f), nullptr);
    int changes = 0;
    x->ValueChanged.Add([&] { ++changes; });
    for (const Value& value : {Value(5), Value("5"), Value("five"), Value(2.5), Value()})
        Receive({"x", FlagType::Integer, value});
    Receive({"x", FlagType::String, "seven"});
    EXPECT_EQ(std::pair(x->Value(), changes), std::pair(5, 1));
    EXPECT_EQ(saved.Find("x")->value, Value("5"));

    Receive({"x", FlagType::Float, 7.5});
    EXPECT_EQ(x->Value(), 5);
    EXPECT_EQ(std::pair(saved.Find("x")->type, saved.Find("x")->value), std::pair(FlagType::Integer, Value(7.5)));
}

TEST_F(TuningTest, SavedFlagsAreConvertedToTheVariablesType) {
    saved.flags = {
        {"half", FlagType::Integer, 2.5}, {"absent", FlagType::Empty, nullptr}, {"word", FlagType::String, "many"}};
    auto& registry = CreateFlagVariable::instance();
    registry.Subscribe(saved);
    EXPECT_EQ(registry.Define("half", 9)->Value(), 2);
    EXPECT_EQ(registry.Define("absent", true)->Value(), false);
    EXPECT_EQ(registry.Define("word", 9)->Value(), 9);
    saved.AddFlag({"absent", FlagType::Boolean, true});
    EXPECT_EQ(saved.Find("absent")->type, FlagType::Boolean);
}

TEST_F(TuningTest, TheGentleStartEndsWithItsMissionOrASecondCashIn) {
    saved.flags = {{"Enrage.enrageTimerStartGame", FlagType::Float, 70}, {"Enrage.enrageTimer", FlagType::Float, 20}};
    StartUp();
    const auto save = std::make_shared<MissionSave>();
    Spawn<MissionManager>()->missions["Miss_PvE_05_Raleigh"] =
        Mission::CreateMission(std::make_shared<MissionModel>(), save);
    const auto tuning = [] { return std::pair(GameVars::GetEnrageTimer(), GameVars::GetZombieMinimumDamagePercent()); };
    save->prestigeCount = 1;
    EXPECT_EQ(tuning(), std::pair(70.f, 0.01f));
    save->prestigeCount = 2;
    EXPECT_EQ(tuning(), std::pair(20.f, 0.005f));
    save->prestigeCount = 0;
    save->finished = true;
    EXPECT_EQ(tuning(), std::pair(20.f, 0.005f));
}
