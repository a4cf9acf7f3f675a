#pragma once

#include <string>

#include "engine/base/Xml.h"

// The shapes of a picture's <puppet> element: a posed skeleton, so that portraits need no copies of its pieces.
// Throws for an unknown skeleton, skin, pose or bone.
std::string DrawPuppetAsSvg(const XmlElement& element);
