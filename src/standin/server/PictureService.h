#pragma once

#include "standin/server/Api.h"

// Serves the drawing assets/server/pictures/NAME.svg, at its own size, as /pictures/NAME.png. Content gives just that
// path as a picture's `url`, which stays right wherever the server listens.
class PictureService {
public:
    explicit PictureService(ApiRoutes& routes);

private:
    RawReply Picture(const std::string& file);

    OrderedMap<std::string, std::string> encoded;
};
