#include "liveops/towers/screens/TowerMenuGeneric.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/screens/picker/HeroPicker.h"
#include "home/BottomContentMenu.h"
#include "liveops/towers/TowersManager.h"
#include "liveops/towers/screens/TowerOfMenuGraphics.h"
#include "liveops/towers/screens/TowerPopups.h"
#include "missions/map/MapManager.h"
#include "missions/screens/MissionActions.h"
#include "shop/markets/MarketManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(TowerMenuGeneric)
REGISTER_COMPONENT(TowerOfBabylonMenu)
REGISTER_COMPONENT(TowerOfDoomMenu)
REGISTER_ACTIONS(TowerMenuGeneric, HideContent, GoToShop, ShowInfo)

void TowerMenuGeneric::OnEnable() {
    GlobalCallbacks::OnTowerIsAboutToExpire.Register(this, &TowerMenuGeneric::OnRunEnded);
    GlobalCallbacks::OnTowerExpired.Register(this, &TowerMenuGeneric::OnTobExpiredCB);
    StartRoutine(RefreshExpireTime());
    StartRoutine(CheckFirstVisit());
}

void TowerMenuGeneric::OnDisable() {
    GlobalCallbacks::OnTowerIsAboutToExpire.Unregister(this, &TowerMenuGeneric::OnRunEnded);
    GlobalCallbacks::OnTowerExpired.Unregister(this, &TowerMenuGeneric::OnTobExpiredCB);
}

// Neither event says whose run it is.
void TowerMenuGeneric::OnRunEnded() {
    if (isActiveMenu && TowerManagerBase().IsRunOver()) HideContent();
}

void TowerMenuGeneric::OnTobExpiredCB() {
    if (TowerManagerBase().State() == TowerState::Active) return;
    if (towerOfDoomMenuGraphics) towerOfDoomMenuGraphics->DestroyTower();
    HideContent();
    StartRoutine(CheckFirstVisit());
}

TowerManagerGeneric& TowerMenuGeneric::TowerManagerBase() const {
    return *TowersManager::instance()->GetTowerManager(towerType);
}

Routine TowerMenuGeneric::RefreshExpireTime() {
    co_await NextFrame();
    while (true) {
        endsInTextRef->SetText(fmt::format("{} <color=yellow>{}</color>", Locale::GetString("String_Ends_in"),
                                           TowerManagerBase().ReaminingSecondsStrFormatted()));
        co_await Seconds(1);
    }
}

Routine TowerMenuGeneric::CheckFirstVisit() {
    co_await Until([this] { return TowersManager::exists() && TowerManagerBase().State() == TowerState::Active; });
    panMenuFirstTower = TowerManagerBase().RequiresHowToPlay();
}

void TowerMenuGeneric::ShowContent() {
    isActiveMenu = true;
    EventListeners::instance()->RegisterBackButtonListener({this, &TowerMenuGeneric::HideContent});
    GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
    content->SetActive(true);
    MissionActions::ShowBarsOfMap(false);
    MapManager::instance()->DisableControls(false);
    GlobalCallbacks::OnGraphUpdateNodes.RegisterOnce(this, &TowerMenuGeneric::RefreshNodes);
    TowerManagerBase().SetEventPopupShowed(true);
    ShowGraph();
    marketButton->SetActive(MarketShopMenu::SpecificServerShopHasContent(marketType));
}

void TowerMenuGeneric::HideContent() {
    if (!std::exchange(isActiveMenu, false)) return;
    CloseNodeScreens();
    MissionActions::ShowBarsOfMap(true);
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
    EventListeners::instance()->RemoveBackButtonListener({this, &TowerMenuGeneric::HideContent});
    GlobalCallbacks::OnGraphUpdateNodes.Unregister(this, &TowerMenuGeneric::RefreshNodes);
    MapManager::instance()->EnableControls();
    content->SetActive(false);
    panning.Stop();
    if (scrollRect) scrollRect->SetVerticalPosition(0);
}

void TowerMenuGeneric::CloseNodeScreens() {
    if (nodePopup) nodePopup->DisableObject();
    if (HeroPicker* picker = HeroPicker::OnScreen()) picker->HideContent();
}

