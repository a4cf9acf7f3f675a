/*
 * Checks the home screen of a launched game, from name rules and wallet counters to reward icons,
 * music, settings, popups and release notes. The fixture launches the game first; a test then acts
 * through the game's singletons or on a widget placed under the main canvas. Where a change needs
 * time to show, the test runs a frame or some seconds before it reads the scene.
 */
#include "battle/combat/weapons/Weapon.h"
#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "home/settings/ChangeUsernameAndAvatarPopup.h"
#include "home/settings/SettingsMenu.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "rewards/model/Reward.h"
#include "support/GameTest.h"
#include "ui/currency/CurrencyToast.h"
#include "ui/currency/OtherCurrencyPopupBehavior.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/MessagePopups.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/tooltips/TooltipTexts.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/RewardIcon.h"

namespace {

class MainScreen : public GameTest {
protected:
    void SetUp() override { Launch(); }

    // Dereferences the lookup unchecked, so the path must lead to an existing object with a Label.
    static std::string TextOf(std::string_view path) { return Scenes::Find(path)->GetComponent<Label>()->plainText(); }
};

TEST_F(MainScreen, NamesAreJudgedWithoutTheirBlanks) {
    using enum InvalidError;
    // The verdicts fix the bounds after trimming: "Jo " has three characters but counts as two and
    // fails, while three letters pass. Twenty letters are still valid, twenty-one are too long.
    const std::pair<std::string, InvalidError> cases[] = {{"   ", eTooShort},
                                                          {"Jo ", eTooShort},
                                                          {"Яна", eValid},
                                                          {"Dickens", eValid},
                                                          {std::string(20, 'z'), eValid},
                                                          {std::string(21, 'z'), eTooLong},
                                                          {"Mr_BASTARDO", eProfanity}};
    for (const auto& [name, verdict] : cases)
        EXPECT_EQ(ChangeUsernameAndAvatarPopup::IsStringValid(name), verdict) << name;
}

TEST_F(MainScreen, CountersFollowTheWalletAndThreeToastsShowAtATime) {
    // The token is added twice, 2 x 12,500 = 25,000, which the counter must shorten to 25K.
    for (const char* id : {ItemIds::kToken, ItemIds::kToken, ItemIds::kSugarloaf, "Item_020_Candy", "Item_025_Present",
                           "Item_022_CruX1_Knuckle"}) {
        InventoryManager::instance()->AddInventoryItem(id, 12'500);
    }
    EXPECT_EQ(TextOf("Tokens/Amount"), "25K");
    // The waits add up, since each call moves the same game on: the counts are taken after 1, 4
    // and 7 seconds.
    const auto toastsAfter = [](double seconds) {
        RunFor(seconds);
        return Scenes::FindAll<CurrencyToast>().count();
    };
    EXPECT_EQ(toastsAfter(1), 3);
    EXPECT_EQ(toastsAfter(3), 1);
    EXPECT_EQ(toastsAfter(3), 0);
}

TEST_F(MainScreen, ARewardIconExplainsItselfOnScreenAndTakesOneBackPress) {
    const auto icon = Instantiate(Templates::Load<RewardIcon>("Widgets/RewardIcon"), Scenes::Find("MainCanvas"));
    // On the top edge a tooltip could easily leave the screen; the later check on the box's upper
    // bound depends on this position.
    icon->transform().SetPosition({0, Screen::height(), 0});
    icon->SetupRewardGraphics(std::make_shared<Reward>(RewardType::Weapon, "W_R_HDG_C_02", 1));
    EXPECT_TRUE(icon->background->gameObject().activeSelf());
    // The wallet gets 120 while the next reward is worth 25,000, so "Owned: 120" cannot come from
    // the reward's own amount.
    InventoryManager::instance()->AddInventoryItem(ItemIds::kToken, 120);
    icon->SetupRewardGraphics(std::make_shared<Reward>(RewardType::Token, ItemIds::kToken, 25'000));
    EXPECT_EQ(icon->rewardNumber->text(), "25K");
    EXPECT_FALSE(icon->background->gameObject().activeSelf());

    int backPresses = 0;
    // Registered before the tooltip opens, so the first PopMenu() must close the tooltip and the
    // second reach this listener. If the two clicks left two entries, both pops would be used up
    // and the count would stay 0.
    EventListeners::instance()->RegisterBackButtonListener([&] { ++backPresses; });
    icon->rewardButton->Click();
    icon->rewardButton->Click();
    RunFrame();
    EXPECT_THAT(TextOf("Layer/Box/Text"), testing::HasSubstr("Owned: 120"));
    EXPECT_LE(Scenes::Find("Layer/Box")->rectTransform().WorldBounds().max().y, Screen::height());
    EventListeners::instance()->PopMenu();
    EventListeners::instance()->PopMenu();
    EXPECT_FALSE(Scenes::Find("Layer/Box"));
    EXPECT_EQ(backPresses, 1);
}

TEST_F(MainScreen, ARedrawnIconLosesTheRibbonOfItsLastReward) {
    const auto icon = Instantiate(Templates::Load<RewardIcon>("Widgets/RewardIcon"), Scenes::Find("MainCanvas"));
    const Ref<GameObject> ribbon = icon->gameObject().FindDescendant("Ribbon");
    icon->SetupRewardGraphics(std::make_shared<Reward>(RewardType::Hero, "H_093_Arlington", 5));
    EXPECT_TRUE(ribbon->activeSelf());
    icon->SetupRewardGraphics(std::make_shared<Reward>(RewardType::RuleSlotUnlock, "", 1));
    EXPECT_FALSE(ribbon->activeSelf());
}

TEST_F(MainScreen, TheLastTuneAskedForPlaysWhileTheSwitchAllows) {
    SoundManager& sound = *SoundManager::instance();
    const auto tuneNow = [&] {
        RunFrame();
        return sound.currentMusicTune();
    };
    sound.PlayMusic("music_map_special");
    sound.PlayMusic("music_action");
    EXPECT_EQ(tuneNow(), "music_action");
    SettingsMenu::instance()->OnMusicButton(false);
    sound.PlayMusic("music_action");
    EXPECT_EQ(tuneNow(), "");
    // Switching on again yields music_map: the music_action asked for while the switch was off is
    // not taken up later.
    SettingsMenu::instance()->OnMusicButton(true);
    EXPECT_EQ(tuneNow(), "music_map");

    EXPECT_NO_THROW(sound.PlaySound("no such sound"));
    EXPECT_NO_THROW(sound.PlayHeroAttackSound("no such weapon"));
    EXPECT_NO_THROW(sound.PlayZombieHitSound("no such weapon"));
}

TEST_F(MainScreen, ALanguageThatNoSaveCanHoldIsNeverRefusedWithoutAWord) {
    SettingsMenu& settings = *SettingsMenu::instance();
    FillDisk();
    // There and back.
    for (int change = 0; change < 2; ++change) {
        settings.ShowContent();
        Scenes::Find("Language/Change")->GetComponent<ButtonWrapper_UI2>()->OnActionCB();
        settings.HideContent();
        const List<Ref<InfoPopupBehavior>> notices = Scenes::FindAll<InfoPopupBehavior>();
        // Stops the test unless there is exactly one notice, since front() needs an element. The
        // notice is then disabled and a frame run, so that the next round counts only its own.
        ASSERT_EQ(notices.count(), 1);
        notices.front()->DisableObject();
        RunFrame();
    }
    EXPECT_TRUE(state().isSaveFailing());
}

TEST_F(MainScreen, AnOfferInAnotherCurrencyShowsOnePriceOrTwo) {
    int purchases = 0;
    const auto popup = PopupReferences::instance()->ShowOtherCurrencyPopup("Title", "Text", [&] { ++purchases; }, {});
    const Ref<GameObject> separator = popup->gameObject().FindDescendant("Separator");
    // One price leaves the separator hidden; it must appear once the secondary price is set.
    popup->SetButtonPriceData("Buy", "10", nullptr);
    EXPECT_FALSE(separator->activeSelf());
    popup->SetButtonSecondaryPriceData("20", nullptr);
    EXPECT_TRUE(separator->activeSelf());
    popup->buyWithCurrency->Click();
    EXPECT_EQ(purchases, 1);
}

TEST_F(MainScreen, ReleaseNotesGreetOnlyAnOldSaveThatIsPastTheFirstCity) {
    const auto notesShown = [] { return static_cast<bool>(Scenes::FindFirst<InfoPopupWithScrollBehavior>()); };
    const auto dropVersion = [](Value& save) { save.Set("version", ""); };
    // Takes the conditions apart: first the edited version without the finished mission, then the
    // finished mission without the edit, and last both together, which alone shows the notes. The
    // finished flag has to survive the relaunches for the last step.
    RelaunchWith(dropVersion);
    EXPECT_FALSE(notesShown());
    MissionManager::FindMission(MissionId::Burlington)->save->finished = true;
    Relaunch();
    EXPECT_FALSE(notesShown());
    RelaunchWith(dropVersion);
    EXPECT_TRUE(notesShown());
}

TEST_F(MainScreen, EveryHeroAndPieceOfGearHasATooltipWithoutRawKeys) {
    // The texts are thrown away; building them makes Locale note the keys it cannot find. Joining
    // those keys puts them all in the failure message.
    for (const auto& [id, hero] : HeroesManager::heroRoster()) TooltipTexts::ForReward({RewardType::Hero, id, 1}, "");
    for (const auto& [id, weapon] : WeaponsManager::instance()->weaponDictionary) TooltipTexts::ForWeapon(*weapon);
    for (const auto& [id, trinket] : TrinketsManager::trinketModels) TooltipTexts::ForTrinket(*trinket);
    EXPECT_EQ(Strings::Join(Locale::missingKeys().items(), " "), "");
}

}  // namespace
