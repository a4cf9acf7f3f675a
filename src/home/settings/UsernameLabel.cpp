#include "home/settings/UsernameLabel.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/text/Label.h"
#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(UsernameLabel)

void UsernameLabel::OnEnable() {
    OnNameChangedCB();
    GlobalCallbacks::OnNameChanged.Register(this, &UsernameLabel::OnNameChangedCB);
}

void UsernameLabel::OnDisable() {
    GlobalCallbacks::OnNameChanged.Unregister(this, &UsernameLabel::OnNameChangedCB);
}

void UsernameLabel::OnNameChangedCB() {
    Label& label = *GetComponent<Label>();
    label.SetLiteral(true);
    label.SetText(GameLoadingManager::instance()->username);
}
