#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"
#include "ui/widgets/GeneralItemData.h"

class Button;
class HeroData;
class Image;
class Label;
class TrinketInstance;
class WeaponData;

// A hero's card, wherever one is chosen. Its lock says why the hero cannot go and takes the card's taps; the countdown
// of a rest after a raid lets them through.
class HeroChooseItem : public Component {
public:
    // Where the heroes of that mission or mine are.
    static std::string GetLockedReason(std::string_view missionId);

    // Also removes every tap action.
    void SetData(HeroData& hero, bool isRaid, bool inGame);
    void SetEmpty();
    // These add a tap action: for the screen that is open, and for the equip screen.
    void SetButton(HeroData& hero, bool equipOnHeroScreen);
    void SetButtonForWeapon(const WeaponData& weapon);
    void SetButtonForTrinket(const TrinketInstance& trinket);
    void SelectHero(bool selected) { checkMark->SetActive(selected); }

    // As busy there, or as not owned.
    void Lock(std::string_view missionId);
    void LockBecauseOfStars(int starNumber);
    // Until that date, in its binary form.
    void LockRaidCooldown(int64_t time);
    void StopCountdown();
    void Unlock();

    // What holding the card does.
    void ShowHeroInventory();
    void DisableShowInventory();

    FIELDS(content, heroImage, powerHolder, power, heroNameHolder, heroName, heroClass, button, checkMark, locked,
           lockedReason, lockedRaid, lockedReasonRaidText, stars, colorData)

    Ref<Button> button;
    Ref<HeroData> data;

private:
    void OnEnable() override;
    void ShowStars();
    void ShowLock(std::string_view reason, bool owned);
    Callback TapActionFor(HeroData& hero, bool equipOnHeroScreen) const;
    Routine CountDown();

    Ref<Image> content;
    Ref<Image> heroImage;
    Ref<GameObject> powerHolder;
    Ref<Label> power;
    Ref<GameObject> heroNameHolder;
    Ref<Label> heroName;
    Ref<Image> heroClass;
    Ref<GameObject> checkMark;
    Ref<GameObject> locked;
    Ref<Label> lockedReason;
    Ref<GameObject> lockedRaid;
    Ref<Label> lockedReasonRaidText;
    List<Ref<Image>> stars;
    List<GeneralItemData> colorData;

    std::optional<DateTime> restsUntil;
    RoutineHandle countdown;
    bool isRaid = false;
    // Whether it is on the battle's copy of a screen.
    bool inGame = false;
};
