#pragma once

// Whether the map is showing with no screen or popup over it: the moment for an announcement.
bool MapIsClear();
bool AnyPopupIsOpen();
