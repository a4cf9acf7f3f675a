#pragma once

// What autoplay does on the map for the things that cost nothing. It is all done by taps, and watches no video.
namespace Errands {

// Takes the inbox's gifts, the free spin, the markets' free slots, the journey's gift, and what the quests and events
// have earned. It opens only the screens where something waits, and ends on the map.
void TakeWhatIsFree();
// From the map, claims every letter, and leaves the inbox open.
void EmptyTheInbox();

}  // namespace Errands
