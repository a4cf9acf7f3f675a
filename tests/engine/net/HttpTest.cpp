#include <gmock/gmock.h>

#include "engine/net/Http.h"
#include "engine/routines/Workers.h"
#include "support/LocalPort.h"

namespace {

HttpResponse Settled(const Future<HttpResponse>& future) {
    EXPECT_TRUE(Workers::Settle());
    EXPECT_FALSE(future.ready()) << "a response arrives only on the main thread";
    Workers::RunMainThreadJobs();
    return future.result();
}

}  // namespace

TEST(HttpTest, CarriesARequestAndItsReplyPastAnyProxy) {
    setenv("http_proxy", "http://127.0.0.1:1", 1);
    unsetenv("no_proxy");
    unsetenv("NO_PROXY");
    const LocalPort port;
    const auto future =
        Http::Send({HttpMethod::Put, port.url + "?q=" + Http::Escape("a b&"), {{"X-Key", "7"}}, "BODY"});
    const std::string request = port.Answer("HTTP/1.1 404 No\r\nETag: v1\r\nContent-Length: 4\r\n\r\ngone", "BODY");
    EXPECT_THAT(request, testing::StartsWith("PUT /path?q=a%20b%26 "));
    EXPECT_THAT(request, testing::HasSubstr("X-Key: 7\r\n"));
    const HttpResponse response = Settled(future);
    EXPECT_EQ(response.status, 404);
    EXPECT_EQ(response.failure, HttpFailure::None);
    EXPECT_EQ(response.body, "gone");
    EXPECT_EQ(response.Header("etag"), "v1");
}

TEST(HttpTest, HalfAReplyIsNoSuccess) {
    const LocalPort port;
    const auto cutShort = Http::Get(port.url);
    port.Answer("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf");
    EXPECT_EQ(Settled(cutShort).status, 0);

    const auto tooLarge = Http::Send({.url = port.url, .maxReplyBytes = 3});
    port.Answer("HTTP/1.1 200 OK\r\n\r\nfour");
    EXPECT_EQ(Settled(tooLarge).failure, HttpFailure::TooLarge);

    EXPECT_EQ(Settled(Http::Send({.url = port.url, .timeoutSeconds = 0.05})).failure, HttpFailure::Timeout);
    const std::string closedPort = LocalPort().url;
    EXPECT_EQ(Settled(Http::Get(closedPort)).failure, HttpFailure::Connection);
}

TEST(HttpTest, RefusesWhatIsUnsafeToSend) {
    for (const char* url : {"http://a.example/", "http://127.0.0.1.a.example/", "http://localhost@a.example/",
                            "file:///etc/passwd", ""}) {
        EXPECT_EQ(Settled(Http::Get(url)).failure, HttpFailure::Refused) << url;
    }
    EXPECT_EQ(Settled(Http::Send({.url = "http://localhost/", .headers = {{"A", "1\r\nB: 2"}}})).failure,
              HttpFailure::Refused);
}

TEST(HttpTest, CancellingDoesNotWaitForTheServer) {
    const LocalPort port;
    const auto future = Http::Send({.url = port.url, .timeoutSeconds = 0});
    EXPECT_FALSE(Workers::Settle(0.05));
    Http::CancelAll();
    EXPECT_THROW(future.result(), TaskCancelled);
    EXPECT_TRUE(Workers::Settle(20));
}
