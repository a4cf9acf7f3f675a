#pragma once

#include <memory>
#include <string>

#include "publisher_sdk/AdNetwork.h"
#include "publisher_sdk/AppInbox.h"
#include "publisher_sdk/DeviceServices.h"
#include "publisher_sdk/IAnalytics.h"
#include "publisher_sdk/Once.h"
#include "publisher_sdk/QSMsgOrAction.h"
#include "publisher_sdk/QSStateStore.h"
#include "publisher_sdk/Store.h"

// The publisher's layer in front of the outside analytics, messaging and support services. It is started once and
// outlives restarts of the game. Here the services are stand-ins that write to the LocalRecord; nothing leaves the
// machine.
class QuillstoneSDK {
public:
    static QuillstoneSDK& Instance();

    static void Initialize();
    static void SetUserId(std::string_view id);
    static Quillstone::Once<>& Ready() { return Instance().ready; }
    // Whether the messaging and remote-variables service started.
    static Quillstone::Once<bool>& LeanplumInitialized() { return Instance()._leanplumInitialized; }

    static Quillstone::IAnalytics& Analytics() { return Instance().analytics; }
    static Quillstone::QSStateStore& States() { return Instance().states; }
    static Quillstone::AppInbox& Inbox() { return Instance().inbox; }

    // A later definition replaces an earlier one of its name.
    static void DefineAction(Quillstone::QSMsgOrAction definition);
    // What the messaging service does: runs an action, with the defaults for the arguments that are not given.
    static void TriggerAction(std::string_view referenceName, const Value& arguments);
    static void EnablePush();

    // Without a network there are no videos and no offerwall.
    static void SetAdNetwork(std::unique_ptr<Quillstone::AdNetwork> network);
    static Quillstone::AdSignals& Ads() { return Instance().ads; }
    static void ValidateIntegration();
    static bool RewardedAdReady();
    // The economy change is reported if the video pays out.
    static void ShowRewardedVideoAd(std::string_view placement, Quillstone::IAnalytics::Change economyChange);
    static bool IsOfferwallAvailable();
    static void ShowOfferwall(std::string_view placement);
    static void GetOfferwallCredits();
    // Once the game has saved what the offerwall credited.
    static void ConfirmOfferwallCredits(int credits);

    // Without a store, purchasing fails to start.
    static void SetStore(std::unique_ptr<Quillstone::Store> store) { Instance().store = std::move(store); }
    static Quillstone::PurchaseSignals& Purchases() { return Instance().purchases; }
    static void InitPurchasing(const List<Quillstone::CrossPlatformProduct>& products, bool autoVerifyReceiptsAndTrack);
    static List<Quillstone::StoreProduct> ListAvailableProducts();
    // The offer and the economy change are reported if the product is delivered.
    static void PurchaseProduct(std::string_view productId, Quillstone::IAnalytics::Change economyChange,
                                std::string_view offerId, bool isFeatured);
    // For the store.
    static void ReceiveProducts(List<Quillstone::StoreProduct> products);
    static void ReceivePurchase(const Quillstone::Purchase& purchase);
    // Once the game has saved the goods. Only then is the purchase checked and tracked.
    static void ConfirmPurchase(const Quillstone::Purchase& purchase);

    static void SetDevice(std::unique_ptr<Quillstone::DeviceServices> device) { Instance().device = std::move(device); }
    static void SetCustomNotificationIcon(std::string_view name) { Instance().notificationIcon = name; }
    static void SetCustomLocalNotificationSound(std::string_view name) { Instance().notificationSound = name; }
    static void ScheduleLocalNotification(std::string_view title, std::string_view message, int64_t delaySeconds);
    static void CancelAllLocalNotifications();
    static void OpenStoreLink(std::string_view link);
    // Whether this is one of the phones that are known to stall.
    static bool IsDeviceGeneratingANRs() { return false; }

    struct Configuration {
        std::string qsGameName;
    };
    static Configuration AppConfig();
    // By the settings test_device and sandbox_mode.
    static bool IsTestDevice();
    static bool SandboxMode();

    // As given to SetUserId.
    static std::string PlayerId() { return States().GetState("user")["user_id"].AsString(); }
    static Quillstone::Once<>& OnDeviceRegistrationComplete() { return Ready(); }

    // The id of this installation; empty until the SDK has been initialised.
    std::string Qsdid() { return states.GetState("device")["device_qsdid"].AsString(); }

    bool purchasingAvailable = false;

private:
    struct OfferOnSale {
        std::string productId, offerId;
        bool isFeatured = false;
        Quillstone::IAnalytics::Change economyChange;
    };

    void RegisterDevice();
    void TrackPurchase(const Quillstone::StoreProduct& product);
    static void TrackVideoReward(const std::string& placement);

    Quillstone::Once<> ready;
    Quillstone::Once<bool> _leanplumInitialized;
    Quillstone::QSStateStore states;
    Quillstone::IAnalytics analytics{states};
    OrderedMap<std::string, Quillstone::QSMsgOrAction> actions;
    Quillstone::AppInbox inbox;
    Quillstone::AdSignals ads;
    std::unique_ptr<Quillstone::AdNetwork> adNetwork;
    Quillstone::IAnalytics::Change videoEconomyChange;
    Quillstone::PurchaseSignals purchases;
    std::unique_ptr<Quillstone::Store> store;
    List<Quillstone::StoreProduct> storeProducts;
    bool verifiesPurchases = false;
    OfferOnSale offerOnSale;
    std::unique_ptr<Quillstone::DeviceServices> device;
    std::string notificationIcon, notificationSound;
};

namespace Quillstone::QSDeviceInfo {
std::string countryCode();
}
