#pragma once

#include "battle/combat/heroes/HeroCommon.h"
#include "battle/combat/heroes/states/RangedHeroState.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "core/events/NotificationCenter.h"
#include "engine/physics/NavAgent.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/SkillsManager.h"
#include "support/BattleTest.h"

// A party without talents that has reached its slots, facing a wave that stands still off the screen.
class HeroTest : public BattleTest {
protected:
    void StartQuietBattle(const List<std::string>& party = {kBillings, kHouston}) {
        StartBattle(party);
        for (Zombie* zombie : battle().activeZombies) Hold(*zombie, {200, 0, 0});
        for (Hero* member : Party()) {
            for (SkillTreeNode& node : member->data->skillTree().skills) node = {};
        }
        NotificationCenter::PostNotification("InvalidateCache");
        RunFor(2);
    }

    // Makes a dummy of it that neither walks nor reaches anyone.
    static Zombie& Hold(Zombie& zombie, Vec3 position) {
        zombie.attackRange = 0;
        zombie.agent->SetEnabled(false);
        zombie.transform().SetPosition(position);
        zombie.hp = zombie.currentHp = 1e5;
        return zombie;
    }

    // A held zombie walks again after a taunt or a push; this one does not.
    static void Root(Zombie& zombie) { zombie.AddSpeedMultiplier(std::make_shared<ZombieSpeedMultiplier>(0.0f)); }

    // A permanent talent of the first hero.
    static void Learn(AbilityId id, float value) {
        SkillTreeNode& node = *std::ranges::find(hero().data->skillTree().skills, nullptr, &SkillTreeNode::skill);
        node.heroId = hero().data->id();
        node.skill = SkillsManager::instance()->GetSkill(id);
        node.currentLevel = 1;
        node.valueInitial = value;
        node.heroTags = {"Self"};
        hero().RecalculateCachedValues();
    }
};
