/*
 * Shows a finished run's score and drops, reports it to analytics, and on Claim returns to the
 * map. The player's leaderboard row follows once the score post has ended, while the rest shows at
 * once. Claim fades to black, and the end of the fade hides the page, resets the party and opens
 * the map, so these changes happen out of sight.
 */
#include "liveops/tournament/screens/battle/CRUXMissionFinishedMenu.h"

#include "battle/combat/heroes/Hero.h"
#include "engine/text/Label.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "heroes/party/Party.h"
#include "liveops/tournament/CruxUpgradeInfo.h"
#include "liveops/tournament/screens/leaderboard/CRUXLeaderboardItem.h"
#include "missions/map/MapManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(CruxScoreLine)
REGISTER_COMPONENT(CRUXMissionFinishedMenu)
REGISTER_ACTIONS(CRUXMissionFinishedMenu, Claim)

void CruxScoreLine::Show(int64_t points) {
    // A rule without a tag or picture keeps what the widget already shows.
    if (!rule->TagStringId().empty()) text->SetText(rule->TagText());
    if (const Sprite* picture = rule->RuleSprite()) icon->SetSprite(picture);
    reward->SetText(fmt::format("+{}", points));
}

void CRUXMissionFinishedMenu::ShowMissionFinished(const Crux::RunResult& run, int abilitiesUsed, int nbTapsMission,
                                                  bool byTimer, RoutineHandle postScore) {
    content->SetActive(true);
    zombieKillsReward->SetText(std::to_string(run.totalZombieKillScore));
    rule1->Show(run.heroScore());
    rule2->Show(run.weaponScore());
    rule3->Show(run.killScore());
    totalReward->SetText(std::to_string(run.total()));
    knuckleText->SetText(fmt::format("{} x", run.crux1count));
    bulletText->SetText(fmt::format("{} x", run.crux2count));
    // A wait left from an earlier run could otherwise show the row before this run's score is
    // posted.
    rowRefresh.Stop();
    rowRefresh = StartRoutine(RefreshPlayerRow(postScore));
    SoundManager::instance()->PlaySoundEffect("goal_reached");

    AnalyticsManager::instance()->SendCRUXEndRoundEvent(
        run.total(), run.bossKills, run.zombieKills, run.totalZombieKillScore, run.heroScore(), run.weaponScore(),
        run.killScore(), abilitiesUsed, nbTapsMission, byTimer,
        {{Crux::kKnuckle, run.crux1count}, {Crux::kGoldBullet, run.crux2count}});
}

Routine CRUXMissionFinishedMenu::RefreshPlayerRow(RoutineHandle postScore) {
    // Hidden during the wait, so that a place from before this run is not seen.
    playerItem->gameObject().SetActive(false);
    co_await postScore;
    playerItem->ShowOwnRow();
}

void CRUXMissionFinishedMenu::Claim() {
    constexpr float kFadeSeconds = 1;
    // The panel takes every tap while it shows.
    fadeInPanel->gameObject().SetActive(true);
    Tween::Tint(fadeInPanel, Colors::kBlack, kFadeSeconds).OnComplete({this, &CRUXMissionFinishedMenu::LeaveForMap});
}

void CRUXMissionFinishedMenu::LeaveForMap() {
    // Back to transparent, so that the fade of the next Claim starts clear.
    fadeInPanel->SetColor({0, 0, 0, 0});
    fadeInPanel->gameObject().SetActive(false);
    content->SetActive(false);
    for (Hero* hero : Party()) {
        hero->gameObject().SetActive(false);
        hero->data->ResetHeroMissionData();
        // The modes share one tree, and the map's screens read it.
        const HeroGameModeHelper::Scope main(HeroGameModeEnum::eMain);
        // The scope lasts until the end of this pass, so the load runs in main mode, while the
        // reset above runs in the mode that was set before.
        hero->data->LoadVisualSkillTree();
    }
    MapManager::instance()->ShowMap();
}
