// The journeys of the map's camera: the intro, the way from a finished mission to the next, and the focus requests.

#include "core/curves/AnimationCurvesManager.h"
#include "engine/render/Screen.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "missions/map/FogOfWar.h"
#include "missions/map/Locations.h"
#include "missions/map/MapControl.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/CityPlate.h"
#include "missions/model/MissionManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"

namespace {

constexpr float kIntroStartX = 0.1f;
constexpr float kIntroSeconds = 11;
constexpr float kIntroZoomSeconds = 2;
constexpr float kTravelSeconds = 2;

}  // namespace

bool MapManager::IsIntroDue() {
    return FTUEManager::instance()->ftueProgess().ValueOr(FtueType::ShowMap) == FTUE_Step::showMap;
}

void MapManager::PlayIntro() {
    Screen::SetFrameCap(Screen::refreshRate());
    const Vec2 city = locationScript->GetLocation(MissionManager::FindMission(MissionId::FTUE)->location()).coordinates;
    const Ref<MapControl> view = locationScript->mapController;
    view->x = kIntroStartX;
    view->y = city.y;
    view->crtScale = view->maxZoomOut;
    DisableControls(true);

    const Ref<AnimationCurvesManager> curves = AnimationCurvesManager::instance();
    const auto drive = [view](float MapControl::*value, float to, float seconds, const Curve& curve) {
        return Tween::Float(view, (*view).*value, to, seconds, [view, value](float now) { (*view).*value = now; })
            .SetEase(curve);
    };
    Tween::Sequence(this)
        .Insert(0, drive(&MapControl::x, city.x, kIntroSeconds, curves->ftu_CameraIntro_PanX))
        .Insert(0, drive(&MapControl::y, city.y, kIntroSeconds, curves->ftu_CameraIntro_PanY))
        .Insert(kIntroSeconds - kIntroZoomSeconds,
                drive(&MapControl::crtScale, view->maxZoomIn, kIntroZoomSeconds, curves->ftu_CameraIntro_Zoom))
        .OnComplete({FTUEManager::instance(), &FTUEManager::IntroAnimationComplete});
    fow->HideClouds();
    AnalyticsManager::instance()->SendTutorialStep(FtueType::ShowMap, "map_shown");
}

// The furthest open city. Once the story is won, the hard city that was fought last, while its fight is on.
void MapManager::LookAtFrontier() {
    const Mission* frontier = nullptr;
    const Mission* hardFight = nullptr;
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (mission->gameMode() != GameMode::Story || !mission->visible() || mission->locked()) continue;
        if (!mission->HardMode()) {
            if (!frontier || mission->missionNumber() > frontier->missionNumber()) frontier = mission.get();
        } else if (mission->started() && (!hardFight || mission->closedAt() > hardFight->closedAt())) {
            hardFight = mission.get();
        }
    }
    if (hardFight && frontier && frontier->finished()) frontier = hardFight;
    if (frontier) locationScript->FocusMission(*frontier, false, false);
}

void MapManager::StartMissionUnlockAnimation() {
    if (finishedMission) StartRoutine(MissionUnlockAnimation(finishedMission));
}

void MapManager::HoldBackNextCity(bool heldBack) {
    const Mission* next = finishedMission ? MissionManager::instance()->GetNextStoryMission(*finishedMission) : nullptr;
    if (next) locationScript->GetCityPlate(next->location())->HoldBack(heldBack);
}

Routine MapManager::MissionUnlockAnimation(std::shared_ptr<Mission> mission) {
    HoldBackNextCity(true);
    locationScript->FocusMission(*mission, true, false);
    if (mission->IsInTower() || mission->gameMode() == GameMode::Raid) co_return;
    co_await locationScript->GetCityPlate(mission->location())->PlayFinishAnimation();

    if (const Mission* next = MissionManager::instance()->GetNextStoryMission(*mission)) {
        co_await Travel(locationScript->GetLocation(mission->location()).coordinates,
                        locationScript->GetLocation(next->location()).coordinates);
        co_await locationScript->GetCityPlate(next->location())->PlayUnlockAnimation();
    }
    FTUEManager::instance()->MissionUnlocked();
}

Tween MapManager::Travel(Vec2 from, Vec2 to) {
    const Ref<MapControl> view = locationScript->mapController;
    const auto show = [view, from, to](float factor) {
        const Vec2 point = Math::Lerp(from, to, factor);
        view->SetPosition(point.x, point.y, true);
    };
    return Tween::Float(view, 0, 1, kTravelSeconds, show).SetEase(Ease::InOutSine);
}

void MapManager::MoveToPositionAnimated(Vec2 position) {
    Travel({locationScript->mapController->x, locationScript->mapController->y}, position);
}

void MapManager::ResetMapTouch() {
    locationScript->ResetMapTouch();
}

void MapManager::FocusOnTobMission(GameMode towerType) {
    if (const Mission* mission = Locations::FirstMissionOf(towerType))
        locationScript->FocusMission(*mission, true, false);
}

void MapManager::FocusOnCruxMission() {
    FocusOnTobMission(GameMode::Crux);
}
