#include "ui/popups/BackKeyTarget.h"

#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(BackKeyTarget)

void BackKeyTarget::OnEnable() {
    if (EventListeners::exists()) EventListeners::instance()->RegisterBackButtonListener({this, &BackKeyTarget::Press});
}

void BackKeyTarget::OnDisable() {
    if (EventListeners::exists()) EventListeners::instance()->RemoveBackButtonListener({this, &BackKeyTarget::Press});
}
