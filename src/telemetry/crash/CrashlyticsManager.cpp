#include "telemetry/crash/CrashlyticsManager.h"

#include "engine/text/Format.h"
#include "publisher_sdk/LocalRecord.h"

REGISTER_COMPONENT(CrashlyticsManager)
REGISTER_COMPONENT(CrashDetection)
ON_ENGINE_RESET([] { CrashlyticsManager::TakeReports(); })

namespace {

constexpr int kRecentReportsKept = 64;

List<std::string> recentReports;

}  // namespace

CrashlyticsManager::CrashlyticsCustomEx::CrashlyticsCustomEx(std::string_view i_message, std::string_view i_stackTrace)
    : message(i_message) {
    constexpr std::string_view kSeparator = "at";
    const size_t last = i_stackTrace.rfind(kSeparator);
    stackTrace = last == i_stackTrace.npos ? i_stackTrace : i_stackTrace.substr(last + kSeparator.size());
}

void CrashlyticsManager::LogCustom(std::string_view i_message, bool, bool, std::source_location caller) {
    if (!canCollect) return;
    const CrashlyticsCustomEx report(
        i_message,
        fmt::format("at {}:{}", std::filesystem::path(caller.file_name()).filename().string(), caller.line()));
    LocalRecord::Write("crash", "handled_error",
                       Value::Map({{"message", report.message}, {"trace", report.stackTrace}}));
    if (recentReports.count() == kRecentReportsKept) recentReports.RemoveAt(0);
    recentReports.push_back(report.message);
}

void CrashlyticsManager::LogTask(bool finished, const std::function<void()>& readResult) {
    std::string problem = "null";
    bool cancelled = false;
    bool faulted = false;
    try {
        if (finished) readResult();
    } catch (const TaskCancelled&) {
        cancelled = true;
    } catch (const std::exception& error) {
        faulted = true;
        problem = error.what();
    }
    const char* status = cancelled ? "Canceled" : faulted ? "Faulted" : finished ? "RanToCompletion" : "Running";
    LogCustom(Format("Exception: {0} Status: {1} IsCanceled: {2} IsCompleted: {3} IsFaulted: {4}", problem, status,
                     cancelled, finished, faulted));
}

List<std::string> CrashlyticsManager::TakeReports() {
    return std::exchange(recentReports, {});
}
