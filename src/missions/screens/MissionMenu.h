#pragma once

#include <memory>
#include <string>

#include "core/singletons/LoomSingleton.h"
#include "engine/tween/Tween.h"

class Button;
class Label;
class Reward;
class ScrollView;
struct Notification;

// Lists the stage rewards of the running mission, pays those that have been reached, and leads to the cash-in.
class MissionMenu : public LoomSingleton<MissionMenu> {
public:
    void ShowContent();
    void HideContent();
    void UpdateRewards(bool scrollToNextReward);
    void ShowPrestigeMenu();
    void ShowClaimAllPopup();
    void ClaimAll();
    // They take the name of the pressed button.
    void PointerDown(std::string name);
    void PointerUp(std::string name);
    void OnBackPressed();

    FIELDS(closeButton, quitButton, claimAllButton, rewardItem, rewardListContent, content, panel, finalReward,
           finalRewardText, claimAllWindow, claimAllList)

    Ref<GameObject> content;
    Ref<Button> closeButton, quitButton, claimAllButton;
    Ref<GameObject> rewardListContent;

private:
    // Next is the first reward that is still ahead, and Later are those after it.
    enum class RowState { Claimed, Reached, Next, Later };

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void LevelIncrease(const Notification& note);

    void ShowRow(int index, int stage, const std::shared_ptr<Reward>& reward, RowState state);
    void ScrollToRow(int index);
    void UpdateClaimAllButton();
    void UpdateClaimAllPopup();
    void UpdateFinalReward();
    void Claim(int stage);
    Label& claimAllLabel() const;
    void PlaceClaimAllLabel(std::string_view pressedName, float y);

    Ref<GameObject> rewardItem, panel, finalReward, claimAllWindow, claimAllList;
    Ref<Label> finalRewardText;
    Ref<ScrollView> scrollRect;
    float scrollPosition = 1;
    bool updateScrollPosition = false;
    Tween scroll;
    // Their stages.
    List<int> rewardsToBeClaimed;
};
