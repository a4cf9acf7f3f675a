#include "missions/map/Locations.h"

#include "core/tables/MissionTables.h"
#include "engine/base/Strings.h"
#include "engine/render/Camera.h"
#include "missions/map/MapControl.h"
#include "missions/map/plates/AdLocationPlate.h"
#include "missions/map/plates/CityPlate.h"
#include "missions/map/plates/MiningCityPlate.h"
#include "missions/map/plates/OfferPlates.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(Locations)

namespace {

constexpr std::string_view kFallbackLocation = "Laramie";
constexpr std::string_view kZeppelinLocations = "Speed Up";
constexpr std::string_view kOfferwallLocation = "OfferWall";
constexpr std::string_view kWheelLocation = "ZombieSpinner";
constexpr float kMapHalfHeight = 0.333333f;
constexpr float kRoadDepth = -0.001f;
// In pixels. Moving a plate is far dearer than looking where it is.
constexpr float kPlateSlack = 0.01f;

Vec3 PointOnMap(Vec2 coordinates) {
    return {coordinates.x - 0.5f, Math::LerpUnclamped(-kMapHalfHeight, kMapHalfHeight, coordinates.y), 0};
}

std::optional<GameMode> EntryModeOf(GameMode mode) {
    switch (mode) {
        case GameMode::ToB: return GameMode::ToB_Entry;
        case GameMode::ToD: return GameMode::ToD_Entry;
        case GameMode::Raid: return GameMode::Raid_Entry;
        default: return std::nullopt;
    }
}

}  // namespace

void Locations::OnCreate() {
    LoadCities();
    OrderedSet<std::string> miningMissionsLocations;
    for (const auto& [id, mine] : MiningManager::instance()->miningMissions)
        miningMissionsLocations.Add(mine->location());
    for (const Location& location : locations)
        cityPlates.Add(location.name, CreatePlate(location, miningMissionsLocations.Contains(location.name)));

    connectionsRoot = GameObject::Create("CityConnections", &gameObject());
    connectionsRoot->transform().SetLocalPosition({0, 0, kRoadDepth});
    connectionsRoot->SetLayer(gameObject().layer());
}

void Locations::LoadCities() {
    locations.clear();
    locationDictionary.clear();
    for (const LocationEntry& row : LocationsData::Get().list) {
        const Location location{SpriteManager::instance()->GetCityIcon(row.Icon), row.Name, {row.PosX, row.PosY}};
        if (!locationDictionary.Add(row.Name, location))
            throw GameError(fmt::format("the location \"{}\" is listed twice", row.Name));
        locations.push_back(location);
    }
    locations.Sort([](const Location& a, const Location& b) { return a.coordinates.y > b.coordinates.y; });
}

Ref<BaseCityPlate> Locations::CreatePlate(const Location& location, bool hasMine) {
    const Ref<GameObject> original = Strings::Contains(location.name, kZeppelinLocations)   ? adLocationPlateTemplate
                                     : Strings::Contains(location.name, kOfferwallLocation) ? offerwallPlateTemplate
                                     : Strings::Contains(location.name, kWheelLocation)     ? wheelPlateTemplate
                                     : hasMine                                              ? mininigCityTemplate
                                                                                            : cityTemplate;
    const Ref<BaseCityPlate> plate = Instantiate(original, canvas)->GetComponent<BaseCityPlate>();
    plate->gameObject().SetName(location.name);
    plate->Set(location.name, location.sprite, false);
    return plate;
}

void Locations::OnLateUpdate() {
    const float zoom = mapController->zoomNormalized();
    auto location = locations.begin();
    for (const auto& [name, plate] : cityPlates) {
        const Vec2 coordinates = (location++)->coordinates;
        if (!plate->gameObject().activeSelf()) continue;
        const Vec3 onScreen(Vec2(cam->WorldToScreenPoint(transform().TransformPoint(PointOnMap(coordinates)))), 0);
        if (glm::distance(onScreen, plate->transform().position()) > kPlateSlack)
            plate->transform().SetPosition(onScreen);
        plate->SetZoomLevel(zoom);
    }
}

Vec3 Locations::MapCoords(Vec2 logicalCoords) {
    return PointOnMap(glm::clamp(logicalCoords, Vec2(0), Vec2(1)));
}

const Location& Locations::GetLocation(std::string_view name) const {
    const Location* location = locationDictionary.Find(name);
    return location ? *location : locationDictionary.At(kFallbackLocation);
}

Vec3 Locations::GetCityPlateLocationForMission(const BaseMission& mission) const {
    const Ref<BaseCityPlate> plate = cityPlates.ValueOr(mission.location());
    return plate ? plate->transform().position() : Vec3(0);
}

Ref<CityPlate> Locations::GetCityPlate(std::string_view locationName) const {
    return cityPlates.ValueOr(locationName).As<CityPlate>();
}

Ref<MiningCityPlate> Locations::GetMiningCityPlate(std::string_view locationName) const {
    return cityPlates.ValueOr(locationName).As<MiningCityPlate>();
}

Ref<OfferwallPlate> Locations::GetCurrentOfferwallPlate() const {
    return cityPlates.ValueOr(kOfferwallLocation).As<OfferwallPlate>();
}

Ref<WheelPlate> Locations::GetCurrentWheelPlate() const {
    return cityPlates.ValueOr(kWheelLocation).As<WheelPlate>();
}

Ref<AdLocationPlate> Locations::GetCurrentAdLocationPlate() const {
    static constexpr std::pair<std::string_view, std::string_view> kStops[] = {{MissionId::Fargo, "Speed Up4"},
                                                                               {MissionId::Pueblo, "Speed Up3"},
                                                                               {MissionId::Jacksonville, "Speed Up2"},
                                                                               {MissionId::Richmond, "Speed Up1"}};
    for (const auto& [missionId, stop] : kStops) {
        if (MissionManager::instance()->IsMissionFinished(missionId) && cityPlates.Contains(stop))
            return cityPlates.At(stop).As<AdLocationPlate>();
    }
    return nullptr;
}

const Mission* Locations::FirstMissionOf(GameMode mode) {
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (mission->gameMode() == mode) return mission.get();
    }
    return nullptr;
}

void Locations::FocusMission(const BaseMission& mission, bool zoomIn, bool playFocusEffect) {
    const std::optional<GameMode> entryMode = EntryModeOf(mission.gameMode());
    const BaseMission* shown = entryMode ? FirstMissionOf(*entryMode) : &mission;
    if (!shown) return;
    const Vec2 point = GetLocation(shown->location()).coordinates;
    mapController->SetPosition(point.x, point.y, zoomIn);

    if (entryMode || !playFocusEffect || !gameObject().activeInHierarchy()) return;
    if (const Ref<CityPlate> plate = GetCityPlate(mission.location())) StartRoutine(plate->PlayArrivalEffect());
}

void Locations::ResetMapTouch() {
    mapController->ResetTouch();
}
