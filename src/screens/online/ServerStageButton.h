#pragma once

#include "backend/challenges/ServerChallenges.h"
#include "screens/online/ServerChallengesScreenshotsManager.h"

#include <memory>

class AvatarDisplay;
class Label;
class ServerChallenge;
class UIRemoteImage;
class UISprite;

// A challenge that a player made: its table, its maker, and how others and the player did in it.
class ServerStageButton : public Component {
public:
    using Body = ServerChallenges::Body;

    Ref<Label> titleLabel, creatorLabel, createdDateLabel, playersLabel, likesLabel, maxScoreLabel,
        difficultyRatingLabel, numberOfPlayersRated, firstPlayer, secondPlayer, myStatLabel, statusLabel;
    Ref<SceneObject> firstToPassLabel, leaderboardsContainer, myStatContainer, statusContainer;
    Ref<UISprite> flagSprite, difficultyBar;
    Ref<AvatarDisplay> avatar; // the maker
    Ref<UIRemoteImage> remoteImage;
    FIELDS(ServerStageButton, Component, titleLabel, creatorLabel, createdDateLabel, playersLabel, likesLabel,
           maxScoreLabel, difficultyRatingLabel, numberOfPlayersRated, firstPlayer, secondPlayer, myStatLabel,
           statusLabel, firstToPassLabel, leaderboardsContainer, myStatContainer, statusContainer, flagSprite,
           difficultyBar, avatar, remoteImage)

    // The picture is taken once the card comes into view.
    void Init(std::shared_ptr<Body> shown, ServerChallengesScreenshotsManager* screenshotManager);

    void Refresh(); // what is known of it by now

    void ListOperations(OperationList& list) override;
    void OnView();

private:
    void OnFrame(float seconds) override;
    void ShowTexts();
    void SetDifficultyRating(float rating, int64_t numberOfRatings);
    void SetLeaderboard(const ServerChallenge* known);
    void SetMyStanding(const ServerChallenge* known, int place);
    void ShowPicture();

    std::shared_ptr<Body> challenge;
    Ref<ServerChallengesScreenshotsManager> pictures;
    std::shared_ptr<ServerChallengesScreenshotsManager::ScreenShotRequest> picture;
    bool isPictureShown = false;
};
