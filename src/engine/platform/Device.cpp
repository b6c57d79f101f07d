#include "engine/platform/Device.h"

#include "base/Log.h"

#include <SDL_locale.h>
#include <SDL_misc.h>
#include <SDL_stdinc.h>
#include <SDL_video.h>
#include <algorithm>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>

namespace {

Device* current = nullptr;

bool IsWebAddress(std::string_view address) {
    const auto startsWith = [&](std::string_view scheme) {
        return address.size() > scheme.size() &&
               std::ranges::equal(address.substr(0, scheme.size()), scheme,
                                  [](char a, char b) { return (a | 0x20) == (b | 0x20); });
    };
    const auto isPlain = [](char c) { return c > ' ' && c != 127 && c != '"' && c != '<' && c != '>'; };
    return (startsWith("http://") || startsWith("https://")) && address.size() < 4096 &&
           std::ranges::all_of(address,
                               [&](char c) { return isPlain(c) || static_cast<signed char>(c) < 0; });
}

bool LeadsOut(const ifaddrs& network) {
    const unsigned up = IFF_UP | IFF_RUNNING;
    return (network.ifa_flags & up) == up && !(network.ifa_flags & IFF_LOOPBACK) && network.ifa_addr &&
           (network.ifa_addr->sa_family == AF_INET || network.ifa_addr->sa_family == AF_INET6);
}

} // namespace

Device& Device::Current() {
    static Device machine;
    return current ? *current : machine;
}

void Device::Use(Device* device) { current = device; }

std::string Device::Platform() const {
#if defined(_WIN32)
    return "Windows";
#elif defined(__APPLE__)
    return "Mac";
#else
    return "Linux";
#endif
}

std::string Device::Region() const {
    std::string region;
    SDL_Locale* locales = SDL_GetPreferredLocales();
    for (const SDL_Locale* locale = locales; locale && locale->language && region.empty(); locale++)
        if (locale->country) region = locale->country;
    SDL_free(locales);
    return region;
}

Device::Network Device::NetworkState() const {
    ifaddrs* networks = nullptr;
    if (::getifaddrs(&networks) != 0) return Network::None;
    bool found = false;
    for (const ifaddrs* network = networks; network && !found; network = network->ifa_next)
        found = LeadsOut(*network);
    ::freeifaddrs(networks);
    return found ? Network::Local : Network::None;
}

bool Device::OpenWebAddress(const std::string& address) {
    if (!IsWebAddress(address)) {
        Log::Warning("Refused to open an address that is not of the web");
        return false;
    }
    return OpenInBrowser(address);
}

bool Device::OpenInBrowser(const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }

void Device::KeepScreenAwake(bool awake) { awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

std::string GameVersion() { return GAME_VERSION; }
