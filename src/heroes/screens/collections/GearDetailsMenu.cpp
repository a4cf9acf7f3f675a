/*
 * Runs the full-screen page of one owned piece of gear: a derived page supplies the piece and its
 * look, and the code here draws them and reacts to taps. Open stores the mode flags, picks the
 * hero tab and then calls Refresh, which redraws the page from the live item and wallet. Changes
 * to the piece, stepping to a sibling and a purchase that turns out to be affordable come back
 * through Refresh or one of its drawing steps. The page and its scrap popup each hold a
 * back-button listener, which their hide methods give back.
 */
#include "heroes/screens/collections/GearDetailsMenu.h"

#include "battle/combat/heroes/Hero.h"
#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "engine/base/Strings.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/tween/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/GearItem.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/collections/EvolveScreen.h"
#include "heroes/screens/collections/GearScreens.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/page/HeroTabMenu.h"
#include "heroes/screens/page/PageLinks.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/MissionManager.h"
#include "rewards/model/Reward.h"
#include "state/save/GameStateManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/buttons/OnButtonHoldWrapper.h"

REGISTER_ACTIONS(GearDetailsMenu, HideContent, NextWeapon, PreviousWeapon, ShowScrapPopup, HideScrapPopup, ScrapWeapon,
                 RedirectToDeals, ShowScrapsTooltip, ShowRefundTooltip, ShowMaterialTooltip)

namespace {

constexpr Color kLevelPreviewColor = Color::FromRgb(0x369642);
// Matches the children Mat1 to Mat3 of the evolve panel, so a fourth material would have no slot
// to appear in.
constexpr int kMaterialSlots = 3;
// Children 0 and 1 of the effects holder are perk rows, and child 2 is the notice for a piece
// without perks. The number therefore serves as row count and as index of the notice.
constexpr int kPerkRows = 2;

int64_t AmountInWallet(std::string_view itemId) {
    return InventoryManager::generalInventory().Item(itemId);
}

// The cap belongs to the current star, so reaching it ends levelling for this star only. The page
// then offers evolving instead.
bool IsAtLevelCap(const GearItem& gear) {
    return gear.level >= gear.currentRow().noLevels;
}

// Null once it is fully evolved.
const ItemCounts* NextStarMaterials(const GearItem& gear) {
    // Rows count from zero and stars from one, so the star count itself is the index of the next
    // star's row. With 5 rows and 2 stars, index 2 is the row of the third star; with 5 stars
    // there is none.
    return gear.stars < gear.upgradeRows().count() ? &gear.upgradeRows()[gear.stars].materials : nullptr;
}

// The printer is a parameter because the page writes plain digits and the popup writes formatted
// numbers. Amounts of 100 and 20 come out as "100 + 20" in plain digits, without their currencies.
template <class Print>
std::string JoinRefund(const ItemCounts& refund, Print print) {
    List<std::string> amounts;
    for (const auto& [currency, amount] : refund) amounts.push_back(print(amount));
    return Strings::Join(amounts, " + ");
}

void ShowWalletItem(const GameObject& holder, std::string_view part, std::string_view itemId) {
    holder.FindDescendant(part)->GetComponent<Image>()->SetSprite(
        SpriteManager::instance()->GetGeneralItemSprite(itemId));
}

// The redirect lies over the button while that cannot be paid for.
void OfferPurchase(const GameObject& panel, std::string_view button, bool affordable) {
    panel.Find(button)->GetComponent<Button>()->SetInteractable(affordable);
    // During an introductory mission the detour to the deals stays hidden even when the player is
    // short, which leaves just the disabled button.
    panel.Find("RedirectButton")->SetActive(!affordable && !MissionManager::instance()->IsFTUEMissionActive());
}

}  // namespace

void GearDetailsMenu::OnStart() {
    constexpr float kSquatRatio = 1.34f, kSquatScale = 0.8f;
    // Compares height to width, so only squat screens shrink the body. A 1536 by 2048 screen gives
    // 1.33 and is scaled to 0.8, while 1080 by 1920 gives 1.78 and keeps its size.
    if (!applyCustomAspectRatioSettings || Screen::size().y / Screen::size().x > kSquatRatio) return;
    content->FindDescendant("Body")->transform().SetLocalScale(Vec3(kSquatScale));
}

