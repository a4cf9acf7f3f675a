#include "battle/hud/TopMenu.h"

#include "battle/driver/LevelManager.h"
#include "battle/hud/GoldMenu.h"
#include "battle/hud/JourneyMenu.h"
#include "battle/modes/RuleSet.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/tween/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "liveops/events/EventsManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "state/startup/GameLoadingManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(TopMenu)
REGISTER_ACTIONS(TopMenu, ShowLocationBarTooltip)

namespace {

constexpr Color kCityNameColor{31 / 255.f, 40 / 255.f, 66 / 255.f, 1};
// The screen's height over that of the tooltip's centre.
constexpr float kLocationTooltipDivisor = 1.15f;

bool OffersStageRewards(const Mission& mission) {
    if (mission.missionId() != MissionId::FTUE) return mission.gameMode() != GameMode::Crux;
    return FTUEManager::instance()->ftueProgess().ValueOr(FtueType::FtueMission) >= FTUE_Step::collectScraps;
}

Routine LeaveForMap(std::shared_ptr<Mission> mission) {
    // What could not be sent is put right on the raid's graph, once the server is back.
    if (mission->gameMode() == GameMode::Raid) co_await GuildsRaidsManager::instance()->SendNodeProgress(mission, true);
    // The raid may have ended meanwhile, and taken the battle with it.
    if (MissionManager::instance()->currentMission == mission) MapManager::instance()->MapButtonClicked(true);
}

}  // namespace

void TopMenu::OnCreate() {
    StoryShy::OnCreate();
    NotificationCenter::AddObserver({this, &TopMenu::LevelStarted}, "LevelStarted");
    NotificationCenter::AddObserver({this, &TopMenu::RefreshBreadcrumbs}, "LevelIncrease");
    NotificationCenter::AddObserver({this, &TopMenu::RefreshBreadcrumbs}, "RefreshBreadcrumbs");
    NotificationCenter::AddObserver({this, &TopMenu::MissionFinished}, "MissionFinished");
    NotificationCenter::AddObserver({this, &TopMenu::MissionFinished}, "MissionFinishedAnimation");
    NotificationCenter::AddObserver({this, &TopMenu::SimulationFinished}, "SimulationFinished");
    mapMenuButton->AddListener(this, &TopMenu::ReturnToMap);
}

void TopMenu::OnEnable() {
    DressMapButton();
    // Without this object, and so below whatever lies over the battle.
    EventListeners::instance()->RegisterBackButtonListener(Callback(this, &TopMenu::OnBackPressed));
}

void TopMenu::OnUpdate() {
    if (const Mission* mission = MissionManager::CurrentMission()) {
        mapMenuButton->gameObject().SetActive(mission->missionId() != MissionId::FTUE);
    }
}

void TopMenu::OnDisable() {
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
    if (EventListeners::exists()) EventListeners::instance()->RemoveBackButtonListener({this, &TopMenu::OnBackPressed});
    RefreshSomethingToClaimRoutine.Stop();
}

void TopMenu::LevelStarted(const Notification& note) {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;
    GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);

    missionMenuButton->gameObject().SetActive(OffersStageRewards(*mission));
    missionMenuButton->SetInteractable(!mission->finished());
    RefreshBreadcrumbs(note);
    mapMenuButton->gameObject().SetActive(mission->missionId() != MissionId::FTUE);
    mapMenuButton->SetInteractable(true);
    DressMapButton();
    SetCityBg(mission->HardMode());

    if (RuleSet* rules = LevelManager::instance()->currentGameRules) rules->SetUpTopMenu(this);
    RewardsManager::instance()->topMenu = this;
}

void TopMenu::RefreshBreadcrumbs(const Notification&) {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;
    const int stage = mission->GetNextBreadcrumb();
    MetagameTMPExtensions::SetInt(*nextBreadcrumbs, stage);
    nextBreadcrumbs->gameObject().parent()->SetActive(stage > 0);

    const int waiting = mission->GetNbBreadcrubmsToCollect();
    missionMenuImage->SetSprite(waiting > 0 ? multipleBreadcrumbs : simpleBreadcrumbs);
    MetagameTMPExtensions::SetInt(*unclaimedBreadcrumbs, waiting);
    unclaimedBreadcrumbs->gameObject().parent()->SetActive(waiting > 0);
    missionMenuAnimator->SetBool("Waiting", waiting > 0);
}

void TopMenu::SetCityBg(bool hardMode) {
    journeyMenu->SetMenuAspect(hardMode);
    cityName->SetColor(hardMode ? Colors::kWhite : kCityNameColor);
    cityNameBg->SetSprite(hardMode ? cityBgNameHardSprite : cityBgNameNormalSprite);
}

void TopMenu::ShowLocationBarTooltip() {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission || mission->gameMode() == GameMode::Crux) return;
    const Vec3 place(Screen::width() / 2, Screen::size().y / kLocationTooltipDivisor, 0);
    TooltipManager::gameplayInstance()->ShowTooltip(
        Locale::GetString("String_stages_descr", mission->LocalizedLocation(), mission->nbLevels()),
        Locale::GetString("String_stages_title"), place);
}

void TopMenu::ReturnToMap() {
    if (!MissionManager::CurrentMission()) return;
    // On the map's manager, since leaving switches this bar off.
    MapManager::instance()->StartRoutine(LeaveForMap(MissionManager::instance()->currentMission));
}

void TopMenu::OnBackPressed() {
    if (MissionManager::instance()->IsFTUEMissionActive()) return;
    if (mapMenuButton->enabled() && mapMenuButton->AcceptsPress()) ReturnToMap();
}

int TopMenu::GetTotalNumberOfClaims() {
    // The journey's gifts wait behind the events button, which a new player cannot open yet.
    const bool hasGift =
        EventsManager::AreEventsUnlocked_FtueHack() && GameLoadingManager::instance()->HasJourneyRewardClaim();
    return (hasGift ? 1 : 0) + EventsManager::CountEventsWithSomethingToClaim();
}

void TopMenu::SetButtonsInteractable(bool interactable) {
    missionMenuButton->SetInteractable(interactable);
    mapMenuButton->SetInteractable(interactable);
}

void TopMenu::DressMapButton() {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;
    RefreshSomethingToClaimRoutine.Stop();
    MapHasSomethingToClaimRef->ShowSomethingToClaim(0);

    const GameMode mode = mission->gameMode();
    if (mode == GameMode::ToB || mode == GameMode::ToD) {
        const Sprite* icon = TowersManager::instance()->GetAddressableObject(mode, TowerGraphicType::SideIcon);
        mapMenuImage->SetSprite(icon ? icon : standardMapSprite);
    } else if (mode == GameMode::Raid) {
        mapMenuImage->SetSprite(raidMapSprite);
    } else {
        mapMenuImage->SetSprite(standardMapSprite);
        RefreshSomethingToClaimRoutine = StartRoutine(RefreshSomethingToClaim());
    }
}

Routine TopMenu::RefreshSomethingToClaim() {
    while (true) {
        MapHasSomethingToClaimRef->ShowSomethingToClaim(GetTotalNumberOfClaims());
        co_await Seconds(1);
    }
}
