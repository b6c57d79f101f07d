#pragma once

#include "screens/online/ServerChallengesScreenshotsManager.h"
#include "ui/navigation/UILayer.h"

#include <memory>
#include <string>

class Label;
class ServerChallenge;
class ServerStageButton;
class UISprite;
class UITexture;
class UserChallengeLeaderboard;

// A challenge that a player made: its table, its best runs, what the player thinks of it, and the way to
// play.
class ServerChallengeScreen : public UILayer {
public:
    Ref<UITexture> displayTexture;
    Ref<Label> nameLabel, creatorLabel, completedLabel, energyLabel, lessLabel, likedLabel, rateButtonLabel,
        challengeIdLabel, moreLabel;
    Ref<UISprite> flagSprite;
    Ref<ServerStageButton> stageButton; // what its card in the list tells, too
    Ref<UserChallengeLeaderboard> leaderboard;
    Ref<SceneObject> loading, error, loadedParts, energy, likeButton;
    FIELDS(ServerChallengeScreen, UILayer, displayTexture, nameLabel, creatorLabel, completedLabel,
           energyLabel, lessLabel, likedLabel, rateButtonLabel, challengeIdLabel, flagSprite, stageButton,
           leaderboard, loading, error, loadedParts, energy, likeButton, moreLabel)

    static void Open(ServerChallenge& challenge);
    // From a link: over the first screen alone, and one of its runs on top.
    static void OpenScreen(const std::string& challengeId, const std::string& replayId);

    void ListOperations(OperationList& list) override;
    void Retry();
    void PlayChallenge();
    void OnLike();
    void OnRate();
    void OnReportStagePressed();
    void OpenMoreFromPlayer();
    void GoBack() override;

private:
    void OnEnabled() override;
    void OnDisabled() override { isShown++; }
    void Load();
    void LoadById();
    void InitWithChallenge();
    void CheckLoaded();
    void ShowOpinion();
    void ShowOnly(const Ref<SceneObject>& part);
    void SendReport();
    static void AskToUpdate();

    std::shared_ptr<ServerChallenge> serverChallenge; // none while it is fetched by its id
    std::string challengeId;
    std::shared_ptr<ServerChallengesScreenshotsManager::ScreenShotRequest> picture;
    struct Parts { // the server's copy and the table
        int come = 0, failed = 0;
    } parts;
    bool isLiking = false, isRating = false, isReporting = false;
    int isShown = 0; // how often it was left: late answers are for another visit
};
