#pragma once

#include <optional>
#include <string>

#include "engine/base/OrderedMap.h"

struct Tappable;

// Taps each control that it can reach once, going back for those it has passed by, and prints what each tap brought up.
// It notes the controls that changed nothing on the screen and the texts that did not fit or were raw keys.
class Explorer {
public:
    // It leaves alone the controls whose path holds one of these.
    explicit Explorer(List<std::string> avoided) : avoided(std::move(avoided)) {}

    // Stops sooner when nothing new turns up any more. Returns what was wrong.
    List<std::string> Explore(int mostSteps);

private:
    struct Control {
        int taps = 0;
        // The paths of those that could be tapped after it.
        OrderedSet<std::string> leadsTo;
    };

    bool IsAvoided(const std::string& path) const;
    bool IsWorthTrying(const std::string& path) const;
    // Taps from this control to one that is worth trying.
    int DistanceToNews(const std::string& path) const;
    std::optional<Tappable> Choose() const;
    // What changes by itself, the `restless`, is no answer.
    void Try(const Tappable& tappable, const OrderedSet<std::string>& restless);
    void NoteBadTexts();

    List<std::string> avoided;
    OrderedMap<std::string, Control> controls;
    OrderedMap<std::string, int> triedOfKind;
    OrderedSet<std::string> answered, silent, badTexts;
    int stepsSinceNews = 0;
};
