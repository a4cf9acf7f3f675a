#pragma once

#include <string_view>

// The support desk. Here it is a web page, whose address is the setting support_url.
namespace ZendeskAdapter {

void SetLanguage(std::string_view language, bool destroyZendeskInstance);
void ShowHelpCenter(std::string_view categories);
// A page in the player's browser is not the game's to close.
inline void DestroyZendeskInstance() {}

}  // namespace ZendeskAdapter
