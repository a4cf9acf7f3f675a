#include "core/events/GlobalCallbacks.h"
#include "online/flags/CreateFlagVariable.h"
#include "support/GearTest.h"
#include "support/MissionSupport.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

using ItemIds::kToken;
using testing::ElementsAre;
using testing::HasSubstr;

class WalletTest : public GearTest {
protected:
    void SetUp() override {
        LaunchUnarmed();
        GlobalCallbacks::OnCurrencyChanged.Register([this](const CurrencyChange& change) {
            changes.push_back(fmt::format("{} {}>{}", change.currencyId, change.originalValue, change.newValue));
        });
    }

    static InventoryManager& inventory() { return *InventoryManager::instance(); }

    List<std::string> changes;
};

TEST_F(WalletTest, EveryWriteIsAnnouncedAndUnknownItemsAreNotCredited) {
    inventory().AddInventoryItem(kToken, 5);
    inventory().AddInventoryItem("Moonrock", 5);
    wallet().SetItem(kToken, 5);
    EXPECT_TRUE(inventory().RemoveInventoryItem(kToken, 5));
    wallet().SetItem("Gift", 2);
    EXPECT_THAT(changes, ElementsAre("Item_001_Token 0>5", "Item_001_Token 5>5", "Item_001_Token 5>0", "Gift 0>2"));
}

TEST_F(WalletTest, APriceIsPaidInFullOrNotAtAll) {
    wallet().SetItem(kToken, 10);
    changes.clear();
    const List<CurrencyValue> tooDear[] = {{{kToken, 11}},
                                           {{kToken, 1}, {"Moonrock", 1}},
                                           {{kToken, 1}, {ItemIds::kNugget, 1}},
                                           {{kToken, 6}, {kToken, 6}}};
    for (const auto& price : tooDear) {
        EXPECT_FALSE(inventory().CanPayCurrencies(price));
        EXPECT_FALSE(inventory().PayCurrencies(price));
    }
    EXPECT_FALSE(inventory().RemoveInventoryItem(kToken, 11));
    EXPECT_THAT(CrashlyticsManager::TakeReports(), testing::SizeIs(4));
    EXPECT_TRUE(inventory().CanPayCurrencies({}));
    EXPECT_TRUE(inventory().PayCurrency(kToken, 10));
    EXPECT_THAT(changes, ElementsAre("Item_001_Token 10>0"));
}

TEST_F(WalletTest, GoldStaysInItsMission) {
    auto& current = MissionManager::instance()->currentMission;
    current = nullptr;
    inventory().AddGold(5);
    EXPECT_EQ(inventory().GetCurrentGold(), 0);

    const auto town = current = AddRunningMission("Town");
    inventory().AddGold(100);
    EXPECT_TRUE(inventory().ConsumeGold(30));
    EXPECT_FALSE(inventory().ConsumeGold(71));
    EXPECT_EQ(town->save->GoldSpent, 30);
    current = AddRunningMission("Farm");
    EXPECT_EQ(inventory().GetCurrentGold(), 0);
    current = town;
    EXPECT_EQ(inventory().GetCurrentGold(), 70);
}

TEST_F(WalletTest, RewardsThatNameNothingAreReported) {
    inventory().AddHeroShards("H_999_Nowhere", 10);
    EXPECT_EQ(inventory().CreateNewWeapon("W_Nothing"), -1);
    EXPECT_THAT(CrashlyticsManager::TakeReports(), ElementsAre(HasSubstr("H_999_Nowhere"), HasSubstr("W_Nothing")));
    EXPECT_THAT(changes, ElementsAre());
}

TEST_F(WalletTest, ANewWeaponFollowsTheHighestId) {
    for (int id = 0; id < 3; ++id) EXPECT_EQ(inventory().CreateNewWeapon("W_M_AXE_C_01"), id);
    inventory().weaponsData().Remove(1);
    const WeaponData& bow = NewWeapon("W_R_BOW_R_03");
    EXPECT_EQ(std::tie(bow.id, bow.weaponClass, bow.weaponRarity), std::tuple(3, "Ranged", "2Rare"));
}

TEST_F(WalletTest, TheServerSetsTheGearLimitAndALifetimeValueThatOutlastsItsSilence) {
    const auto receive = [](const GvOnline::Flag& flag) { GlobalCallbacks::OnServerFlagRefresh.NotifyAction(flag); };
    receive({"Limitations.maxWeaponsAndTrinkets", GvOnline::FlagType::Integer, 2});
    for (const bool full : {false, true}) {
        NewWeapon("W_M_AXE_C_01");
        NewTrinket("T_1_C_01");
        EXPECT_EQ(inventory().TooManyWeapons(), full);
        EXPECT_EQ(TrinketsManager::TooManyTrinkets(), full);
    }
    for (const double told : {3.2, 0.05}) {
        receive({"Targeting.lifetimeValueUSD", GvOnline::FlagType::Float, told});
        EXPECT_EQ(inventory().GetCurrentLTVValue(), 3.2f);
    }
}

TEST_F(WalletTest, StartUpRepairsTheEquipment) {
    HeroData& locked = *HeroesManager::FindHero("H_003_Topeka");
    WeaponData& sound = NewWeapon("W_M_AXE_C_01");
    WeaponData& unknown = NewWeapon("W_R_BOW_C_01");
    WeaponData& special = NewWeapon("W_S_STG_C_01");
    const int soundId = sound.id, specialId = special.id;
    weapons().EquipWeapon(walt(), &sound);
    weapons().EquipWeapon(walt(), &unknown);
    weapons().EquipWeapon(locked, &NewWeapon("W_M_AXE_C_01"));
    weapons().ResetGameMode(HeroGameModeEnum::eCrux);
    unknown.weaponId = "W_Retired";
    dottie().HeroSave().rangedData = specialId;
    dottie().HeroSave().meleeData = 77;

    Relaunch();
    RunFor(0.1);
    EXPECT_THAT(CrashlyticsManager::TakeReports(), testing::Contains(HasSubstr("W_Retired")));
    EXPECT_THAT(inventory().weaponsData().Keys(), ElementsAre(soundId, specialId));
    for (const HeroGameModeEnum mode : EnumValues<HeroGameModeEnum>()) {
        EXPECT_EQ(walt().GetSave(mode).meleeData, soundId);
        EXPECT_EQ(walt().GetSave(mode).rangedData, -1);
        EXPECT_EQ(HeroesManager::FindHero("H_003_Topeka")->GetSave(mode).meleeData, -1);
    }
    EXPECT_EQ(dottie().rangedData(), -1);
    EXPECT_EQ(dottie().meleeData(), -1);
}

TEST_F(WalletTest, OnlyASaveFromBefore041LosesItsEquipment) {
    weapons().EquipWeapon(walt(), &NewWeapon("W_M_AXE_C_01"));
    for (const auto& [version, slot] : {std::pair{"0.4.1", 0}, {"0.4.0", -1}}) {
        RelaunchWith([saved = version](Value& save) { save.Set("version", saved); });
        RunFor(0.1);
        EXPECT_EQ(walt().meleeData(), slot) << version;
        EXPECT_EQ(inventory().weaponsData().count(), 1);
    }
}

}  // namespace
