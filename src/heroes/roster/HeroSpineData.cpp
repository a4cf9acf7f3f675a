#include "heroes/roster/HeroSpineData.h"

#include "battle/combat/heroes/HeroRecords.h"
#include "engine/scene/Templates.h"

REGISTER_COMPONENT(HeroSpineData)

Ref<GameObject> HeroTemplate(std::string_view heroId) {
    constexpr size_t kIdPrefixLength = std::string_view("H_000_").size();
    return Templates::Load(fmt::format("Heroes/{}", heroId.substr(kIdPrefixLength)));
}

const HeroOffsets& HeroSummonPreviewData::weaponOffsets() const {
    return *HeroTemplate(heroID)->GetComponent<HeroOffsets>();
}

const HeroSummonPreviewData* HeroSpineData::Find(std::string_view heroId) const {
    const auto found = std::ranges::find(heroPreviews, heroId, &HeroSummonPreviewData::heroID);
    return found == heroPreviews.end() ? nullptr : &*found;
}
