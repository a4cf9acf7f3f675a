#include "guilds/raids/screens/popups/HeroCooldownPopup.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/client/RaidSave.h"
#include "guilds/raids/model/RaidModel.h"
#include "guilds/screens/GuildCountdown.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/picker/HeroChooseItem.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/idle/TimeSkipManager.h"
#include "missions/screens/MineSkips.h"
#include "missions/screens/MissionActions.h"
#include "state/save/GameStateManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(HeroCooldownPopup)

namespace {

constexpr int kHoursOffPerVideo = 1;

int SecondsUntilBinaryDate(int64_t date) {
    return date == RaidSave::kNoDate ? -1 : static_cast<int>(WholeSecondsUntil(DateTime::FromBinary(date)));
}

void GrantVideoSkip(const std::string& heroId) {
    GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    GlobalCallbacks::OnHeroRaidCooldownReduction.NotifyAction(true);
    hub.UpdateHeroCooldown(heroId, kHoursOffPerVideo);
    hub.AddHeroAdsCooldown(heroId, Math::TruncateToInt(GameVars::heroCooldownAdRaidHours.Value()));
}

}  // namespace

void HeroCooldownPopup::SetupPopup(HeroData& data) {
    heroData = &data;
    watchAdButton->SetActionCallback({this, &HeroCooldownPopup::TrySkipTimeAd});
    claimNowButton->SetActionCallback({this, &HeroCooldownPopup::TrySkipTime});
    heroChooseItem->SetData(data, false, false);
    heroChooseItem->Unlock();
    heroChooseItem->SelectHero(false);
    heroChooseItem->DisableShowInventory();
    RefreshTimes();
}

int HeroCooldownPopup::SecondsOfRest() const {
    return SecondsUntilBinaryDate(GuildsRaidsManager::instance()->GetHeroCooldownTime(heroData->id()));
}

int HeroCooldownPopup::SecondsUntilVideo() const {
    return SecondsUntilBinaryDate(GuildsRaidsManager::instance()->GetHeroAdsCooldownTime(heroData->id()));
}

int HeroCooldownPopup::Price() const {
    return TimeSkipManager::GetPriceForSecondsSkipped(SecondsOfRest(),
                                                      GameVars::heroCooldownSugarloafsCostRatio.Value());
}

void HeroCooldownPopup::RefreshTimes() {
    if (SecondsOfRest() < 1) return DisableObject();
    heroChooseItem->LockRaidCooldown(GuildsRaidsManager::instance()->GetHeroCooldownTime(heroData->id()));
    ticking.Stop();
    ticking = StartRoutine(Tick());
}

Routine HeroCooldownPopup::Tick() {
    while (SecondsOfRest() >= 1) {
        const int wait = SecondsUntilVideo();
        watchAdButton->SetButtonText(wait < 1 ? Locale::GetString("String_minus_hour", kHoursOffPerVideo)
                                              : MineSkips::ClockText(TimeSpan::FromSeconds(wait)));
        priceToCooldownText->SetText(std::to_string(Price()));
        co_await Seconds(1);
    }
    DisableObject();
}

void HeroCooldownPopup::TrySkipTimeAd() {
    MineSkips::OfferVideo(SecondsUntilVideo() >= 1, "RaidHeroCooldown", "Raid",
                          [heroId = heroData->id(), onSkipped = Callback(this, &HeroCooldownPopup::OnVideoSkip)] {
                              GrantVideoSkip(heroId);
                              onSkipped();
                          });
}

void HeroCooldownPopup::OnVideoSkip() {
    refreshHeroList = true;
    RefreshTimes();
}

void HeroCooldownPopup::TrySkipTime() {
    if (!MissionActions::RequireServerTime() || SecondsOfRest() < 0) return;
    const int price = Price();
    if (!MineSkips::CanAfford(price) || !InventoryManager::instance()->PayCurrency(ItemIds::kSugarloaf, price)) return;
    GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    hub.UpdateHeroCooldown(heroData->id(), hub.RaidModel_()->RestHours());
    GameStateManager::Instance()->RequestSave(false);
    refreshHeroList = true;
    DisableObject();
    GlobalCallbacks::OnHeroRaidCooldownReduction.NotifyAction(false);
    AnalyticsManager::instance()->SendHeroCooldownSpeedupEvent("cooldown_reset_with_sugarloafs", price);
}

void HeroCooldownPopup::PerformClose() {
    if (refreshHeroList) GuildsRaidsManager::instance()->OnHeroCooldownDone();
    BasePopup::PerformClose();
}
