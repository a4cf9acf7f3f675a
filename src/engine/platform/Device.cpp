#include "engine/platform/Device.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <cstdlib>
#include <cstring>
#include <fstream>

#include <fmt/format.h>

namespace {

// The name of a locale looks like pt_BR.UTF-8; C and POSIX name no language.
void DetectLocale(Device& device) {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* setting = std::getenv(variable);
        if (!setting || !setting[0]) continue;
        const std::string_view name(setting, std::strcspn(setting, ".@"));
        const size_t separator = name.find('_');
        if (separator == name.npos) return;
        device.language = name.substr(0, separator);
        device.country = name.substr(separator + 1);
        return;
    }
}

Device DetectDevice() {
    Device device;
    std::ifstream product("/sys/devices/virtual/dmi/id/product_name");
    if (std::string name; std::getline(product, name) && !name.empty()) device.model = name;
    if (utsname system{}; uname(&system) == 0)
        device.operatingSystem = fmt::format("{} {}", system.sysname, system.release);
    device.memoryMegabytes = static_cast<int>(sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) >> 20);
    device.processorCount = static_cast<int>(sysconf(_SC_NPROCESSORS_ONLN));
    DetectLocale(device);
    return device;
}

}  // namespace

Device& Device::current() {
    static Device device = DetectDevice();
    return device;
}
