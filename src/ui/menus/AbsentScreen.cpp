#include "ui/menus/AbsentScreen.h"

#include "ui/locale/Locale.h"
#include "ui/main/BottomContentMenu.h"
#include "ui/popups/PopupReferences.h"

void ShowLockedFeatureNotice() {
    if (BottomContentMenu::exists()) BottomContentMenu::instance()->CloseMenu(MainMenuButton::Weapons);
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_feature_locked"),
                                               Locale::GetString("String_feature_locked_descr"));
}
