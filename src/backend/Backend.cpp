#include "backend/Backend.h"

#include "backend/connection/CurlTransport.h"
#include "backend/connection/Downloads.h"
#include "backend/time/ServerTime.h"
#include "foundation/requests/KoruServerConstants.h"
#include "social/LeaderboardPositionInfoManager.h"

#include <cstdlib>

void ConnectBackend() {
    *HttpTransport::current = std::make_shared<CurlTransport>(Application::Current());
    *ImageDownloads::current = std::make_shared<Downloads>();
    *LeaderboardPositionInfoManager::instance = std::make_shared<LeaderboardPositionInfoManager>();
    ServerTime::Provide();
    const char* server = std::getenv("POOL_SERVER");
    if (!server || !*server) return;
    *KoruServerConstants::otherUrlBase = server;
    if (!KoruServerConstants::otherUrlBase->ends_with("/")) *KoruServerConstants::otherUrlBase += "/";
}
