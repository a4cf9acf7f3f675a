#pragma once

#include "core/enums/BuffDisplayType.h"
#include "core/singletons/LoomSingleton.h"
#include "engine/base/Color.h"

class Hero;

// Announces new buffs over the heroes' heads, and keeps one record for each live buff that has an icon.
class BuffDisplayManager : public LoomSingleton<BuffDisplayManager> {
public:
    static constexpr Color BuffColor{0.59f, 1, 0.49f, 1};
    static constexpr Color DebuffColor{0.7f, 0.1f, 0.1f, 1};

    void AddBuffDisplay(Hero* hero, BuffDisplayType type, bool positive);
    void RemoveBuffDisplay(const Hero* hero, BuffDisplayType type);
    bool HasBuff(const Hero* hero, BuffDisplayType type) const { return IndexOf(hero, type) >= 0; }

private:
    struct BuffVisualEffect {
        Ref<Hero> targetHero;
        BuffDisplayType type;
    };

    int IndexOf(const Hero* hero, BuffDisplayType type) const;

    List<BuffVisualEffect> buffVisuals;
};
