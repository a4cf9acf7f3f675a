#include "standin/server/Pages.h"

#include "engine/base/Assets.h"
#include "engine/base/Strings.h"

void AddPages(ApiRoutes& routes) {
    for (const std::string& file : Assets::Find("server/pages", ".html")) {
        const auto page = [file](const ApiRequest&) {
            return RawReply{.body = Strings::Replace(Assets::Read("server/page.html"), "$(page)", Assets::Read(file)),
                            .contentType = "text/html; charset=utf-8"};
        };
        routes.AddRaw("GET", fmt::format("/pages/{}_url*", std::filesystem::path(file).stem().string()), page,
                      ApiRoutes::Access::Anyone);
    }
}
