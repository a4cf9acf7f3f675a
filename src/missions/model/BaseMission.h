#pragma once

#include <string>
#include <string_view>

#include "core/enums/GameMode.h"
#include "engine/base/List.h"

// What missions and mines share: a game mode, and a place on the map.
class BaseMission {
public:
    // What a row names as its prerequisite when it has none.
    static constexpr char kNoPrerequisite[] = "NO";

    // The hero tags or ids of a '|'-separated cell.
    static List<std::string> ParseEntryRequirements(std::string_view cell);
    // What a place of the map is called in the player's language. One without a text keeps its own name.
    static std::string PlaceName(std::string_view location);

    virtual ~BaseMission() = default;

    virtual GameMode gameMode() const { return gameMode_; }
    virtual void SetGameMode(GameMode mode) { gameMode_ = mode; }
    virtual const std::string& location() const { return location_; }
    virtual void SetLocation(std::string name) { location_ = std::move(name); }

    // Whether it is a node of one of the two towers.
    bool IsInTower() const { return gameMode() == GameMode::ToB || gameMode() == GameMode::ToD; }

protected:
    // Frees the heroes and empties the list. Those of a raid have to rest first.
    void Release(List<std::string>& heroIds, bool resetMissionData) const;

private:
    GameMode gameMode_ = GameMode::Story;
    std::string location_;
};
