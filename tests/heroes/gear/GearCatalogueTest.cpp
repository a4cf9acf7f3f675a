#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "engine/render/Sprite.h"
#include "support/GearTest.h"

using GearCatalogueTest = GearTest;

namespace {

void ExpectCompleteDesign(const std::string& id, const std::string& bestWith, const std::string& rarity,
                          const GearItem& owned) {
    EXPECT_TRUE(Sprite::Find(id));
    EXPECT_NE(Locale::GetString(id), id);
    EXPECT_TRUE(bestWith.empty() || HeroesManager::FindHero(bestWith));
    EXPECT_EQ(owned.upgradeRows().count(), GearItem::GetStarCap(rarity));
    const InventoryWrapper wallet = InventoryManager::instance()->generalInventory();
    for (const GearUpgradeData& row : owned.upgradeRows()) {
        EXPECT_TRUE(wallet.ContainsKey(row.scrapType));
        for (const auto& [item, count] : row.materials) EXPECT_TRUE(wallet.ContainsKey(item)) << item;
    }
}

}  // namespace

TEST_F(GearCatalogueTest, EveryDesignIsCompleteAndEveryGripIsUsed) {
    Launch();
    OrderedSet<WeaponGripTypeMelee> meleeGrips;
    OrderedSet<WeaponGripTypeRanged> rangedGrips;
    for (const auto& [id, design] : weapons().weaponDictionary) {
        SCOPED_TRACE(id);
        const WeaponData& owned = NewWeapon(id);
        ExpectCompleteDesign(id, design->bestWith, design->rarity, owned);
        EXPECT_EQ(WeaponData::GetWeaponTypeFromWeaponId(id), design->weaponType);
        EXPECT_EQ(weapons().GetWeaponFromNumber(design->NO), design);
        EXPECT_GT(owned.GetNextWeaponPower(), owned.power.Get());
        for (const WeaponEffect& effect : design->weaponEffects) {
            EXPECT_TRUE(Strings::Contains(effect.GetEffectDescription(2, true), "</color>% chance"));
        }
        if (const Ref<MeleeWeapon> melee = design->GetComponent<MeleeWeapon>()) meleeGrips.Add(melee->meleeGrip);
        if (const Ref<RangedWeapon> ranged = design->GetComponent<RangedWeapon>()) rangedGrips.Add(ranged->grip);
    }
    EXPECT_EQ(meleeGrips.count(), EnumValues<WeaponGripTypeMelee>().count());
    EXPECT_EQ(rangedGrips.count(), EnumValues<WeaponGripTypeRanged>().count());

    for (const auto& [id, model] : TrinketsManager::trinketModels) {
        SCOPED_TRACE(id);
        const TrinketInstance& owned = NewTrinket(id);
        ExpectCompleteDesign(id, model->bestWith, model->rarity, owned);
        EXPECT_NE(owned.GetTrinketType(), TrinketType::Invalid);
        EXPECT_GT(owned.powerNext.Get(), owned.power.Get());
    }
}

TEST_F(GearCatalogueTest, DropsMatchEveryTagUnlessOneNamesADesign) {
    Launch();
    weapons().GetWeapon("W_M_HVM_R_02")->canDrop = false;
    const List<Ref<Weapon>> drops = weapons().GetDroppableWeaponsWithTags({"HeavyMelee", "2Rare", "Melee"});
    ASSERT_EQ(drops.count(), 1);
    EXPECT_EQ(drops[0]->id, "W_M_HVM_R_03");
    EXPECT_EQ(weapons().GetRandomWeaponWithTags({"Ranged", "W_M_HVM_R_02"})->id, "W_M_HVM_R_02");
    EXPECT_FALSE(weapons().GetRandomWeaponWithTags({"Ranged", "Melee"}));
    EXPECT_EQ(TrinketsManager::GetRandomTrinketWithTags({"Gold", "3Epic"})->id, "T_3_L_07");
    EXPECT_EQ(TrinketsManager::GetRandomTrinketWithTags({}), nullptr);
}
