#include "publisher_sdk/ZendeskAdapter.h"

#include "engine/net/Http.h"
#include "engine/platform/Platform.h"
#include "publisher_sdk/ServerAddress.h"

namespace {
std::string supportLanguage = "English";
}

void ZendeskAdapter::SetLanguage(std::string_view language, bool destroyZendeskInstance) {
    supportLanguage = language;
    if (destroyZendeskInstance) DestroyZendeskInstance();
}

void ZendeskAdapter::ShowHelpCenter(std::string_view categories) {
    Platform::OpenUrl(fmt::format("{}?category={}&language={}", ServerAddress::Page("support_url"),
                                  Http::Escape(categories), Http::Escape(supportLanguage)));
}
