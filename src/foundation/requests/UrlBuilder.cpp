/*
 * Gathers a host, path, parameters and body step by step and turns them into a request address,
 * plain or signed. The adding methods return the builder, so calls can be chained. ToString makes
 * the address anew from the stored pairs and changes nothing; SignAndToString adds the public key,
 * hashes what ToString gives and appends the signature. Whatever the signature must cover has to
 * be added before signing.
 */
#include "foundation/requests/UrlBuilder.h"

#include "base/Base64.h"
#include "base/Log.h"
#include "engine/core/GameClock.h"
#include "engine/text/Codes.h"
#include "engine/text/Dates.h"
#include "engine/text/Numbers.h"

#include <algorithm>
#include <cassert>

UrlBuilder::UrlBuilder(std::string hostAddress) : urlBase(std::move(hostAddress)) {
    // The time is taken here, so a builder that is kept for long still carries the moment of its
    // construction.
    addParams(GetTimestampAttributeName(), Text::Date(GameClock::Current().UtcNow(), Text::dateAndTime));
    addParams("run_platform", "android");
}

UrlBuilder& UrlBuilder::addPath(const std::string& path) {
    urlBase += path;
    return *this;
}

UrlBuilder& UrlBuilder::addParams(const std::string& name, std::optional<std::string> value) {
    // Single values need distinct names. As signing adds "ap", a builder is signed once at most.
    assert(std::ranges::none_of(paramPairs, [&](const auto& pair) { return pair.first == name; }));
    paramPairs.emplace_back(name, std::move(value));
    return *this;
}
UrlBuilder& UrlBuilder::addParams(const std::string& name, const char* value) {
    return addParams(name, std::optional<std::string>(value));
}
UrlBuilder& UrlBuilder::addParams(const std::string& name, int value) {
    return addParams(name, std::to_string(value));
}
UrlBuilder& UrlBuilder::addParams(const std::string& name, double value) {
    return addParams(name, Text::Number(value));
}
UrlBuilder& UrlBuilder::addParams(const std::string& name, float value) {
    return addParams(name, Text::Number(value));
}
UrlBuilder& UrlBuilder::addParams(const std::string& name, std::vector<std::string> values) {
    paramListPairs.emplace_back(name, std::move(values));
    return *this;
}

UrlBuilder& UrlBuilder::addData(std::string text) {
    data = std::move(text);
    return *this;
}

std::string UrlBuilder::ToString() const {
    std::string url = urlBase;
    const auto add = [&](const std::string& name, const std::string& value) {
        // While nothing is added, the length equals that of the base, so the first parameter gets
        // "?" and later ones "&".
        url += (url.size() == urlBase.size() ? "?" : "&") + name + "=" + PercentEncode(value);
    };
    for (const auto& [name, value] : paramPairs)
        if (value) add(name, *value);
    for (const auto& [name, values] : paramListPairs)
        for (const std::string& value : values)
            add(name, value);
    return url;
}

std::string UrlBuilder::SignAndToString(const std::string& publicKey, const std::string& privateKey) {
    addParams("ap", publicKey);
    for (const auto& [name, value] : paramPairs)
        if (!value) Log::Info("Problem with key = " + name + " value: \"\"");
    // Made after "ap" is added, so the hash covers it too; the private key goes into the hash
    // only, not into the address.
    const std::string url = ToString();
    const std::string text = std::string(WithoutHost(url)) + data + privateKey;
    return url + "&sig=" + PercentEncode(ToBase64(Sha256(text)));
}

std::string_view UrlBuilder::WithoutHost(std::string_view url) {
    const size_t host = url.find("://");
    return url.substr(host == url.npos ? 0 : std::min(url.find('/', host + 3), url.size()));
}

std::string UrlBuilder::RemoveChangingParams(std::string url) {
    for (const std::string& name : {GetTimestampAttributeName(), std::string("sig")}) {
        const size_t found = url.find(name);
        if (found == std::string::npos) continue;
        const size_t end = url.find('&', found);
        // The name stays and "=" with the value goes: "?timestamp=5&a=1" becomes "?timestamp&a=1".
        url.erase(found + name.size(), end == std::string::npos ? end : end - found - name.size());
    }
    return url;
}
