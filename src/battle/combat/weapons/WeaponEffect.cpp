#include "battle/combat/weapons/WeaponEffect.h"

#include "core/locale/Locale.h"

namespace {

float DescribedDefault(WeaponEffectType type) {
    using enum WeaponEffectType;
    switch (type) {
        case Vulnerable:
        case Incapacitate:
        case Sedate: return 50;
        case Bleed: return 10;
        case Slow: return 75;
        case Sleep:
        case Headbang:
        case Swoon:
        case Holdup: return 3;
        case Scared: return 0.5f;
        default: return 0;
    }
}

}  // namespace

std::string WeaponEffect::GetEffectDescription(int stars, bool showUpgrade) const {
    const float chance = chanceToTrigger * stars;
    std::string value = Format("{0}", chance);
    if (showUpgrade) value += Format("<color=#35FD9E>(+{0})</color>", chanceToTrigger * (stars + 1) - chance);
    const float parameter = effectParameter != 0 ? effectParameter : DescribedDefault(type);
    return Locale::GetString("EffectDesc_Effect_" + EnumName(type), value, parameter);
}
