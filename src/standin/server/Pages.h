#pragma once

#include "standin/server/Api.h"

// The pages behind the game's links. assets/server/pages/NAME.html, set in assets/server/page.html, answers every path
// that begins with /pages/NAME_url, so that one privacy policy serves all countries.
void AddPages(ApiRoutes& routes);