// The derived page has to choose its piece first, since Refresh draws nothing without one. The
// flags and the hero tab are set before Refresh because it reads them, and the content appears
// only after it has been filled.
void GearDetailsMenu::Open(bool inBattle, bool fromHeroMenu, bool showNavigationArrows) {
    EventListeners::instance()->RegisterBackButtonListener({this, &GearDetailsMenu::HideContent});
    inGame = inBattle;
    showFromHeroMenu = fromHeroMenu;
    navigable = showNavigationArrows;
    SetCurrentHeroTab(inGame);
    Refresh();
    content->SetActive(true);
}

void GearDetailsMenu::HideContent() {
    // While a tutorial holds the page open, the back-button listener stays registered too, so a
    // later press can still close it. The second test keeps OnClosed from running twice for one
    // opening.
    if (IsHeldOpenByTutorial() || !IsContentActive()) return;
    content->SetActive(false);
    HideScrapPopup();
    evolveScreen->HideConent();
    EventListeners::instance()->RemoveBackButtonListener({this, &GearDetailsMenu::HideContent});
    OnClosed();
    // Comes last, so that the tab shows the changes RecordChange passed to it once the page is out
    // of the way.
    if (currentHeroTab) currentHeroTab->ShowItemsValuesChanged();
}

void GearDetailsMenu::SetCurrentHeroTab(bool inBattle) {
    currentHeroTab = (inBattle ? HeroMenu::gameplayInstance() : HeroMenu::mapInstance())->HeroTab;
}

// On the map the answer is the hero whose menu is open, whoever holds the piece. In battle it is
// the piece's holder, and null if that hero is not taking part in the mission.
HeroData* GearDetailsMenu::FindOwner() const {
    if (!inGame) return HeroMenu::mapInstance()->heroData;
    HeroData* holder = HeroesManager::FindHero(item()->heroId());
    // Places in the mission's hero list can be empty, hence the null test before the data is
    // compared by address.
    const auto isHolder = [&](const Ref<Hero>& hero) { return hero && &*hero->data == holder; };
    return std::ranges::any_of(HeroesManager::instance()->heroesInMission, isHolder) ? holder : nullptr;
}

void GearDetailsMenu::RecordChange(const std::string& category, const GVNumber& value, bool positive) {
    if (currentHeroTab) currentHeroTab->SetItemValueChanged(category, value, positive);
}

void GearDetailsMenu::Write(const GameObject& holder, std::string_view part, const std::string& text) {
    holder.FindDescendant(part)->GetComponent<Label>()->SetText(text);
}

void GearDetailsMenu::Refresh() {
    // The piece is gone after scrapping, and the steps below read it without checking again.
    if (!item()) return;
    if (currentHeroTab) currentHeroTab->Refresh(redrawsHeroPreview);
    // The popup shows a refund worked out when it opened. Closing it on each redraw keeps that
    // amount from outliving a level, an evolution or a step to another piece.
    HideScrapPopup();
    const GearLook shown = look();
    title->SetText(Utf8::ToUpper(shown.name));
    DrawCard(shown);
    SetEquipHolder();
    DrawDetails();
    DrawLock();
    SetEffectsList(shown);
    SetUpgradeHolder();
    SetScrapHolder();
    SetBestWith();
    DrawChangeButton();
    // With a single sibling, a step would land on the same piece, so the arrows need at least two.
    for (const Ref<GameObject>& arrow : {leftArrow, rightArrow}) arrow->SetActive(navigable && Siblings().count() > 1);
}

void GearDetailsMenu::Step(int step) {
    const List<GearItem*> siblings = Siblings();
    if (siblings.empty()) return;
    const int next = siblings.IndexOf(item()) + step;
    // Wraps at both ends. Of 5 pieces, a step forward from index 4 gives 5 % 5 = 0, and a step
    // back from index 0 gives -1 and so index 4. A piece missing from the list has index -1, so
    // forward starts at the first and back at the last.
    TurnTo(*siblings[next < 0 ? siblings.count() - 1 : next % siblings.count()]);
    Refresh();
}

// Redraws before playing the animation, so that it runs over the new level and power.
void GearDetailsMenu::ShowNewLevel() {
    Refresh();
    weaponCard->GetComponent<Animator>()->Play("levelUp", 0);
}

