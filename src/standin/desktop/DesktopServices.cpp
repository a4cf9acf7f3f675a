#include "standin/desktop/DesktopServices.h"

#include "engine/platform/Platform.h"
#include "publisher_sdk/ServerAddress.h"

namespace {

constexpr std::string_view kStoreScheme = "market://";
// Keeps a due time inside the clock's range.
constexpr std::chrono::seconds kLongestNotificationDelay = std::chrono::years(10);

}  // namespace

void DesktopServices::ScheduleNotification(Quillstone::LocalNotification notification) {
    if (!present) return;
    const std::scoped_lock lock(mutex);
    const auto delay = std::min(std::chrono::seconds(notification.delaySeconds), kLongestNotificationDelay);
    waiting.emplace(WallClock::now() + delay, std::move(notification));
    if (!timer.joinable()) timer = std::jthread([this](std::stop_token stop) { PresentWhenDue(stop); });
    changed.notify_one();
}

void DesktopServices::CancelAllNotifications() {
    const std::scoped_lock lock(mutex);
    waiting.clear();
}

void DesktopServices::PresentWhenDue(std::stop_token stop) {
    std::unique_lock lock(mutex);
    while (changed.wait(lock, stop, [this] { return !waiting.empty(); }) && !stop.stop_requested()) {
        const WallClock::time_point due = waiting.begin()->first;
        if (due > WallClock::now()) {
            changed.wait_until(lock, stop, due, [&] { return !waiting.empty() && waiting.begin()->first < due; });
            continue;
        }
        const auto next = waiting.extract(waiting.begin());
        present(next.mapped().title, next.mapped().message);
    }
}

void DesktopServices::OpenStoreLink(std::string_view link) {
    if (!link.starts_with(kStoreScheme)) return;
    link.remove_prefix(kStoreScheme.size());
    Platform::OpenUrl(ServerAddress::Page("store_url").append(link));
}
