/*
 * Holds the registered managers and purges them over a copy of the list, since the loop itself
 * removes those that are reset or gone.
 */
#include "core/singletons/LoomSingleton.h"

namespace {
List<Ref<ResetableBehaviour>> allSingletons;
}

void LoomSingletonHolder::AddSingleton(ResetableBehaviour* i_singletonInstance) {
    allSingletons.RemoveIf([](Ref<ResetableBehaviour> each) { return !each; });
    allSingletons.push_back(i_singletonInstance);
}

void LoomSingletonHolder::PurgeSingletons() {
    for (const Ref<ResetableBehaviour> singleton : List(allSingletons)) {
        if (!singleton || singleton->ResetBehaviour()) allSingletons.Remove(singleton);
    }
}
