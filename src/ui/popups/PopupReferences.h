#pragma once

#include "core/enums/GameMode.h"
#include "core/singletons/LoomSingleton.h"
#include "ui/popups/MessagePopups.h"

class AccountConflictPopup;
class AdPopup;
class BigPopup_MineDetails;
class BigPopup_MissionDetails;
class BigPopup_Rules;
class MiningMission;
class Reward;
class ChangeUsernameAndAvatarPopup;
class CloudSaveChangeProviderPopup;
class CloudSaveLoginPopup;
class CloudSaveSettingsPopup;
class NotificationPopup;
class OtherCurrencyPopupBehavior;
class TowerFinishedGeneric;
class TowerManagerGeneric;
class TowerMenuGeneric;
struct ConflictInfo;
namespace Gravewild::Events {
struct EventModel;
}

// The popups of one tower.
struct TowerInterfaceTemplates {
    FIELDS(type, towerFinishedPopup, towerInstructionsPopup, towerStatusBigPopup, towerPendingBigPopup)

    GameMode type = GameMode::ToB;
    Ref<GameObject> towerFinishedPopup, towerInstructionsPopup, towerStatusBigPopup, towerPendingBigPopup;
};

// The popup factory, on the popup canvas. Each operation copies a template in front of the open popups, opens it and
// fills it. Texts are passed already localised. An action given for a button does not close the popup by itself.
class PopupReferences : public LoomSingleton<PopupReferences> {
public:
    // Without `i_onDismiss`, Cancel closes the popup.
    Ref<GenericPopupBehavior> ShowGenericPopup(std::string_view i_titleId, std::string_view i_descriptionId,
                                               Callback i_onOk, Callback i_onDismiss = {});
    // A question whose OK closes it and then acts.
    void AskBefore(std::string_view title, std::string_view question, Callback action);
    // Leaves whatever is being asked unanswered.
    void CloseQuestions();
    // Without `i_onDismiss`, its button closes the popup.
    Ref<InfoPopupBehavior> ShowInfoPopup(std::string_view i_titleId, std::string_view i_descriptionId,
                                         Callback i_onDismiss = {});
    // Its button always closes the popup.
    Ref<InfoPopupWithScrollBehavior> ShowInfoPopupWithScroll(std::string_view i_titleId,
                                                             std::string_view i_descriptionId,
                                                             Callback i_onDismiss = {});
    Ref<BlockingPopupBehavior> ShowBlockingPopup(std::string_view i_titleId, std::string_view i_descriptionId,
                                                 Callback i_onDismiss = {});
    Ref<BlockingPopupBehavior> ShowSpinner();
    Ref<BlockingPopupWithButton> ShowBlockingPopupWithButton(std::string_view i_title, std::string_view i_description,
                                                             std::string_view i_buttonText, Callback i_onOk);
    Ref<BlockingPopupWithButton> ShowSpinnerWithCancel(Callback onCancel);
    Ref<InfoPopupBehavior> ShowActionNotAvailableOfflinePopup();
    Ref<InfoPopupBehavior> ShowAdNotAvailablePopup(std::string_view placement);
    void ShowAdLocationLockedPopup();
    void ShowZeppelinPopup(Callback onDismiss);
    // The offer of a reward for a video, and its handing over.
    Ref<AdPopup> CreateAdPopup(std::shared_ptr<Reward> reward);
    Ref<AdPopup> ShowAdFinishedPopup(std::shared_ptr<Reward> reward);
    Ref<BigPopup_Rules> ShowRulesPopup();
    Ref<NotificationPopup> ShowNotificationSettingsPopup();
    Ref<ChangeUsernameAndAvatarPopup> ShowChangeUsernameAndAvatarPopup();
    Ref<OtherCurrencyPopupBehavior> ShowOtherCurrencyPopup(std::string_view title, std::string_view description,
                                                           Callback onBuy, Callback onDismiss = {});

    Ref<BigPopup_MissionDetails> ShowMissionDetailsPopup(std::string_view missionId);
    Ref<BigPopup_MissionDetails> ShowMissionDetailsPopupForGuidedFTUE(std::string_view missionId);
    Ref<BigPopup_MineDetails> ShowMineDetailsPopup(std::shared_ptr<MiningMission> mission);

    Ref<AccountConflictPopup> ShowAccountConflict(const ConflictInfo& i_localInfo, const ConflictInfo& i_onlineInfo);
    Ref<CloudSaveSettingsPopup> ShowCloudSaveSettingsPopup();
    Ref<CloudSaveLoginPopup> ShowCloudSaveLoginPopup();
    Ref<CloudSaveChangeProviderPopup> ShowCloudSaveChangeProvider();
    void ShowCloudLoginReminderPopup(Callback onDismiss = {});

