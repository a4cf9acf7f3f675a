#pragma once

#include "engine/scene/Component.h"

// A component that adapts its object to the language: when it is enabled, and at every change until it is disabled.
class LanguageListener : public Component {
protected:
    virtual void ApplyLanguage() = 0;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnLocaleChanged(const std::string& language) { ApplyLanguage(); }
};
