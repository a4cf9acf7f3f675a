#include "engine/ui/widgets/PointerTrigger.h"

REGISTER_COMPONENT(PointerTrigger)

void PointerTrigger::Raise(const ActionList& actions, const Event<>& listeners) {
    actions();
    listeners();
}
