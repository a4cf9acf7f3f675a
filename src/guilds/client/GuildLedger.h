#pragma once

#include "guilds/model/DonationRecords.h"

struct DonationTaskModel;
struct Guild;

struct OpenDonationCall {
    FIELDS(instanceId, taskIndex, timesBefore, currencyId, amount, paid)

    int instanceId = 0, taskIndex = 0, timesBefore = 0;
    std::string currencyId;
    int64_t amount = 0;
    bool paid = true;
};

struct OpenClaimCall {
    FIELDS(instanceId, reward)

    int instanceId = 0;
    Donations::DonationReward reward;
};

// The save's record of the guild calls that move the wallet. The wallet is on the device and the deed on the server, so
// such a call is saved before it is sent, and closed in the save that holds its outcome. When no answer comes, or the
// game ends first, the next state from the server shows whether it went through, and the wallet is put right then.
// Where opening a call answers false, no save can hold it: it has been undone and must not be sent.
class GuildLedger {
public:
    static GuildLedger& Instance();
    static void AddToWallet(std::string_view id, int64_t amount);

    bool HasOpenFounding() const { return foundedName.has_value(); }
    bool OpenFounding(std::string name);
    void CloseFounding() { foundedName.reset(); }
    // With the player's guild, if any, as the server has it now.
    void SettleFounding(const Guild* guild);

    bool HasOpenDonationCall() const { return donation || claim; }
    // Takes the amount out of the wallet.
    bool OpenDonation(const Donations::DonationStateResponse& state, const DonationTaskModel& task, int64_t amount);
    // To be saved by the caller.
    void OpenClaim(int instanceId, const Donations::DonationReward& reward) { claim = {instanceId, reward}; }
    void CloseDonationCall();
    // Gives the open donation's amount back: for now, if it stays open.
    void RefundDonation();
    void SettleDonations(const Donations::DonationStateResponse& state);

    FIELDS(foundedName, donation, claim)

private:
    static void Settle(const OpenDonationCall& open, const Donations::DonationStateResponse& state);
    static void Settle(const OpenClaimCall& open, const Donations::DonationStateResponse& state);

    std::optional<std::string> foundedName;
    std::optional<OpenDonationCall> donation;
    std::optional<OpenClaimCall> claim;
};