    // These show what has been paid already. A single new hero, or new gear above common rarity, gets a reveal.
    void ShowRewardsPopup(const List<std::shared_ptr<Reward>>& rewards, Callback dismissAction = {});
    void ShowRewardsPopup(const std::shared_ptr<Reward>& reward, Callback dismissAction = {});
    void ShowPreregistrationRewardPopup(Callback dismissAction = {});
    void ShowOfferwallRewardsPopup(const std::shared_ptr<Reward>& reward);
    // Ticks off those that are claimed.
    void ShowSimpleRewardsPopup(const List<std::shared_ptr<Reward>>& rewards);
    void ShowBuyPremiumPassPopup(std::shared_ptr<Gravewild::Events::EventModel> event);
    // Shows the request for a rating if it is due.
    void CheckForRateUsPopup();
    void ShowTrackingPopup();

    void ShowCruxLockedPopup();
    void ShowCruxPendingPopup();
    void ShowCRUXPopup();

    void ShowTowerLockedPopup(TowerManagerGeneric& tower, GameMode type);
    void ShowTowerPendingPopup(TowerManagerGeneric& tower, GameMode type);
    void ShowTowerInstructionPopup(TowerMenuGeneric& screen, GameMode type);
    Ref<TowerFinishedGeneric> ShowTowerFinishedPopup(TowerMenuGeneric& screen, GameMode type);

    // Copies a template onto the popup canvas, for a popup that needs something set before Initialize.
    template <std::derived_from<BasePopup> Popup>
    Ref<Popup> Create(const GameObject* popupTemplate) {
        const Ref<Popup> original = popupTemplate ? popupTemplate->GetComponent<Popup>() : nullptr;
        if (!original) throw GameError(fmt::format("there is no template for a {}", TypeName<Popup>()));
        return Instantiate(original, &gameObject());
    }
    template <std::derived_from<BasePopup> Popup>
    Ref<Popup> Open(const GameObject* popupTemplate, Callback dismiss = {}) {
        const Ref<Popup> popup = Create<Popup>(popupTemplate);
        popup->Initialize(popUpcanvas(), std::move(dismiss));
        return popup;
    }

    Ref<Canvas> popUpcanvas() const;
    bool ShowRateUsPopup() const { return showRateUsPopup; }
    void SetShowRateUsPopup(bool requested) { showRateUsPopup = requested; }
    // Raised by the rules tutorial. The factory itself ignores it.
    bool BlockPopups() const { return blockPopups; }
    void SetBlockPopups(bool blocked) { blockPopups = blocked; }

    FIELDS(GenericPopupRef, InfoPopupRef, InfoPopupWithScrollRef, OtherCurrencyPopupRef, BlockingPopupRef, adPopupRef,
           adFinishedPopupRef, preregisterPopupRef, rewardsPopupRef, simpleRewardsPopupRef, offerwallRewardsPopupRef,
           accountConflictRef, notificationSettingsPopup, cloudSaveSettingsPopup, cloudSaveSettingsPopupOnlyFacebook,
           cloudSaveLoginPopup, cloudSaveLoginPopupOnlyFacebook, cloudSaveChangeProviderPopup,
           changeUsernameAndAvatarPopup, cruxPopup, rulesPopup, getPremiumPopup, blockingPopupWithButton,
           bigPopupPendingCrux, bigPopupLockedCrux, bigPopupLockedAd, bigPopupRateUs, bigPopupMissionDetails,
           bigPopupMineDetails, bigPopupTracking, zeppelinPopupTemplate, cloudLoginReminderTemplate,
           towerInterfaceTemplates)

private:
    void OnStart() override;
    Routine ShowReleaseNotesIfDue();
    const TowerInterfaceTemplates& TemplatesOfTower(GameMode type) const;

    template <class Popup>
    Ref<Popup> OpenMessage(const GameObject* popupTemplate, std::string_view title, std::string_view description,
                           Callback dismiss);

    Ref<GameObject> GenericPopupRef, InfoPopupRef, InfoPopupWithScrollRef, BlockingPopupRef, blockingPopupWithButton;
    Ref<GameObject> notificationSettingsPopup, changeUsernameAndAvatarPopup;
    Ref<GameObject> preregisterPopupRef, rewardsPopupRef, simpleRewardsPopupRef, offerwallRewardsPopupRef;
    Ref<GameObject> bigPopupMissionDetails, bigPopupMineDetails, rulesPopup;
    Ref<GameObject> accountConflictRef, cloudSaveSettingsPopup, cloudSaveSettingsPopupOnlyFacebook, cloudSaveLoginPopup,
        cloudSaveLoginPopupOnlyFacebook, cloudSaveChangeProviderPopup, cloudLoginReminderTemplate;
    Ref<GameObject> adPopupRef, adFinishedPopupRef, bigPopupLockedAd, zeppelinPopupTemplate;
    Ref<GameObject> cruxPopup, bigPopupPendingCrux, bigPopupLockedCrux;
    Ref<GameObject> OtherCurrencyPopupRef, getPremiumPopup;
    Ref<GameObject> bigPopupRateUs, bigPopupTracking;
    List<TowerInterfaceTemplates> towerInterfaceTemplates;
    bool showRateUsPopup = false;
    bool blockPopups = false;
};
