#pragma once

#include <cstdint>
#include <string>

namespace Quillstone {

struct LocalNotification {
    std::string title;
    std::string message;
    int64_t delaySeconds = 0;
};

// What the device does for the game outside its window.
class DeviceServices {
public:
    virtual ~DeviceServices() = default;

    virtual void ScheduleNotification(LocalNotification notification) = 0;
    virtual void CancelAllNotifications() = 0;
    // Takes a link of the scheme "market".
    virtual void OpenStoreLink(std::string_view link) = 0;
};

}  // namespace Quillstone
