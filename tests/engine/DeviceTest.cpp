#include "engine/platform/Device.h"
#include "base/Log.h"

#include <gtest/gtest.h>

#include <vector>

TEST(Device, OpensAddressesOfTheWebOnly) {
    struct Browser : Device {
        std::vector<std::string> opened;
        bool OpenInBrowser(const std::string& address) override {
            opened.push_back(address);
            return true;
        }
    } browser;
    const Log::Capture log;
    EXPECT_TRUE(browser.OpenWebAddress("https://example.org/a?b=c&d=$(id);%20x"));
    EXPECT_TRUE(browser.OpenWebAddress("HTTP://example.org/žluť"));
    for (const char* bad :
         {"", "http://", "file:///etc/passwd", "javascript:alert(1)", "--help", " https://example.org",
          "https://example.org/a b", "https://example.org/\nx", "httpx://example.org"})
        EXPECT_FALSE(browser.OpenWebAddress(bad)) << bad;
    EXPECT_EQ(browser.opened.size(), 2u);
}