void GearDetailsMenu::DrawCard(const GearLook& shown) {
    const GearItem& gear = shown.item;
    const GameObject& card = weaponCard->gameObject();
    weaponCard->Draw(shown);
    const int cap = gear.currentRow().noLevels;
    // The cast keeps this from being an integer division, which would leave the bar empty until
    // the cap. Level 7 of 10 fills 0.7 of it.
    card.FindDescendant("Progress")->GetComponent<Image>()->SetFillAmount(static_cast<float>(gear.level) / cap);
    Write(card, "ProgressText",
          IsAtLevelCap(gear) ? Locale::GetString("String_Max") : fmt::format("{}/{}", gear.level, cap));

    // The green arrow and the power gain stand for either kind of growth, while the yellow arrow
    // is kept for evolving.
    const bool canGrow = gear.CanEvolve() || gear.CanUpgrade();
    card.FindDescendant("GreenArrow")->SetActive(canGrow);
    card.FindDescendant("YellowArrow")->SetActive(gear.CanEvolve());
    // Written as a difference: a power of 120 that would become 135 shows a gain of +15.
    const std::string gain = fmt::format("<color=#1BAE63>+{}</color>", shown.nextPower - gear.power.Get());
    Write(card, "Power", NumberFormatter::FormatLong(gear.power.Get()) + (canGrow ? gain : ""));
}

void GearDetailsMenu::DrawStrength(const GVNumber& value, const std::string& gain) {
    const bool canUpgrade = item()->CanUpgrade();
    // Without an affordable level the bar gets zero alpha, which makes it invisible while its
    // object stays active.
    upgradeBar->SetColor(canUpgrade ? kLevelPreviewColor : Color{0, 0, 0, 0});
    damageDetail->Find("GreenArrow")->SetActive(canUpgrade);
    Write(*damageDetail, "Txt", value.ToStringDecimal() + "x" + (canUpgrade ? gain : ""));
}

void GearDetailsMenu::SetEffectsList(const GearLook& shown) {
    effectsHolder->child(kPerkRows).SetActive(shown.perks.empty());
    perksIncreaseText->SetActive(shown.perksGrow);
    for (int i = 0; i < kPerkRows; ++i) {
        GameObject& row = effectsHolder->child(i);
        // A perk without an icon is an empty placeholder, so its row is hidden and the next perk
        // keeps its own row instead of moving up.
        row.SetActive(i < shown.perks.count() && shown.perks[i].icon);
        if (!row.activeSelf()) continue;
        row.Find("EffectImage")->GetComponent<Image>()->SetSprite(shown.perks[i].icon);
        Write(row, "Title", fmt::format("<color=#0097EB>{}</color>", Utf8::ToUpper(shown.perks[i].title)));
        Write(row, "Description", shown.perks[i].description);
    }
}

void GearDetailsMenu::SetUpgradeHolder() {
    GameObject& levelUp = *upgradeHolder->Find("Upgrade");
    GameObject& evolve = *upgradeHolder->Find("Evolve");
    // Ends a press that is still held once another level cannot be bought. This comes before the
    // panel is switched, as reaching the cap hides the button under the finger.
    if (!item()->CanUpgrade()) levelUp.Find("UpgradeButton")->GetComponent<OnButtonHoldWrapper>()->ResetHold();
    levelUp.SetActive(!IsAtLevelCap(*item()));
    evolve.SetActive(!levelUp.activeSelf());
    if (levelUp.activeSelf()) return DrawLevelUp(levelUp);
    DrawEvolve(evolve);
}

void GearDetailsMenu::DrawLevelUp(const GameObject& panel) {
    const GearUpgradeData& row = item()->currentRow();
    ShowWalletItem(panel, "Scraps", row.scrapType);
    // The balance and the price are separate labels read as one, such as "320 " followed by "/
    // 500".
    Write(panel, "InventoryCount", NumberFormatter::FormatLong(AmountInWallet(row.scrapType)) + " ");
    Write(panel, "CostCount", "/ " + NumberFormatter::FormatLong(item()->GetLevelCost(row)));
    OfferPurchase(panel, "UpgradeButton", item()->CanUpgrade());
}

