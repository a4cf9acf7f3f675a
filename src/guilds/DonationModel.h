#pragma once

#include <string>

// Pending(guilds)
struct DonationTaskModel {
    int rewardedXp = 0;
    std::string currencyId;
};

// Pending(guilds)
struct DonationModel {
    using TaskModel = DonationTaskModel;
};
