#include "battle/combat/heroes/HeroRecords.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "core/enums/RewardType.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "core/tables/Tables.h"
#include "engine/scene/Templates.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroShardProgres.h"
#include "heroes/roster/HeroSpineData.h"
#include "heroes/screens/cards/WeaponItem.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/page/BestWithContainer.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/page/HeroTabEffectsManager.h"
#include "heroes/screens/page/HeroTabMenu.h"
#include "heroes/screens/shards/HeroRewardShard.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "state/save/GameStateManager.h"
#include "state/tuning/GameVars.h"
#include "support/BattleTest.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/OnelinerManager.h"
#include "ui/menus/MenuController.h"
#include "ui/popups/EventListeners.h"

class HeroMenuTest : public BattleTest {
protected:
    HeroMenuTest() { StartBattle(); }

    static HeroMenu& page() { return *HeroMenu::gameplayInstance(); }
    static HeroData& walt() { return *HeroesManager::FindHero(kBillings); }
    static GameObject& part(std::string_view name) { return *page().content->FindDescendant(name); }
    static int64_t Balance(std::string_view id) { return InventoryManager::generalInventory().Item(id); }
    static void SetBalance(std::string_view id, int64_t amount) {
        InventoryManager::generalInventory().SetItem(id, amount);
    }
    static void Open() {
        page().ShowHeroMenu(walt(), 0, true);
        RunFor(0.1);
    }
    static void Tap(GameObject& target) {
        TapOn(target);
        RunFor(0.5);
    }
    static std::string TextOf(const GameObject& object) { return object.GetComponentInChildren<Label>()->plainText(); }
    static GameObject& Place(std::string_view templatePath) {
        return Instantiate(Templates::Load<RectTransform>(templatePath), page().content)->gameObject();
    }
    static void Back() {
        EventListeners::instance()->PopMenu();
        RunFor(0.5);
    }
};

TEST_F(HeroMenuTest, GearComesOffAndGoesBackOnUnlessLocked) {
    walt().GenerateDefaultWeapons();
    Open();
    const int ranged = walt().rangedData();
    Tap(*part("Ranged").FindDescendant("Lock"));
    Tap(part("UnequipAll"));
    EXPECT_EQ(walt().GetEquippedWeapon(WeaponType::eMelee), nullptr);
    EXPECT_EQ(walt().rangedData(), ranged);
    EXPECT_FALSE(part("UnequipAll").GetComponent<Button>()->interactable()) << "only a locked gun is left";

    Tap(part("AutoEquip"));
    EXPECT_TRUE(part("UnequipAll").GetComponent<Button>()->interactable());
    EXPECT_NE(walt().GetEquippedWeapon(WeaponType::eMelee), nullptr);
    EXPECT_TRUE(part("Melee").Find("Card")->activeSelf());
    EXPECT_EQ(walt().rangedData(), ranged);
}

TEST_F(HeroMenuTest, AStarIsRefusedUntilItCanBePaidAndBackClosesOneScreenAtATime) {
    const HeroUpgradeEntry& step = *HeroesManager::instance()->GetHeroUpgradeData(walt());
    const int stars = walt().stars();
    SetBalance(ItemIds::Shard(kBillings), step.Shards - 1);
    SetBalance(ItemIds::kToken, step.Cost + 5);
    Open();
    EXPECT_THAT(TextOf(part("Evolve")), testing::EndsWith(fmt::format(" {} / {}", step.Cost + 5, step.Cost)));
    Tap(part("Evolve"));
    EXPECT_EQ(walt().stars(), stars);
    EXPECT_EQ(Balance(ItemIds::kToken), step.Cost + 5);
    Back();
    ASSERT_TRUE(page().IsContentActive());

    SetBalance(ItemIds::Shard(kBillings), step.Shards);
    Open();
    Tap(part("Evolve"));
    EXPECT_EQ(walt().stars(), stars + 1);
    EXPECT_EQ(Balance(ItemIds::kToken), 5);
    EXPECT_EQ(Balance(ItemIds::Shard(kBillings)), 0);
    RunFor(4);
    EXPECT_TRUE(part("Evolved").activeSelf());
    Back();
    EXPECT_FALSE(part("Evolved").activeSelf());
    EXPECT_TRUE(page().IsContentActive());
    Back();
    EXPECT_FALSE(page().IsContentActive());
}

