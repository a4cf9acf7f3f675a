#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "core/events/GlobalCallbacks.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "support/GearTest.h"

class GearEquipTest : public GearTest {
protected:
    void SetUp() override { LaunchUnarmed(); }

    static Hero& SendToBattle(HeroData& record) {
        const Ref<Hero> hero = HeroesManager::CreateHero(record.id(), nullptr);
        hero->gameObject().SetActive(false);
        HeroesManager::instance()->heroesInMission.push_back(hero);
        return *hero;
    }
};

TEST_F(GearEquipTest, APieceHasOneHolderAndASlotOnePiece) {
    WeaponData &axe = NewWeapon("W_M_AXE_C_01"), &bat = NewWeapon("W_M_CLB_C_01");
    weapons().EquipWeapon(walt(), &axe);
    weapons().EquipWeapon(dottie(), &bat);
    bat.isLocked = true;
    List<WeaponData*> unequipped;
    GlobalCallbacks::OnWeaponUnequipped.Register([&](WeaponData* each) { unequipped.push_back(each); });

    weapons().EquipWeapon(dottie(), &axe);
    EXPECT_EQ(std::pair(walt().meleeData(), dottie().meleeData()), std::pair(-1, axe.id));
    EXPECT_EQ(axe.heroId(), dottie().id());
    EXPECT_FALSE(bat.isUsed() || bat.isLocked);
    EXPECT_EQ(unequipped, List<WeaponData*>{&bat});
    GlobalCallbacks::OnWeaponUnequipped.UnregisterAll();

    for (const char* id : {"T_1_C_01", "T_2_C_01", "T_2_C_02"}) {
        TrinketsManager::EquipTrinketOnHero(walt().id(), NewTrinket(id));
    }
    EXPECT_EQ(walt().equipedTrinketIds(), (List<int>{1, 3, 0}));
    EXPECT_FALSE(TrinketsManager::GetTrinketInstance(2)->isUsed());
}

TEST_F(GearEquipTest, ANewTournamentCopiesTheLoadoutAndKeepsLocks) {
    WeaponData &axe = NewWeapon("W_M_AXE_C_01"), &bat = NewWeapon("W_M_CLB_C_01");
    TrinketInstance& helmet = NewTrinket("T_1_C_01");
    weapons().EquipWeapon(walt(), &axe);
    TrinketsManager::EquipTrinketOnHero(walt().id(), helmet);
    axe.isLocked = helmet.isLocked = true;

    const HeroGameModeHelper::Scope tournament(HeroGameModeEnum::eCrux);
    weapons().EquipWeapon(dottie(), &bat);
    weapons().ResetGameMode(HeroGameModeEnum::eCrux);
    TrinketsManager::ResetGameMode(HeroGameModeEnum::eCrux);
    EXPECT_EQ(std::pair(walt().meleeData(), dottie().meleeData()), std::pair(axe.id, -1));
    EXPECT_EQ(helmet.heroId(), walt().id());
    EXPECT_TRUE(axe.isLocked && helmet.isLocked);

    EXPECT_TRUE(weapons().IsAvailableInInventory(axe));
    SendToBattle(walt());
    EXPECT_FALSE(weapons().IsAvailableInInventory(axe));
    EXPECT_FALSE(TrinketsManager::IsAvailableInInventory(helmet, TrinketType::TrinketType_1));
}

TEST_F(GearEquipTest, BrokenLinksAreRepaired) {
    WeaponData &axe = NewWeapon("W_M_AXE_C_01"), &bat = NewWeapon("W_M_CLB_C_01");
    axe.EquipOnHero(walt().id());
    bat.EquipOnHero(walt().id());
    dottie().SetWeapon(bat);

    weapons().ParseEquippedWeaponsForError(HeroGameModeEnum::eMain);
    EXPECT_FALSE(axe.isUsed());
    EXPECT_EQ(bat.heroId(), walt().id());
    EXPECT_EQ(std::pair(walt().meleeData(), dottie().meleeData()), std::pair(bat.id, -1));
}

