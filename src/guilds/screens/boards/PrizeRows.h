#pragma once

#include "engine/scene/Component.h"
#include "guilds/contests/GuildContestModel.h"

class Button;
class Image;
class Label;
class ScrollView;
struct TierData;

// A reward's picture, which explains it when it is tapped.
class RaidRewardItem : public Component {
public:
    void SetupElement(std::shared_ptr<Reward> reward);

    FIELDS(prizeImage, prizeValueText, rewardButton)

private:
    Ref<Image> prizeImage;
    // May be absent.
    Ref<Label> prizeValueText;
    Ref<Button> rewardButton;
};

// The prizes of one tier: of a raid's completion, or of a contest's ranks.
class TierPrizeItem : public Component {
public:
    void SetupItem(const TierData& data);
    void SetupItem(const List<GuildContestModel::ContestReward>& contestReward);

    FIELDS(prizeItem, prizeHolder, tierNameText, tierPercentText, scrollRect)

private:
    void PopulateWithPrize(const List<std::shared_ptr<Reward>>& prizes);

    Ref<GameObject> prizeItem, prizeHolder;
    Ref<Label> tierNameText, tierPercentText;
    Ref<ScrollView> scrollRect;
};
