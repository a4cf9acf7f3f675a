#pragma once

#include "core/tables/CSVScriptableObject.h"
#include "engine/audio/AudioClip.h"

// The sound of a game event.
struct SoundEntry {
    std::string eventID;
    AudioClip clip;
    float volume = 0;

    FIELDS(eventID, Keyed("file", clip), volume)
};
struct SoundsData : RowTable<SoundsData, SoundEntry, "SoundsData"> {};