TEST_F(GearEquipTest, AutoEquipPrefersPartnersThenFavouritesThenPower) {
    walt().heroModel.favWeapons = {"Club"};
    for (const auto& [id, design] : weapons().weaponDictionary) design->bestWith.clear();
    weapons().GetWeapon("W_M_SWD_C_01")->bestWith = walt().id();
    const auto choice = [] { return weapons().GetMostPowerfullWeapon(walt(), "Melee"); };

    WeaponData& forbidden = NewWeapon("W_M_CLB_L_05", 5, 10);
    forbidden.weapon->tags.Remove("Any");
    NewWeapon("W_R_HDG_L_05", 5, 10);
    EXPECT_EQ(choice(), nullptr);
    EXPECT_FALSE(weapons().AnyUnequipedWeapon(walt(), "Melee"));

    weapons().EquipWeapon(walt(), &NewWeapon("W_M_AXE_C_01", 2));
    NewWeapon("W_M_AXE_C_01", 2);
    EXPECT_EQ(choice(), nullptr);
    WeaponData& strong = NewWeapon("W_M_AXE_C_01", 3, 10);
    EXPECT_EQ(choice(), &strong);

    for (const char* preferred : {"W_M_CLB_C_01", "W_M_SWD_C_01"}) {
        WeaponData& weak = NewWeapon(preferred);
        EXPECT_EQ(choice(), &weak);
        weapons().EquipWeapon(walt(), &weak);
        EXPECT_EQ(choice(), nullptr);
        EXPECT_TRUE(weapons().IsBetterWeaponAvailable(&weak, walt()));
        WeaponData& better = NewWeapon(preferred, 2);
        EXPECT_EQ(choice(), &better);
        weapons().EquipWeapon(dottie(), &better);
        EXPECT_EQ(choice(), nullptr);
    }
}

TEST_F(GearEquipTest, AutoEquipPrefersAPartnerTrinket) {
    TrinketsManager::GetTrinketModel("T_1_C_01")->bestWith = walt().id();
    TrinketInstance &strong = NewTrinket("T_1_C_02", 3), &partner = NewTrinket("T_1_C_01");
    EXPECT_EQ(TrinketsManager::GetMostPowerfullTrinket(dottie(), TrinketType::TrinketType_1), &strong);
    EXPECT_EQ(TrinketsManager::GetMostPowerfullTrinket(walt(), TrinketType::TrinketType_1), &partner);
    TrinketsManager::EquipTrinketOnHero(walt().id(), partner);
    EXPECT_EQ(TrinketsManager::GetMostPowerfullTrinket(walt(), TrinketType::TrinketType_1), nullptr);
    EXPECT_TRUE(TrinketsManager::IsBetterTrinketAvailable(partner));
    EXPECT_FALSE(TrinketsManager::AnyUnequipedTrinket(TrinketType::TrinketType_2));
}

TEST_F(GearEquipTest, ABattleHeroGetsAnObjectForEachSlotAndKeepsTheUnchanged) {
    Hero& hero = SendToBattle(walt());
    weapons().EquipWeapon(walt(), &NewWeapon("W_R_DHG_C_01"));
    weapons().EquipWeapon(walt(), &NewWeapon("W_S_HVM_C_03"));
    walt().HeroSave().meleeData = 999;
    weapons().RefreshGameplayLoadout(hero);
    EXPECT_EQ(hero.meleeWeapon->id, "W_M_SWD_C_02");
    EXPECT_EQ(hero.rangedWeapon->ammoCurrent, hero.rangedWeapon->ammoMaxCapacity);
    EXPECT_TRUE(hero.rangedWeapon->muzzle[1]->gameObject().IsWithin(hero.gameObject()));
    EXPECT_EQ(hero.specialWeapon->ammoCurrent, 0);
    EXPECT_EQ(hero.specialWeapon->reloadCounter, hero.specialWeapon->reloadTime);
    EXPECT_FALSE(walt().loadoutChanged);

    const Ref<Weapon> guns = hero.rangedWeapon, mallet = hero.specialWeapon;
    weapons().UnequipWeapon(walt(), WeaponType::eSpecial);
    weapons().RefreshGameplayLoadout(hero);
    RunFrame();
    EXPECT_EQ(hero.rangedWeapon.get(), guns.get());
    EXPECT_FALSE(hero.specialWeapon || mallet);
}
