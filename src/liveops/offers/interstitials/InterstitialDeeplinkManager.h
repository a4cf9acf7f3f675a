#pragma once

#include "engine/base/List.h"
#include "engine/scene/Delegate.h"

// Follows the target of a promotion: segments separated by '|'. A word in the first chooses the feature, and the first
// segment that names something of that feature is opened.
class InterstitialDeeplinkManager {
public:
    // Opens nothing when LeadsSomewhere does not hold.
    static void GoToLink(std::string_view target);
    // What a link names may be over, sold out or not open yet. Ask before showing one.
    static bool LeadsSomewhere(std::string_view target);
    static bool MentionsRaids(std::string_view target);

private:
    using Segments = List<std::string>;

    static Callback Follow(std::string_view target);
    // Each gives what opens the feature, or nothing.
    static Callback GoToEvents(const Segments& ids);
    static Callback GoToBundles(const Segments& ids);
    static Callback GoToWheel(const Segments&);
    static Callback GoToSummon(const Segments& ids);
    static Callback GoToSpecialDeals(const Segments&);
    static Callback GoToShop(const Segments& ids);
    static Callback GoToTower(const Segments&);
    static Callback GoToRaid(const Segments&);
};
