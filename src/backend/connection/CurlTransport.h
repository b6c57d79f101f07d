#pragma once

#include "engine/core/Application.h"
#include "foundation/requests/HttpTransport.h"

// The network. All transfers move on once a frame, and none is waited for.
class CurlTransport : public HttpTransport {
public:
    explicit CurlTransport(Application& application) : application(application) {}

    std::shared_ptr<HttpTransfer> Begin(HttpQuery query) override;

private:
    class Transfer;
    struct Multi;

    Application& application;
    // Made for the first transfer. Each keeps its connections open: where the game itself has one to a place
    // nearby, an address of somebody else must not find it.
    std::shared_ptr<Multi> ours, ofOthers;
};
