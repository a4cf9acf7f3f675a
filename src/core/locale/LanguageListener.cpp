/*
 * Listens for language changes only while enabled, and applies the language on enabling because
 * earlier changes went unheard.
 */
#include "core/locale/LanguageListener.h"

#include "core/events/GlobalCallbacks.h"

void LanguageListener::OnEnable() {
    GlobalCallbacks::OnLanguageChanged.Register(this, &LanguageListener::OnLocaleChanged);
    ApplyLanguage();
}

void LanguageListener::OnDisable() {
    GlobalCallbacks::OnLanguageChanged.Unregister(this, &LanguageListener::OnLocaleChanged);
}
