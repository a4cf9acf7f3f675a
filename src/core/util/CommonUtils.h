#pragma once

#include <string>
#include <string_view>

#include "core/util/LoomExtensions.h"
#include "core/util/RandomLists.h"

class HeroData;
class ScrollView;

namespace Debug {
#ifdef NDEBUG
inline constexpr bool isDebugBuild = false;
#else
inline constexpr bool isDebugBuild = true;
#endif
}  // namespace Debug

// Small helpers that many features share.
namespace CommonUtils {

ENUM(VersionCompareResult, None, Older, Current, Newer);

inline constexpr Color ColorOrange{0.8f, 0.4f, 0, 1};

// How the other version stands to the current one, which is the application's when left out. None unless both are three
// numbers.
VersionCompareResult CompareVersions(std::string_view otherVersion, std::string_view currentVersion = "");

// An index drawn by weight; 0 when no weight is positive.
int GetOptionFromChances(const std::vector<double>& itemChances);
// The index that a draw from 0 to the total of the weights stands for.
int GetOptionAt(const std::vector<double>& itemChances, double draw);
template <class V>
V GetObjectFromChancesInDictionary(const OrderedMap<V, double>& chances) {
    return chances.Keys()[GetOptionFromChances(chances.Values())];
}

// A required tag may be written without the spaces that the object's tag has.
bool CheckTags(std::string_view tagToSatisfy, const OrderedSet<std::string>& tagsOfObject);
bool CheckTags(const std::vector<std::string>& tagsToSatisfy, const OrderedSet<std::string>& tagsOfObject);
std::string ConcatenateTagList(const std::vector<std::string>& tags);
bool IsHeroClassString(std::string_view tag);

// White for an unknown rarity.
Color GetColorFromRarity(std::string_view rarityString);
// Shows as many of the stars, or of the parent's children, as gear of that rarity can earn.
void SetStars(const List<Ref<GameObject>>& stars, std::string_view gearRarity);
void SetStars(const GameObject& parent, std::string_view gearRarity);

// From the system's secure source, so it serves for secrets.
std::string GetRandomString(int len);
// In lower-case hexadecimal.
std::string ComputeSha256Hash(std::string_view rawData);
std::string FirstCharToUpper(std::string_view input);
bool ContainsIgnoringCase(std::string_view source, std::string_view toCheck);
// Only the Russian font has the rouble sign.
std::string GetLocalizedPriceStringRussianFriendly(std::string_view localizedPrice);
const std::string& DeviceModel();

void DisableLocalizedTextComponent(GameObject& object);
// The normalised vertical position that brings the item to the top of a list of equal rows.
float GetScrollPosItemTop(const ScrollView& scrollView, int itemIndex);
void CopyRectTransform(RectTransform& target, const RectTransform& source);
// Adds copies of the template until the parent has that many children.
void EnsureEnoughChildren(GameObject& parent, const GameObject& childTemplate, int count, bool activate = false);

}  // namespace CommonUtils

using CommonUtils::VersionCompareResult;
