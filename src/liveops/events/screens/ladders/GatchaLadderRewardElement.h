#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Component.h"

class Image;
class Label;
class Sprite;

// One rung of a ladder: the step's target, tied to the cells beside it.
class GatchaLadderRewardElement : public Component {
public:
    enum class LadderFormat { StandardBoth, PremiumBoth, StandardLeftPremiumRight, PremiumLeftStandardRight };

    struct Theme {
        FIELDS(sprite, textCol)

        const Sprite* sprite = nullptr;
        Color textCol;
    };

    void Initialiaze(int numberOfRewards, bool isLeft, std::string_view xpRequired, bool isCompleted);
    void InitializeBothSides(int leftRewards, int rightRewards, std::string_view xpRequired, bool isCompleted,
                             LadderFormat ladderFormat);

    FIELDS(leftDelimiters, rightDelimiters, xpTextRef, backgroundImageRef, completeTheme, incompleteTheme,
           premiumLadderSeparator, standardLadderSeparator)

private:
    void ShowDelimiter(const List<Ref<Image>>& side, int numberOfRewards, bool isPremium) const;
    void ApplyTheme(const Theme& theme);

    // For a cell of one reward, of two, and of three.
    List<Ref<Image>> leftDelimiters, rightDelimiters;
    Ref<Label> xpTextRef;
    Ref<Image> backgroundImageRef;
    Theme completeTheme, incompleteTheme;
    const Sprite* premiumLadderSeparator = nullptr;
    const Sprite* standardLadderSeparator = nullptr;
};
