#include "telemetry/analytics/AnalyticsManager.h"

REGISTER_COMPONENT(AnalyticsManager)

void AnalyticsManager::OnCreate() {
    LoomSingleton::OnCreate();
    if (instance() == this) gameObject().KeepAcrossScenes();
}
