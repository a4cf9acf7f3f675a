/*
 * Stateless helpers for versions, weighted draws, tags, rarities, strings and scene objects. Some
 * build on others here: GetOptionFromChances makes a random draw and leaves the choice to
 * GetOptionAt, which gives the same answer for the same input; the list form of CheckTags asks the
 * single form about each tag; and SetStars takes its count from StarsOfRarity. Input that doesn't
 * fit mostly yields a fallback value, such as None, white or index 0, rather than an exception.
 */
#include "core/util/CommonUtils.h"

#include <numeric>

#include "core/locale/Locale.h"
#include "core/locale/LocalizedText.h"
#include "engine/base/Strings.h"
#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/platform/Device.h"
#include "engine/platform/Platform.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/Utf8.h"
#include "engine/ui/widgets/ScrollView.h"

namespace CommonUtils {
namespace {

constexpr int kVersionParts = 3;

// Skips spaces in the first argument only, so the order of arguments matters: "Long Range" against
// "LongRange" matches, but "LongRange" against "Long Range" fails at the space.
bool EqualsWithoutSpaces(std::string_view spaced, std::string_view plain) {
    for (const char c : spaced) {
        if (c == ' ') continue;
        if (!plain.starts_with(c)) return false;
        plain.remove_prefix(1);
    }
    // Anything left over means that `spaced` was only a beginning of `plain`, as "Tank" is of
    // "Tanks".
    return plain.empty();
}

// Every text but the two named ones earns five, an unknown rarity included.
int StarsOfRarity(std::string_view rarity) {
    return rarity == "1Common" ? 3 : rarity == "2Rare" ? 4 : 5;
}

}  // namespace

VersionCompareResult CompareVersions(std::string_view otherVersion, std::string_view currentVersion) {
    const auto others = Strings::Split(otherVersion, ".");
    const auto currents = Strings::Split(currentVersion.empty() ? Platform::kAppVersion : currentVersion, ".");
    if (others.count() != kVersionParts || currents.count() != kVersionParts) return VersionCompareResult::None;
    for (int i = 0; i < kVersionParts; ++i) {
        const auto current = Strings::TryParse<int>(currents[i]), other = Strings::TryParse<int>(others[i]);
        // Parts are parsed only as they are reached, so "2.x.0" against "1.0.0" is decided by the
        // first part and never gets here with the x.
        if (!current || !other) return VersionCompareResult::None;
        // The first differing part decides, and by number rather than by text: other "1.10.0"
        // against current "1.9.3" has 9 < 10 and is Newer.
        if (*current != *other) return *current < *other ? VersionCompareResult::Newer : VersionCompareResult::Older;
    }
    return VersionCompareResult::Current;
}

int GetOptionFromChances(const std::vector<double>& itemChances) {
    const double total = std::accumulate(itemChances.begin(), itemChances.end(), 0.0);
    // Rounding the total to float can lift the draw to the exact total or just past it;
    // GetOptionAt has a fallback for that.
    return GetOptionAt(itemChances, Random::Range(0.f, static_cast<float>(total)));
}

int GetOptionAt(const std::vector<double>& itemChances, double draw) {
    double sum = 0;
    int lastPossible = 0;
    for (int i = 0; i < std::ssize(itemChances); ++i) {
        sum += itemChances[i];
        // The comparison is strict so that an option of weight 0 can't win on a tie. With weights
        // 0, 2, 3, a draw of 0 gives index 1 and a draw of 2 gives index 2.
        if (sum > draw) return i;
        if (itemChances[i] > 0) lastPossible = i;
    }
    // Reached when the draw is not below the total. Weights 2, 3, 0 with a draw of 5 give index 1,
    // not the impossible last option.
    return lastPossible;
}

bool CheckTags(std::string_view tagToSatisfy, const OrderedSet<std::string>& tagsOfObject) {
    return tagsOfObject.Contains(tagToSatisfy) || std::ranges::any_of(tagsOfObject, [&](const std::string& tag) {
               return EqualsWithoutSpaces(tag, tagToSatisfy);
           });
}

bool CheckTags(const std::vector<std::string>& tagsToSatisfy, const OrderedSet<std::string>& tagsOfObject) {
    // An empty list of required tags is satisfied by any object.
    return std::ranges::all_of(tagsToSatisfy, [&](const std::string& tag) { return CheckTags(tag, tagsOfObject); });
}

std::string ConcatenateTagList(const std::vector<std::string>& tags) {
    return Strings::Join(tags, "");
}

bool IsHeroClassString(std::string_view tag) {
    return tag == "DPS" || tag == "Tank" || tag == "Support";
}

Color GetColorFromRarity(std::string_view rarityString) {
    if (rarityString == "1Common") return Color::FromRgb(0x4baff8);
    if (rarityString == "2Rare") return Color::FromRgb(0xd53cf6);
    if (rarityString == "3Epic") return Color::FromRgb(0xe4a23d);
    return Colors::kWhite;
}

void SetStars(const List<Ref<GameObject>>& stars, std::string_view gearRarity) {
    for (int i = 0; i < stars.count(); ++i) SetActiveFast(stars[i], i < StarsOfRarity(gearRarity));
}

void SetStars(const GameObject& parent, std::string_view gearRarity) {
    SetStars({parent.children().begin(), parent.children().end()}, gearRarity);
}

std::string GetRandomString(int len) {
    constexpr std::string_view kAlphabet = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";
    std::string text;
    // Dropped bytes leave the text short, so each round asks for only as many bytes as are still
    // missing. A length of 0 or less gives an empty text.
    while (std::ssize(text) < len) {
        for (const unsigned char byte : Crypto::RandomBytes(len - text.size())) {
            // Six bits have one value too many; drawing again for it keeps the characters equally likely.
            if (const size_t index = byte % 64; index < kAlphabet.size()) text += kAlphabet[index];
        }
    }
    return text;
}

std::string ComputeSha256Hash(std::string_view rawData) {
    return Hex::Encode(Crypto::Sha256(rawData));
}

std::string FirstCharToUpper(std::string_view input) {
    std::string text;
    // The append below relies on TakeFirst having removed the first character from `input`; it
    // works on whole UTF-8 characters, not bytes.
    if (!input.empty()) Utf8::Append(text, Utf8::ToUpper(Utf8::TakeFirst(input)));
    return text.append(input);
}

bool ContainsIgnoringCase(std::string_view source, std::string_view toCheck) {
    return Strings::Contains(Utf8::ToUpper(source), Utf8::ToUpper(toCheck));
}

std::string GetLocalizedPriceStringRussianFriendly(std::string_view localizedPrice) {
    if (Locale::GetCurrentLocale() == "ru_RU") return std::string(localizedPrice);
    return Strings::Replace(localizedPrice, "₽", "RUB");
}

const std::string& DeviceModel() {
    return Device::current().model;
}

void DisableLocalizedTextComponent(GameObject& object) {
    if (const auto text = object.GetComponent<LocalizedText>()) text->SetEnabled(false);
}

float GetScrollPosItemTop(const ScrollView& scrollView, int itemIndex) {
    if (!scrollView.content()) return 1;
    const auto& items = scrollView.content()->gameObject().children();
    const auto active = static_cast<float>(std::ranges::count_if(items, &GameObject::activeSelf));
    if (active == 0) return 1;
    // The first child stands for the height of all rows, whether or not it is active.
    const float visible = scrollView.rectTransform().size().y / items[0]->rectTransform().sizeDelta().y;
    // Scrolling covers only the rows that don't fit. Ten rows of height 100 in a view of 400 leave
    // 6 steps, so item 3 gives 1 - 3/6 = 0.5. The result isn't clamped: item 9 gives -0.5.
    const float steps = active >= visible ? active - visible : active;
    // When the rows fill the view exactly there are no steps to divide by, and the list stays at
    // its top.
    return steps == 0 ? 1 : 1 - static_cast<float>(itemIndex) / steps;
}

void CopyRectTransform(RectTransform& target, const RectTransform& source) {
    target.SetAnchoredPosition(source.anchoredPosition());
    target.SetSizeDelta(source.sizeDelta());
    target.SetPivot(source.pivot());
    target.SetAnchors(source.anchorMin(), source.anchorMax());
    target.SetRotation(source.rotation());
    target.SetLocalScale(source.localScale());
}

void EnsureEnoughChildren(GameObject& parent, const GameObject& childTemplate, int count, bool activate) {
    // The count is taken once, before copies are added. With 3 children and a count of 5 it makes
    // two copies; surplus children are left alone.
    for (int missing = count - parent.childCount(); missing > 0; --missing) {
        const Ref<GameObject> copy = Instantiate(childTemplate, &parent);
        // Existing children keep their state, and with `activate` a copy simply keeps the active
        // flag that it came with.
        if (!activate) SetActiveFast(copy, false);
    }
}

}  // namespace CommonUtils
