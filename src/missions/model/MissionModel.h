#pragma once

#include <memory>

#include "core/enums/GameMode.h"
#include "core/enums/SubSet.h"
#include "core/formulas/MissionCurves.h"
#include "missions/model/ZombieWaveTemplate.h"
#include "online/content/RecurrentDataModel.h"

// A mission as it was designed: one row of the mission table, with its curves and wave templates looked up.
struct MissionModel {
    // By first stage.
    using CurveSeparators = OrderedMap<int, CurveSeparator>;
    using WaveTemplates = List<std::shared_ptr<ZombieWaveTemplate>>;

    std::string missionId;
    // The mission whose event window and daily instance this one shares, if any.
    std::string eventDataSource;
    std::string location;
    // The id of the prerequisite, or "NO".
    std::string missionLocked = "NO";
    // Once that mission is finished, this daily mission is too easy.
    std::string viewUntil;
    int missionNumber = 0;
    bool repeat = false;
    std::string backgroundName;
    int numberOfHeroes = 0;
    // The number of stages, and of waves in each.
    int nbLevels = 0;
    int waves = 1;
    int hordeFrequency = 0;
    int averageZombies = 0;
    // 0 to 1.
    float specialZombiePercent = 0;
    int specialZombieLimitPerWave = 0;
    // How far up the chain of prerequisites the map looks; -1 keeps the mission off the map.
    int visibilityDepth = 0;
    // Of breakable objects.
    int maxItemsPerSpawn = 0;
    GameMode gameMode = GameMode::Story;
    SubSet subSet = SubSet::Default;
    CurveSeparators diffCurves;
    CurveSeparators goldCurves;
    // Null for the map entries of towers and raids.
    std::shared_ptr<WaveFormulaData> defaultDifficultyCurve;
    std::shared_ptr<GoldFormulaData> defaultGoldCurve;
    List<std::string> entryRequirments;
    int minStars = 0;
    int minPower = 0;
    WaveTemplates waveTemplates;
    WaveTemplates hordeTemplates;
    int ruleSlotsUnlock = 0;
    RecurrentDataModel recurrentModel;
    float cooldownMultiplier = 1;
    bool hardMode = false;
};
