#pragma once

#include "guilds/GuildsRaidsManager.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"
#include "ui/menus/GenericInterfaceController.h"

// What the three raid screens share: they cover the map, and lead to the guild and to the instructions.
template <class T>
class RaidScreen : public GenericInterfaceController<T> {
public:
    void ShowContent() override {
        GenericInterfaceController<T>::ShowContent();
        MapManager::instance()->DisableControls(false);
        MakeVisibleContent(true);
    }

    void HideContent() final {
        if (!IsContentActive()) return;
        OnHide();
        GenericInterfaceController<T>::HideContent();
        MakeVisibleContent(false);
        MapManager::instance()->EnableControls();
    }

    bool IsContentActive() const final { return content->activeSelf(); }
    void ShowTutorial() { Hub().ShowTutorialRaidPopup(); }

    virtual void ShowGuild() {
        HideContent();
        BottomContentMenu::instance()->ShowGuild();
    }

    FIELDS(content)

protected:
    static GuildsRaidsManager& Hub() { return *GuildsRaidsManager::instance(); }

    virtual void OnHide() {}

    void SwitchTo(GuildsRaidsInterface screen) {
        HideContent();
        Hub().ShowContentInterface(screen);
    }

private:
    void MakeVisibleContent(bool visible) { content->SetActive(visible); }

    Ref<GameObject> content;
};
