#include "SlowReplies.h"

#include "engine/base/List.h"
#include "engine/net/Http.h"
#include "engine/time/Clock.h"
#include "standin/server/CatchUp.h"

namespace {

constexpr double kLongestSeconds = 20;

struct Order {
    std::string address;
    double seconds;
    int count;
};

List<Order> orders;
bool slowsAll = false;

double LagOf(const std::string& url) {
    for (Order& order : orders) {
        if (url.find(order.address) != url.npos && order.count-- > 0) return order.seconds;
    }
    if (!slowsAll) return 0;
    // The local server has another port each time.
    const std::string_view path = std::string_view(url).substr(url.find('/', std::string_view("https://").size()));
    return kLongestSeconds * std::pow(CatchUp::Seeded(path, Clock::UtcNow().ticks()).Value(), 5);
}

}  // namespace

void SlowReplies::SlowAll(bool on) {
    slowsAll = on;
    Http::SetLag(LagOf);
}

void SlowReplies::Slow(std::string address, double seconds, int count) {
    orders.insert(orders.begin(), {std::move(address), seconds, count});
    Http::SetLag(LagOf);
}