void GearDetailsMenu::DrawEvolve(const GameObject& panel) {
    const ItemCounts* materials = NextStarMaterials(*item());
    panel.Find("FullyUpgraded")->SetActive(!materials);
    panel.Find("Contour")->SetActive(item()->CanEvolve());
    OfferPurchase(panel, "EvolveButton", item()->CanEvolve());
    // Has to follow OfferPurchase, which turns the redirect on whenever evolving is not possible.
    // A fully evolved piece has nothing left to buy.
    if (!materials) panel.Find("RedirectButton")->SetActive(false);

    const List<std::string> ids = materials ? materials->Keys() : List<std::string>();
    for (int i = 0; i < kMaterialSlots; ++i) {
        GameObject& slot = *panel.Find(fmt::format("Mat{}", i + 1));
        // Slots beyond the number of materials are hidden. With two materials, Mat1 and Mat2 are
        // filled and Mat3 goes away.
        slot.SetActive(i < ids.count());
        if (!slot.activeSelf()) continue;
        ShowWalletItem(panel, slot.name(), ids[i]);
        Write(slot, "MatCount",
              fmt::format("{}/<color=green>{}</color>", NumberFormatter::FormatLong(AmountInWallet(ids[i])),
                          *materials->Find(ids[i])));
    }
}

void GearDetailsMenu::SetScrapHolder() {
    ShowWalletItem(*scrapHolder, "Scraps", item()->currentRow().scrapType);
    Write(*scrapHolder, "ScrapCount", JoinRefund(GetRefund(), [](int amount) { return std::to_string(amount); }));
    // Whoever takes a piece off in a tournament run still wears it in the story.
    const bool isWorn = item()->isUsed() || item()->IsUsed(HeroGameModeEnum::eMain);
    scrapHolder->FindDescendant("UnequipFirst")->SetActive(isWorn);
    scrapHolder->Find("ScrapButton")->GetComponent<Button>()->SetInteractable(!isWorn);
}

void GearDetailsMenu::SetEquipHolder() {
    // An empty hero id means that nobody holds the piece, and it decides between the equip button
    // and the link to the holder.
    const std::string& holder = item()->heroId();
    equipHolder->Find("Equip")->SetActive(holder.empty());
    equipHolder->Find("GoToHero")->SetActive(!holder.empty());
    if (holder.empty()) return;
    equipHolder->FindDescendant("Hero")->GetComponent<Image>()->SetSprite(
        SpriteManager::instance()->GetHeroItemSprite(holder));
    Write(*equipHolder, "HeroName", Locale::GetString(holder));
}

void GearDetailsMenu::SetBestWith() {
    bestWithHolder->SetActive(item()->HasBestWith());
    if (!item()->HasBestWith()) return;
    const std::string& hero = item()->GetBestWithHeroId();
    bestWithHeroIcon->SetSprite(SpriteManager::instance()->GetHeroItemSprite(hero));
    bestWithText->SetText(Strings::Replace(Locale::GetString("String_Works_Best"), "{X}", Locale::GetString(hero)));
}

void GearDetailsMenu::DrawChangeButton() {
    // Set again on each redraw, since equipping or stepping can change the holder. It is null for
    // a piece not in use or a page opened from outside the hero menu, and the button then stays
    // hidden.
    heroData = item()->isUsed() && showFromHeroMenu ? FindOwner() : nullptr;
    const bool offered = heroData && heroData->IsHeroUnlocked(true) && !IsHeldOpenByTutorial();
    changeWeaponHolder->SetActive(offered);
    // Asked only when the button is offered, after heroData has been set for the derived page to
    // compare with.
    if (offered) changeWeaponHolder->FindDescendant("Arrow")->SetActive(IsBetterAvailable());
}

void GearDetailsMenu::DrawLock() {
    lockImage->SetSprite(item()->isLocked ? lockedSprite : unlockedSprite);
}

void GearDetailsMenu::ToggleLock() {
    item()->isLocked = !item()->isLocked;
    // The flag lives in the saved item, so a save is requested at once. Only the lock picture
    // depends on it here, which makes a full Refresh needless.
    GameStateManager::Instance()->RequestSave();
    DrawLock();
}

bool GearDetailsMenu::RefuseIfLocked(std::string_view textKey) const {
    return GearScreens::RefuseIfLocked(item(), textKey);
}

void GearDetailsMenu::ShowScrapPopup() {
    // The scrap button stays tappable on a locked piece, so the lock is checked on the tap, where
    // the player can be told the reason.
    if (RefuseIfLocked("String_Scrap_Item_Locked")) return;
    ShowWalletItem(*scrapPanel, "Reward", item()->currentRow().scrapType);
    Write(*scrapPanel, "txt", JoinRefund(GetRefund(), NumberFormatter::FormatLong));
    scrapPanel->SetActive(true);
    EventListeners::instance()->RegisterBackButtonListener({this, &GearDetailsMenu::HideScrapPopup});
}

