#pragma once

#include "engine/scene/Component.h"
#include "ui/widgets/GeneralItemData.h"

class Button;
class HeroData;
class Image;
class Label;
struct Notification;

// A hero's card in the collection: stars, power, shards toward the next step, and where the hero is at work.
class HeroItem : public Component {
public:
    void SetData(HeroData& hero);
    void SetEmpty();
    void ShowHeroTab();
    // Moves the map to the hero's mission or mine.
    void GoToHeroLocation();

    FIELDS(content, arrow, heroImage, progressFiller, power, shards, classImage, heroName, lockObject, stars, colorData,
           goToHeroLocationButton, offlineIndicator, offlineBlockedSprite, offlineAdvanceSprite, offlineSpeedupSprite,
           offlineMining)

    // Its place in the collection's list.
    int index = 0;

private:
    void OnCreate() override;
    void OnUpdate() override;

    void HandleCacheInvalidationEvent(const Notification& notification);
    void ShowStars(bool owned);
    void DisplayShardsProgress();
    void UpdateOfflineIndicator();
    // Null while the hero is at work nowhere.
    const Sprite* OfflineSprite() const;

    Ref<Image> content;
    Ref<GameObject> arrow;
    Ref<Image> heroImage;
    Ref<Image> progressFiller;
    Ref<Label> power;
    Ref<Label> shards;
    Ref<Image> classImage;
    Ref<Label> heroName;
    Ref<GameObject> lockObject;
    List<Ref<Image>> stars;
    List<GeneralItemData> colorData;
    Ref<Button> goToHeroLocationButton;
    Ref<Image> offlineIndicator;
    const Sprite* offlineBlockedSprite = nullptr;
    const Sprite* offlineAdvanceSprite = nullptr;
    const Sprite* offlineSpeedupSprite = nullptr;
    const Sprite* offlineMining = nullptr;

    Ref<HeroData> heroData;
    bool invalid = true;
};
