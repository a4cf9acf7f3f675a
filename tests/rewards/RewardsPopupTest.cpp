#include "core/locale/Locale.h"
#include "engine/scene/Templates.h"
#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/popups/RewardsPopup.h"
#include "rewards/popups/RewardsRaidPopup.h"
#include "shop/purchases/IAPManager.h"
#include "support/GameTest.h"
#include "ui/popups/PopupReferences.h"

using RewardsPopupTest = GameTest;

TEST_F(RewardsPopupTest, OnlyWhatIsNewAndSpecialIsRevealed) {
    Launch();
    const std::tuple<RewardType, const char*, float, const char*> cases[] = {
        {RewardType::Hero, "H_003_Topeka", 39, "Single"},
        {RewardType::Hero, "H_003_Topeka", 1, "NewHero"},
        {RewardType::Hero, "H_003_Topeka", 40, "Single"},
        {RewardType::Weapon, "W_R_BOW_C_02", 1, "Single"},
        {RewardType::Weapon, "W_R_ASS_L_04", 1, "NewWeapon"},
        {RewardType::Weapon, "W_R_ASS_L_04", 1, "Single"},
        {RewardType::Trinket, "3Epic", 1, "NewTrinket"},
        {RewardType::Sugarlof, ItemIds::kSugarloaf, 50, "Single"}};
    for (const auto& [type, tag, value, page] : cases) {
        const auto reward = std::make_shared<Reward>(type, tag, value);
        RewardsManager::instance()->CollectReward(*reward);
        PopupReferences::instance()->ShowRewardsPopup(RewardList{reward});
        RunFor(0.5);
        const Ref<RewardsPopup> popup = Scenes::FindFirst<RewardsPopup>();
        for (const std::string_view each : {"Single", "NewHero", "NewWeapon", "NewTrinket"}) {
            EXPECT_EQ(popup->gameObject().FindDescendant(each)->activeInHierarchy(), each == page) << tag << each;
        }
        popup->DisableObject();
        RunFrame();
    }
    EXPECT_EQ(Locale::missingKeys().items(), List<std::string>{});
}

TEST_F(RewardsPopupTest, AChestShowsWhatItHeld) {
    Launch();
    const auto reward = std::make_shared<Reward>(RewardType::Chest, "Chest_Common", 2);
    const int64_t tokens = InventoryManager::generalInventory().Item(ItemIds::kToken);
    ASSERT_TRUE(RewardsManager::instance()->CollectReward(*reward));
    EXPECT_EQ(InventoryManager::generalInventory().Item(ItemIds::kToken) - tokens, 100);
    PopupReferences::instance()->ShowRewardsPopup(reward);
    RunFor(0.5);
    const auto icons =
        Scenes::FindFirst<RewardsPopup>()->gameObject().FindDescendant("List")->Find("Items")->children();
    EXPECT_EQ(std::ranges::count_if(icons, &GameObject::activeSelf), 6);
}

TEST_F(RewardsPopupTest, ThePreregistrationPopupKeepsTheDismissAction) {
    Launch();
    bool dismissed = false;
    PopupReferences::instance()->ShowRewardsPopup(RewardList{IAPManager::GetPreregistrationReward()},
                                                  [&] { dismissed = true; });
    const Ref<RewardsPopup> popup = Scenes::FindFirst<RewardsPopup>();
    EXPECT_TRUE(popup->gameObject().name().starts_with("Preregistration"));
    popup->DisableObjectWithDismissAction();
    EXPECT_TRUE(dismissed);
}

TEST_F(RewardsPopupTest, TheRaidPopupSharesOutTheCashAndHidesSpareRows) {
    Launch();
    const auto popup = PopupReferences::instance()->Open<RewardsRaidPopup>(Templates::Load("Rewards/RaidPopup"));
    popup->SetupPopup("Mall", RaidRewardModel({"", {{.tier = 1}, {.tier = 2}}}), 2000, {{1, 3, 5}});
    const Ref<GameObject> rank = popup->gameObject().FindDescendant("Rank_1");
    EXPECT_EQ(rank->Find("Ranks")->GetComponent<Label>()->text(), "Rank 1-3");
    EXPECT_EQ(rank->FindDescendant("Amount")->GetComponent<Label>()->text(), "100");

    popup->SetupPopup("Mall", RaidRewardModel({"", {{.tier = 1}}}), 2000, {});
    EXPECT_FALSE(rank->activeSelf());
    EXPECT_FALSE(popup->gameObject().FindDescendant("Tier_2")->activeSelf());
}
