#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// An address of the game's server with everything it must know: parameters in the order of adding, and a
// signature, by which the server sees that nobody changed them on the way.
class UrlBuilder {
public:
    explicit UrlBuilder(std::string hostAddress); // ends with "/"

    UrlBuilder& addPath(const std::string& path);
    UrlBuilder& addParams(const std::string& name, std::optional<std::string> value); // none: left out
    UrlBuilder& addParams(const std::string& name, const char* value);
    UrlBuilder& addParams(const std::string& name, int value);
    UrlBuilder& addParams(const std::string& name, double value);
    UrlBuilder& addParams(const std::string& name, float value);
    UrlBuilder& addParams(const std::string& name, std::vector<std::string> values); // after all others
    UrlBuilder& addData(std::string text); // the body that goes with it; signed, not part of the address

    std::string ToString() const;
    std::string SignAndToString(const std::string& publicKey, const std::string& privateKey);

    static std::string GetTimestampAttributeName() { return "timestamp"; }
    static std::string_view WithoutHost(std::string_view url); // as the server sees it
    // Without what differs from call to call, so that equal questions have equal keys.
    static std::string RemoveChangingParams(std::string url);

private:
    std::string urlBase, data;
    std::vector<std::pair<std::string, std::optional<std::string>>> paramPairs;
    std::vector<std::pair<std::string, std::vector<std::string>>> paramListPairs;
};
