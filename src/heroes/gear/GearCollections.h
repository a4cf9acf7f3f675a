#pragma once

#include <functional>
#include <memory>
#include <numeric>

#include "battle/combat/heroes/Hero.h"
#include "core/util/CommonUtils.h"
#include "engine/base/Random.h"
#include "heroes/gear/GearItem.h"
#include "heroes/roster/HeroesManager.h"

// What the managers of weapons and of trinkets do alike with their owned pieces and their catalogues.
namespace GearCollections {

template <class Item>
using Owned = OrderedMap<int, std::shared_ptr<Item>>;

// The first of the strongest that match; null when none does.
template <class Item, class Predicate>
Item* Strongest(const Owned<Item>& owned, Predicate matches) {
    Item* best = nullptr;
    for (const auto& [id, item] : owned) {
        if (matches(*item) && (!best || item->power.Get() > best->power.Get())) best = item.get();
    }
    return best;
}

template <class Item, class Predicate>
bool AnyFree(const Owned<Item>& owned, Predicate matches) {
    return std::ranges::any_of(owned,
                               [&](const auto& each) { return !each.second->isUsed() && matches(*each.second); });
}

template <class Item>
using Preference = std::function<bool(const Item&)>;

// Goes through the preferences in order and takes the strongest candidate that meets one. The first that `equipped`
// meets itself is the last to be tried, and there only a stronger piece replaces it.
template <class Item, class Predicate>
Item* ChooseReplacement(const Owned<Item>& owned, const Item* equipped, Predicate isCandidate,
                        std::initializer_list<Preference<Item>> preferences) {
    for (const Preference<Item>& preferred : preferences) {
        Item* best = Strongest(owned, [&](const Item& item) { return isCandidate(item) && preferred(item); });
        if (equipped && preferred(*equipped)) return best && best->power.Get() > equipped->power.Get() ? best : nullptr;
        if (best) return best;
    }
    return nullptr;
}

// In the tournament only the heroes who are fighting keep their gear to themselves.
template <class Predicate>
bool IsAvailable(const GearItem& item, Predicate isInSlotOf) {
    if (HeroGameModeHelper::ActiveMode() == HeroGameModeEnum::eMain) return !item.IsUsed(HeroGameModeEnum::eMain);
    return std::ranges::none_of(HeroesManager::instance()->heroesInMission,
                                [&](const Ref<Hero>& hero) { return hero && isInSlotOf(*hero->data); });
}

template <class Item>
int64_t TopPower(const Owned<Item>& owned, int topCount) {
    List<int64_t> powers;
    for (const auto& [id, item] : owned) powers.push_back(item->power.Get());
    powers.Sort(std::greater());
    return std::accumulate(powers.begin(), powers.begin() + Math::Clamp(topCount, 0, powers.count()), int64_t{0});
}

// Locks are not kept by mode, so they must outlast the unequipping.
template <class Item, class Equip>
void CopyMainLoadout(const Owned<Item>& owned, HeroGameModeEnum mode, Equip equip) {
    const HeroGameModeHelper::Scope scope(mode);
    for (const auto& [id, item] : owned) {
        const bool wasLocked = item->isLocked;
        item->UnequipFromHero();
        item->isLocked = wasLocked;
    }
    for (const auto& [id, item] : owned) {
        if (HeroData* holder = HeroesManager::FindHero(item->GetUsingHero(HeroGameModeEnum::eMain))) {
            equip(*holder, *item);
        }
    }
}

template <class Item, class Slot>
void RepairHolders(const Owned<Item>& owned, HeroGameModeEnum mode, const Slot (&slots)[3],
                   Item* (HeroData::*getEquipped)(Slot) const) {
    const HeroGameModeHelper::Scope scope(mode);
    for (const auto& [id, item] : owned) item->YieldToHoldersSlot();
    for (const auto& [heroId, hero] : HeroesManager::heroRoster()) {
        for (const Slot slot : slots) {
            if (Item* item = std::invoke(getEquipped, *hero, slot)) item->LeaveWrongSlot(*hero);
        }
    }
}

template <class Result, class Catalogue>
List<Result> DroppableWithTags(const Catalogue& catalogue, const List<std::string>& tags) {
    List<Result> found;
    if (tags.empty()) return found;
    for (const auto& [id, design] : catalogue) {
        if (design->canDrop && CommonUtils::CheckTags(tags, design->tags)) found.push_back(design.get());
    }
    return found;
}

template <class Result, class Catalogue>
Result RandomWithTags(const Catalogue& catalogue, const List<std::string>& tags) {
    for (const std::string& tag : tags) {
        if (const auto* named = catalogue.Find(tag)) return named->get();
    }
    const List<Result> droppable = DroppableWithTags<Result>(catalogue, tags);
    return droppable.empty() ? Result() : Random::Pick(droppable);
}

template <class Catalogue>
RibbonType RibbonOf(const Catalogue& catalogue, std::string_view id) {
    const auto* design = catalogue.Find(id);
    return TryParseEnum<RibbonType>(design ? (*design)->ribbon : "").value_or(RibbonType::None);
}

}  // namespace GearCollections
