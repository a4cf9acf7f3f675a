#pragma once

#include "online/news/NewsRecords.h"

// The save's record of which rewards from the server's news were asked for, and which were granted. The server gives
// its receipt only once, so a claim is saved before it is sent: if the reply is lost, or the game ends first, the inbox
// shows later that it went through. It is closed in the same save that holds its rewards.
class NewsClaims {
public:
    static NewsClaims& Instance();

    // False when it is open already, or was granted.
    bool Open(const GvOnline::NewsItem& item);
    // For a claim that the server has refused.
    void Withdraw(int id);
    // Whether the rewards are to be granted now, which is true once for each message.
    bool Redeem(int id);
    // The open claims whose messages are claimed or gone in that inbox.
    GvOnline::NewsItems ConfirmedBy(const GvOnline::NewsItems& inbox) const;

    FIELDS(open, granted)

private:
    List<GvOnline::NewsItem> open;
    List<int> granted;
};
