/*
 * Turns a wanted picture into a request for the limiter and returns a handle to it. The handle's
 * destructor stops the request, so the caller must keep it for as long as the picture is wanted.
 */
#include "backend/connection/Downloads.h"

#include "foundation/requests/KoruRequestLimitter.h"
#include "foundation/requests/TextureRequest.h"

namespace {

struct RunningDownload : ImageDownloads::Download {
    ~RunningDownload() override {
        if (limiter) limiter->StopRequest(request.get());
    }
    Ref<KoruRequestLimitter> limiter = KoruRequestLimitter::instance();
    std::shared_ptr<TextureRequest> request;
};

} // namespace

std::shared_ptr<ImageDownloads::Download>
Downloads::Begin(const std::string& url, EncodingType encoding,
                 std::function<void(std::shared_ptr<Texture>)> onDone) {
    const auto download = std::make_shared<RunningDownload>();
    // The callback holds onDone but not the download, otherwise the request would keep its own
    // handle alive.
    download->request =
        TextureRequest::DownloadImage(url, [onDone = std::move(onDone)](ServerRequest& request) {
            onDone(request.GetResponse<Texture>());
        });
    download->request->encoding = static_cast<TextureRequest::EncodingType>(encoding);
    KoruRequestLimitter::instance()->Add(download->request);
    return download;
}
