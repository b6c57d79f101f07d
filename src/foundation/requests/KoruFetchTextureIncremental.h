#pragma once

#include "foundation/core/BehaviourSingleton.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

class Texture;

// Fetches lists of pictures, one list after another and four pictures at a time. They stay in memory for some
// hours, so whoever shows one of them later has it at once.
class KoruFetchTextureIncremental : public BehaviourSingleton<KoruFetchTextureIncremental> {
public:
    struct TextureRequest {
        int textureSetId = 0; // the caller's; pictures come in the order in which they are ready
        std::string url;
    };
    struct TextureResult {
        int textureSetId = 0;
        std::shared_ptr<Texture> texture; // none after a failure
    };
    using OnIncrementComplete =
        std::function<void(const std::vector<TextureResult>& textureIncrement, bool isFinished)>;

    int GetTicketForFetchTexturesQueue(std::vector<TextureRequest> list, OnIncrementComplete onIncrement);
    void StopRequest(int ticket); // it hears of nothing any more

private:
    struct Request {
        std::vector<TextureRequest> request;
        OnIncrementComplete incrementCallback;
        std::vector<TextureResult> result; // of the increment that is on its way
        size_t begun = 0;                  // pictures asked for
    };
    void FetchIncrement();
    void Take(int ticket, TextureResult picture);
    void FinishIncrement();

    static constexpr size_t texturesInOneIncrement = 4;
    std::map<int, Request> requests; // by ticket: the first is served
    int nextUnusedTicket = 0;
};