void TowerMenuGeneric::RefreshNodes() {
    if (towerOfDoomMenuGraphics) towerOfDoomMenuGraphics->RefreshNodes();
    if (!TowerManagerBase().IsGraphFinished()) return;
    if (activeFinishedPopup) activeFinishedPopup->DisableObject();
    activeFinishedPopup = PopupReferences::instance()->ShowTowerFinishedPopup(*this, towerType);
}

void TowerMenuGeneric::GoToShop() {
    HideContent();
    BottomContentMenu::instance()->ShowShop();
    MarketShopMenu::instance()->ShowSpecificServerShopByType(marketType);
}

void TowerMenuGeneric::ShowInfo() {
    PopupReferences::instance()->ShowTowerInstructionPopup(*this, towerType);
}

void TowerMenuGeneric::ShowGraph() {
    const TowersManager& hub = *TowersManager::instance();
    if (hub.GetCurrentInstance(towerType) != currentTowerInstance) InstantiateGraphView();
    const bool isVegas = currentTowerInstance == EnumName(TowerOfDoomType::Vegas) ||
                         currentTowerInstance == EnumName(TowerOfDoomType::Dojo);
    if (!towerOfDoomMenuGraphics || !towerOfDoomMenuGraphics->ConstructTower(TowerManagerBase(), *this, isVegas))
        return HideContent();

    gradientImage->SetSprite(hub.GetAddressableObject(towerType, TowerGraphicType::Gradient));
    titleText->SetText(Locale::GetString(hub.GetTowerTitle(towerType)));
    SetupMarketIconAndText();
    RefreshNodes();
    Pan();
}

void TowerMenuGeneric::InstantiateGraphView() {
    currentTowerInstance = TowersManager::instance()->GetCurrentInstance(towerType);
    if (tobGraphic) Destroy(tobGraphic);
    tobGraphic = Instantiate(*TowersManager::instance()->GetCurrentGraphic(towerType), content);
    tobGraphic->SetSiblingIndex(0);
    scrollRect = tobGraphic->GetComponent<ScrollView>();
    towerOfDoomMenuGraphics = tobGraphic->GetComponent<TowerOfMenuGraphics>();
}

void TowerMenuGeneric::SetupMarketIconAndText() {
    const auto market = MarketManager::instance()->FindByType(marketType);
    if (!market) return;
    marketButtonImage->SetSprite(market->Icon);
    marketText->SetText(market->Title());
}

void TowerMenuGeneric::Pan() {
    const TowerManagerGeneric& tower = TowerManagerBase();
    const float reached = static_cast<float>(tower.GetMostAdvancedFinishedNode()) / tower.ActiveGraph()->Count();
    panning.Stop();
    if (std::exchange(panMenuFirstTower, false)) {
        panning = StartRoutine(ScrollTower(1, 0));
    } else if (std::exchange(panMenuSession, false) && reached > 0) {
        panning = StartRoutine(ScrollTower(0, reached));
    } else {
        panning = StartRoutine(CenterTower(reached));
    }
}

Routine TowerMenuGeneric::ScrollTower(float startPoint, float endPoint) {
    scrollRect->SetAxes(Axes::None);
    scrollRect->SetVerticalPosition(startPoint);
    co_await NextFrame();
    const float duration = maxScrollTime * std::abs(endPoint - startPoint) / std::max(startPoint, endPoint);
    for (float elapsed = 0; elapsed < duration; elapsed += Time::delta()) {
        scrollRect->SetVerticalPosition(
            Math::SmoothStep(startPoint, endPoint, scrollCurve.Evaluate(elapsed / duration)));
        co_await NextFrame();
    }
    scrollRect->SetVerticalPosition(endPoint);
    scrollRect->SetAxes(Axes::Vertical);
}

Routine TowerMenuGeneric::CenterTower(float pos) {
    scrollRect->SetAxes(Axes::Vertical);
    co_await NextFrame();
    scrollRect->SetVerticalPosition(pos);
}
