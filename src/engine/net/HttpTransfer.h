#pragma once

#include <curl/curl.h>

#include "engine/net/Http.h"

// One request as libcurl sees it, and the reply as it comes in. Internal to the HTTP client.
class HttpTransfer {
public:
    // Throws for a request that must not be sent.
    explicit HttpTransfer(HttpRequest request);
    HttpTransfer(const HttpTransfer&) = delete;
    HttpTransfer& operator=(const HttpTransfer&) = delete;

    CURL* handle() const { return handle_.get(); }
    HttpResponse Finish(CURLcode result);

private:
    template <class Option>
    void Set(CURLoption option, Option value) {
        curl_easy_setopt(handle(), option, value);
    }
    void SetAddress();
    void SetContent();
    void SetLimits();
    void AddHeader(const std::string& line);
    void ReadHeaders();
    static size_t Receive(char* bytes, size_t size, size_t count, void* transfer);

    HttpRequest request;
    HttpResponse response;
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> address{curl_url(), curl_url_cleanup};
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headerLines{nullptr, curl_slist_free_all};
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> handle_{curl_easy_init(), curl_easy_cleanup};
};
