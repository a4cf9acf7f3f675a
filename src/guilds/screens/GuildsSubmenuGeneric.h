#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/widgets/ScrollView.h"

// One tab of the guild's menu.
class GuildsSubmenuGeneric : public Component {
public:
    virtual void ShowContent() {
        gameObject().SetActive(true);
        scrollRect->SetVerticalPosition(1);
    }
    virtual void HideContent() { gameObject().SetActive(false); }
    bool IsContentActive() const { return gameObject().activeInHierarchy(); }

    FIELDS(scrollRect)

protected:
    Ref<ScrollView> scrollRect;
};
