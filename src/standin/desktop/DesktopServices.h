#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

#include "publisher_sdk/DeviceServices.h"

// What a phone would do for the game, on a desktop. A notification comes due on a thread of its own, because a
// minimised game runs no frames; none outlives the process. The store is a web page: the setting store_url.
class DesktopServices final : public Quillstone::DeviceServices {
public:
    // It is called on that thread.
    using Presenter = std::function<void(const std::string& title, const std::string& message)>;

    // Without a presenter, notifications are dropped.
    explicit DesktopServices(Presenter presenter) : present(std::move(presenter)) {}

    void ScheduleNotification(Quillstone::LocalNotification notification) override;
    void CancelAllNotifications() override;
    void OpenStoreLink(std::string_view link) override;

private:
    // The wall clock, which goes on while the machine sleeps.
    using WallClock = std::chrono::system_clock;

    void PresentWhenDue(std::stop_token stop);

    const Presenter present;
    std::mutex mutex;
    std::condition_variable_any changed;
    std::multimap<WallClock::time_point, Quillstone::LocalNotification> waiting;
    // Last, so that it ends before what it uses.
    std::jthread timer;
};
