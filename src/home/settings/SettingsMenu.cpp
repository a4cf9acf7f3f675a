#include "home/settings/SettingsMenu.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "devtools/CheatsMenu.h"
#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Settings.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/Toggle.h"
#include "heroes/roster/AvatarManager.h"
#include "missions/map/MapManager.h"
#include "missions/map/MapMenu.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "publisher_sdk/ServerAddress.h"
#include "publisher_sdk/ZendeskAdapter.h"
#include "state/save/GameStateManager.h"
#include "state/save/SaveAtOnce.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/legal/LegalLinks.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/buttons/SwitchLabels.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(SettingsMenu)
REGISTER_ACTIONS(SettingsMenu, ShowContent, HideContent, OnMusicButton, OnSoundsButtion, OnLowerFps,
                 OnDoNotSellPersonalInformationButton)

namespace {

GameLoadingManager& Profile() {
    return *GameLoadingManager::instance();
}

std::string VersionText() {
    constexpr std::string_view kBuildFile = "buildVersion.txt";
    const std::string bundleVersionCode =
        Assets::Exists(kBuildFile) ? "_" + std::string(Strings::Trim(Assets::Read(kBuildFile))) : "";
    return fmt::format("v{}{}", Platform::kAppVersion, bundleVersionCode);
}

void OnNotificationSettings() {
    PopupReferences::instance()->ShowNotificationSettingsPopup();
}

void OnFacebookPageButton() {
    Platform::OpenUrl(ServerAddress::Page("social_url"));
}

void OnDiscordButton() {
    Platform::OpenUrl(ServerAddress::Page("chat_url"));
}

void UpdateSupportLocale() {
    static const OrderedMap<std::string, std::string> kSupportLanguages{{"it_IT", "Italian"}, {"es_ES", "Spanish"},
                                                                        {"ru_RU", "Russian"}, {"fr_FR", "French"},
                                                                        {"de_DE", "German"},  {"pt_BR", "Portuguese"}};
    ZendeskAdapter::SetLanguage(kSupportLanguages.ValueOr(Locale::GetCurrentLocale(), "English"), true);
}

void SaveAndAskForRestart() {
    // The restart would undo what no save holds.
    if (!SaveOrExplain(true)) return;
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_Info"),
                                               Locale::GetString("String_Locale_Restart"),
                                               [] { GlobalCallbacks::OnGameRequiresRestart.NotifyAction(); });
}

}  // namespace

void SettingsMenu::OnCreate() {
    LoomSingleton::OnCreate();
    content->SetActive(false);
}

void SettingsMenu::OnEnable() {
    GlobalCallbacks::AvatarChanged.Register(this, &SettingsMenu::UpdateAvatar);
    GlobalCallbacks::OnAvatarPopupClose.Register(this, &SettingsMenu::CheckForNewAvatars);
}

void SettingsMenu::OnDisable() {
    GlobalCallbacks::AvatarChanged.Unregister(this, &SettingsMenu::UpdateAvatar);
    GlobalCallbacks::OnAvatarPopupClose.Unregister(this, &SettingsMenu::CheckForNewAvatars);
}

void SettingsMenu::ShowContent() {
    if (content->activeSelf()) return;
    EventListeners::instance()->RegisterBackButtonListener({this, &SettingsMenu::OnBackPressed});
    GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
    BindButtons(true);
    UpdateAvatar();
    MapManager::instance()->DisableControls(false);
    content->SetActive(true);
    ShowToggles();
    list->SetVerticalPosition(1);
    versionText->SetText(VersionText());
    playerId->SetText(OnlineManager::PlayerId());
    FTUEManager::instance()->HideFinger();
    FTUEManager::instance()->HideStorytellerButton();
    languageChanged = false;
    CheckAvatarChange();
}

void SettingsMenu::HideContent() {
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
    GameStateManager::Instance()->RequestSave();
    if (std::exchange(languageChanged, false)) SaveAndAskForRestart();
    content->SetActive(false);
    MapManager::instance()->EnableControls();
    FTUEManager::instance()->MapEntered();
    BindButtons(false);
    EventListeners::instance()->RemoveBackButtonListener({this, &SettingsMenu::OnBackPressed});
    ZendeskAdapter::DestroyZendeskInstance();
}

