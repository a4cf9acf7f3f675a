#pragma once

#include <string>
#include <string_view>

namespace ServerAddress {

// The setting `server_url`, without a slash at its end.
std::string Root();
// Where a link leads: to the address in that setting, or else to the page that the game's server has for it.
std::string Page(std::string_view setting);

}  // namespace ServerAddress
