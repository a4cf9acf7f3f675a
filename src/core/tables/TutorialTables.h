#pragma once

#include "core/enums/TutorialEnums.h"
#include "core/tables/CSVScriptableObject.h"

// The state in which a tutorial begins.
struct TutorialStateEntry {
    TutorialName Tutorial_Name{};
    TutorialState Initial_State{};

    FIELDS(Tutorial_Name, Initial_State)
};
struct TutorialStateData : RowTable<TutorialStateData, TutorialStateEntry, "TutorialStateData"> {};

// A step of a tutorial: in this state, on this condition, act and move on.
struct TutorialSchemaEntry {
    TutorialState Current_State{};
    TutorialCondition Condition_Name{};
    TutorialAction Action_Name{};
    TutorialState New_State{};
    TutorialState Defaulting_State{};
    bool Lock_Check = false;
    bool Lock_State = false;
    bool Milestone = false;
    int Defaulting_Counter = 0;

    FIELDS(Current_State, Condition_Name, Action_Name, New_State, Defaulting_State, Lock_Check, Lock_State, Milestone,
           Defaulting_Counter)
};
struct TutorialSchemaData : RowTable<TutorialSchemaData, TutorialSchemaEntry, "TutorialSchemaData"> {};

// An early-game task.
struct TaskEntry {
    std::string String_ID;
    std::string TaskGroupID;
    int Order = 0;
    std::string Type;
    std::string Tag1;
    std::string Tag2;
    int Reward = 0;

    FIELDS(String_ID, TaskGroupID, Order, Type, Tag1, Tag2, Reward)
};
struct TasksData : RowTable<TasksData, TaskEntry, "TasksData"> {};

// A goal that finishing a mission reaches.
struct GoalsEntry {
    std::string Goal_Id;
    int Goal_No = 0;
    std::string Mission_Id;
    std::string Unlock_Action_Id;
    std::string Goal_Hint_String;
    std::string Goal_Complete_String;
    std::string Goal_Complete_Title;
    std::string Goal_Bg_Image_Name;
    std::string Goal_Hint_Icon_Name;

    FIELDS(Goal_Id, Goal_No, Mission_Id, Unlock_Action_Id, Goal_Hint_String, Goal_Complete_String, Goal_Complete_Title,
           Goal_Bg_Image_Name, Goal_Hint_Icon_Name)
};
struct GoalsData : RowTable<GoalsData, GoalsEntry, "GoalsData"> {};

// A line of dialogue in a mission.
struct StoryEntry {
    std::string Mission_ID;
    std::string Placement;
    std::string Character_ID;
    std::string Screen_Pos;
    int Index = 0;
    std::string String_ID;

    FIELDS(Mission_ID, Placement, Character_ID, Screen_Pos, Index, String_ID)
};
struct StoryData : RowTable<StoryData, StoryEntry, "StoryData"> {};

// A line of the opening story.
struct FTUEStoryEntry {
    std::string Text_ID;
    int ID = 0;

    FIELDS(Text_ID, ID)
};
struct FTUEStoryData : RowTable<FTUEStoryData, FTUEStoryEntry, "FTUEStoryData"> {};

// A remark that a hero may make.
struct OnelinerEntry {
    std::string Hero_ID;
    std::string String_ID;

    FIELDS(Hero_ID, String_ID)
};
struct OnelinersData : RowTable<OnelinersData, OnelinerEntry, "OnelinersData"> {};
