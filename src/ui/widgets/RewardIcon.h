#pragma once

#include <memory>
#include <optional>

#include "engine/scene/RectTransform.h"

class Button;
class Image;
class Label;
class Reward;
class Sprite;
class TooltipManager;
enum class RibbonType;

// The ribbon on a reward's icon.
class RewardIconTag : public Component {
public:
    FIELDS(backgroundRef, textRef)

    Ref<Image> backgroundRef;
    Ref<Label> textRef;
};

// Draws one reward, wherever the game shows a payout, and explains it in a tooltip when it is pressed.
class RewardIcon : public Component {
public:
    static std::string GetRewardString(const Reward& reward);

    // With `i_allowBackgroundNull`, anything but gear drops the background for good. Without a tooltip manager the
    // game's is used.
    void SetupRewardGraphics(std::shared_ptr<Reward> reward, bool i_allowBackgroundNull = false,
                             TooltipManager* tooltipManager = nullptr, bool showValue = true);
    // The same, when the icon is next enabled.
    void SetupRewardGraphicsOnEnable(std::shared_ptr<Reward> reward, bool i_allowBackgroundNull = false,
                                     TooltipManager* tooltipManager = nullptr, bool showValue = true);
    void DisableBackgroundIfEmpty();
    // Shows the label of a reward's source: "id|text", and "|~yellow" after it for that colour.
    void SetupDescriptionBelow(std::string_view val);

    // The tooltip opens above the icon, or at a given x in pixels.
    void SetupRewardTooltip(std::shared_ptr<Reward> reward, std::optional<float> horizontalPosition = {});
    void SetupRewardTooltip(std::string i_rewardString);

    FIELDS(icon, iconDual, background, rewardNumber, rewardButton, originalIconPos, trinketIconPosition, rewardTagRef,
           rewardTagTitle, descriptionText)

    Ref<Image> icon;
    Ref<Image> background;
    Ref<Label> rewardNumber;
    Ref<Button> rewardButton;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Draw(const Reward& reward, bool allowBackgroundNull, bool showValue);
    void SetupRewardIconAndValueInternal(const Sprite* rewardSprite, std::string_view rewardText, bool showValue);
    void SetupRewardBackground(const Reward& reward);
    void DropBackground();
    void PlaceIcon(const Reward& reward);
    void SetupSpecialTag(const Reward& reward);
    bool SetupRibbon(const Reward& reward);
    static RibbonType GetRibbonTypeByRewardType(const Reward& reward);
    void OnToolTipPressed();

    Ref<Image> iconDual;
    Ref<RectTransform> originalIconPos;
    Ref<RectTransform> trinketIconPosition;
    Ref<RewardIconTag> rewardTagRef;
    Ref<Label> rewardTagTitle;
    Ref<Label> descriptionText;

    std::string additionalTooltip;
    std::string tooltipString;
    Ref<TooltipManager> tooltipManagerInstance;
    Callback setRewardOnEnable;
};

// A reward's icon that can look claimed.
class RewardIconClaimStatus : public RewardIcon {
public:
    void UpdateClaimStatus(const Reward& reward, bool withGraphics = true);
    // Greys it, and shows the mark if asked to.
    void SetIconClaimed(bool i_withGraphics = true);
    void ResetIconClaimed();

    DERIVED_FIELDS(RewardIcon, claimImageRef, claimedColor)

private:
    void Tint(Color color);

    Ref<Image> claimImageRef;
    Color claimedColor = Colors::kGray;
};
