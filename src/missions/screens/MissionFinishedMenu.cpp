/*
 * Shows the result of the current mission and takes the player back to the map once it is
 * acknowledged. ShowMissionFinished fills the popup from the mission, so it must run while that
 * mission is still current. Claim locks the popup, drops the saved unclaimed rewards and starts a
 * fade to black, whose end calls LeaveForMap. There the battle counters are reset and the party is
 * released before the map takes over.
 */
#include "missions/screens/MissionFinishedMenu.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/RewardIconList.h"
#include "tutorial/goals/GoalManager.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(MissionFinishedMenu)
REGISTER_ACTIONS(MissionFinishedMenu, Claim)

namespace {

constexpr float kFinishFadeSeconds = 1;

std::string Highlighted(int number) {
    return fmt::format("<color=#FBCD0A>{}</color>", number);
}

std::string DescribeRunTime(TimeSpan span) {
    return fmt::format("{} {} {} {} {}{}", Highlighted(span.days()), Locale::GetString("String_days"),
                       Highlighted(span.hours()), Locale::GetString("String_hrs"), Highlighted(span.minutes()),
                       Locale::GetString("String_min"));
}

// Each hero is hidden, its mission data is reset, and its link to the mission is cleared by an
// empty id.
void DismissParty() {
    for (Hero* hero : Party()) {
        hero->gameObject().SetActive(false);
        hero->data->ResetHeroMissionData();
        hero->data->SetAttachedToMission("");
    }
}

}  // namespace

void MissionFinishedMenu::OnCreate() {
    // A second instance destroys itself before the base class's setup runs, so the first one stays
    // the singleton.
    if (exists() && instance().get() != this) return Destroy(gameObject());
    LoomSingleton::OnCreate();
    content->SetActive(false);
}

void MissionFinishedMenu::ShowMissionFinished() {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;
    content->SetActive(true);
    // Claim switches interaction off, so it has to be switched on again for each showing.
    GetComponent<CanvasGroup>()->SetInteractable(true);
    SetPopupAspect(*mission);

    // The current level is the one still to be beaten, so level 31 means 30 finished stages.
    xcheckpoints->SetText(Highlighted(mission->currentLevel() - 1) + " " + Locale::GetString("String_stages_in"));
    // A start time later than the current time would give a negative span; the maximum turns it
    // into zero.
    time->SetText(DescribeRunTime(std::max(TimerUtility::CurrentTime() - mission->startTime(), TimeSpan())));
    ShowRewardIfAny(*finalReward, mission->GetFinalReward());

    // Gold is filtered out first, so the section stays hidden when gold is all that was left
    // uncollected.
    const RewardList uncollected = Mission::WithoutGold(mission->GetSavedUnclaimedBreadcrumbs());
    uncollectedContent->SetActive(!uncollected.empty());
    FillRewardIconList(*uncollectedRewardsParent, uncollected);
}

void MissionFinishedMenu::SetPopupAspect(const Mission& mission) {
    // Hard mode takes precedence over raid, so exactly one header is shown. A hard raid gets the
    // hard header and the city's icon, while an ordinary raid or tower mission gets the general
    // mission sprite.
    const bool hard = mission.HardMode();
    const bool raid = !hard && mission.gameMode() == GameMode::Raid;
    headerHard->SetActive(hard);
    headerRaid->SetActive(raid);
    headerNormal->SetActive(!hard && !raid);
    raysImage->SetColor(hard ? raysColorHard : raysColorNormal);

    const SpriteManager& sprites = *SpriteManager::instance();
    const bool isCity = hard || (!raid && !mission.IsInTower());
    locationImage->SetSprite(isCity ? sprites.GetCityIcon(mission.location())
                                    : sprites.GetGeneralItemSprite("Mission"));
}

void MissionFinishedMenu::Claim() {
    // Locks the popup for the second that the fade lasts, so another tap can't start a second
    // fade.
    GetComponent<CanvasGroup>()->SetInteractable(false);
    if (Mission* mission = MissionManager::CurrentMission()) mission->ResetSavedUnclaimedBreadcrumbs();
    fade = Tween::Tint(fadeInPanel, Colors::kBlack, kFinishFadeSeconds)
               .OnComplete({this, &MissionFinishedMenu::LeaveForMap});
}

void MissionFinishedMenu::HideContent() {
    fade.Kill();
    // The panel is black after the fade. Without this reset it would still cover the screen after
    // the content is gone.
    fadeInPanel->SetColor({0, 0, 0, 0});
    content->SetActive(false);
}

void MissionFinishedMenu::LeaveForMap() {
    HideContent();
    // Without a mission the popup still closes, but battle, party and map are left as they are.
    if (!MissionManager::CurrentMission()) return;

    LevelManager& battle = *LevelManager::instance();
    battle.SetCurrentLevel(1);
    battle.SetCurrentWave(1);
    battle.SetCurrentWaveForLevel(1);
    DismissParty();

    MapManager& map = *MapManager::instance();
    // The map is opened before either branch, and exactly one of them follows: with a completed
    // goal the next city is held back, otherwise its unlock animation starts right away.
    map.MapButtonClicked(true);
    // A goal's popup starts the animation as it closes.
    if (GoalManager::instance()->HasCompletedGoal()) return map.HoldBackNextCity(true);
    map.StartMissionUnlockAnimation();
}
