#pragma once

// What has begun cannot lie ahead, unless a clock that was ahead has dated it: the device's, before the server had told
// the time, or that of another server. It would go on until that date, which may be years. So once the server's time is
// known, this lets all that the save dates so begin now. Daily resets have ResetMoment instead.
void BringBackFutureDates();
