#include "tutorial/FTUEManager.h"

#include "core/events/GlobalCallbacks.h"
#include "devtools/CheatsMenu.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/CityPlate.h"
#include "missions/model/MissionManager.h"
#include "rewards/popups/RewardsPopup.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/StoryMenu.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(FTUEManager)
REGISTER_COMPONENT(FtueTargets)

namespace {

constexpr float kMapChecksDelay = 0.3f;
constexpr std::array kRateUsCounts{0, 9, 30};

}  // namespace

FtueProgress& FTUEManager::ftueProgess() const {
    return GameLoadingManager::instance()->ftueProgess;
}

bool FTUEManager::IsRunning() {
    return CheatsMenu::tutorialsActive && FtueTargets::exists() && GameLoadingManager::instance()->finished();
}

void FTUEManager::OnStart() {
    GlobalCallbacks::OnChestSummoned.Register(this, &FTUEManager::ChestSummoned);
    GlobalCallbacks::OnEventRewardClaimed.Register(this, &FTUEManager::EventRewardClaimed);
}

void FTUEManager::OnUpdate() {
    if (!IsRunning()) {
        movedAt.clear();
        resumedAt = couldSummonAt = Time::unscaledNow();
        return;
    }
    AdvanceShowMap();
    AdvanceAbility();
    SlowDownForAbility();
    AdvanceFirstMission();
    AdvanceHeroSummon();
    AdvanceBigSummon();
    AdvanceRules();
    AdvanceEvents();
    AdvanceCrux();
    LockMap();
    RefreshCue();
}

void FTUEManager::MoveTo(std::string_view line, FTUE_Step step, std::string_view milestone) {
    if (std::exchange(ftueProgess()[line], step) == step) return;
    movedAt[line] = Time::unscaledNow();
    GameStateManager::Instance()->RequestSave();
    if (!milestone.empty()) AnalyticsManager::instance()->SendTutorialStep(line, milestone);
}

FtueCue FTUEManager::CurrentCue() const {
    if (StoryMenu::instance()->IsContentActive()) return {};
    // The first line that has something to show has the screen.
    for (const auto line : {&FTUEManager::ShowMapCue, &FTUEManager::AbilityCue, &FTUEManager::FirstMissionCue,
                            &FTUEManager::HeroSummonCue, &FTUEManager::FightBossCue, &FTUEManager::BigSummonCue,
                            &FTUEManager::CruxCue, &FTUEManager::RulesCue, &FTUEManager::EventsCue}) {
        if (const FtueCue cue = (this->*line)()) return cue;
    }
    return {};
}

void FTUEManager::RefreshCue() {
    if (!IsRunning()) return;
    const FtueCue cue = CurrentCue();
    const FtueCue before = std::exchange(shownCue, cue);
    // A target that has been destroyed reads as none, so the overlay is asked as well.
    FTUEui& overlay = *FTUEui::mapInstance();
    if (cue == before && !overlay.HasLostTarget()) return;

    overlay.HideFinger();
    if (cue.target) cue.masks ? overlay.Spotlight(*cue.target) : overlay.PointAt(*cue.target);
    if (cue.text == before.text && cue.next == before.next) return;
    overlay.HideStoryteller();
    if (!cue.text.empty()) overlay.ShowStoryteller(cue.text, cue.anchor);
    if (cue.next) overlay.ActivateStoryTellerButton({this, cue.next});
}

Routine FTUEManager::RefreshCueOnceLaidOut() {
    co_await EndOfFrame();
    RefreshCue();
}

void FTUEManager::ResetFtueGraphics() {
    HideFinger();
    HideStorytellerButton();
}

void FTUEManager::HideFinger() {
    FTUEui::mapInstance()->HideFinger();
    shownCue.target = nullptr;
}

void FTUEManager::HideStorytellerButton() {
    FTUEui::mapInstance()->HideStoryteller();
    shownCue.text = {};
}

void FTUEManager::MapEntered() {
    if (!IsRunning()) return;
    FinishLeftOverFirstMission();
    ResetFtueGraphics();
    awaitsUnlockAnimation = false;
    if (StepOf(FtueType::FightBossTutorial) != FTUE_Step::endFightBossTutorial)
        MoveTo(FtueType::FightBossTutorial, FTUE_Step::fightBossTutorialInactive);
    StartRoutine(DelayedMapChecks());
}

Routine FTUEManager::DelayedMapChecks() {
    co_await RealSeconds(kMapChecksDelay);
    if (!IsGuiding()) AnalyticsManager::instance()->CheckForRateGamePrompt();
}

void FTUEManager::CountTowardRateUs() {
    int& count = GameLoadingManager::instance()->rateUsCounter;
    if (count > kRateUsCounts.back()) return;
    if (std::ranges::count(kRateUsCounts, count) > 0) PopupReferences::instance()->SetShowRateUsPopup(true);
    ++count;
}

// Until the first city has been started, the map offers only what the lines ask for.
void FTUEManager::LockMap() {
    const FTUE_Step step = StepOf(FtueType::HeroSummonTutorial);
    MapManager& map = *MapManager::instance();
    ButtonNames free;
    if (step < FTUE_Step::endSummonTutorial) free.emplace();
    if (step == FTUE_Step::summonHero) free->push_back(FtueTargets::instance()->summon->name());
    if (free && StepOf(FtueType::ShowMap) == FTUE_Step::startFTUEMission) free->push_back("Settings");
    if (free != freeMapButtons) map.ActivateButtons(freeMapButtons = free);

    const bool locks = step == FTUE_Step::openMissionScreen && StepOf(FtueType::FtueMission) == FTUE_Step::endFTUE;
    if (std::exchange(locksMapControls, locks) == locks) return;
    if (locks) return map.DisableControls(true);
    map.DisableBlockEnableControls();
    map.EnableControls();
}

FtueCue FTUEManager::RewardsPopupCue() {
    const Ref<RewardsPopup> popup = PopupReferences::instance()->GetComponentInChildren<RewardsPopup>();
    return popup ? FtueCue::Suggest(*popup->gameObject().FindDescendant("Ok")) : FtueCue{};
}

GameObject& FTUEManager::PlateOf(std::string_view missionId) {
    const Mission& mission = *MissionManager::instance()->missions.At(missionId);
    return MapManager::instance()->locationScript->GetCityPlate(mission.location())->gameObject();
}
