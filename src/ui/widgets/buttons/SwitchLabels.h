#pragma once

#include "engine/base/Color.h"

class Toggle;

// Of a switch's labels "OnText" and "OffText", gives the one that holds the first colour and the other the second.
void ColorSwitchLabels(const Toggle& toggle, Color holding, Color other);
