#include "telemetry/legal/LegalLinks.h"

#include "engine/platform/Device.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Settings.h"
#include "support/EngineTest.h"

namespace {

using LegalLinksTest = EngineTest;

TEST_F(LegalLinksTest, TheCountryAtStartUpChoosesThePages) {
    const Device usual = Device::current();
    Settings::Set("server_url", "https://server.example/");
    List<std::string> opened;
    Platform::InterceptUrls([&](const std::string& url) { opened.push_back(url); });
    const std::pair<const char*, std::string> cases[] = {{"it", "_it"}, {"FR", "_fr"}, {"DE", "_de"}, {"ES", "_es"},
                                                         {"AT", "_uk"}, {"US", ""},    {"", ""}};
    for (const auto& [country, suffix] : cases) {
        Engine::Reset();
        Device::current().country = country;
        LegalLinks::LoadLinks();
        Device::current().country = "GB";
        LegalLinks::LoadLinks();
        LegalLinks::OpenPrivacyPolicy();
        LegalLinks::OpenTermsOfService();
        EXPECT_THAT(std::exchange(opened, {}), testing::ElementsAre(testing::EndsWith("/privacy_url" + suffix + "/"),
                                                                    testing::EndsWith("/terms_url" + suffix + "/")));
    }
    Platform::InterceptUrls(nullptr);
    Device::current() = usual;
}

}  // namespace
