/*
 * Draws one rung of a reward ladder: its target text, a separator towards the cell on either side,
 * and the theme for a step reached or not. The one-sided entry point passes 0 rewards for the
 * empty side and goes through the two-sided one.
 */
#include "liveops/events/screens/ladders/GatchaLadderRewardElement.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"

REGISTER_COMPONENT(GatchaLadderRewardElement)

void GatchaLadderRewardElement::Initialiaze(int numberOfRewards, bool isLeft, std::string_view xpRequired,
                                            bool isCompleted) {
    InitializeBothSides(isLeft ? numberOfRewards : 0, isLeft ? 0 : numberOfRewards, xpRequired, isCompleted,
                        LadderFormat::StandardBoth);
}

void GatchaLadderRewardElement::InitializeBothSides(int leftRewards, int rightRewards, std::string_view xpRequired,
                                                    bool isCompleted, LadderFormat ladderFormat) {
    using enum LadderFormat;
    xpTextRef->SetText(xpRequired);
    ShowDelimiter(leftDelimiters, leftRewards, ladderFormat == PremiumBoth || ladderFormat == PremiumLeftStandardRight);
    ShowDelimiter(rightDelimiters, rightRewards,
                  ladderFormat == PremiumBoth || ladderFormat == StandardLeftPremiumRight);
    ApplyTheme(isCompleted ? completeTheme : incompleteTheme);
}

// The list is indexed by reward count less one: 2 rewards turn on image 1 and turn off the rest.
// With 0 rewards the index is -1, which matches none, so the side stays blank.
void GatchaLadderRewardElement::ShowDelimiter(const List<Ref<Image>>& side, int numberOfRewards, bool isPremium) const {
    for (int i = 0; i < side.count(); ++i) {
        side[i]->gameObject().SetActive(i == numberOfRewards - 1);
        side[i]->SetSprite(isPremium ? premiumLadderSeparator : standardLadderSeparator);
    }
}

void GatchaLadderRewardElement::ApplyTheme(const Theme& theme) {
    backgroundImageRef->SetSprite(theme.sprite);
    xpTextRef->SetColor(theme.textCol);
}
