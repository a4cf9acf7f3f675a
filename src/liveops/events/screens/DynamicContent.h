#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class BundleHeroHolder;
class Image;

ENUM(EventContentType, SingleHero, TwoHeroes, CommonItem = 3, SingleWeapon, TwoWeapons, SingleTrinket, TwoTrinkets,
     WeaponTrinket, BakedContent);

// The heroes, gear or item that an event features, shown on its card.
class DynamicContent : public Component {
public:
    void UpdateContent(EventModel& eventModel);
    // Leaves in the list only what that type shows, in its order.
    static EventContentType DetermineContentType(List<std::string>& featuredItemIdList);

    FIELDS(heroHolderListRef, commonImageRef, trinketImageListRef, weaponImageListRef)

private:
    void ResetContent();
    void EnableContent(EventContentType eventContentType, const List<std::string>& itemIdList);

    // One for a hero alone, and two for a pair.
    List<Ref<BundleHeroHolder>> heroHolderListRef;
    Ref<Image> commonImageRef;
    List<Ref<Image>> trinketImageListRef, weaponImageListRef;
};
