#pragma once

#include "engine/core/Event.h"
#include "engine/core/PerGame.h"

#include <memory>
#include <string>

// The game's door to the social network. A phone puts in its own. The desktop has none, unless a developer
// brings a token of his own in FACEBOOK_TEST_ACCESS_TOKEN: then it answers at once, and sends nothing.
class KoruFacebook {
public:
    struct FriendRequestData {
        std::string message, userIds, actionType, objectId; // ids with commas between them
    };

    virtual ~KoruFacebook() = default;
    static KoruFacebook& instance();
    static void Provide(std::unique_ptr<KoruFacebook> platform);

    virtual std::string GetAccessToken() const;
    virtual bool IsAvailable() const { return !GetAccessToken().empty(); }
    virtual void OnTryConnect() { onStatusChanged(IsAvailable()); }
    virtual void OnClickRequestButton(const FriendRequestData& requestData);

    Event<bool> onStatusChanged; // whether the player is signed in there now

private:
    static inline PerGame<std::unique_ptr<KoruFacebook>> current;
};
