#pragma once

#include <string_view>

#include "tutorial/FTUEui.h"

class FTUEManager;

// What a scripted line wants on the screen at this moment. Texts are locale keys that outlive the cue.
struct FtueCue {
    using Continuation = void (FTUEManager::*)();

    // Nothing but the target can be tapped.
    static FtueCue Insist(GameObject& target, std::string_view text = "") { return {text, &target, true}; }
    // The player is free to do something else.
    static FtueCue Suggest(GameObject& target, std::string_view text = "") { return {text, &target}; }
    // With a continuation, the message waits for a tap.
    static FtueCue Say(std::string_view text, StorytellerAnchor anchor, Continuation next = nullptr) {
        return {text, nullptr, false, anchor, next};
    }

    FtueCue At(StorytellerAnchor place) const {
        FtueCue moved = *this;
        moved.anchor = place;
        return moved;
    }

    explicit operator bool() const { return !text.empty() || target; }
    bool operator==(const FtueCue&) const = default;

    std::string_view text;
    Ref<GameObject> target;
    bool masks = false;
    StorytellerAnchor anchor = StorytellerAnchor::Auto;
    Continuation next = nullptr;
};
