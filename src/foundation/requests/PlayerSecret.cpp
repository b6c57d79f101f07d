/*
 * Keeps the secret that the server gave this device, in memory and in a file, and signs queries
 * with it: the hash covers the address without host, then the body, then the secret.
 */
#include "foundation/requests/PlayerSecret.h"

#include "base/Base64.h"
#include "engine/text/Codes.h"
#include "foundation/requests/HttpTransport.h"
#include "foundation/requests/KoruServerConstants.h"
#include "records/KoruFileIO.h"

static constexpr const char* secretFile = "playerSecret.txt";

void PlayerSecret::Init() { secret = KoruFileIO::instance().ReadText(secretFile).value_or(""); }

// One that others could read on its way is none.
void PlayerSecret::Take(const std::string& given) {
    // A secret that is already known ends here, so its file is not written again.
    if (given.empty() || given == secret || !IsPrivateLine(KoruServerConstants::instance()->Address()))
        return;
    secret = given;
    KoruFileIO::instance().WriteLater(secretFile, [given] { return Bytes(given.begin(), given.end()); });
}

// Address and body must be final by now, since a later change would no longer match the signature.
void PlayerSecret::Sign(HttpQuery& query) const {
    if (secret.empty()) return;
    std::string text(UrlBuilder::WithoutHost(query.url));
    if (query.body) text.append(query.body->begin(), query.body->end());
    query.playerSignature = ToBase64(Sha256(text + secret));
}
