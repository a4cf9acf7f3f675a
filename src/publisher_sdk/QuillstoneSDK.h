#pragma once

#include <string>

#include "publisher_sdk/IAnalytics.h"
#include "publisher_sdk/Once.h"
#include "publisher_sdk/QSMsgOrAction.h"
#include "publisher_sdk/QSStateStore.h"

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

    // A later definition replaces an earlier one of its name.
    static void DefineAction(Quillstone::QSMsgOrAction definition);
    // What the messaging service does: runs an action, with the defaults for the arguments that are not given.
    static void TriggerAction(std::string_view referenceName, const Value& arguments);
    static void EnablePush();

    // The id of this installation; empty until the SDK has been initialised.
    std::string Qsdid() { return states.GetState("device")["device_qsdid"].AsString(); }

private:
    void RegisterDevice();

    Quillstone::Once<> ready;
    Quillstone::Once<bool> _leanplumInitialized;
    Quillstone::QSStateStore states;
    Quillstone::IAnalytics analytics{states};
    OrderedMap<std::string, Quillstone::QSMsgOrAction> actions;
};

namespace Quillstone::QSDeviceInfo {
std::string countryCode();
}
