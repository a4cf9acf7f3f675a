#include "rewards/summons/BaseSummon.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "core/util/RarityTexts.h"
#include "engine/base/Strings.h"
#include "engine/render/Sprite.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/tween/Animator.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/events/EventSystem.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "online/session/OnlineManager.h"
#include "rewards/summons/SummonButtons.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonMenu.h"
#include "shop/screens/MarketShopMenu.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FTUEManager.h"
#include "ui/currency/CurrencyHolder.h"
#include "ui/currency/OtherCurrencyPopupBehavior.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/buttons/ToggleButtonCustom.h"

REGISTER_ACTIONS(BaseSummon, HideContent, HideReceived, SwitchSummonCurrency, ShowChancesTooltip, SummonAnimTapped,
                 ShowNextReward, ShowAllRewards, OpenSugarloafShop, OpenDealsShop)

namespace {

constexpr float kSecondsBetweenCells = 0.05f;
constexpr float kCellPopSeconds = 0.25f;

void LeaveForShop(ClientShopTab tab) {
    SummonMenu::instance()->HideContent();
    MarketShopMenu::instance()->OpenOn(tab);
}

// A tutorial's pull goes ahead without the server's time.
bool NeedsServerTime(ChestSummonType power) {
    const FtueProgress& progress = FTUEManager::instance()->ftueProgess();
    if (power == ChestSummonType::eSummonTen) {
        return progress.ValueOr(FtueType::BigSummonTutorial) >= FTUE_Step::endBigSummonTutorial;
    }
    return progress.ValueOr(FtueType::HeroSummonTutorial) >= FTUE_Step::endSummonTutorial;
}

}  // namespace

std::shared_ptr<SummonData> BaseSummon::summonData() const {
    return SummonManager::instance()->GetRunningSummon(id);
}

void BaseSummon::ShowContent(const std::string& _id, const Sprite* bgSprite) {
    id = _id;
    const auto offer = summonData();
    if (!offer) return HideContent();
    if (CheckIfTooMany(*offer)) return;
    gameObject().SetActive(true);
    UpdateTitleDesription(*offer);
    normalBackground->SetSprite(bgSprite);
    summonedBg->SetSprite(bgSprite);
    featuredText->SetActive(offer->IsFeatured());
    chestScreen->SetActive(false);
    currentCurrencyIsPrimaryCurrency = true;
    toggleButtonCustom->UpdateUseText();
    toggleButtonCustom->UpdatePrimaryCurrencySymbol(Sprite::Find(offer->chest1.curr1));
    summonButtons->RemoveAllListener();
    summonButtons->AddListener({this, [this] { GetChest(ChestSummonType::eSummonOnce); }}, true);
    summonButtons->AddListener({this, [this] { GetChest(ChestSummonType::eSummonTen); }}, false);
    SetRevealing(false);
    StopAllRoutines();
    StartRoutine(RefreshEverySecond());
}

void BaseSummon::HideContent() {
    if (!IsContentActive()) return;
    if (refusal) std::exchange(refusal, nullptr)->DisableObject();
    TooltipManager::instance()->HideContent();
    summonButtons->ShowContent(false);
    gameObject().SetActive(false);
    SummonMenu::instance()->Refresh();
}

void BaseSummon::HideReceived() {
    chestScreen->SetActive(false);
}

void BaseSummon::OnDisable() {
    if (summonButtons) summonButtons->RemoveAllListener();
}

Routine BaseSummon::RefreshEverySecond() {
    while (true) {
        co_await Seconds(1);
        // What the last pull brought may be looked at to the end.
        if (!summonData() && !chestScreen->activeSelf()) co_return HideContent();
        Refresh();
    }
}

void BaseSummon::Refresh() {
    const auto offer = summonData();
    if (!offer) return summonButtons->ShowContent(false);
    const bool primary = currentCurrencyIsPrimaryCurrency;
    const ScheduleModel& schedule = offer->scheduleModel;
    offerExpires->SetText(schedule.HasEndDate()
                              ? fmt::format("{}: <color=yellow>{}</color>",
                                            Utf8::ToUpper(Locale::GetString("String_Ends_in")),
                                            TimerUtility::FormatSeconds(schedule.RemainingSecondsUntilExpire()))
                              : "");
    toggleButtonCustom->UpdateToggleButton(primary);
    summonButtons->SetButtons(*offer, primary, Sprite::Find(primary ? offer->chest1.curr1 : offer->chest1.curr2));
}

