#pragma once

#include "engine/scene/Component.h"

// Lasts until more than that much frame time has passed with no video playing.
Routine SecondsWithoutAnAd(float seconds);

// Gives the ButtonWrapper_UI2 beside it one text and action for when a video can be shown, and another for when none
// can. Its owner sets both, and says when the button is to be rewritten.
class OpenAdButtonBehavior : public Component {
public:
    NESTED_ENUM(State, NotInitialized, AdNotAvailable, AdAvailable);

    // Both also refresh the state.
    void SetStateCallback(State state, Callback action, bool showDisabled);
    void SetStateText(State state, std::string text);
    // When the videos have just run out, the button says for a while that one is loading.
    void RefreshState();

    void RefreshText();
    void RefreshCallback();
    // Both of the above.
    void RefreshButton();

    FIELDS(loadingAdDisplaySeconds)

private:
    struct StateActions {
        Callback buttonAction;
        bool showDisabled = false;
        std::string text;
    };

    void OnDisable() override { showsLoading = false; }
    void OnPressed();
    Routine ShowLoading();
    bool IsLoading() const { return showsLoading && currentState == State::AdNotAvailable; }

    int loadingAdDisplaySeconds = 5;
    OrderedMap<State, StateActions> buttonStates;
    State currentState = State::NotInitialized;
    bool showsLoading = false;
};
