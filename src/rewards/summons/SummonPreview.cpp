/*
 * Fills the preview slots with random ids and swaps one at a time. Ids move between two lists:
 * availableSprite holds those free to draw, usedSprite the one each slot shows. Show resets both
 * and draws for each slot, then Cycle keeps drawing for random slots.
 */
#include "rewards/summons/SummonPreview.h"

#include "core/util/SkeletonUtilities.h"
#include "engine/base/Random.h"
#include "engine/render/Sprite.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "engine/tween/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/roster/HeroSpineData.h"
#include "heroes/roster/HeroesManager.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(SummonPreview)

void SummonPreview::Show(const List<std::string>& ids, bool mixed, bool cycles) {
    // The old cycle must end before the lists it indexes are replaced.
    StopAllRoutines();
    isMix = mixed;
    availableSprite = ids;
    usedSprite = {};
    usedSprite.resize(slots.count());
    for (int i = 0; i < slots.count(); ++i) {
        // A fade left running would override the alpha set below.
        Tween::KillAllOf(slots[i]);
        slots[i]->gameObject().SetActive(true);
        slots[i]->SetAlpha(1);
        if (!Draw(i)) slots[i]->gameObject().SetActive(false);
    }
    // With no id left over there is nothing to swap in, so the slots stand still.
    if (cycles && !availableSprite.empty() && gameObject().activeInHierarchy()) StartRoutine(Cycle());
}

Routine SummonPreview::Cycle() {
    const auto timeToSwitch = static_cast<float>(Random::Range(3, 10));
    while (true) {
        // With a draw of 5 and a fade of 1, a round waits 4, fades out for 1, swaps, and waits 5
        // more: 10 seconds per swap.
        co_await Seconds(timeToSwitch - timeToFade);
        const int slot = Random::Range(0, slots.count());
        Tween::Fade(slots[slot], 0, timeToFade);
        co_await Seconds(timeToFade);
        Draw(slot);
        // If the draw found no candidate, the slot fades back in with its old id.
        if (!usedSprite[slot].empty()) Tween::Fade(slots[slot], 1, timeToFade);
        co_await Seconds(timeToSwitch);
    }
}

bool SummonPreview::Draw(int slot) {
    List<std::string> candidates = availableSprite;
    if (isMix)
        candidates.RemoveIf([&](const std::string& id) { return TrinketsManager::TrinketExists(id) != (slot == 0); });
    if (candidates.empty()) return false;
    const std::string id = Random::Pick(candidates);
    // Removes one copy only, so a duplicate id can still fill another slot. The slot's old id goes
    // back after the pick, so this draw cannot repeat it unless the list held another copy.
    availableSprite.erase(std::ranges::find(availableSprite, id));
    if (!usedSprite[slot].empty()) availableSprite.push_back(usedSprite[slot]);
    usedSprite[slot] = id;

    if (!spineData) {
        const bool isHero = HeroesManager::FindHero(id) != nullptr;
        slots[slot]->GetComponent<Image>()->SetSprite(isHero ? SpriteManager::instance()->GetHeroItemSprite(id)
                                                             : Sprite::Find(id));
        return true;
    }
    const HeroSummonPreviewData* hero = spineData->Find(id);
    if (!hero) return false;
    SpineGVExtensions::SetSpineDataSkinAnim(*slots[slot]->GetComponent<CanvasSkeleton>(), hero->puppet(), hero->skin,
                                            hero->summonAnimation, true);
    return true;
}
