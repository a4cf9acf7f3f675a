// The roads of the map: which there are, and their meshes.

#include "engine/render/renderers/MeshRenderer.h"
#include "guilds/GuildsRaidsManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/CityPlate.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionManager.h"

namespace {

// By kind of road. A locked mine looks like a locked city.
constexpr int kRoadMaterials[] = {0, 1, 2, 3, 4, 2, 5, 6, 7, 8};
constexpr int kRoadSamples = 24;
constexpr float kRoadControlReach = 0.03f;

bool HasRoad(const Mission& mission) {
    if (!mission.visible()) return false;
    switch (mission.gameMode()) {
        case GameMode::Story:
        case GameMode::Crux: return true;
        case GameMode::ToB_Entry: return TowersManager::instance()->IsTowerReady(GameMode::ToB);
        case GameMode::ToD_Entry: return TowersManager::instance()->IsTowerReady(GameMode::ToD);
        case GameMode::Raid_Entry: return !GuildsRaidsManager::instance()->BlockGuildsAndRaids();
        default: return false;
    }
}

// A hard mission is opened by its own city, so its road is the one that led there.
const Mission* RoadStartOf(const Mission& mission) {
    const Mission* predecessor = MissionManager::FindMission(mission.missionLocked());
    return predecessor && mission.HardMode() ? MissionManager::FindMission(predecessor->missionLocked()) : predecessor;
}

Vec3 OnBezier(std::array<Vec3, 4> points, float t) {
    for (size_t count = points.size() - 1; count > 0; --count) {
        for (size_t i = 0; i < count; ++i) points[i] = Math::Lerp(points[i], points[i + 1], t);
    }
    return points[0];
}

}  // namespace

void Locations::UpdateLinesMesh() {
    if (!MissionManager::exists()) return;
    for (List<CityEdge>& list : edges) list.clear();
    DestroyChildren(*connectionsRoot);
    for (const auto& [id, mission] : MissionManager::instance()->missions) AddMissionRoad(*mission);
    for (const auto& [id, mine] : MiningManager::instance()->miningMissions) AddMineRoad(*mine);

    for (size_t kind = 0; kind < edges.size(); ++kind) {
        for (const CityEdge& edge : edges[kind])
            CreateConnectionObject(edge, connectionMaterials[kRoadMaterials[kind]]);
    }
}

Locations::CityEdge Locations::EdgeBetween(const BaseMission& mission, const BaseMission& predecessor) const {
    return {MapCoords(GetLocation(mission.location()).coordinates),
            MapCoords(GetLocation(predecessor.location()).coordinates), GetCityPlate(mission.location()),
            GetCityPlate(predecessor.location())};
}

void Locations::AddMissionRoad(const Mission& mission) {
    using enum RoadKind;
    const Mission* start = HasRoad(mission) ? RoadStartOf(mission) : nullptr;
    if (!start) return;
    const CityEdge edge = EdgeBetween(mission, *start);

    if (mission.subSet() == SubSet::Seasonal) {
        if (MissionManager::instance()->IsMissionFinished(MissionId::Richmond))
            RoadsOf(mission.locked() ? XmasLocked : mission.finished() ? XmasInactive : XmasActive).push_back(edge);
    } else if (!mission.HardMode()) {
        RoadsOf(mission.locked() ? Locked : mission.finished() ? Inactive : Active).push_back(edge);
    } else if (!mission.locked() && MapManager::instance()->IsHardModeOpen()) {
        // It takes the place of the story's road.
        RoadsOf(Inactive).Remove(edge);
        RoadsOf(mission.finished() ? Inactive : HardActive).push_back(edge);
    }
}

void Locations::AddMineRoad(const MiningMission& mine) {
    using enum RoadKind;
    const Mission* start = MissionManager::FindMission(mine.missionLocked);
    if (!start || !mine.visible || mine.location().empty()) return;
    const RoadKind kind = mine.locked ? MiningLocked : mine.IsRecharching() ? MiningInactive : MiningActive;
    RoadsOf(kind).push_back(EdgeBetween(mine, *start));
}

void Locations::CreateConnectionObject(const CityEdge& edge, const Sprite* material) {
    const Ref<GameObject> road = GameObject::Create(material->name(), connectionsRoot);
    road->SetLayer(connectionsRoot->layer());
    const Ref<MeshRenderer> renderer = road->AddComponent<MeshRenderer>();
    renderer->sprite = material;
    BuildSegment(edge, renderer->mesh);
}

// A ribbon that begins and ends in a point. Its picture repeats once for each of its widths.
void Locations::BuildSegment(const CityEdge& edge, Mesh& mesh) const {
    const Vec3 reach = Math::Normalized(edge.point2 - edge.point1) * kRoadControlReach;
    const std::array curve = {edge.point1, edge.point1 + reach, edge.point2 - reach, edge.point2};
    const float uLeft = reach.x > 0 ? 1 : 0;
    mesh.vertices.push_back({edge.point1, {0, 0}});
    mesh.vertices.push_back({edge.point1, {1, 0}});

    Vec3 previous = edge.point1;
    float length = 0;
    for (int sample = 1; sample <= kRoadSamples; ++sample) {
        const Vec3 point = OnBezier(curve, static_cast<float>(sample) / kRoadSamples);
        const Vec3 step = point - std::exchange(previous, point);
        const Vec3 along = sample < kRoadSamples ? Math::Normalized(reach) : Vec3(0);
        const Vec3 side = Vec3(-along.y, along.x, 0) * lineWidth;
        length += glm::length(step);
        const float v = length / (2 * lineWidth);

        const int base = mesh.vertices.count() - 2;
        mesh.vertices.push_back({point + side, {uLeft, v}});
        mesh.vertices.push_back({point - side, {1 - uLeft, v}});
        for (const int corner : {0, 2, 1, 1, 2, 3}) mesh.indices.push_back(static_cast<uint16_t>(base + corner));
    }
}
