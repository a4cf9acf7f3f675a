#pragma once

#include "engine/scene/Component.h"

class Button;
class Image;
class Label;

// What a tournament run adds to the bar over the battle: the score, the league's badge and the start button.
class CruXGameplayUI : public Component {
public:
    // The button waits, greyed, until the run is ready.
    void Show(int league, Callback onStart);
    void Hide();
    void ShowScore(int64_t score);

    FIELDS(startGameButton, scoreText, leagueIcon)

    Ref<Button> startGameButton;

private:
    Ref<Label> scoreText;
    Ref<Image> leagueIcon;
};

// The player's best score, and once the run has beaten it, that of the next opponent.
class CruxInGameBestScoreElement : public Component {
public:
    FIELDS(labelTextRef, placeTextRef, scoreTextRef)

private:
    void OnLateUpdate() override;

    Ref<Label> labelTextRef, placeTextRef, scoreTextRef;
};
