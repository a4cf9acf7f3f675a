/*
 * Runs the login and the clock check, each as one request whose result tells whether it worked. A
 * login reply spreads its flags through the game before its status and id are kept. A time reply
 * moves the clock only when the clock is found to be off.
 */
#include "online/session/SessionOperations.h"

#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "online/session/GvOnlineClientApi.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"

Task<bool> LoginOp::GvOnlineApiCall() {
    const auto result = (co_await GvOnlineClientApi::Login(loginRequest)).payload;
    if (!result) co_return false;
    RefreshFlags(*result);
    status_ = result->status;
    firebase_id_ = result->firebase_id;
    co_return true;
}

void LoginOp::RefreshFlags(const LoginResult& loginResult) {
    flags.clear();
    for (const GvOnline::Flag& flag : loginResult.flags) {
        GameLoadingManager::instance()->serverFlags.AddFlag(flag);
        GlobalCallbacks::OnServerFlagRefresh.NotifyAction(flag);
        // A key that is sent twice notifies the listeners twice, but the map keeps only the later
        // flag.
        flags[flag.key] = flag;
    }
    if (!flags.empty()) GameStateManager::Instance()->RequestSave(true);
}

Task<bool> RefreshTimeOperation::GvOnlineApiCall() {
    // The server counts in milliseconds.
    const DateTime asked = TimerUtility::CurrentTime().AddSeconds(-0.001);
    const auto result = (co_await GvOnlineClientApi::GetTime()).payload;
    if (!result || result->time < DateTime::UnixEpoch()) co_return false;
    // The answer may have been long on its way, and would set a clock back that is right.
    const bool isRight = asked <= result->time && result->time <= TimerUtility::CurrentTime();
    // Asked at 10.000 s, stamped 10.200 and answered at 12.000, the clock is right and stays; a
    // stamp of 9.500 or 12.500 moves it.
    if (!isRight) TimerUtility::SetServerDateTime(result->time);
    co_return true;
}
