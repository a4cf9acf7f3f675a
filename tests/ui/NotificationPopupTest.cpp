#include "ui/popups/NotificationPopup.h"

#include "engine/ui/widgets/Toggle.h"
#include "support/GameTest.h"
#include "ui/popups/PopupReferences.h"

using NotificationPopupTest = GameTest;

TEST_F(NotificationPopupTest, StartsAllOnAndKeepsTheChoicesAcrossARelaunch) {
    const auto switchOf = [](BasePopup* popup, std::string_view row) {
        return popup->gameObject().FindDescendant(row)->GetComponentInChildren<Toggle>();
    };
    Launch();
    Ref<NotificationPopup> popup = PopupReferences::instance()->ShowNotificationSettingsPopup();
    switchOf(popup, "Zeppelin")->Click();
    popup->closeButton->Click();

    Relaunch();
    EXPECT_TRUE(profile().notificationSettings.userPolicyAccepted);
    EXPECT_FALSE(profile().notificationSettings.zeppelinOn);
    popup = PopupReferences::instance()->ShowNotificationSettingsPopup();
    for (const std::string_view row : {"FreeRewards", "Expeditions", "Missions", "Zeppelin", "Nuggets"})
        EXPECT_EQ(switchOf(popup, row)->isOn(), row != "Zeppelin") << row;
}
