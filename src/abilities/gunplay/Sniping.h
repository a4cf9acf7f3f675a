#pragma once

class Hero;

// One ability shot of the hero's gun at the strongest zombie. The magazine is first topped up to the volley's size.
void SnipeStrongest(Hero& hero, int shotsInVolley);
