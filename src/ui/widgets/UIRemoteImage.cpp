/*
 * Shows one of three objects, for loading, success or failure, while a picture is fetched from a
 * web address. Init starts the download and OnTextureFetchComplete ends it, with a null picture
 * standing for failure. `request` holds the running download and is emptied before another begins.
 */
#include "ui/widgets/UIRemoteImage.h"

#include "base/Log.h"
#include "engine/core/Operations.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UITexture.h"

DESCRIBED(UIRemoteImage)

void UIRemoteImage::SetState(State value) {
    state_ = value;
    UITools::SetActive(loading, state_ == State::Loading);
    UITools::SetActive(texture, state_ == State::Successful);
    UITools::SetActive(retry, state_ == State::Fail);
}

void UIRemoteImage::Init() { SetState(State::Loading); }

void UIRemoteImage::Init(const std::string& imageUrl, std::function<void()> onRequestCompleteCallback) {
    onComplete = std::move(onRequestCompleteCallback);
    url = imageUrl;
    request = nullptr;
    SetState(State::Loading);
    // With an empty address nothing is fetched and the loading state stays.
    if (url.empty()) return;
    const std::shared_ptr<ImageDownloads> downloads = *ImageDownloads::current;
    const bool isWebAddress = url.starts_with("https://") || url.starts_with("http://");
    // Other addresses fail at once, on the same path as a failed download.
    if (!downloads || !isWebAddress) return OnTextureFetchComplete(nullptr);
    // The answer can come after this component is gone, so it is asked for first.
    request = downloads->Begin(url, encodingType, [self = Ref(this)](std::shared_ptr<Texture> picture) {
        if (self) self->OnTextureFetchComplete(std::move(picture));
    });
}

void UIRemoteImage::OnTextureFetchComplete(std::shared_ptr<Texture> picture) {
    const auto done = std::move(request); // whoever calls is still at work in it
    if (!picture) {
        Log::Error("OnTextureFetchComplete Error");
        return SetState(State::Fail);
    }
    if (texture) texture->SetMainTexture(std::move(picture));
    SetState(State::Successful);
    // Emptied before the call, so it runs once, and a new Init inside it can set another callback.
    // A failure does not call it.
    if (const auto call = std::exchange(onComplete, nullptr)) call();
}

void UIRemoteImage::Retry() { Init(std::string(url)); }
void UIRemoteImage::ShowRetry() { SetState(State::Fail); }

void UIRemoteImage::ChangeTexture(std::shared_ptr<Texture> picture) {
    request = nullptr;
    // Not moved, since the next line still tests the picture.
    if (texture) texture->SetMainTexture(picture);
    SetState(picture ? State::Successful : State::Fail);
}

void UIRemoteImage::OnDisabled() {
    if (stopRequestOnDisable) request = nullptr;
}

void UIRemoteImage::ListOperations(OperationList& list) { list.Add("Retry", &UIRemoteImage::Retry); }
