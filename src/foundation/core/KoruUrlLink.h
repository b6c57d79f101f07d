#pragma once

#include "engine/core/PerGame.h"
#include "records/models/career/Lead.h"
#include "records/models/server/OnlineEvent.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A link from content, a server or another player. "internal://method?name=value&name=value" opens a screen
// of the game, anything else a page in the browser.
class KoruUrlLink {
public:
    using EventMessage = ProtoModels::OnlineEvent::EventMessage;
    using Ranking = ProtoModels::Lead::Leaderboard::Ranking;

    static constexpr std::string_view screenReplayMethodName = "screen:replay";
    static constexpr std::string_view openStoreMethodName = "openStore";
    static constexpr std::string_view openStoreAndroid = "android";
    static constexpr std::string_view openStoreIos = "ios";
    static constexpr std::string_view onlineEventMethodName = "onlineEventsList";
    static constexpr std::string_view challengesScreenMethodName = "userChallenges";
    static constexpr std::string_view challengeMethodName = "challenge"; // id, and perhaps replayId

    // Names and values as they stand. Nothing here fails: what is missing reads as empty or 0.
    class LinkParameters {
    public:
        struct LinkParameter {
            std::string parametrName, parametrValue;
        };
        std::vector<LinkParameter> parameters;

        void Add(std::string name, std::string value) {
            parameters.push_back({std::move(name), std::move(value)});
        }
        const LinkParameter* FindParameter(std::string_view name) const;
        bool HasKey(std::string_view name) const { return FindParameter(name) != nullptr; }
        std::string Get(std::string_view name) const;
        int GetInt(std::string_view name) const;
    };

    // The screens that links lead to. Their rooms say how to open them.
    struct Screens {
        struct Replay {
            std::string replayId, eventId;
            int turn = 0;
            std::shared_ptr<Ranking> promotedPlayer; // may be none
        };
        std::function<void(const Replay&)> openReplay;
        std::function<void()> openOnlineEvents;
        std::function<void(bool createTab)> openUserChallenges; // true: with the player's own rooms in front
        std::function<void(const std::string& challengeId, const std::string& replayId)> openChallenge;
    };
    static inline PerGame<Screens> screens;

    KoruUrlLink() = default;
    explicit KoruUrlLink(std::string link) { SetLink(std::move(link)); }

    std::string link;
    LinkParameters linkParameters;
    std::string methodName;
    std::shared_ptr<EventMessage> contextMessage; // whose link it is; may be none

    void SetLink(std::string newLink);
    bool isValid() const { return !link.empty(); }
    bool isInternal() const { return link.starts_with(scheme); }
    bool isReplay() const { return isInternal() && methodName == screenReplayMethodName; }
    void Open() const;

private:
    static constexpr std::string_view scheme = "internal://";

    void OpenReplay() const;
    void OpenStore() const;
};
