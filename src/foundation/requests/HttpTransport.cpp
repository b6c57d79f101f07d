/*
 * Puts together the bodies of POST queries and judges addresses by how their text begins, without
 * contacting anybody.
 */
#include "foundation/requests/HttpTransport.h"

#include "engine/text/Codes.h"

HttpQuery HttpQuery::PostText(std::string url, const std::string& text) {
    return {std::move(url), Bytes(text.begin(), text.end()), "text/plain"};
}

HttpQuery HttpQuery::PostForm(std::string url,
                              const std::vector<std::pair<std::string, std::string>>& fields) {
    std::string form;
    // The fields {a, 1} and {b, 2} become "a=1&b=2"; no fields give an empty body, which still
    // makes it a POST.
    for (const auto& [name, value] : fields)
        form += (form.empty() ? "" : "&") + PercentEncode(name) + "=" + PercentEncode(value);
    return {std::move(url), Bytes(form.begin(), form.end()), "application/x-www-form-urlencoded"};
}

bool IsWebAddress(const std::string& url) {
    return url.starts_with("https://") || url.starts_with("http://");
}

bool IsPrivateLine(const std::string& url) {
    // Plain http counts only with the port written out.
    return url.starts_with("https://") || url.starts_with("http://127.0.0.1:"); // which is this machine
}
