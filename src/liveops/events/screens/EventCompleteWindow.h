#pragma once

#include "core/singletons/LoomSingleton.h"
#include "rewards/model/Reward.h"
#include "ui/popups/QueueInterface.h"

class Image;
class Label;
class Mission;
class ScrollView;

// Ends a daily mission whose time ran out after it was begun, pays the stage rewards that it earned, and shows them.
class EventCompleteWindow : public LoomSingleton<EventCompleteWindow>, public QueueInterface {
public:
    void ShowContent(Mission& mission);
    void HideContent();
    // The rewards were paid as it opened.
    void CollectRewards() { HideContent(); }

    FIELDS(content, rewards, rewardListContent, eventText, buttonText, locationImage)

private:
    void ShowRewards(const Mission& mission);

    Ref<GameObject> content;
    Ref<ScrollView> rewards;
    Ref<GameObject> rewardListContent;
    Ref<Label> eventText, buttonText;
    Ref<Image> locationImage;
    // Since it opened, as several missions can end at once.
    RewardList earned;
};
