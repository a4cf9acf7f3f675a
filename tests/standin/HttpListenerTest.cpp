#include <list>
#include <thread>

#include "engine/codec/Encoding.h"
#include "support/RawConnection.h"
#include "support/ServerTest.h"

using HttpListenerTest = ServerTest;

TEST_F(HttpListenerTest, ARequestIsBoundedHoweverItIsSent) {
    constexpr size_t kLimit = 2 << 20;
    const auto headers = [](size_t size) {
        const std::string line = "A: " + std::string(4000, 'b') + "\r\n";
        std::string lines;
        while (lines.size() < size) lines += line;
        return lines + "\r\n";
    };
    const auto padded = [](size_t size) { return "{}" + std::string(size - 2, ' '); };
    const auto plain = [](const std::string& body) {
        return fmt::format("Content-Length: {}\r\n\r\n{}", body.size(), body);
    };
    const auto chunked = [](const std::string& body) {
        return fmt::format("Transfer-Encoding: chunked\r\n\r\n{:x}\r\n{}\r\n0\r\n\r\n", body.size(), body);
    };
    const auto packed = [&](const std::string& body) {
        return "Content-Encoding: gzip\r\n" + plain(Gzip::Compress(body));
    };
    constexpr char kCall[] = "POST /hosted/auth/anonymous";
    const std::tuple<const char*, std::string, int> cases[] = {
        {kCall, plain(padded(kLimit)), 200},
        {kCall, plain(padded(kLimit + 1)), 413},
        {kCall, chunked(padded(kLimit)), 200},
        {kCall, chunked(padded(kLimit + 1)), 413},
        {kCall, packed(padded(kLimit)), 200},
        {kCall, packed(padded(10 * kLimit)), 413},
        {"GET /v2/utility/time", headers(60'000), 401},
        {"GET /v2/utility/time", headers(70'000), 400},
        {"PUT /line%0Abreak", packed(padded(kLimit + 1)), 413},
        {"GET /pictures/bundle_night.png", "Range: bytes=0-,0-,0-\r\n\r\n", 416},
        {"PATCH /", packed(padded(kLimit + 1)), 405},
        {kCall, "Content-Type: multipart/form-data; boundary=b\r\n" + plain("--b--"), 415},
        {kCall, "Content-Encoding: gzip\r\n" + plain("{}  "), 400}};
    for (const auto& [call, rest, status] : cases) {
        const RawConnection connection(server->url());
        connection.Send(fmt::format("{} HTTP/1.1\r\n{}", call, rest));
        EXPECT_EQ(connection.Status(), status) << call << ' ' << rest.substr(0, 50);
    }
}

TEST_F(HttpListenerTest, AGuildOfStalledConnectionsHoldsUpNobody) {
    std::list<RawConnection> stalled;
    for (int i = 0; i < 24; ++i) stalled.emplace_back(server->url()).Send("GET /v2/util");
    EXPECT_NE(TokenOf("ann"), "");
    for (const RawConnection& connection : stalled) EXPECT_TRUE(connection.IsWaiting());
}

TEST_F(HttpListenerTest, ACrowdThatTricklesHoldsUpNobodyForLong) {
    std::list<RawConnection> crowd;
    for (int i = 0; i < 80; ++i) crowd.emplace_back(server->url()).Send("GET /");
    const std::jthread trickle([&](const std::stop_token& stop) {
        while (!stop.stop_requested()) {
            for (const RawConnection& connection : crowd) connection.Send("a");
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
    });
    EXPECT_NE(TokenOf("ann"), "");
}
