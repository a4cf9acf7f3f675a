#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/skeleton/SkeletonData.h"

class HeroOffsets;

// What a hero is made from in battle.
Ref<GameObject> HeroTemplate(std::string_view heroId);

// How a hero's puppet is shown outside of battle.
struct HeroSummonPreviewData {
    // Read when it is first shown.
    const SkeletonData& puppet() const { return *SkeletonData::Get(spineAsset); }
    // Those that the hero has in battle, so that the two cannot differ.
    const HeroOffsets& weaponOffsets() const;

    std::string heroID;
    std::string spineAsset;
    std::string skin;
    std::string summonAnimation = "win";
    std::string portraitAnimation = "idle";

    FIELDS(heroID, spineAsset, skin, summonAnimation, portraitAnimation)
};

// The previews of all heroes, in the template Data/HeroPreviews.
class HeroSpineData : public Component {
public:
    // Null for a hero without one.
    const HeroSummonPreviewData* Find(std::string_view heroId) const;

    FIELDS(heroPreviews)

    List<HeroSummonPreviewData> heroPreviews;
};
