#pragma once

#include <string>

// Facts about the machine that the game runs on.
struct Device {
    // Found out at the first call. Tests and tools assign to it, so that what they see does not depend on the machine.
    static Device& current();

    std::string model = "PC";
    std::string operatingSystem = "Linux";
    int memoryMegabytes = 4096;
    int processorCount = 4;
    // Known once a window or a picture has been made.
    std::string graphicsName;
    // Ten times the version of OpenGL ES in use.
    int graphicsShaderLevel = 30;
    // OpenGL ES does not tell.
    int graphicsMemoryMegabytes = 0;
    // ISO 639 in lower case, and ISO 3166 in upper case.
    std::string language = "en";
    std::string country = "US";
};
