#include "ui/menus/AbsentScreen.h"

#include "core/locale/Locale.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"
#include "ui/popups/PopupReferences.h"

void ShowLockedFeatureNotice() {
    if (BottomContentMenu::exists()) BottomContentMenu::instance()->CloseMenu(MainMenuButton::Weapons);
    // The screen that gave way to the absent one has left them off.
    if (MapManager::exists()) MapManager::instance()->EnableControls();
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_feature_locked"),
                                               Locale::GetString("String_feature_locked_descr"));
}
