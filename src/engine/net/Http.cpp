#include "engine/net/Http.h"

#include <list>
#include <mutex>
#include <thread>

#include <fmt/format.h>

#include "engine/base/Strings.h"
#include "engine/net/HttpTransfer.h"
#include "engine/routines/Task.h"
#include "engine/routines/Workers.h"
#include "engine/scene/Engine.h"
#include "engine/time/Clock.h"

namespace {

constexpr int kLongestPollMilliseconds = 10'000;

// One thread drives every transfer, so that a slow server holds up no worker and connections are reused.
class HttpThread {
public:
    static HttpThread& instance() {
        static HttpThread thread;
        return thread;
    }

    ~HttpThread() {
        thread.request_stop();
        curl_multi_wakeup(multi);
        thread.join();
        for (const Call& call : running) curl_multi_remove_handle(multi, call.transfer.handle());
        curl_multi_cleanup(multi);
    }

    // Throws for a request that must not be sent.
    void Start(HttpRequest request, const Future<HttpResponse>& future) {
        std::list<Call> call;
        call.emplace_back(std::move(request), future);
        const std::lock_guard lock(mutex);
        queued.splice(queued.end(), call);
        curl_multi_wakeup(multi);
    }

    void DropAll() {
        const std::lock_guard lock(mutex);
        queued.clear();
        dropRunning = true;
        curl_multi_wakeup(multi);
    }

private:
    struct Call {
        Call(HttpRequest request, const Future<HttpResponse>& future) : transfer(std::move(request)), future(future) {}

        HttpTransfer transfer;
        Future<HttpResponse> future;
        Workers::Pending pending;
    };

    HttpThread() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        thread = std::jthread([this](const std::stop_token& stop) { Run(stop); });
    }

    void Run(const std::stop_token& stop) {
        while (!stop.stop_requested()) {
            TakeOrders();
            int count = 0;
            curl_multi_perform(multi, &count);
            while (const CURLMsg* message = curl_multi_info_read(multi, &count))
                Deliver(message->easy_handle, message->data.result);
            curl_multi_poll(multi, nullptr, 0, kLongestPollMilliseconds, nullptr);
        }
    }

    void TakeOrders() {
        std::unique_lock lock(mutex);
        std::list<Call> started = std::exchange(queued, {});
        const bool drop = std::exchange(dropRunning, false);
        lock.unlock();
        while (drop && !running.empty()) Remove(running.begin());
        for (const Call& call : started) curl_multi_add_handle(multi, call.transfer.handle());
        running.splice(running.end(), started);
    }

    void Deliver(CURL* handle, CURLcode result) {
        const auto call =
            std::ranges::find_if(running, [&](const Call& each) { return each.transfer.handle() == handle; });
        Workers::PostToMainThread([future = call->future, response = call->transfer.Finish(result)]() mutable {
            future.Complete(std::move(response));
        });
        Remove(call);
    }

    void Remove(std::list<Call>::iterator call) {
        curl_multi_remove_handle(multi, call->transfer.handle());
        running.erase(call);
    }

    CURLM* multi = nullptr;
    std::mutex mutex;
    std::list<Call> queued;
    bool dropRunning = false;
    std::list<Call> running;  // The thread's own.
    std::jthread thread;
};

List<Future<HttpResponse>> awaitedResponses;
std::function<double(const std::string&)> lagOf;

Task<HttpResponse> HoldBack(Future<HttpResponse> reply, DateTime due) {
    const HttpResponse response = co_await reply;
    co_await Until([due] { return Clock::UtcNow() >= due; });
    co_return response;
}

}  // namespace

ON_ENGINE_RESET(Http::CancelAll)

std::string HttpResponse::Header(std::string_view name) const {
    for (const auto& [key, value] : headers) {
        if (Strings::EqualsIgnoringCase(key, name)) return value;
    }
    return "";
}

Future<HttpResponse> Http::Send(HttpRequest request) {
    Future<HttpResponse> future;
    const double lag = lagOf ? lagOf(request.url) : 0;
    try {
        HttpThread::instance().Start(std::move(request), future);
    } catch (const GameError& error) {
        // A refusal takes a frame like any other answer, so that a retry loop cannot spin.
        const HttpResponse refusal{.failure = HttpFailure::Refused, .error = error.what()};
        Workers::PostToMainThread([future, refusal] { future.Complete(refusal); });
    }
    if (lag > 0) future = Tasks::Start(HoldBack(future, Clock::UtcNow().AddSeconds(lag)));
    awaitedResponses.RemoveIf([](const Future<HttpResponse>& each) { return each.ready(); });
    awaitedResponses.push_back(future);
    return future;
}

Future<HttpResponse> Http::Get(std::string url) {
    return Send({.url = std::move(url)});
}

bool Http::MaySendTo(const std::string& url) {
    try {
        HttpTransfer({.url = url});
        return true;
    } catch (const GameError&) {
        return false;
    }
}

void Http::CancelAll() {
    if (awaitedResponses.empty()) return;
    for (const auto& future : std::exchange(awaitedResponses, {}))
        future.Fail(std::make_exception_ptr(TaskCancelled()));
    HttpThread::instance().DropAll();
}

void Http::SetLag(std::function<double(const std::string& url)> lag) {
    lagOf = std::move(lag);
}

std::string Http::Escape(std::string_view text) {
    std::string escaped;
    for (const unsigned char c : text) {
        const bool isUnreserved = (c < 0x80 && std::isalnum(c)) || c == '-' || c == '.' || c == '_' || c == '~';
        escaped += isUnreserved ? std::string(1, static_cast<char>(c)) : fmt::format("%{:02X}", c);
    }
    return escaped;
}

std::string Http::Unescape(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        const std::string_view digits = text.substr(1, 2);
        uint8_t byte = 0;
        const bool escaped = text[0] == '%' && digits.size() == 2 &&
                             std::from_chars(digits.begin(), digits.end(), byte, 16).ptr == digits.end();
        plain += escaped ? static_cast<char>(byte) : text[0];
        text.remove_prefix(escaped ? 3 : 1);
    }
    return plain;
}
