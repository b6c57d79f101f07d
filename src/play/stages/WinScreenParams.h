#pragma once

#include "foundation/core/ScreenCall.h"
#include "play/PoolGameParams.h"
#include "play/stages/ChallengeScore.h"
#include "play/stages/StageChallenge.h"

#include <memory>
#include <string>
#include <vector>

class CareerLeaderboard;
class IStage;
class MatchRecorder;
class PoolCueDefinition;
class PoolGameType;
class OnlineEvent;
class ServerChallenge;
struct StageDefinition;

// What the result of a stage tells.
struct WinScreenParams {
    enum class MenuStyle { Clasic, Training };
    MenuStyle menuStyle = MenuStyle::Clasic;

    bool isWin = true;
    bool pronounceWinner = false;
    ChallengeScore score, prevScore;
    int stars = 0, prevStars = 0; // of this match, and of the stage before
    bool isHighscore = false;
    int maxScore = -1; // none known

    Ref<PoolGameType> challengeGameType;
    std::shared_ptr<StageDefinition> stage; // of the career
    std::shared_ptr<IStage> stageInterface;
    PoolGameParams::StageType stageTtpe = PoolGameParams::StageType::OpponentChallenge;
    std::shared_ptr<OnlineEvent> onlineEvent;
    std::shared_ptr<ServerChallenge> serverChallenge;
    std::shared_ptr<MatchRecorder> matchRecorder;
    std::shared_ptr<CareerLeaderboard> leadBefore, currentLead; // none: the stage has no list
    bool sendUpdateToLeaderboard = false;

    std::vector<StageChallengeSetup> pasedChallenges; // goals reached in this match
    // Of cues that the player had not owned before; some may be his now.
    struct CueCards {
        const PoolCueDefinition* cue = nullptr;
        int count = 0;
    };
    std::vector<CueCards> cueCardsWon;
    int lootBoxTypeWon = -1; // none
    int lootSpace = -1;      // where that box waits; none: it comes when there is a place
    std::string getCardLootBoxName;

    // The cue that was played with, where stars improve it.
    const PoolCueDefinition* cue = nullptr;
    bool showCueImprovement = false, showUpgradeCue = false;
    int prevStarsForCue = 0, curStarsForCue = 0;

    bool skipReplays = false, skipLeaderboards = false, skipWin = false;
};

// Shows it.
struct StageResults {
    enum class Screen {
        PoolWinScreen,
        PoolWinScreenAnim,
        PoolWinScreenOnline,          // of an event
        PoolWinScreenOnlineChallenges // of a challenge that a player made
    };
    static inline const ScreenCall<Screen, std::shared_ptr<WinScreenParams>> Show;
};
