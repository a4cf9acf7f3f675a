#pragma once

#include <memory>

#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;
class Image;
class INewsMessage;
class Label;
class ScrollView;
class Sprite;

// One message in full. Closing it while it is unread claims its rewards.
class NewsMessageWindow : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;
    void SetMessage(std::shared_ptr<INewsMessage> message);

    DERIVED_FIELDS(BasePopup, titleText, content, receivetime, rewardsParent, deleteWithRewardsButton,
                   claimWithRewardsButton, deleteNormalButton, normalFooter, withPrizeFooter, messageScroll,
                   messageContent, newsImage, newMessageSprite, readMessageSprite, heightNormal, heightWithPrize)

private:
    void OnCreate() override;
    void PerformClose() override;
    void CleanUp() override {}

    Routine ScrollToTop();
    void UpdateClaimState();
    // Answers true, and offers the update, when the message is for a newer game.
    bool RefuseIfTooNew() const;
    void OnClaim();
    void OnDelete();
    Routine Claim();
    Routine ClaimAndClose();
    Routine DeleteAndClose();

    Ref<Label> titleText, content, receivetime;
    Ref<GameObject> rewardsParent;
    Ref<ButtonWrapper_UI2> deleteWithRewardsButton, claimWithRewardsButton, deleteNormalButton;
    Ref<GameObject> normalFooter, withPrizeFooter;
    Ref<ScrollView> messageScroll;
    Ref<RectTransform> messageContent;
    Ref<Image> newsImage;
    const Sprite* newMessageSprite = nullptr;
    const Sprite* readMessageSprite = nullptr;
    float heightNormal = 850;
    float heightWithPrize = 560;
    // Not after the player has tried: whoever was told of a failure would wait for the next.
    bool claimsOnClose = true;
    std::shared_ptr<INewsMessage> newsMessage;
};