TEST_F(HeroMenuTest, TheExchangePaysForShardsGainedSinceThePageWasDrawn) {
    walt().SetStars(HeroData::kMaxStars);
    SetBalance(ItemIds::kDogTag, 0);
    SetBalance(ItemIds::Shard(kBillings), 1);
    Open();
    SetBalance(ItemIds::Shard(kBillings), 3);
    Tap(part("Exchange"));
    EXPECT_EQ(Balance(ItemIds::kDogTag), 3 * GameVars::convertCommonToDogTags.Value());
    EXPECT_EQ(Balance(ItemIds::Shard(kBillings)), 0);
}

TEST_F(HeroMenuTest, ShardsThatArriveWhileThePageIsOpenUnlockItsHeroThereToo) {
    HeroData& stranger = *HeroesManager::FindHero("H_008_Cleveland");
    page().ShowHeroMenu(stranger, 0, true);
    RunFor(0.1);
    EXPECT_TRUE(part("UnlockMessage").activeSelf());
    InventoryManager::instance()->AddHeroShards(stranger.id(), 10000);
    EXPECT_FALSE(part("UnlockMessage").activeSelf());
    EXPECT_TRUE(part("AutoEquip").activeSelf());
}

TEST_F(HeroMenuTest, UnspentPointsOpenTheSkillsWhereTheyAreSpentAndTakenBack) {
    walt().SetHeroMaxLevel(3);
    walt().LoadVisualSkillTree();
    Open();
    Tap(part("4"));
    Tap(part("SkillUpgradeButton"));
    EXPECT_EQ(walt().skillTree().skills[4].currentLevel, 1);
    EXPECT_EQ(walt().skillTree().points(), 1);
    Tap(part("Reset"));
    EXPECT_EQ(walt().skillTree().points(), 2);

    Tap(part("Previous"));
    EXPECT_EQ(page().heroData->id(), kHouston);
    EXPECT_TRUE(part("SkillsTab").activeSelf());
}

TEST_F(HeroMenuTest, LocksAndTalentsAskToBeSaved) {
    walt().GenerateDefaultWeapons();
    walt().SetHeroMaxLevel(3);
    Open();
    page().ShowHeroTab();
    const auto asks = [](const auto& change) {
        const int before = GameStateManager::Instance()->saveCounter();
        change();
        return GameStateManager::Instance()->saveCounter() > before;
    };
    EXPECT_TRUE(asks([] { page().HeroTab->ToggleLock(0); }));
    page().HeroTab->ShowSlotDetails(0);
    EXPECT_TRUE(asks([] { MenuController::instance()->GetWeaponDetailsMenu(true)->LockWeapon(); }));
    EXPECT_TRUE(asks([] { walt().AddTalentPoint(walt().skillTree().skills[4], true); }));
}

TEST_F(HeroMenuTest, PointsAreSpentByATapOrAllAtOnce) {
    walt().SetHeroMaxLevel(4);
    walt().LoadVisualSkillTree();
    Open();
    Tap(part("TapToUpgrade"));
    Tap(part("0"));
    EXPECT_EQ(walt().skillTree().points(), 3) << "a locked talent takes none";
    Tap(part("4"));
    EXPECT_EQ(TextOf(part("Points")), "SKILL POINTS : 2");
    Tap(part("AutoAssign"));
    EXPECT_EQ(walt().skillTree().points(), 0);

    EXPECT_TRUE(part("NextPoint").activeSelf());
    walt().SetHeroMaxLevel(SkillTree::kMostSkillPoints);
    page().ShowSkillsTab();
    EXPECT_FALSE(part("NextPoint").activeSelf()) << "no level brings another";
}

TEST_F(HeroMenuTest, EveryTalentsTextsFitInBothLanguages) {
    Open();
    page().ShowSkillsTab();
    RunFrame();
    const GameObject& panel = *part("SkillsTab").FindDescendant("Selected");
    Label& title = *panel.Find("Title")->GetComponent<Label>();
    const GameObject& window = *panel.Find("Description");
    Label& description = *window.Find("Paragraph")->GetComponent<Label>();
    for (const char* language : {Locale::kEnglish, Locale::kRussian}) {
        Locale::SetLocale(language);
        for (const auto& [id, hero] : HeroesManager::heroRoster()) {
            for (SkillTreeNode& node : hero->skillTree().skills) {
                title.SetText(Locale::GetString(node.titleID));
                EXPECT_FALSE(title.Overflows()) << id << ": " << title.text();
                for (node.currentLevel = 1; node.currentLevel < node.maxLevel; ++node.currentLevel) {
                    description.SetText(node.GetDescription(true));
                    EXPECT_LE(description.PreferredHeight(), window.rectTransform().size().y)
                        << id << ": " << description.text();
                }
            }
        }
    }
}

