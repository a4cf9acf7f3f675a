#include "tutorial/MapIsClear.h"

#include "missions/map/MapManager.h"
#include "ui/popups/BasePopup.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/QueuePopupManager.h"

bool MapIsClear() {
    return MapManager::instance()->IsContentActive() && !QueuePopupManager::instance()->DoIHaveInterfaceOnScreen() &&
           !AnyPopupIsOpen();
}

bool AnyPopupIsOpen() {
    return static_cast<bool>(PopupReferences::instance()->GetComponentInChildren<BasePopup>());
}
