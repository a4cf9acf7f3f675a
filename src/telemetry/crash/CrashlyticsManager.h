#pragma once

#include <source_location>
#include <string>
#include <string_view>

#include "core/singletons/LoomSingleton.h"

// The one sink of handled errors: those that the game expects and recovers from. It collects only while one of these is
// enabled, and its reports go to the local record under the service "crash".
class CrashlyticsManager : public Component {
public:
    struct CrashlyticsCustomEx {
        // Keeps what follows the last "at" of the trace.
        CrashlyticsCustomEx(std::string_view i_message, std::string_view i_stackTrace);

        std::string message;
        std::string stackTrace;
    };

    static void LogCustom(std::string_view i_message, bool logDebugError = true, bool suppressInBugsnag = false,
                          std::source_location caller = std::source_location::current());
    template <class T>
    static void LogCustom(const Future<T>& i_task, std::string_view i_extraLog = "", bool suppressInBugsnag = false) {
        LogTask(i_task.ready(), [&] { i_task.result(); });
    }

    // The messages reported since the last call, for tests.
    static List<std::string> TakeReports();

private:
    static void LogTask(bool finished, const std::function<void()>& readResult);

    void OnEnable() override { canCollect = true; }
    void OnDisable() override { canCollect = false; }

    static inline bool canCollect = false;
};

// Holds the place of a crash reporter's watchdog.
class CrashDetection : public LoomSingleton<CrashDetection> {};
