#pragma once

#include <optional>
#include <string>

#include "engine/scene/Delegate.h"

// Facts about the device. The two ids are made up for this installation: nothing is read from the hardware.
namespace Veltra::NativeUtils {

// Without a text when the device does not tell.
using Answer = Delegate<void(std::optional<std::string>)>;

void GetLocaleCountry(const Answer& callback);
void GetLocaleLanguage(const Answer& callback);
// Answers in a later frame.
void GetAdvertisingID(const Answer& callback);
void GetDeviceID(const Answer& callback);
void GetIDFV(const Answer& callback);

}  // namespace Veltra::NativeUtils
