#pragma once

#include "engine/core/Component.h"
#include "engine/core/PerGame.h"
#include "engine/data/Fields.h"

#include <functional>
#include <memory>
#include <string>

class Texture;
class UITexture;
class Widget;

// Fetches pictures for the interface. The room that talks to servers provides it, with a limit for their
// size, for addresses come from other players; until then every download fails.
class ImageDownloads {
public:
    enum class EncodingType { Bytes, Base64 }; // the answer is an image file, or its text form
    friend ENUM_NAMES(EncodingType, Bytes, Base64);

    class Download { // goes on while somebody holds it
    public:
        virtual ~Download() = default;
    };
    virtual ~ImageDownloads() = default;
    // `onDone` comes later, with none after a failure, and not at all once the download was let go.
    virtual std::shared_ptr<Download> Begin(const std::string& url, EncodingType encoding,
                                            std::function<void(std::shared_ptr<Texture>)> onDone) = 0;

    static inline PerGame<std::shared_ptr<ImageDownloads>> current;
};

// A picture from the network, with something to look at while it comes and a way to try again.
class UIRemoteImage : public Component {
public:
    enum class State { Loading, Fail, Successful };
    using EncodingType = ImageDownloads::EncodingType;

    Ref<UITexture> texture;
    Ref<Widget> loading, retry;
    bool stopRequestOnDisable = false;
    EncodingType encodingType = EncodingType::Bytes;

    // The callback comes once, when the picture is shown.
    void Init(const std::string& imageUrl, std::function<void()> onRequestCompleteCallback = {});
    void Init(); // shows that it loads, and asks for nothing
    void Retry();
    void ShowRetry();
    void ChangeTexture(std::shared_ptr<Texture> picture); // in place of what may still come
    void OnTextureCaptureComplete(std::shared_ptr<Texture> picture) { ChangeTexture(std::move(picture)); }

    const std::string& imageUrl() const { return url; }
    State state() const { return state_; }

    void ListOperations(OperationList& list) override;
    FIELDS(UIRemoteImage, Component, texture, loading, retry, stopRequestOnDisable, encodingType)

private:
    void OnDisabled() override;
    void SetState(State value);
    void OnTextureFetchComplete(std::shared_ptr<Texture> picture);

    std::string url;
    State state_ = State::Loading;
    std::shared_ptr<ImageDownloads::Download> request;
    std::function<void()> onComplete;
};
