#pragma once

#include "rewards/summons/BaseSummon.h"

class Button;

// What the gear view shows of a weapon or trinket.
struct CratePrize {
    struct Effect {
        const Sprite* icon = nullptr;
        std::string name;
    };

    // Nothing for another kind of reward, or an id that no catalogue has.
    static std::optional<CratePrize> Of(const Reward& reward);

    std::string id, rarity, slot;
    bool isWeapon = false;
    bool isPair = false;
    bool isNew = false;
    List<Effect> effects;
};

// The card of one weapon or trinket.
class DailyCrateRewardItem : public Component {
public:
    void SetItem(const CratePrize& prize);

    FIELDS(bgImage, picture, twinPicture, newSymbolObject, effectIcons, button)

private:
    Ref<Image> bgImage, picture, twinPicture;
    Ref<GameObject> newSymbolObject;
    List<Ref<Image>> effectIcons;
    Ref<Button> button;
};

// The pull view of the weapon and trinket offers.
class DailyCrate : public BaseSummon {
public:
    void HideContent() override;
    void HideReceived() override;

    DERIVED_FIELDS(BaseSummon, oneRewardDailyCrateRewardItem, descriptionRows)

private:
    void TakeResults(const Chest& chest) override;
    int RewardsReceivedNumber() const override { return rewardsReceived.count(); }
    void RevealResult(int position) override;
    void FillGrid() override;
    void AskAboutNotifications() const;

    Ref<DailyCrateRewardItem> oneRewardDailyCrateRewardItem;
    List<Ref<GameObject>> descriptionRows;
    List<CratePrize> rewardsReceived;
};
