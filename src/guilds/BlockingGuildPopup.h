#pragma once

#include "ui/popups/BasePopup.h"

// Pending(guilds): every error number of guilds and raids is a reason too.
enum class BlockinPopupReason {
    Maintenance = 1111,
    CheckYourInternetConenction = 6666,
    PleaseWait = 9999,
    Retry = 99999
};

// Pending(guilds)
class BlockingGuildPopup : public BasePopup {};
