#include "missions/map/MapMenu.h"

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/scene/Engine.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/roster/AvatarManager.h"
#include "heroes/wallet/ItemIds.h"
#include "liveops/offers/wheel/screens/WheelController.h"
#include "liveops/towers/TowersManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "rewards/summons/SummonMenu.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/currency/CurrencyHolder.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/QueuePopupManager.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(MapMenu)

void MapMenu::OnCreate() {
    if (exists()) return Destroy(gameObject());
    LoomSingleton::OnCreate();
    // Without this object, and so below every screen: the bar lies over some of them.
    EventListeners::instance()->RegisterBackButtonListener(Callback(this, &MapMenu::OnBackPressed));
}

void MapMenu::OnStart() {
    NotificationCenter::AddObserver({this, [this](const Notification&) { Refresh(); }}, "IapPurchaseSuccesfull");
    Refresh();
}

void MapMenu::OnEnable() {
    GlobalCallbacks::OnEventRewardClaimed.Register(this, &MapMenu::OnEventRewardClaimed);
}

void MapMenu::OnDisable() {
    GlobalCallbacks::OnEventRewardClaimed.Unregister(this, &MapMenu::OnEventRewardClaimed);
}

void MapMenu::Refresh() {
    // Any action at all makes a counter's button lead to the shop.
    tokensTxt->UpdateCurrency(ItemIds::kToken, [] {});
    sugarlofTxt->UpdateCurrency(ItemIds::kSugarloaf, [] {});

    const Mission* tournament = MissionManager::FindMission(MissionId::CRUX_01);
    const bool needsName = tournament && !tournament->locked() && !GameLoadingManager::instance()->tutorialChangeName;
    settingsNotification->ShowSomethingToClaimExlamaitionFormat(needsName ||
                                                                AvatarManager::instance()->HasNewAvatars());
}

bool MapMenu::InMap() {
    if (!MissionManager::instance()->IsMissionFinished(MissionId::FTUE)) return false;
    if (QueuePopupManager::instance()->DoIHaveInterfaceOnScreen()) return false;
    if (SummonMenu::exists() && SummonMenu::instance()->IsContentActive()) return false;
    if (TowersManager::instance()->IsTowerOnScreen()) return false;
    if (GuildsRaidsManager::exists() &&
        GuildsRaidsManager::instance()->IsContentActive(GuildsRaidsInterface::GuildsMenu))
        return false;
    return !WheelController::exists() || !WheelController::instance()->IsContentActive();
}

void MapMenu::OnBackPressed() {
    if (!gameObject().activeInHierarchy() || !InMap()) return;
    quitPopup = PopupReferences::instance()->ShowGenericPopup(
        Locale::GetString("String_Close_Title"), Locale::GetString("String_Close_Desc"), {this, &MapMenu::Quit});
}

void MapMenu::Quit() {
    Engine::RequestQuit();
    quitPopup->DisableObject();
}
