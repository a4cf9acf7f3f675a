#include "publisher_sdk/ServerAddress.h"

#include "engine/platform/Settings.h"

std::string ServerAddress::Root() {
    std::string url = Settings::Get("server_url");
    while (url.ends_with('/')) url.pop_back();
    return url;
}

std::string ServerAddress::Page(std::string_view setting) {
    return Settings::Get(setting, fmt::format("{}/pages/{}/", Root(), setting));
}
