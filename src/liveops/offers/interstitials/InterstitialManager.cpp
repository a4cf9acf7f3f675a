#include "liveops/offers/interstitials/InterstitialManager.h"

#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"
#include "guilds/GuildsRaidsManager.h"
#include "liveops/offers/interstitials/InterstitialDeeplinkManager.h"
#include "liveops/offers/interstitials/screens/InterstitialPopup.h"
#include "missions/map/MapManager.h"
#include "shop/bundles/BundlesManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "tutorial/TutorialCanvas.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/QueuePopupManager.h"

REGISTER_COMPONENT(InterstitialManager)

namespace {

constexpr int kPlaceInThePopupQueue = 0;
constexpr char kInterstitialTemplate[] = "Interstitials/InterstitialPopup";

bool IsMapShowing() {
    return MapManager::exists() && MapManager::instance()->IsContentActive();
}

bool HasDeadButton(const InterstitialModel& model) {
    return !model.Target.empty() && !InterstitialDeeplinkManager::LeadsSomewhere(model.Target);
}

}  // namespace

void InterstitialManager::ShowInterstitial() {
    if (!std::exchange(isOnItsWay, true)) StartRoutine(QueueWhenMapShows());
}

Routine InterstitialManager::QueueWhenMapShows() {
    co_await Until([this] { return IsMapShowing() && QueuePopupManager::exists() && IsReady(); });
    const std::shared_ptr<InterstitialModel> due = FindDue();
    isOnItsWay = due != nullptr;
    if (due) QueuePopupManager::instance()->AddPopup({this, [this, due] { Present(*due); }}, kPlaceInThePopupQueue);
}

// At a launch, the map shows before the content and its pictures are there. What an earlier version has cached may hold
// no promotions.
bool InterstitialManager::IsReady() const {
    return !GetAllModels().empty() && BundlesManager::instance()->HasEvaluatedBundles() &&
           std::ranges::all_of(GetActiveModels().Values(), &InterstitialModel::IsPictureSettled);
}

std::shared_ptr<InterstitialModel> InterstitialManager::FindDue() const {
    const TimeSpan sinceLast = TimerUtility::CurrentTime() - GameLoadingManager::instance()->lastInterstitialShowTime;
    if (sinceLast.totalHours() < hoursBetweenInterstitials) return nullptr;
    auto models = GetActiveModels().Values();
    models.Sort([](const auto& a, const auto& b) { return a->UIPriority < b->UIPriority; });
    const auto due = std::ranges::find_if(
        models, [](const auto& model) { return model->CheckIfCanSeeInterstitital() && !HasDeadButton(*model); });
    if (due == models.end()) return nullptr;
    const bool leadsToBlockedRaids = InterstitialDeeplinkManager::MentionsRaids((*due)->Target) &&
                                     GuildsRaidsManager::instance()->BlockGuildsAndRaids();
    return leadsToBlockedRaids ? nullptr : *due;
}

void InterstitialManager::Present(InterstitialModel& model) {
    isOnItsWay = false;
    // Its turn may come long after it was queued. It is not counted then, and tries again with the next map.
    if (!model.IsActive() || HasDeadButton(model) || !IsMapShowing() || TutorialCanvas::RequestedTap()) return;
    GameLoadingManager::instance()->lastInterstitialShowTime = TimerUtility::CurrentTime();
    model.InterstitialWasSeen();
    GameStateManager::Instance()->RequestSave();
    ShowPopup(model);
}

void InterstitialManager::ShowPopup(const InterstitialModel& model) {
    if (!Templates::Exists(kInterstitialTemplate)) return;
    PopupReferences::instance()->Open<InterstitialPopup>(Templates::Load(kInterstitialTemplate))->SetPopup(model);
}

ContentSaveMaps* InterstitialManager::diskSaves() const {
    return &GameLoadingManager::instance()->interstitialSave;
}

std::shared_ptr<InterstitialModel> InterstitialManager::CreateContentModel(const GvOnline::Interstitial& record) {
    return std::make_shared<InterstitialModel>(record);
}