void SettingsMenu::BindButtons(bool bound) {
    const std::pair<ButtonWrapper_UI2*, Callback> bindings[] = {
        {notificationButton,
         Profile().notificationSettings.userPolicyAccepted ? Callback(OnNotificationSettings) : nullptr},
        {changeLanguageButton, {this, &SettingsMenu::OnLanguageButton}},
        {facebookButton, OnFacebookPageButton},
        {discordButton, OnDiscordButton},
        {tosButton, LegalLinks::OpenTermsOfService},
        {privacyPolicyButton, LegalLinks::OpenPrivacyPolicy},
        {adNetworkButton, LegalLinks::OpenAdNetworkPartnersLink},
        {customerSupportButton, {this, &SettingsMenu::OnCustomerSupportButton}},
        {cheatsButton, CheatsMenuMap::ShowPopup},
        {changeUsernameButton, {this, &SettingsMenu::OnChangeUsername}}};
    for (const auto& [button, action] : bindings) {
        if (button) button->SetActionCallback(bound ? action : nullptr);
    }
}

void SettingsMenu::ShowToggles() {
    for (const auto& [toggle, on] : {std::pair(soundToggle, Profile().soundOn),
                                     {musicToggle, Profile().musicOn},
                                     {lowFpsToggle, Profile().batterySaver}}) {
        toggle->SetOnSilently(on);
        RecolorToggle(*toggle);
    }
}

void SettingsMenu::RecolorToggle(const Toggle& toggle) const {
    ColorSwitchLabels(toggle, onButtonTextColor, offButtonTextColor);
}

void SettingsMenu::OnMusicButton(bool enable) {
    Profile().musicOn = enable;
    enable ? SoundManager::instance()->PlayMusic() : SoundManager::instance()->StopMusic();
    RecolorToggle(*musicToggle);
}

void SettingsMenu::OnSoundsButtion(bool enable) {
    Profile().soundOn = enable;
    if (!enable) SoundManager::instance()->StopSFXSounds();
    RecolorToggle(*soundToggle);
}

void SettingsMenu::OnLowerFps(bool i_enable) {
    Profile().batterySaver = i_enable;
    Profile().ApplyPlayFrameRate();
    RecolorToggle(*lowFpsToggle);
}

void SettingsMenu::OnLanguageButton() {
    Locale::SetNextLocale();
    languageChanged = true;
}

void SettingsMenu::OnDoNotSellPersonalInformationButton() {
    LegalLinks::OpenCCPALink();
}

void SettingsMenu::OnCustomerSupportButton() {
    UpdateSupportLocale();
    ZendeskAdapter::ShowHelpCenter(Settings::Get("support_category", "game"));
}

void SettingsMenu::OnChangeUsername() {
    PopupReferences::instance()->ShowChangeUsernameAndAvatarPopup();
    Profile().tutorialChangeName = true;
    usernameAndAvatarNotification->ShowSomethingToClaim(false);
    MapMenu::instance()->settingsNotification->ShowSomethingToClaim(AvatarManager::instance()->HasNewAvatars());
}

void SettingsMenu::UpdateAvatar() {
    avatarImage->SetSprite(SpriteManager::instance()->GetAvatar(AvatarManager::instance()->GetCurrentAvatarId()));
}

void SettingsMenu::CheckForNewAvatars() {
    usernameAndAvatarNotification->ShowSomethingToClaim(AvatarManager::instance()->HasNewAvatars());
}

void SettingsMenu::CheckAvatarChange() {
    const Mission* tournament = MissionManager::instance()->FindMission(MissionId::CRUX_01);
    const bool nameWillBeSeen = tournament && !tournament->locked() && !Profile().tutorialChangeName;
    usernameAndAvatarNotification->ShowSomethingToClaim(nameWillBeSeen || AvatarManager::instance()->HasNewAvatars());
}
