#pragma once

#include "engine/core/Application.h"
#include "foundation/requests/HttpTransport.h"

// The network. All transfers move on once a frame, and none is waited for.
class CurlTransport : public HttpTransport, FramePart {
public:
    explicit CurlTransport(Application& application);
    ~CurlTransport() override;

    std::shared_ptr<HttpTransfer> Begin(HttpQuery query) override;

private:
    class Transfer;
    struct Multi;

    void OnInput() override;

    Application& application;
    std::shared_ptr<Multi> multi; // made for the first transfer
};
