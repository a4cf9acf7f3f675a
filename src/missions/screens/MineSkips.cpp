#include "missions/screens/MineSkips.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/idle/TimeSkipManager.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/screens/MissionActions.h"
#include "telemetry/ads/AdsManager.h"
#include "ui/popups/PopupReferences.h"

namespace MineSkips {

namespace {

constexpr TimeSpan kVideoCooldown{180 * TimeSpan::kTicksPerMinute};
constexpr char kPlacement[] = "Mine";

void Refuse(std::string_view titleKey, std::string_view textKey) {
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString(titleKey), Locale::GetString(textKey));
}

}  // namespace

int64_t Price(const MiningMission& mine, int multiplier) {
    const int secondsLeft = Math::TruncateToInt(mine.ComputeTimeLeft().totalSeconds());
    return int64_t{multiplier} * TimeSkipManager::GetPriceForSecondsSkipped(secondsLeft, 1);
}

bool CanAfford(int64_t sugarloaves) {
    if (InventoryManager::generalInventory().Item(ItemIds::kSugarloaf) >= sugarloaves) return sugarloaves >= 0;
    Refuse("String_Not_Enough_Currency", "String_Not_Enough_Currency");
    return false;
}

bool OfferFinishNow(MiningMission& mine, int multiplier) {
    if (!MissionActions::RequireServerTime() || !mine.IsOngoing()) return false;
    if (!CanAfford(Price(mine, multiplier))) return false;
    mine.SkipTime(true, 0, multiplier);
    MapManager::instance()->RefreshCityPlates();
    return true;
}

std::optional<TimeSpan> UpdateVideoCooldown(MiningMission& mine) {
    if (mine.lastSkipTime == DateTime::Min()) return std::nullopt;
    const TimeSpan left = kVideoCooldown - (TimerUtility::CurrentTime() - mine.lastSkipTime);
    if (left >= TimeSpan::Zero()) return left;
    mine.lastSkipTime = DateTime::Min();
    return std::nullopt;
}

void OfferVideo(const std::shared_ptr<MiningMission>& mine, Callback onSkipped) {
    OfferVideo(UpdateVideoCooldown(*mine).has_value(), kPlacement, kPlacement, [=] {
        mine->SkipTime(false, TimeSpan::FromHours(kHoursPerVideo).totalSeconds(), 1);
        MapManager::instance()->RefreshCityPlates();
        onSkipped();
    });
}

void OfferVideo(bool isTooSoon, const std::string& placement, const std::string& placementWithoutVideo,
                Callback onReward) {
    if (!MissionActions::RequireServerTime()) return;
    if (isTooSoon) return Refuse("String_watch_video", "String_Wait_New_Video");
    if (!AdsManager::instance()->IsAdAvailable()) {
        PopupReferences::instance()->ShowAdNotAvailablePopup(placementWithoutVideo);
        return;
    }
    AdsManager::instance()->ShowAd(nullptr, placement, std::move(onReward), true);
}

std::string ClockText(TimeSpan time) {
    time = std::max(time, TimeSpan::Zero());
    return fmt::format("{:02}:{:02}:{:02}", time.ticks() / TimeSpan::kTicksPerHour, time.minutes(), time.seconds());
}

}  // namespace MineSkips
