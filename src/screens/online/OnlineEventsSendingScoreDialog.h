#pragma once

#include "engine/core/Component.h"
#include "foundation/localisation/L10NString.h"
#include "screens/career/ResultPart.h"
#include "screens/social/LeaderboardEntry.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <vector>

class MatchRecorder;
class OnlineEvent;
class ServerChallenge;

// On the result of an event or of a player's challenge: what becomes of the score, and where it stands.
class OnlineEventsSendingScoreDialog : public Component, public ResultPart {
public:
    Ref<Label> titleLabel, textLabel;
    Ref<SceneObject> retryButton;
    UIElementPool places; // the player's, and the one above or below it
    FIELDS(OnlineEventsSendingScoreDialog, Component, titleLabel, textLabel, retryButton, places)

    void Show(const WinScreenParams& result) override;

    void ListOperations(OperationList& list) override;
    void OnRetry();

private:
    using Ranking = LeaderboardEntry::Ranking;
    void OnFrame(float seconds) override;
    void ShowEvent();
    void ShowChallenge();
    void ShowState(const char* title, const L10NString& text, bool canRetry);
    void Watch(std::shared_ptr<const Ranking> run);
    void ShowPlaces(const std::vector<std::shared_ptr<const Ranking>>& board, const std::string& ownId);

    std::shared_ptr<OnlineEvent> onlineEvent;
    std::shared_ptr<ServerChallenge> serverChallenge;
    bool wasSent = false, arePlacesAsked = false;
};
