#include "heroes/roster/HeroSpineData.h"

REGISTER_COMPONENT(HeroSpineData)

const HeroSummonPreviewData* HeroSpineData::Find(std::string_view heroId) const {
    const auto found = std::ranges::find(heroPreviews, heroId, &HeroSummonPreviewData::heroID);
    return found == heroPreviews.end() ? nullptr : &*found;
}
