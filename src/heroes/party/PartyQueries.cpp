/*
 * Finds and counts heroes of the current party by tag, state, row or distance. Effects ask through
 * GetCurrentHerosWithTags, where AddTargets turns the tags into one rule and AddMembers,
 * AddRandomMember or AddRow collects the heroes. Zombies get their target from GetClosestHero,
 * which draws random numbers, so two calls with the same position can differ. Both keep their
 * results in lists of the manager that are cleared and filled again on each call.
 */
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "core/util/CommonUtils.h"
#include "engine/base/Random.h"
#include "heroes/party/Party.h"
#include "heroes/skills/SkillTreeNode.h"
#include "heroes/stats/SkillsManager.h"

namespace {

// Health is a fraction of 1 here. The margin keeps a rounding error from marking a healthy hero as
// hurt.
constexpr float kUnhurtHealth = 0.9999f;
// A hero who is further behind the slot than this has not arrived yet.
constexpr float kFrontEdge = -24;

// Appends in slot order, without looking for heroes who are already in the list.
template <class Predicate>
void AddMembers(List<Hero*>& chosen, Predicate matches) {
    for (Hero* hero : Party()) {
        if (hero && matches(*hero)) chosen.push_back(hero);
    }
}

// Uses the list itself as scratch space. If it holds one hero and three match, they go to indices
// 1 to 3, one of them is copied to index 1, and the list is cut to two. Without a match it stays
// as it was.
template <class Predicate>
void AddRandomMember(List<Hero*>& chosen, Predicate matches) {
    const int first = chosen.count();
    AddMembers(chosen, matches);
    if (chosen.count() == first) return;
    chosen[first] = chosen[Random::Range(first, chosen.count())];
    chosen.resize(first + 1);
}

// In a party of three, slot 1 is the front row and slots 0 and 2 are the back row. Dead heroes are
// not left out.
void AddRow(List<Hero*>& chosen, bool (*isInRow)(int slot, int partySize), Hero* currentHero) {
    const auto& party = Party();
    if (party.count() == 1 && currentHero) return chosen.push_back(currentHero);
    for (int slot = 0; slot < party.count(); ++slot) {
        if (isInRow(slot, party.count())) chosen.push_back(party[slot]);
    }
}

// The first keyword that matches decides, in the order of the tests, and the rest are ignored:
// "Random" together with Self gives just the current hero.
void AddTargets(List<Hero*>& chosen, const TagList& tags, Hero* currentHero, Hero* triggerHero) {
    using enum TagList::Keyword;
    const auto alive = [](const Hero& hero) { return !hero.IsDead(); };
    const auto dead = [](const Hero& hero) { return hero.IsDead(); };
    // With a null currentHero this matches each living hero.
    const auto other = [&](const Hero& hero) { return alive(hero) && &hero != currentHero; };
    const auto hurt = [&](const Hero& hero) { return alive(hero) && hero.GetPercentHealth() < kUnhurtHealth; };
    const auto dps = [&](const Hero& hero) { return alive(hero) && hero.data->Tags().Contains("DPS"); };
    const auto tagged = [&](const Hero& hero) {
        return alive(hero) && CommonUtils::CheckTags(tags.words(), hero.data->Tags());
    };
    const auto add = [&](Hero* hero) {
        if (hero) chosen.push_back(hero);
    };

    if (tags.Contains("TriggerHero")) return add(triggerHero);
    if (tags.Has(Self)) return add(currentHero);
    if (tags.HasAllOrTeam()) return AddMembers(chosen, alive);
    if (tags.Contains("AllDead")) return AddMembers(chosen, dead);
    if (tags.Has(Others)) return AddMembers(chosen, other);
    if (tags.Contains("Random")) return AddRandomMember(chosen, alive);
    if (tags.Contains("Random_Except_Self")) return AddRandomMember(chosen, other);
    if (tags.Contains("Random_Hurt")) return AddRandomMember(chosen, hurt);
    if (tags.Contains("Random_Dead")) return AddRandomMember(chosen, dead);
    if (tags.Has(Frontline)) return AddRow(chosen, IsFrontlineSlot, currentHero);
    if (tags.Has(Backline)) return AddRow(chosen, IsBacklineSlot, currentHero);
    if (tags.Contains("Random_DPS")) return AddRandomMember(chosen, dps);
    // Without a keyword, the words are compared with the heroes' own tags. An empty list chooses
    // nobody.
    if (!tags.empty()) AddMembers(chosen, tagged);
}

// Dereferences each entry, so the party must hold no empty reference.
template <class Predicate>
int CountMembers(Predicate matches) {
    return static_cast<int>(std::ranges::count_if(Party(), [&](const Ref<Hero>& hero) { return matches(*hero); }));
}

// The chance is a percentage: at 25, a roll of 0.25 or more lets the hero be chosen. The roll
// comes last, so it is made only for living heroes who have arrived.
bool IsFairGame(const Hero& hero) {
    return hero.transform().localPosition().x > kFrontEdge && !hero.IsDead() &&
           Random::Value() >= hero.chanceToRepelZombies / 100;
}

// Looser than IsFairGame: the hero may still be on his way, and only the IgnoreHero value, also a
// percentage, can hide him.
bool IsNoticed(const Hero& hero) {
    if (hero.IsDead()) return false;
    return Random::Value() >=
           SkillsManager::GetSkillTreeAndBuffsValue(&hero, AbilityId::IgnoreHero).ToFloat_Unsafe() / 100;
}

// Null for an empty list. At equal distance the earlier candidate stays.
Hero* Nearest(const List<Hero*>& candidates, Vec3 position) {
    const auto distance = [&](const Hero* hero) { return glm::distance(hero->transform().position(), position); };
    Hero* nearest = nullptr;
    for (Hero* hero : candidates) {
        if (!nearest || (distance(nearest) > distance(hero) && hero->gameObject().activeSelf())) nearest = hero;
    }
    return nearest;
}

}  // namespace

