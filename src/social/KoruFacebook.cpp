/*
 * The fallback is created by the first instance() that finds nothing provided; a later Provide
 * destroys it together with its listeners, so Provide belongs first.
 */
#include "social/KoruFacebook.h"

#include "base/Log.h"
#include "foundation/core/ConfigBase.h"

KoruFacebook& KoruFacebook::instance() {
    if (!*current) *current = std::make_unique<KoruFacebook>();
    return **current;
}

void KoruFacebook::Provide(std::unique_ptr<KoruFacebook> platform) { *current = std::move(platform); }

std::string KoruFacebook::GetAccessToken() const { return ConfigBase::facebookTestAccessToken(); }

void KoruFacebook::OnClickRequestButton(const FriendRequestData&) { Log::Info("Send requests to facebook!"); }
