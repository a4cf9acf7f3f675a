#pragma once

#include "core/singletons/LoomSingleton.h"
#include "ui/popups/QueueInterface.h"

class ButtonWrapper_UI2;
class Image;
class Label;
class ScrollView;
class SomethingToClaimBehavior;
class Toggle;

// The settings screen: sound, language, the player's name and avatar, and the ways to support and the legal pages.
// The switches change the profile at once and reach the disk with the next save.
class SettingsMenu : public LoomSingleton<SettingsMenu>, public QueueInterface {
public:
    void ShowContent();
    void HideContent();

    void OnMusicButton(bool enable);
    void OnSoundsButtion(bool enable);
    void OnLowerFps(bool i_enable);
    void OnDoNotSellPersonalInformationButton();

    FIELDS(content, list, soundToggle, musicToggle, lowFpsToggle, onButtonTextColor, offButtonTextColor, versionText,
           playerId, notificationButton, changeLanguageButton, facebookButton, discordButton, tosButton,
           privacyPolicyButton, adNetworkButton, customerSupportButton, cheatsButton, changeUsernameButton, avatarImage,
           usernameAndAvatarNotification)

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void BindButtons(bool bound);
    void ShowToggles();
    void RecolorToggle(const Toggle& toggle) const;
    void OnBackPressed() { HideContent(); }
    void OnLanguageButton();
    void OnCustomerSupportButton();
    void OnChangeUsername();
    void UpdateAvatar();
    void CheckForNewAvatars();
    void CheckAvatarChange();

    Ref<GameObject> content;
    Ref<ScrollView> list;
    Ref<Toggle> soundToggle, musicToggle, lowFpsToggle;
    Color onButtonTextColor, offButtonTextColor;
    Ref<Label> versionText, playerId;
    Ref<ButtonWrapper_UI2> notificationButton, changeLanguageButton, facebookButton, discordButton, tosButton,
        privacyPolicyButton, adNetworkButton, customerSupportButton, changeUsernameButton;
    // Only a developer's edition has one.
    Ref<ButtonWrapper_UI2> cheatsButton;
    Ref<Image> avatarImage;
    Ref<SomethingToClaimBehavior> usernameAndAvatarNotification;
    bool languageChanged = false;
};