TEST_F(HeroMenuTest, TheFirstMissionHidesTheTogglesOnlyWhileItRuns) {
    const auto usual = MissionManager::instance()->currentMission;
    Open();
    MissionManager::instance()->ChangeCurrentMission(MissionId::FTUE);
    page().ShowSkillsTab();
    EXPECT_FALSE(part("TapToUpgrade").activeSelf());
    MissionManager::instance()->currentMission = usual;
    page().ShowSkillsTab();
    EXPECT_TRUE(part("TapToUpgrade").activeSelf());
}

TEST_F(HeroMenuTest, TheTutorialLeavesOnlyTheNamedButtons) {
    Open();
    const List<std::string> allowed{"SkillsButton"};
    page().ToActivate(&allowed);
    Tap(part("InfoButton"));
    Tap(*part("Header").Find("CloseButton"));
    EXPECT_TRUE(part("HeroTab").activeInHierarchy());
    Tap(part("SkillsButton"));
    EXPECT_TRUE(part("SkillsTab").activeInHierarchy());
    page().ToActivate(nullptr);
    Tap(*part("Header").Find("CloseButton"));
    EXPECT_FALSE(page().IsContentActive());
}

TEST_F(HeroMenuTest, NoWayOfClosingLeavesAScreenOrABackHandlerBehind) {
    walt().GenerateDefaultWeapons();
    int presses = 0;
    EventListeners::instance()->RegisterBackButtonListener([&] { ++presses; });
    const Ref<WeaponDetailsMenu> details = MenuController::instance()->GetWeaponDetailsMenu(true);
    Open();
    Tap(part("Ranged"));
    ASSERT_TRUE(details->IsContentActive());
    page().HideContent();
    EXPECT_FALSE(details->IsContentActive());
    Back();
    EXPECT_EQ(presses, 1);

    Open();
    NotificationCenter::PostNotification("MissionSwitched");
    Back();
    EXPECT_EQ(presses, 2);
}

TEST_F(HeroMenuTest, ThePuppetHoldsItsGunByTheHerosOwnOffsets) {
    const auto offsetShown = [] {
        Open();
        return page().GetComponentInChildren<RangedWeapon>(true)->attachment->offset;
    };
    const Vec2 usual = offsetShown();
    List<Vec2>& offsets = HeroTemplate(walt().id())->GetComponent<HeroOffsets>()->animationOffsetsRanged;
    for (Vec2& offset : offsets) offset += Vec2(2, -1);
    page().HideContent();
    Open();
    EXPECT_NEAR(glm::distance(offsetShown() - usual, Vec2(2, -1)), 0, 1e-5);
}

TEST_F(HeroMenuTest, AStaleTrinketIsAnEmptySlotAndAnEmptyListHasNoNextHero) {
    walt().HeroSave().equipedTrinketIds[0] = 999;
    HeroMenu& onMap = *HeroMenu::mapInstance();
    onMap.ShowHeroMenu(walt(), 0, true);
    EXPECT_FALSE(onMap.content->FindDescendant("Trinket0")->Find("Card")->activeSelf());
    onMap.NextHero();
    EXPECT_EQ(onMap.heroData.get(), &walt());
}

