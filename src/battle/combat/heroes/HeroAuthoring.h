#pragma once

#include <string>

#include "engine/base/Enum.h"
#include "engine/scene/Component.h"

class HeroOffsets;
class SkeletonData;

// Switches for those who work on heroes, kept in the template "Data/HeroAuthoring". The battle reads none of them.
class HeroDebugSettings : public Component {
public:
    static Ref<HeroDebugSettings> Instance();
    static void SetInstance(Ref<HeroDebugSettings> settings) { shared = settings; }

    FIELDS(showRadius, showTarget, showDistanceToTarget, showCurrentState, meleeOnly, specialOnly, rangedOnly,
           showMeleeRange, showSpecialRange, showAttackPoints, showAnimationStates, showDefaultInfo, heroesScale)

    bool showRadius = false;
    bool showTarget = false;
    bool showDistanceToTarget = false;
    bool showCurrentState = true;
    bool meleeOnly = false;
    bool specialOnly = false;
    bool rangedOnly = false;
    bool showMeleeRange = false;
    bool showSpecialRange = false;
    bool showAttackPoints = false;
    bool showAnimationStates = false;
    bool showDefaultInfo = false;
    float heroesScale = 1;

private:
    static inline Ref<HeroDebugSettings> shared;
};

ENUM(HeroSkeletonType, Light_Male, Light_Female, Medium_Male, Medium_Female);

struct HeroInfo {
    FIELDS(heroSkeletonType, skeletonDataAsset, heroOffsets)

    HeroSkeletonType heroSkeletonType = HeroSkeletonType::Light_Male;
    const SkeletonData* skeletonDataAsset = nullptr;
    Ref<HeroOffsets> heroOffsets;
};

struct HeroToImport {
    FIELDS(heroId, heroSkeletonType)

    std::string heroId;
    HeroSkeletonType heroSkeletonType = HeroSkeletonType::Light_Male;
};

// The rigs that new heroes can be built on, and the heroes that wait for one. The battle does not read it.
class HeroSetupHelper : public Component {
public:
    FIELDS(heroInfos, heroesToImport)

    List<HeroInfo> heroInfos;
    List<HeroToImport> heroesToImport;
};
