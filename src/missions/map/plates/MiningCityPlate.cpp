#include "missions/map/plates/MiningCityPlate.h"

#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "missions/mines/MiningMission.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(MiningCityPlate)

namespace {

constexpr float kMineFarScale = 0.75f;

std::string YellowHoursAndMinutes(TimeSpan span) {
    return fmt::format("<color=yellow>{:02}:{:02}</color>", Math::TruncateToInt(span.totalHours()), span.minutes());
}

}  // namespace

void MiningCityPlate::Set(const std::string& cityName, const Sprite* sprite, bool isLocked) {
    nameText->SetText(cityName);
    rewardIcon->SetSprite(sprite);
    Show(*locked, isLocked);
    Show(*holder, !isLocked);
}

void MiningCityPlate::SetZoomLevel(float zoomNormalized) {
    ScaleForZoom(*holder, zoomNormalized, kMineFarScale);
}

void MiningCityPlate::ShowView(Mine miss, View view) {
    mission = std::move(miss);
    nameText->SetText(Locale::GetString(mission->missionId));
    rewardIcon->SetSprite(SpriteManager::instance()->GetRewardSpriteFromRewardName(mission->firstRewardID));
    count->SetText(NumberFormatter::FormatLong(mission->firstRewardNumber));

    const bool isManned = view == View::Ongoing || view == View::Waiting;
    Show(*holder, true);
    Show(*count, view == View::Locked || view == View::Open);
    Show(*locked, view == View::Locked);
    Show(*checkMark, view == View::Recharging);
    Show(*fade, view != View::Open);
    timerParent->SetActive(isManned);
    heroContent->SetActive(isManned);
    if (isManned) ShowHeroes(mission->heroesInMission, mission->heroesInMission.count());
    cooldown->SetFillAmount(1);
    progressImg->SetFillAmount(0);
    ShowTimes();
}

void MiningCityPlate::OnUpdate() {
    refreshTime -= Time::delta();
    if (refreshTime > 0) return;
    refreshTime = kRefreshSeconds;
    if (mission) ShowTimes();
}

void MiningCityPlate::ShowTimes() {
    if (mission->IsOngoing()) {
        timerText->SetText(YellowHoursAndMinutes(mission->ComputeTimeLeft()));
        progressImg->SetFillAmount(mission->ComputeNormalizedProgres());
    } else if (mission->IsWaitingForCollect()) {
        timerText->SetText(Utf8::ToUpper(Locale::GetString("String_claim")));
        progressImg->SetFillAmount(1);
    } else if (mission->IsRecharching()) {
        const TimeSpan sinceMidnight = TimerUtility::CurrentTime().timeOfDay();
        timerText->SetText(YellowHoursAndMinutes(sinceMidnight));
        cooldown->SetFillAmount(static_cast<float>(sinceMidnight.totalDays()));
    }
}
