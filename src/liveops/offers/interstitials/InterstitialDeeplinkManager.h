#pragma once

#include <string>

#include "engine/base/List.h"

// Follows the target of a promotion: segments separated by '|'. A word in the first chooses the feature, and the first
// segment that names something of that feature is opened. One that matches nothing opens nothing.
class InterstitialDeeplinkManager {
public:
    static void GoToLink(std::string_view target);
    static bool MentionsRaids(std::string_view target);
    // Whether it names only bundles that this player can no longer buy.
    static bool IsSoldOut(std::string_view target);

private:
    using Segments = List<std::string>;

    static void GoToEvents(const Segments& ids);
    static void GoToBundles(const Segments& ids);
    static void GoToWheel(const Segments&);
    static void GoToSummon(const Segments& ids);
    static void GoToSpecialDeals(const Segments&);
    static void GoToShop(const Segments& ids);
    static void GoToTower(const Segments&);
    static void GoToRaid(const Segments&);
};
