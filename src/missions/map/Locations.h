#pragma once

#include <array>

#include "engine/scene/Component.h"

class AdLocationPlate;
class BaseCityPlate;
class BaseMission;
class Camera;
class CityPlate;
class MapControl;
class MiningCityPlate;
class MiningMission;
class Mission;
class OfferwallPlate;
class Sprite;
class WheelPlate;
struct Mesh;
enum class GameMode;

struct Location {
    const Sprite* sprite = nullptr;
    std::string name;
    // In fractions of the map, from its bottom left corner.
    Vec2 coordinates{0};
};

// The places of the world map. It makes a plate for each row of the table, keeps it over its point of the land, and
// lays the roads between them. The map lies in its object's plane, 1 wide and centred.
class Locations : public Component {
public:
    // In the order in which they are drawn.
    enum class RoadKind {
        Active,
        Inactive,
        Locked,
        MiningActive,
        MiningInactive,
        MiningLocked,
        XmasActive,
        XmasInactive,
        XmasLocked,
        HardActive,
        Count
    };

    // A road from a mission's city to that of its prerequisite. An end that is no city has no plate.
    struct CityEdge {
        bool operator==(const CityEdge& other) const { return from == other.from && to == other.to; }

        Vec3 point1;
        Vec3 point2;
        Ref<CityPlate> from;
        Ref<CityPlate> to;
    };

    // From fractions of the map to the object's own space.
    static Vec3 MapCoords(Vec2 logicalCoords);
    // In the catalogue's order; null when there is none.
    static const Mission* FirstMissionOf(GameMode mode);

    void LoadCities();
    // An unknown name gives Laramie.
    const Location& GetLocation(std::string_view name) const;
    // Zero without a plate.
    Vec3 GetCityPlateLocationForMission(const BaseMission& mission) const;

    // Each is empty unless the location has a plate of that kind.
    Ref<CityPlate> GetCityPlate(std::string_view locationName) const;
    Ref<MiningCityPlate> GetMiningCityPlate(std::string_view locationName) const;
    Ref<OfferwallPlate> GetCurrentOfferwallPlate() const;
    Ref<WheelPlate> GetCurrentWheelPlate() const;
    // The zeppelin follows the player's progress across the country.
    Ref<AdLocationPlate> GetCurrentAdLocationPlate() const;

    // A node of a tower or raid stands for its entry.
    void FocusMission(const BaseMission& mission, bool zoomIn, bool playFocusEffect);
    void ResetMapTouch();

    void UpdateLinesMesh();
    const List<CityEdge>& roads(RoadKind kind) const { return edges[static_cast<size_t>(kind)]; }

    FIELDS(canvas, cam, cityTemplate, mininigCityTemplate, adLocationPlateTemplate, offerwallPlateTemplate,
           wheelPlateTemplate, mapController, connectionMaterials, lineWidth)

    Ref<MapControl> mapController;
    // From the top of the map down, so that a lower plate covers a higher one.
    List<Location> locations;
    // By location, in the same order.
    OrderedMap<std::string, Ref<BaseCityPlate>> cityPlates;

private:
    void OnCreate() override;
    void OnLateUpdate() override;

    Ref<BaseCityPlate> CreatePlate(const Location& location, bool hasMine);

    List<CityEdge>& RoadsOf(RoadKind kind) { return edges[static_cast<size_t>(kind)]; }
    CityEdge EdgeBetween(const BaseMission& mission, const BaseMission& predecessor) const;
    void AddMissionRoad(const Mission& mission);
    void AddMineRoad(const MiningMission& mine);
    void CreateConnectionObject(const CityEdge& edge, const Sprite* material);
    void BuildSegment(const CityEdge& edge, Mesh& mesh) const;

    Ref<GameObject> canvas;
    Ref<Camera> cam;
    Ref<GameObject> cityTemplate, mininigCityTemplate, adLocationPlateTemplate, offerwallPlateTemplate,
        wheelPlateTemplate;
    // Open, finished and locked; a mine open and recharging; the three seasonal ones; hard.
    List<const Sprite*> connectionMaterials;
    // Half of a road's.
    float lineWidth = 0.0018f;

    OrderedMap<std::string, Location> locationDictionary;
    std::array<List<CityEdge>, static_cast<size_t>(RoadKind::Count)> edges;
    Ref<GameObject> connectionsRoot;
};
