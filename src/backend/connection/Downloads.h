#pragma once

#include "ui/widgets/UIRemoteImage.h"

// Pictures of the interface: a few at a time, kept for good.
class Downloads : public ImageDownloads {
public:
    std::shared_ptr<Download> Begin(const std::string& url, EncodingType encoding,
                                    std::function<void(std::shared_ptr<Texture>)> onDone) override;
};