TEST_F(HeroMenuTest, ChangesFlyAsTheirNetAndPowerCountsPastThirtyTwoBits) {
    Open();
    HeroTabMenu& tab = *page().HeroTab;
    tab.SetItemValueChanged("Ranged", 100, true);
    tab.SetItemValueChanged("Ranged", 40, false);
    tab.ShowItemsValuesChanged();
    const auto flying = tab.GetComponentsInChildren<FlyingText>();
    ASSERT_EQ(flying.count(), 1);
    EXPECT_EQ(TextOf(flying[0]->gameObject()), "+60.00\nDMG");

    tab.GetComponent<HeroTabEffectsManager>()->UpdatePowerValue(1, 5'000'000'000);
    RunFor(2);
    EXPECT_EQ(TextOf(part("HeroPower")), NumberFormatter::FormatLong(5'000'000'000));
}

TEST_F(HeroMenuTest, AutoEquipShowsALossWhenAPartnerReplacesABetterWeapon) {
    const int strong = InventoryManager::instance()->CreateNewWeapon("W_R_HDG_L_05");
    WeaponsManager::instance()->EquipWeapon(walt(), InventoryManager::GetWeaponData(strong));
    const GVNumber before = walt().GetRangedDamage();
    WeaponsManager::instance()->GetWeapon("W_R_HDG_C_01")->bestWith = walt().id();
    InventoryManager::instance()->CreateNewWeapon("W_R_HDG_C_01");
    Open();
    page().HeroTab->AutoEquip();
    const GVNumber loss = before - walt().GetRangedDamage();
    ASSERT_GT(loss, 0);
    EXPECT_TRUE(std::ranges::any_of(page().HeroTab->GetComponentsInChildren<FlyingText>(), [&](const auto& text) {
        return TextOf(text->gameObject()) == "-" + loss.ToStringDecimal() + "\nDMG";
    }));
}

TEST_F(HeroMenuTest, NothingCallsForAttentionOnAHeroWhoIsNotOwned) {
    HeroData& stranger = *HeroesManager::FindHero("H_008_Cleveland");
    ASSERT_FALSE(stranger.IsHeroUnlocked(true));
    InventoryManager::instance()->CreateNewWeapon("W_M_AXE_C_01");
    TrinketsManager::CreateNewTrinket("T_1_C_01");
    const auto marks = [](HeroData& hero) {
        page().ShowHeroMenu(hero, 0, true);
        return std::pair(part("HeroButton").Find("Badge")->activeSelf(), part("Trinket0").Find("Arrow")->activeSelf());
    };
    EXPECT_EQ(marks(stranger), std::pair(false, false));
    EXPECT_FALSE(part("Evolve").activeSelf());
    EXPECT_EQ(marks(walt()), std::pair(true, true));
}

TEST_F(HeroMenuTest, ASixthPieceOfGearAnnouncesTheSetBonus) {
    walt().GenerateDefaultWeapons();
    InventoryManager::instance()->CreateNewWeapon("W_S_HVM_C_03");
    for (const char* design : {"T_1_R_04", "T_2_R_04", "T_3_R_05"}) TrinketsManager::CreateNewTrinket(design);
    Open();
    EXPECT_TRUE(part("BonusIcons").Find("None")->activeSelf());
    Tap(part("AutoEquip"));
    EXPECT_TRUE(part("BonusIcons").Find("1Common")->activeSelf());
    EXPECT_EQ(TextOf(part("Bonus")), "2.00X DMG 2.00X HP");
    EXPECT_EQ(page().HeroTab->GetComponentsInChildren<FlyingText>().count(), 5) << "four slots and the bonus";
}

TEST_F(HeroMenuTest, AShotFlashesAndTheEleventhTapBringsALine) {
    OnelinerManager::instance()->oneLiners[kBillings] = {{"String_None"}};
    Open();
    page().HeroTab->ShootHero();
    RunUntil([] { return part("HeroTab").FindDescendant("Flash0")->GetComponent<Image>()->color().a > 0; }, 1);
    for (int tap = 2; tap <= 10; ++tap) page().HeroTab->ShootHero();
    EXPECT_FALSE(part("Speech").activeSelf());
    page().HeroTab->ShootHero();
    EXPECT_EQ(TextOf(part("Speech")), "None");
    RunFor(4);
    EXPECT_FALSE(part("Speech").activeSelf());
}

TEST_F(HeroMenuTest, TheInfoTabHasACardForEachOwnedPartnerOrElseALockedOne) {
    const auto cards = [] { return part("Strip").GetComponentsInChildren<WeaponItem>(); };
    const Ref<WeaponDetailsMenu> details = MenuController::instance()->GetWeaponDetailsMenu(true);
    WeaponsManager::instance()->UnequipWeapon(walt(), WeaponType::eSpecial);
    Open();
    Tap(part("InfoButton"));
    EXPECT_EQ(TextOf(*part("SpecialStat").Find("Value")), "-");
    EXPECT_EQ(TextOf(*part("HealthStat").Find("Value")), hero().GetMaxHealth().ToString());
    ASSERT_EQ(cards().count(), 1);
    Tap(cards()[0]->gameObject());
    EXPECT_FALSE(details->IsContentActive());

    for (int copy = 0; copy < 2; ++copy)
        InventoryManager::instance()->CreateNewWeapon(walt().GetBestWithWeapons().front());
    Tap(part("BioButton"));
    Tap(part("BestWithButton"));
    ASSERT_EQ(cards().count(), 2);
    Tap(cards()[1]->gameObject());
    EXPECT_TRUE(details->IsContentActive());
    Back();

    Tap(part("BioButton"));
    Tap(part("Next"));
    EXPECT_TRUE(part("Bio").activeInHierarchy()) << "both choices of tab outlast the hero";
}

TEST_F(HeroMenuTest, TheBestWithStripStepsThroughItsEntriesAndSurvivesOneOrNone) {
    Open();
    GameObject& strip = Place("Widgets/BestWithStrip");
    BestWithContainer& container = *strip.GetComponent<BestWithContainer>();
    ScrollView& view = *strip.GetComponent<ScrollView>();
    const auto entries = [&] { return strip.GetComponentsInChildren<BestWithObject>().count(); };

    container.SetupBestWith(RewardType::Hero, kBillings);
    ASSERT_EQ(entries(), 2);
    for (const auto& [seconds, position] : {std::pair(1.9, 0.f), {1.1, 1.f}, {2.2, 0.f}}) {
        RunFor(seconds);
        EXPECT_NEAR(view.horizontalPosition(), position, 0.001);
    }

    container.SetupBestWith(RewardType::Hero, kBillings);
    container.OnBeginDrag({});
    view.SetHorizontalPosition(0.5f);
    RunFor(3);
    EXPECT_NEAR(view.horizontalPosition(), 0.5, 0.001);
    container.OnEndDrag({});
    RunFor(1);
    EXPECT_NEAR(view.horizontalPosition(), 1, 0.001);

    container.SetupBestWith(RewardType::Weapon, walt().GetBestWithWeapons().front());
    EXPECT_EQ(TextOf(strip), "Works best with Big Walt");
    Tap(strip);
    RunFor(3);
    EXPECT_EQ(view.horizontalPosition(), 0);

    for (const RewardType type : {RewardType::Hero, RewardType::Weapon, RewardType::Trinket, RewardType::Invalid}) {
        container.SetupBestWith(type, "Nobody");
        EXPECT_EQ(entries(), 0);
    }
}

TEST_F(HeroMenuTest, AShardTileCountsUnlocksAndTurnsIntoDogTags) {
    Open();
    GameObject& object = Place("Summons/Shard");
    HeroRewardShard& tile = *object.GetComponent<HeroRewardShard>();
    const auto bar = [&] { return TextOf(*object.Find("Bar/Label")); };
    const auto fill = [&] { return object.Find("Bar/Fill")->GetComponent<Image>()->fillAmount(); };
    const auto pull = [&](int64_t from, int64_t to) {
        HeroShardProgres progress;
        progress.unlockRequiredShards = 10;
        progress.cumulatedShards = to;
        progress.EnableProgressAnimation(from, to);
        tile.SetProgressBarValues(progress, ShardDisplay::Unlocked);
    };
    for (const int to : {10, 12}) {
        pull(8, to);
        EXPECT_EQ(bar(), "8/10");
        EXPECT_FLOAT_EQ(fill(), 0.8f);
        RunFor(1.2);
        EXPECT_EQ(bar(), fmt::format("{}/10", to));
        EXPECT_EQ(object.FindDescendant("Ring")->GetComponent<Image>()->enabled(), to > 10);
    }

    pull(-5, 3);
    RunFor(1);
    EXPECT_EQ(bar(), "Unlocked!");
    RunFor(3.2);
    EXPECT_EQ(bar(), "3/10");
    EXPECT_FLOAT_EQ(fill(), 0.3f);

    tile.PlaySwitchAnimation(4, 5, kBillings);
    for (const auto& [seconds, amount] : {std::pair(1.8, "4"), {0.4, "20"}, {3.6, "20"}, {0.5, "4"}}) {
        RunFor(seconds);
        EXPECT_EQ(TextOf(*object.Find("Slot/Amount")), amount);
    }
}
