/*
 * Lets libcurl escape the text and copies the result into a string before curl_free releases it.
 */
#include "platform/net/UrlEncode.h"

#include <curl/curl.h>

#include <memory>

std::string UrlEncode(const std::string& text) {
    if (text.empty()) return "";
    std::unique_ptr<char, void (*)(void*)> escaped(
        curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), curl_free);
    return escaped ? escaped.get() : "";
}