void BaseSummon::UpdateTitleDesription(const SummonData& offer) {
    const auto close = [] { SummonMenu::instance()->HideContent(); };
    sugarloafs->UpdateCurrency(ItemIds::kSugarloaf, close);
    currency->UpdateCurrency(offer.chest1.curr1, close);
    title->SetText(offer.title);
    description->SetText(Strings::Replace(offer.description, "<newline>", "\n"));
}

void BaseSummon::SwitchSummonCurrency() {
    currentCurrencyIsPrimaryCurrency = !currentCurrencyIsPrimaryCurrency;
    Refresh();
}

void BaseSummon::ShowChancesTooltip() {
    const auto offer = summonData();
    if (!offer) return;
    TooltipManager::instance()->ShowTooltip(offer->infoID, Locale::GetString("String_Chances"),
                                            description->transform().position());
}

bool BaseSummon::CheckIfTooMany(const SummonData& offer) {
    const bool weapons =
        (offer.IsWeapon() || offer.IsTrinketAndWeapon()) && InventoryManager::instance()->TooManyWeapons();
    const bool trinkets = (offer.IsTrinket() || offer.IsTrinketAndWeapon()) && TrinketsManager::TooManyTrinkets();
    if (!weapons && !trinkets) return false;
    const char* key = weapons ? "String_weapon_max_inventory_250" : "String_trinket_max_inventory_250";
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_Change_Weapon"),
                                               Locale::GetString(key, GameVars::maxWeaponsAndTrinkets.Value()));
    return true;
}

void BaseSummon::GetChest(ChestSummonType power) {
    const auto offer = summonData();
    if (!offer) return HideContent();
    if (!offer->HasChest(power) || (!OnlineManager::instance()->IsCurrentTimeValid() && NeedsServerTime(power))) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        return;
    }
    if (CheckIfTooMany(*offer)) return;
    const bool primary = currentCurrencyIsPrimaryCurrency;
    if (const auto chest = offer->GetChest(power, primary ? offer->chest1.curr1 : offer->chest1.curr2)) {
        ShowItemsReceived(*chest, power == ChestSummonType::eSummonTen);
    } else if (primary) {
        OfferSecondCurrency(offer->GetChestData(power), power);
    } else {
        OfferShop();
    }
    OnGetChest();
}

void BaseSummon::GetChestWithSecondCurrency(ChestSummonType power) {
    const auto offer = summonData();
    if (!offer || !IsContentActive()) return HideContent();
    if (const auto chest = offer->GetChestWithTwoCurrencies(power)) {
        ShowItemsReceived(*chest, power == ChestSummonType::eSummonTen);
    } else {
        OfferShop();
    }
    OnGetChest();
}

void BaseSummon::OfferSecondCurrency(const ChestData& price, ChestSummonType power) {
    const int64_t balance = InventoryManager::generalInventory().Item(price.curr1);
    const auto popup = PopupReferences::instance()->ShowOtherCurrencyPopup(
        Locale::GetString("String_Not_Enough_Currency"),
        Locale::GetString("String_Use_Second_Currency", Locale::GetString(price.curr1), price.C2_Price,
                          InventoryManager::generalInventory().Item(price.curr2)),
        {this, [this, power] {
             if (!refusal) return;
             std::exchange(refusal, nullptr)->DisableObject();
             GetChestWithSecondCurrency(power);
         }});
    refusal = popup;
    const Sprite* first = Sprite::Find(price.curr1);
    const Sprite* premium = Sprite::Find(ItemIds::kSugarloaf);
    const std::string buy = Locale::GetString("String_Buy") + (power == ChestSummonType::eSummonTen ? " 10" : " 1");
    popup->SetDescriptionNeedMoreAndCurencySymbol("String_YouNeedMore", price.C1_Price - balance, first);
    if (balance == 0) return popup->SetButtonPriceData(buy, std::to_string(price.C2_Price), premium);
    const List<CurrencyValue> cost = price.GetCostToPay();
    popup->SetButtonPriceData(buy, std::to_string(cost[0].value), first);
    popup->SetButtonSecondaryPriceData(std::to_string(cost[1].value), premium);
}

