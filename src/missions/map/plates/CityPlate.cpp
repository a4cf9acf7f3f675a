#include "missions/map/plates/CityPlate.h"

#include "engine/text/Format.h"
#include "engine/text/Label.h"
#include "engine/tween/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/plates/HardModeEntry.h"
#include "missions/map/plates/MapIconEffect.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionId.h"
#include "missions/screens/MissionOfflineIndicator.h"
#include "ui/widgets/decor/PingAnimation.h"

REGISTER_COMPONENT(CityPlate)
REGISTER_ACTIONS(CityPlate, ShowOfflineProgressWindow, TestFinishAnim, TestUnlockAnim)
REGISTER_COMPONENT(CityPlateController)

namespace {

constexpr float kCityFarScale = 0.75f;
constexpr float kIconEffectScale = 0.7f;
constexpr float kPlateAnimationSeconds = 1;
constexpr float kArrivalDelay = 0.2f;
constexpr Color kLockedCityTint{0.5f, 0.5f, 0.5f};

}  // namespace

void CityPlate::Set(const std::string& cityName, const Sprite* sprite, bool isLocked) {
    this->cityName = Mission::PlaceName(cityName);
    nameText->SetText(this->cityName);
    icon->SetSprite(sprite);
    Show(*locked, isLocked);
    Show(*icon, !isLocked);
}

void CityPlate::SetZoomLevel(float zoomNormalized) {
    if (ScaleForZoom(*icon, zoomNormalized, kCityFarScale))
        bgLocationImage->transform().SetLocalScale(icon->transform().localScale());
}

void CityPlate::SetMission(std::shared_ptr<Mission> mission) {
    this->mission = std::move(mission);
    bgLocationImage->SetActive(false);
    Show(*skullImage, false);
    ShowMode();
    ShowState();
    UpdateOfflineIndicator();
    RestartTowerProgress();
}

void CityPlate::ShowMode() {
    const GameMode mode = mission->gameMode();
    const std::optional<GameMode> tower = TowerMode();
    const bool towerIsOpen = tower && TowersManager::instance()->GetTowerManager(*tower)->State() == TowerState::Active;
    if (mode == GameMode::Event) {
        ShowCaption(eventLabelSprite, mission->LocalizedTitle(), true);
    } else if (mode == GameMode::Crux) {
        ShowCaption(normalLocationLabelSprite, mission->LocalizedTitle(), false);
        tournamentTimer.Stop();
        if (gameObject().activeInHierarchy()) tournamentTimer = StartRoutine(ShowTournamentTimer());
    } else if (mode == GameMode::ToB_Entry) {
        ShowCaption(normalLocationLabelSprite, mission->LocalizedTitle(), towerIsOpen);
    } else if (mode == GameMode::ToD_Entry) {
        ShowCaption(eventLabelSprite, mission->LocalizedTitle(), towerIsOpen);
        icon->SetSprite(TowersManager::instance()->GetAddressableObject(GameMode::ToD, TowerGraphicType::MapIcon));
        ShowIconEffect(mode);
    } else if (mode == GameMode::Raid_Entry) {
        ShowCaption(raidLabelSprite, mission->LocalizedTitle(), false);
        ShowIconEffect(mode);
    } else if (mission->subSet() == SubSet::Seasonal) {
        ShowCaption(xmasLabelSprite, mission->LocalizedTitle(), false);
    } else {
        ShowCaption(mission->HardMode() ? hardModeLabelSprite : normalLocationLabelSprite, cityName, false);
        if (mission->HardMode() && !mission->finished()) ShowSkull();
    }
}

void CityPlate::ShowState() {
    const bool isFirst = mission->missionId() == MissionId::FTUE;
    const bool isFinished = mission->finished();
    const bool isRunning = !isFinished && !isFirst && mission->started();
    const bool isLocked = !isFinished && !isFirst && !isRunning && (mission->locked() || isHeldBack);
    const bool isAvailable = !isFinished && !isRunning && !isLocked;

    Show(*icon, true);
    icon->SetColor(isLocked ? kLockedCityTint : Colors::kWhite);
    Show(*locked, isLocked && mission->subSet() != SubSet::Seasonal);
    Show(*labelImage, !isFinished);
    Show(*checkMark, isFinished);
    ongoingMissionContent->SetActive(isRunning);
    heroContent->SetActive(isRunning);
    beacon->SetActive(isAvailable && mission->gameMode() == GameMode::Story && !mission->HardMode());
    invitation->SetActive(isAvailable && isFirst);
    if (isRunning) ShowHeroes(mission->heroesInMission(), mission->numberOfHeroes());
    if (isFinished) ShowProgress(mission->nbLevels(), mission->nbLevels());
}

void CityPlate::ShowCaption(const Sprite* label, std::string_view name, bool hasTimer) {
    labelImage->SetSprite(label);
    nameText->SetText(name);
    timerParent->SetActive(hasTimer);
}

void CityPlate::ShowSkull() {
    bgLocationImage->SetActive(true);
    Show(*skullImage, true);
    skullImage->SetSprite(CanPlayThisHardMission(*mission) ? greenSkull : orangeSkull);
}

void CityPlate::ShowIconEffect(GameMode mode) {
    const auto effect = std::ranges::find(iconEffectList, mode, &IconEffect::gameMode);
    if (effect == iconEffectList.end() || !effect->playEffect || !effect->effectObject || effect->instanceEffectObject)
        return;
    const Ref<GameObject> copy = effect->instanceEffectObject = Instantiate(effect->effectObject, &gameObject());
    copy->transform().SetLocalPosition(Vec3(0));
    copy->transform().SetLocalScale(Vec3(kIconEffectScale));
    copy->SetAsFirstSibling();
    copy->GetComponent<MapIconEffect>()->SetColor(effect->effectColor);
    copy->SetActive(true);
}

void CityPlate::ShowProgress(int done, int total) {
    progressImg->SetFillAmount(total > 0 ? static_cast<float>(done) / static_cast<float>(total) : 0);
    progressText->SetText(Format("{0}/{1}", done, total));
}

Routine CityPlate::PlayAnimation(std::string state) {
    animator->SetEnabled(true);
    animator->Play(state, 0);
    co_await Seconds(kPlateAnimationSeconds);
    // A refresh meanwhile has cut the clip short, and its last pose is the resting one.
    animator->Play(state, 1);
    animator->SetEnabled(false);
    if (mission) ShowState();
}

void CityPlate::HoldBack(bool heldBack) {
    isHeldBack = heldBack;
    if (mission) ShowState();
}

Routine CityPlate::PlayUnlockAnimation() {
    isHeldBack = false;
    return PlayAnimation("missionUnlock");
}

Routine CityPlate::PlayArrivalEffect() {
    co_await Seconds(kArrivalDelay);
    pingAnimation->Play(5, 1, 6, 1.2f, 4, 0.6f);
}
