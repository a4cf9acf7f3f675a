#pragma once

#include "engine/scene/Actions.h"
#include "engine/scene/Component.h"

// Gives an object of a template the back key for as long as it is active: <BackKeyTarget onBack="Close"/>
// Without an action it swallows the key.
class BackKeyTarget : public Component {
public:
    FIELDS(onBack)

private:
    void OnEnable() override;
    void OnDisable() override;
    void Press() { onBack(); }

    ActionList onBack;
};
