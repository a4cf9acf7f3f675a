/*
 * Registers the two authoring components and returns the settings last set, or else the template,
 * which is not kept.
 */
#include "battle/combat/heroes/HeroAuthoring.h"

#include "battle/combat/heroes/HeroRecords.h"
#include "engine/scene/Templates.h"
#include "engine/skeleton/SkeletonData.h"

REGISTER_COMPONENT(HeroDebugSettings)
REGISTER_COMPONENT(HeroSetupHelper)

Ref<HeroDebugSettings> HeroDebugSettings::Instance() {
    return shared ? shared : Templates::Load<HeroDebugSettings>("Data/HeroAuthoring");
}
