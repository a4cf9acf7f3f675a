/*
 * Checks the setting once, on creation; a value such as "True" hides the object too.
 */
#include "ui/widgets/decor/ShownBySetting.h"

#include "engine/platform/Settings.h"

REGISTER_COMPONENT(ShownBySetting)

void ShownBySetting::OnCreate() {
    if (Settings::Get(setting) != "true") gameObject().SetActive(false);
}