void GearDetailsMenu::HideScrapPopup() {
    scrapPanel->SetActive(false);
    EventListeners::instance()->RemoveBackButtonListener({this, &GearDetailsMenu::HideScrapPopup});
}

void GearDetailsMenu::ScrapWeapon() {
    // A second tap after the piece has been scrapped finds no item and does nothing.
    if (item()) Scrap();
}

void GearDetailsMenu::ShowScrapsTooltip(int ofRefund) {
    const GameObject& icon = *(ofRefund ? scrapHolder : upgradeHolder)->FindDescendant("Scraps");
    TooltipManager::instance()->ShowTooltip(Locale::GetString(item()->currentRow().scrapType),
                                            Locale::GetString(scrapsTitleKey),
                                            TooltipManager::Above(icon.rectTransform()));
}

void GearDetailsMenu::ShowRefundTooltip() {
    float total = 0;
    for (const auto& [currency, amount] : GetRefund()) total += amount;
    TooltipManager::instance()->ShowTooltip(
        Reward(RewardType::Scrap, item()->currentRow().scrapType, total), Locale::GetString(scrapsTitleKey),
        TooltipManager::Above(scrapPanel->FindDescendant("Reward")->rectTransform()));
}

// Slots count from 1, as in the object names, so slot 2 reads index 1. A next star must exist,
// which holds while DrawEvolve shows the slot.
void GearDetailsMenu::ShowMaterialTooltip(int slot) {
    const ItemCounts& materials = *NextStarMaterials(*item());
    const GameObject& icon = *upgradeHolder->FindDescendant(fmt::format("Mat{}", slot));
    TooltipManager::instance()->ShowTooltip(
        Reward(RewardType::Scrap, materials.Keys()[slot - 1], materials.Values()[slot - 1]),
        Locale::GetString("String_gear_material"), TooltipManager::Above(icon.rectTransform()));
}

// Works out the shortage anew from the wallet instead of trusting what was drawn. Below the cap it
// looks at the scrap for a level, and at the cap at the materials for the next star.
void GearDetailsMenu::RedirectToDeals() {
    const GearItem& gear = *item();
    const auto yellow = [](const auto& value) { return fmt::format("<color=yellow>{}</color>", value); };
    if (!IsAtLevelCap(gear)) {
        const GearUpgradeData& row = gear.currentRow();
        // A price of 500 with 320 in the wallet leaves 180 to name in the popup. Zero or less
        // means that the level can be paid for after all.
        const int64_t missing = gear.GetLevelCost(row) - AmountInWallet(row.scrapType);
        const std::string currency = yellow(Locale::GetString(row.scrapType));
        if (missing > 0) {
            return OfferDeals(redirectTitleKey, Locale::GetString("String_RedirectPopup_Scraps_Desc", yellow(missing),
                                                                  currency, look().name, currency));
        }
    } else if (const ItemCounts* materials = NextStarMaterials(gear)) {
        for (const auto& [id, required] : *materials) {
            const int64_t missing = required - AmountInWallet(id);
            // Only the first material that falls short is named, even if others are short as well.
            if (missing <= 0) continue;
            const std::string material = yellow(Locale::GetString(id));
            return OfferDeals("String_RedirectPopup_Blueprints",
                              Locale::GetString("String_RedirectPopup_Blueprints_Desc", yellow(missing), material,
                                                look().name, gear.stars + 1));
        }
    }
    // A battle goes on under the page, and has paid the rest since it was drawn.
    Refresh();
}

void GearDetailsMenu::OfferDeals(const std::string& titleKey, const std::string& text) {
    redirectPopup = PopupReferences::instance()->ShowGenericPopup(Locale::GetString(titleKey), text,
                                                                  {this, [this] {
                                                                       // Runs on a later tap, when the member already holds
                                                                       // the popup returned by the call. The popup is
                                                                       // closed before the deals open, so it does not stay
                                                                       // on top of them.
                                                                       redirectPopup->DisableObject();
                                                                       PageLinks::OpenDeals();
                                                                   }});
    redirectPopup->SetForSingleButton(Locale::GetString("String_RedirectPopup_Button_Deals"));
}
