/*
 * Puts a party of three heroes into a launched game and offers short ways to give them talents,
 * trinkets and enemies. SetUp fills the party list that hero reads by slot, so slots follow the
 * order of the ids there. Learn and Hold return references into the hero's own data, so a test can
 * refine an ability after adding it, and Total reads the resulting stat.
 */
#pragma once

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/scene/Templates.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/SkillsManager.h"
#include "support/GearTest.h"
#include "support/MissionSupport.h"

// Big Walt (male), Dottie (female) and June Gale (female) in battle, with blank trees for a test to fill.
class PartyTest : public GearTest {
protected:
    void SetUp() override {
        GearTest::SetUp();
        Launch();
        for (const char* id : {"H_018_Billings", "H_014_Houston", "H_003_Topeka"}) {
            const Ref<Hero> hero = HeroesManager::CreateHero(id, nullptr);
            // Blanking leaves every node without a skill, and that is how Learn recognises a free
            // one.
            for (SkillTreeNode& node : hero->data->skillTree().skills) node = {};
            weapons().RefreshGameplayLoadout(*hero);
            hero->currentWeapon = hero->rangedWeapon.get();
            party().push_back(hero);
        }
        RunFrame();
    }

    static List<Ref<Hero>>& party() { return HeroesManager::instance()->heroesInMission; }
    static Hero* hero(int slot) { return party()[slot]; }
    static SkillsManager& skills() { return *SkillsManager::instance(); }
    static Zombie* NewZombie() {
        // One unit below the minimum target position on the x axis, so the zombie starts where it
        // counts as in play.
        const Vec3 inPlay{LevelManager::instance()->minPositionForTarget - 1, 0, 0};
        Zombie* zombie = Instantiate(*Templates::Load("Zombies/Zb_01"), inPlay)->GetComponent<Zombie>();
        zombie->ResetZombie();
        return zombie;
    }

    // A permanent talent at level 1.
    static SkillTreeNode& Learn(int slot, AbilityId id, float value, const std::string& heroTag = "Self") {
        // Takes the first node whose skill is still null, so repeated calls fill the tree from the
        // front. It needs at least one blank node left for that hero.
        SkillTreeNode& node = *std::ranges::find(hero(slot)->data->skillTree().skills, nullptr, &SkillTreeNode::skill);
        node.heroId = hero(slot)->data->id();
        node.skill = skills().GetSkill(id);
        node.currentLevel = 1;
        node.valueInitial = value;
        node.heroTags = {heroTag};
        return node;
    }

    // A one-star trinket with one permanent ability.
    static TrinketAbility& Hold(int slot, AbilityId id, float value, const std::string& heroTag = "Self") {
        // Works on a copy, because the model from TrinketsManager is shared: writing to it would
        // change every trinket built from it.
        const auto model = std::make_shared<TrinketModel>(*TrinketsManager::GetTrinketModel("T_1_C_01"));
        TrinketAbility& ability = (model->abilities = {TrinketAbility()}).front();
        ability.abilityId = id;
        ability.valueInitial = value;
        ability.heroTags = {heroTag};
        // The trinket always goes into the first place, so a second call for the same slot
        // replaces the earlier one.
        hero(slot)->trinkets[0] = std::make_shared<TrinketInstance>(model);
        return ability;
    }

    // An empty target asks for the party-wide value instead of one hero's.
    static double Total(const StatTarget& target, AbilityId id, const Zombie* enemy = nullptr) {
        return SkillsManager::GetTotalSkillValue(target, id, enemy).ToDouble_Unsafe();
    }
};
