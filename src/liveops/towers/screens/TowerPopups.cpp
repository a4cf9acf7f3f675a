#include "liveops/towers/screens/TowerPopups.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(TowerOfBabylonInstructions)
REGISTER_COMPONENT(TowerOfDoomInstructions)
REGISTER_COMPONENT(TobFinishedPopup)
REGISTER_COMPONENT(TowerOfDoomFinishedPopup)
REGISTER_COMPONENT(TowerOfBabylonLockedBigPopup)
REGISTER_COMPONENT(TowerOfDoomLockedBigPopup)
REGISTER_COMPONENT(TowerOfBabylonPendingBigPopup)
REGISTER_COMPONENT(TowerOfDoomPendingBigPopup)

namespace {

template <class Popup, class Owner>
Ref<Popup> OpenTowerPopup(const GameObject* popupTemplate, Owner& owner) {
    PopupReferences& factory = *PopupReferences::instance();
    const Ref<Popup> popup = factory.Create<Popup>(popupTemplate);
    popup->SetParameter(owner);
    popup->Initialize(factory.popUpcanvas(), {});
    return popup;
}

}  // namespace

const TowerInterfaceTemplates& PopupReferences::TemplatesOfTower(GameMode type) const {
    const auto found = std::ranges::find(towerInterfaceTemplates, type, &TowerInterfaceTemplates::type);
    if (found == towerInterfaceTemplates.end()) throw GameError(fmt::format("{} has no popups", EnumName(type)));
    return *found;
}

Ref<TowerFinishedGeneric> PopupReferences::ShowTowerFinishedPopup(TowerMenuGeneric& screen, GameMode type) {
    return OpenTowerPopup<TowerFinishedGeneric>(TemplatesOfTower(type).towerFinishedPopup, screen);
}

void PopupReferences::ShowTowerInstructionPopup(TowerMenuGeneric& screen, GameMode type) {
    OpenTowerPopup<TowerInstructionsGeneric>(TemplatesOfTower(type).towerInstructionsPopup, screen);
}

void PopupReferences::ShowTowerLockedPopup(TowerManagerGeneric& tower, GameMode type) {
    OpenTowerPopup<BigPopup_TowerLockedGeneric>(TemplatesOfTower(type).towerStatusBigPopup, tower);
}

void PopupReferences::ShowTowerPendingPopup(TowerManagerGeneric& tower, GameMode type) {
    OpenTowerPopup<BigPopup_TowerPendingGeneric>(TemplatesOfTower(type).towerPendingBigPopup, tower);
}

void TowerScreenPopup::SetParameter(TowerMenuGeneric& menu) {
    towerMenuGeneric = &menu;
}

void TowerScreenPopup::OnShowAnimationFinished() {
    buttonOk->AddListener(this, &TowerScreenPopup::OnOk);
    enableMapControls = MapManager::instance()->mapControls;
    MapManager::instance()->DisableControls(false);
}

void TowerScreenPopup::CleanUp() {
    buttonOk->RemoveAllListeners();
    if (enableMapControls && !towerMenuGeneric->IsContentActive()) MapManager::instance()->EnableControls();
}

void TowerInstructionsGeneric::OnOk() {
    if (!towerMenuGeneric->IsContentActive()) towerMenuGeneric->ShowContent();
    DisableObject();
}

void TowerFinishedGeneric::OnCreate() {
    bgImage->SetSprite(TowersManager::instance()->GetAddressableObject(towerType(), TowerGraphicType::Complete));
}

void TowerFinishedGeneric::GoToShop() {
    // First, since the tower's screen gives the map its controls back as it closes.
    DisableObject();
    if (!MarketShopMenu::SpecificServerShopHasContent(marketType)) return;
    MarketShopMenu::instance()->ToggleContent();
    MarketShopMenu::instance()->ShowSpecificServerShopByType(marketType);
}

void TowerFinishedGeneric::CleanUp() {
    towerMenuGeneric->HideContent();
    TowerScreenPopup::CleanUp();
}

void BigPopup_TowerStatus::SetParameter(TowerManagerGeneric& manager) {
    towerManager = &manager;
}

void BigPopup_TowerStatus::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BigPopup_Base::Initialize(i_activeCanvas, std::move(i_dismissAction));
    const Sprite* picture = TowersManager::instance()->GetAddressableObject(towerType(), TowerGraphicType::Goal);
    bgImageRef->SetSprite(picture ? picture : Sprite::Get(bgName()));
}

std::string BigPopup_TowerStatus::headerTitleText() {
    return Locale::GetString(TowersManager::instance()->GetTowerTitle(towerType()));
}

std::string BigPopup_TowerStatus::description() {
    return Locale::GetString("String_TobDesc");
}

void BigPopup_TowerLockedGeneric::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    if (const Mission* lock = MissionManager::instance()->GetLockMission(towerManager->FakeTowerMapEntryMissionId())) {
        buttonText = Locale::GetString("String_Finish", lock->LocalizedLocation());
        goToButtonRef->SetActionCallback({this, [this, lock] {
                                              DisableObject();
                                              MapManager::instance()->locationScript->FocusMission(*lock, true, false);
                                          }});
    }
    BigPopup_TowerStatus::Initialize(i_activeCanvas, std::move(i_dismissAction));
}

void BigPopup_TowerPendingGeneric::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    goToButtonRef->SetActionCallback({this, &BasePopup::DisableObject});
    BigPopup_TowerStatus::Initialize(i_activeCanvas, std::move(i_dismissAction));
    StartRoutine(RemainingTime());
}

std::string BigPopup_TowerPendingGeneric::goToButtonText() {
    return Locale::GetString("String_Starts_In", remainingTime, "");
}

Routine BigPopup_TowerPendingGeneric::RemainingTime() {
    while (const std::optional<DateTime> start = towerManager->nextTowerDate) {
        const TimeSpan left = *start - TimerUtility::CurrentTime();
        if (left <= TimeSpan::Zero()) break;
        remainingTime = TimerUtility::FormatSeconds(TimerUtility::ConvertToTimestamp(left), true);
        goToButtonRef->SetButtonText(goToButtonText());
        co_await Seconds(1);
    }
    DisableObject();
}
