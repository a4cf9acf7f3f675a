/*
 * Chooses what an event card features from the prefixes of the event's item ids. UpdateContent
 * first hides every holder, then cuts the id list down to those the chosen layout shows, and
 * finally switches on a holder for each id left. The cut is made in the event model itself, and a
 * second pass over the shortened list picks the same layout again.
 */
#include "liveops/events/screens/DynamicContent.h"

#include "engine/ui/Image.h"
#include "shop/bundles/screens/BundleHeroHolder.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(DynamicContent)

namespace {

List<std::string> BeginningWith(std::string_view prefix, List<std::string> ids) {
    ids.RemoveIf([&](const std::string& id) { return !id.starts_with(prefix); });
    return ids;
}

void ShowFeaturedHero(BundleHeroHolder& holder, const std::string& heroId) {
    holder.gameObject().SetActive(true);
    holder.UpdateHeroData(heroId);
}

void ShowFeaturedPicture(Image& image, const Sprite* sprite) {
    // A null sprite hides the image, so an id without a picture leaves no blank frame.
    image.gameObject().SetActive(sprite != nullptr);
    image.SetSprite(sprite);
}

}  // namespace

void DynamicContent::UpdateContent(EventModel& eventModel) {
    ResetContent();
    const EventContentType type = DetermineContentType(eventModel.featuredItemIds);
    EnableContent(type, eventModel.featuredItemIds);
}

void DynamicContent::ResetContent() {
    for (const auto& holder : heroHolderListRef) holder->gameObject().SetActive(false);
    for (const auto& image : trinketImageListRef) image->gameObject().SetActive(false);
    for (const auto& image : weaponImageListRef) image->gameObject().SetActive(false);
    commonImageRef->gameObject().SetActive(false);
}

EventContentType DynamicContent::DetermineContentType(List<std::string>& featuredItemIdList) {
    using enum EventContentType;
    // These lists are copies, which lets keep overwrite featuredItemIdList later without losing
    // the ids it is given.
    const List<std::string> heroes = BeginningWith("H_", featuredItemIdList);
    const List<std::string> weapons = BeginningWith("W_", featuredItemIdList);
    List<std::string> trinkets = BeginningWith("Trinket", featuredItemIdList);
    trinkets.Append(BeginningWith("T_", featuredItemIdList));
    const List<std::string> items = BeginningWith("Item_", featuredItemIdList);
    const auto keep = [&](EventContentType type, List<std::string> ids) {
        featuredItemIdList = std::move(ids);
        return type;
    };
    // Counts must match exactly and the first match wins. One hero with two weapons gives
    // SingleHero and drops the weapons, while three heroes with one weapon fall through to
    // SingleWeapon.
    if (heroes.count() == 1) return keep(SingleHero, heroes);
    if (heroes.count() == 2) return keep(TwoHeroes, heroes);
    if (weapons.count() == 2) return keep(TwoWeapons, weapons);
    // Has to come before the lone weapon's test, which would also match and drop the trinket.
    if (weapons.count() == 1 && trinkets.count() == 1) return keep(WeaponTrinket, {weapons[0], trinkets[0]});
    if (weapons.count() == 1) return keep(SingleWeapon, weapons);
    if (trinkets.count() == 1) return keep(SingleTrinket, trinkets);
    if (trinkets.count() == 2) return keep(TwoTrinkets, trinkets);
    // BakedContent keeps no ids, so EnableContent has nothing to loop over and all holders stay
    // hidden.
    return items.count() == 1 ? keep(CommonItem, items) : keep(BakedContent, {});
}

void DynamicContent::EnableContent(EventContentType eventContentType, const List<std::string>& itemIdList) {
    using enum EventContentType;
    const SpriteManager& sprites = *SpriteManager::instance();
    for (int i = 0; i < itemIdList.count(); ++i) {
        const std::string& id = itemIdList[i];
        if (eventContentType == SingleHero || eventContentType == TwoHeroes) {
            // Holder 0 serves a lone hero, and a pair takes holders 1 and 2.
            ShowFeaturedHero(*heroHolderListRef[eventContentType == TwoHeroes ? i + 1 : 0], id);
        } else if (eventContentType == CommonItem) {
            ShowFeaturedPicture(*commonImageRef, sprites.GetGeneralItemSprite(id));
        } else if (id.starts_with("W_")) {
            // The slot is the id's place in the whole list, not among its kind: in a WeaponTrinket
            // pair the weapon takes weapon image 0 and the trinket takes trinket image 1.
            ShowFeaturedPicture(*weaponImageListRef[i], sprites.GetWeaponSprite(id));
        } else {
            ShowFeaturedPicture(*trinketImageListRef[i], sprites.GetTrinketSprite(id));
        }
    }
}