void BaseSummon::OfferShop() {
    refusal = PopupReferences::instance()->ShowGenericPopup(Locale::GetString("String_Not_Enough_Currency"),
                                                            Locale::GetString("String_Not_Enough_Second_Currency"),
                                                            {this, [this] {
                                                                 if (refusal)
                                                                     std::exchange(refusal, nullptr)->DisableObject();
                                                                 OpenSugarloafShop();
                                                             }});
}

void BaseSummon::OpenSugarloafShop() {
    LeaveForShop(ClientShopTab::SugarloafShop);
}

void BaseSummon::OpenDealsShop() {
    LeaveForShop(ClientShopTab::DealsShop);
}

void BaseSummon::ShowItemsReceived(const Chest& chest, bool receivedTen) {
    // The button stays where it is, and would sell a second pull to a double tap.
    EventSystem::EndTaps();
    chestScreen->SetActive(true);
    index = 0;
    TakeResults(chest);
    SetRevealing(true);
    ShowNextReward();
    if (!receivedTen) SetRevealing(false);
}

void BaseSummon::SetRevealing(bool revealing) {
    allRewardsShown = !revealing;
    summonSkipNextButtons->SetActive(revealing);
    resultsCloseButton->SetActive(!revealing);
    summonButtons->ShowContent(!revealing);
    if (revealing) return;
    Refresh();
    RefreshItems();
}

void BaseSummon::SummonAnimTapped() {
    if (RewardsReceivedNumber() < 2 && allRewardsShown) return HideReceived();
    ShowNextReward();
}

void BaseSummon::ShowNextReward() {
    if (allRewardsShown) return;
    if (index >= RewardsReceivedNumber()) return ShowAllRewards();
    oneRewardsHolder->SetActive(true);
    tenRewardsHolder->SetActive(false);
    raysAnimation->Play(raysClip, 0);
    Light("1Common");
    RevealResult(index++);
}

void BaseSummon::ShowAllRewards() {
    if (allRewardsShown) return;
    oneRewardsHolder->SetActive(false);
    raysAnimation->Play(raysClip, 0);
    Light("1Common");
    FillGrid();
    DealCells();
    SetRevealing(false);
    summonButtons->FadeIn();
}

void BaseSummon::DealCells() {
    SoundManager::instance()->PlaySound("summon_all");
    float delay = 0;
    for (const auto& cell : tenRewardsHolder->children()) {
        cell->transform().SetLocalScale(Vec3(0));
        Tween::Scale(cell->transform(), 1, kCellPopSeconds).SetEase(Ease::OutBack).SetDelay(delay);
        delay += kSecondsBetweenCells;
    }
}

void BaseSummon::Describe(std::string_view name, std::string_view rarity, std::string_view kind,
                          std::string_view about) {
    rewardTitleText->SetText(Utf8::ToUpper(Locale::GetString(name)));
    rewardSubtitleText->SetText(RarityTexts::WithKind(rarity, kind));
    rewardDescriptionText->SetText(about);
    Light(rarity);
    SoundManager::instance()->PlaySound(fmt::format("summon_{}", rarity));
}

void BaseSummon::Light(std::string_view rarity) {
    glowImage->SetColor(backgroundGlow.At(rarity));
    circularGlowImage->SetColor(circularGlow.At(rarity));
    raysImage->SetColor(raysColor.At(rarity));
}

bool BaseSummon::BackPressed() {
    if (!IsContentActive()) return false;
    if (chestScreen->activeSelf() && raysAnimation->IsPlaying(raysClip)) {
        ShowAllRewards();
        raysAnimation->Play(raysClip, 1);
    } else {
        HideContent();
    }
    return true;
}