// The result is the manager's own list, which the next call overwrites. A caller who may cause
// another query while walking it must copy it first.
const List<Hero*>& HeroesManager::GetCurrentHerosWithTags(const TagList& tags, Hero* currentHero, Hero* triggerHero) {
    heroesWithTags.clear();
    if (tags.Contains("AllIncludingDead")) AddMembers(heroesWithTags, [](const Hero&) { return true; });
    AddTargets(heroesWithTags, tags, currentHero, triggerHero);
    return heroesWithTags;
}

// "All" and "Others" go by the size of the party and so include the dead. A word other than these
// three is taken as a hero's tag.
int HeroesManager::GetNumberOfCurrentHerosWithTag(std::string_view tag) const {
    if (tag == "All") return heroesInMission.count();
    if (tag == "Others") return heroesInMission.count() - 1;
    if (tag == "Alive") return CountMembers([](const Hero& hero) { return !hero.IsDead(); });
    return CountMembers([&](const Hero& hero) { return hero.data->Tags().Contains(tag); });
}

Hero* HeroesManager::GetHeroFromSkillTreeNode(const SkillTreeNode& node) const {
    for (Hero* hero : heroesInMission) {
        if (hero->data->Tags().Contains(node.heroId)) return hero;
    }
    return nullptr;
}

int HeroesManager::GetHeroesCountForTag(std::string_view tag) const {
    const int size = heroesInMission.count();
    // Agrees with IsFrontlineSlot: a full party has two in front, a smaller one has one, so three
    // heroes split into 1 and 2. A lone hero counts only for the front here, although
    // IsBacklineSlot accepts him too.
    const int front = size == kMaxPartySize ? 2 : std::min(size, 1);
    if (tag == "Frontline") return front;
    if (tag == "Backline") return size - front;
    return CountMembers([&](const Hero& hero) { return hero.data->Tags().Contains(tag); });
}

// Filters a copy, so the party keeps its dead.
List<Ref<Hero>> HeroesManager::GetLivingHeroes() const {
    List<Ref<Hero>> living = heroesInMission;
    living.RemoveIf([](const Ref<Hero>& hero) { return hero->IsDead(); });
    return living;
}

// Each step is tried only if the one before found nobody, and each is less strict. The last asks
// only for a living hero, so bad rolls cannot leave a zombie without a target; null means that
// nobody is alive.
Hero* HeroesManager::GetClosestHero(Vec3 zombiePosition) {
    targetCandidates.clear();
    AddMembers(targetCandidates, IsFairGame);
    if (targetCandidates.empty()) AddMembers(targetCandidates, IsNoticed);
    if (targetCandidates.empty()) AddMembers(targetCandidates, [](const Hero& hero) { return !hero.IsDead(); });
    return Nearest(targetCandidates, zombiePosition);
}

Vec3 HeroesManager::GetRandomHeroAttackPosition(const Hero* targetHero, const Zombie* zombie) const {
    return targetHero->GetAttackPosition(zombie);
}

// Matches both records by address, so a placeholder is found only through the very record that the
// weapon object holds.
Weapon* HeroesManager::GetWeaponOnHero(const HeroData* heroData, const WeaponData* weaponData) const {
    for (const Ref<Hero>& hero : heroesInMission) {
        if (hero->data.get() != heroData) continue;
        const std::array<Weapon*, 3> carried{hero->rangedWeapon.get(), hero->meleeWeapon.get(),
                                             hero->specialWeapon.get()};
        for (Weapon* weapon : carried) {
            if (weapon && weapon->wpData.get() == weaponData) return weapon;
        }
    }
    return nullptr;
}

float HeroesManager::GetZAxisCenter() const {
    float sum = 0;
    for (const Ref<Hero>& hero : heroesInMission) sum += hero->transform().position().z;
    // The divisor is at least 1, so an empty party gives 0. Dead heroes count: z values of 2 and 4
    // give 3 whoever is alive.
    return sum / static_cast<float>(std::max(heroesInMission.count(), 1));
}
