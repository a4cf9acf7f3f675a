#pragma once

#include "engine/scene/Component.h"

class Image;
class Label;
class Sprite;
class SquadData;

ENUM(MissionConditionType, Invalid, HeroesNumber, MinStars, MinPower, HeroTag, HeroName);

// One thing that a squad must bring, as a picture with a short text. A tap explains it.
class MissionConditionItem : public Component {
public:
    // Empty for a tag that has no name.
    static std::string TagName(const std::string& tag);
    // Whom a tag asks for, or keeps out.
    static std::string TagRule(const std::string& tag);

    MissionConditionItem& SetHeroesNumberCondition(int number);
    MissionConditionItem& SetMinStarCondition(int stars);
    MissionConditionItem& SetMinPowerCondition(int power);
    MissionConditionItem& SetHeroTagCondition(std::string tag, bool heroName);

    void OnConditionClicked();
    void PlayRedOutline(bool val) { redOutlineObject->SetActive(val); }

    MissionConditionType ConditionType() const { return conditionType; }
    const std::string& HeroTag() const { return heroTag; }

    FIELDS(conditionIcon, conditionName, minPower, squadsRef, redOutlineObject)

private:
    MissionConditionItem& Draw(MissionConditionType type, const Sprite* icon, std::string_view text);
    std::string Explanation() const;
    std::string TagExplanation() const;

    Ref<Image> conditionIcon;
    Ref<Label> conditionName;
    Ref<Label> minPower;
    Ref<SquadData> squadsRef;
    Ref<GameObject> redOutlineObject;

    MissionConditionType conditionType = MissionConditionType::Invalid;
    int heroesNumber = 0;
    int minStars = 0;
    int minPowerValue = 0;
    std::string heroTag;
};
