/*
 * Describes the sheets behind missions, mines and the map as plain rows. A FIELDS list gives the
 * column names of a row, and TableReader finds the columns by header and parses the cells into the
 * members. The initialisers below are therefore what empty cells turn into. The tables have empty
 * bodies, so the Get that Tables::LoadAll calls on them comes from the base.
 */
#pragma once

#include "core/enums/GameMode.h"
#include "core/enums/RewardType.h"
#include "core/enums/SubSet.h"
#include "core/tables/CSVScriptableObject.h"

// A mission.
struct MissionDataEntry {
    std::string Mission_ID;
    int Mission_No = 0;
    // The braces set the enum to its zero value, which is what an empty cell leaves.
    GameMode Type{};
    bool Is_Hard = false;
    ::SubSet SubSet{};
    std::string Event_Data;
    int Vision_Distance = 0;
    std::string View_Until;
    std::string Location;
    std::string Locked;
    int No_Heroes = 0;
    bool Time_Limit = false;
    bool Repeat = false;
    std::string Background;
    std::string Entry_Req;
    int Eli_Stars = 0;
    int Eli_Power = 0;
    int Checkpoints = 0;
    int Waves = 0;
    int Horde_F = 0;
    int Sp_Obj_No = 0;
    int Avg_Z = 0;
    // The trailing underscore belongs to the column name, so Keyed spells the name out in the list
    // below.
    float Special_Z_ = 0;
    int Special_Z_Max = 0;
    std::string Wave_T;
    std::string Horde_T;
    float Cooldown_Mult = 0;
    // Start_Time and Expires stay text. Reading the sheet does not check them as dates, so whoever
    // uses them has to parse them.
    std::string Start_Time;
    std::string Expires;
    std::string Preview;

    // This list decides what is read. A member left out keeps its default, and its column in the
    // sheet is then rejected as unknown. The order is free, because columns are found by name.
    FIELDS(Mission_ID, Mission_No, Type, Is_Hard, SubSet, Event_Data, Vision_Distance, View_Until, Location, Locked,
           No_Heroes, Time_Limit, Repeat, Background, Entry_Req, Eli_Stars, Eli_Power, Checkpoints, Waves, Horde_F,
           Sp_Obj_No, Avg_Z, Keyed("Special_Z_", Special_Z_), Special_Z_Max, Wave_T, Horde_T, Cooldown_Mult, Start_Time,
           Expires, Preview)
};
// The string names the sheet, and the table passes its own type so that the base can work with it.
struct MissionsData : RowTable<MissionsData, MissionDataEntry, "MissionsData"> {};

// The difficulty or gold curve that a mission follows over a range of stages.
struct MissionCurvesEntry {
    std::string Mission_ID;
    std::string Applyto;
    std::string Diff_C;
    // An empty bound reads as 0, not as an open end, and the reader does not compare the two
    // bounds.
    int FromStage = 0;
    int ToStage = 0;

    FIELDS(Mission_ID, Applyto, Diff_C, FromStage, ToStage)
};
struct MissionCurvesData : RowTable<MissionCurvesData, MissionCurvesEntry, "MissionCurvesData"> {};

// Zombie damage (D) and health (H) in regular, boss and horde waves.
struct DifficultyCurveEntry {
    std::string Curve_ID;
    // Three wave kinds with two stats and three coefficients each give 3 * 2 * 3 = 18 numbers. An
    // empty cell gives 0, not a neutral 1.
    float Reg_D_Mul = 0;
    float Reg_D_Base = 0;
    float Reg_D_Pow = 0;
    float Reg_H_Mul = 0;
    float Reg_H_Base = 0;
    float Reg_H_Pow = 0;
    float Bos_D_Mul = 0;
    float Bos_D_Base = 0;
    float Bos_D_Pow = 0;
    float Bos_H_Mul = 0;
    float Bos_H_Base = 0;
    float Bos_H_Pow = 0;
    float Hrd_D_Mul = 0;
    float Hrd_D_Base = 0;
    float Hrd_D_Pow = 0;
    float Hrd_H_Mul = 0;
    float Hrd_H_Base = 0;
    float Hrd_H_Pow = 0;
    // There is one of these for the whole row, unlike the coefficients above.
    int Offset_Pow = 0;

    FIELDS(Curve_ID, Reg_D_Mul, Reg_D_Base, Reg_D_Pow, Reg_H_Mul, Reg_H_Base, Reg_H_Pow, Bos_D_Mul, Bos_D_Base,
           Bos_D_Pow, Bos_H_Mul, Bos_H_Base, Bos_H_Pow, Hrd_D_Mul, Hrd_D_Base, Hrd_D_Pow, Hrd_H_Mul, Hrd_H_Base,
           Hrd_H_Pow, Offset_Pow)
};
struct DifficultyCurvesData : RowTable<DifficultyCurvesData, DifficultyCurveEntry, "DifficultyCurvesData"> {};

// How the gold of a wave grows with the stage.
struct GoldCurveEntry {
    std::string Curve_ID;
    float Base_Increment = 0;
    float Base_Var = 0;
    // Multiplier, First_Occurrence and Frequency are text, so a cell is taken over as written and
    // the user of the row has to interpret it.
    std::string Multiplier;
    std::string First_Occurrence;
    std::string Frequency;

    FIELDS(Curve_ID, Base_Increment, Base_Var, Multiplier, First_Occurrence, Frequency)
};
struct GoldCurvesData : RowTable<GoldCurvesData, GoldCurveEntry, "GoldCurvesData"> {};

// A city on the map.
struct LocationEntry {
    std::string Name;
    std::string Icon;
    float PosX = 0;
    float PosY = 0;

    FIELDS(Name, Icon, PosX, PosY)
};
struct LocationsData : RowTable<LocationsData, LocationEntry, "LocationsData"> {};

// A mine.
struct MiningMissionEntry {
    std::string Mission_ID;
    int Vision_Distance = 0;
    GameMode Type{};
    std::string Location;
    std::string Locked;
    int Time_To_Refill = 0;
    int Time_To_Loot = 0;
    int No_Heroes = 0;
    std::string Entry_Req;
    int Eli_Stars = 0;
    int Eli_Power = 0;
    int Ch_Power_Req = 0;
    float Ch_Increase_Per_Unit = 0;
    // The second reward has a chance column, the first has none.
    float Reward2_ChanceDef = 0;
    RewardType Reward2_Type{};
    std::string Reward2;
    int Reward2_No = 0;
    // Reward1 may stand after Reward2, since the position of a member has no effect on which
    // column it gets.
    RewardType Reward1_Type{};
    std::string Reward1;
    int Reward1_No = 0;

    FIELDS(Mission_ID, Vision_Distance, Type, Location, Locked, Time_To_Refill, Time_To_Loot, No_Heroes, Entry_Req,
           Eli_Stars, Eli_Power, Ch_Power_Req, Ch_Increase_Per_Unit, Reward2_ChanceDef, Reward2_Type, Reward2,
           Reward2_No, Reward1_Type, Reward1, Reward1_No)
};
struct MiningMissionsData : RowTable<MiningMissionsData, MiningMissionEntry, "MiningMissionsData"> {};

// The price of skipping the rest of a mine's wait.
struct SkipTimeEntry {
    // A row is skipped when the first cell in the sheet is empty, so if Time is the first column,
    // a zero has to be written as 0.
    int Time = 0;
    int Cost = 0;

    FIELDS(Time, Cost)
};
struct SkipTimeData : RowTable<SkipTimeData, SkipTimeEntry, "SkipTimeData"> {};
