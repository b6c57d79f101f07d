#pragma once

#include "base/Color.h"
#include "base/EnumNames.h"
#include "base/Range.h"
#include "economy/SingleCurrencyPrice.h"
#include "engine/core/Completion.h"
#include "multiplayer/RematchStatus.h"
#include "play/PoolBallType.h"

#include <functional>
#include <memory>
#include <string>
#include <utility>

class Camera;
class CueAnimator;
class MultiplayerProfileData;
class PoolCueDefinition;
class PoolCueProperties;
class PoolGameType;
class PoolStarter;
class UICue;
struct CareerPoolAIPlayer;
struct CollisionEvent;
struct GameDoneParams;
struct HitInfo;
struct MIntro;
struct PlayerBreak;
struct SimResult;

namespace KoruPhysics {
class PhysicsBody;
struct Collision;
} // namespace KoruPhysics

// The faces of the match display. Rules, seats and shots call them whether or not anything is shown; the
// widgets of the same names wear them. What a face does not override it leaves out, and a callback that
// carries play on comes at once.
namespace MatchDisplay {

// A picture from the network, else one of the game's own, else the player's.
struct Avatar {
    std::string imageUrl;
    std::string spriteName;
};

using Profile = std::shared_ptr<MultiplayerProfileData>;

// -- Scores and players. Players are seats, 0 and 1.

class ScoreBoard {
public:
    virtual ~ScoreBoard() = default;
    virtual void SetActive(bool) {}
    virtual void SetActivePlayer(int player) {}
    virtual void SetScore(int player, int score) {}
    virtual void SetRank(int player, const std::string&) {}
    virtual void SetAvatar(int player, const Avatar&) {}
    virtual void SetCenterLabel(const std::string&) {}
    // The ring of the turn's clock, 1 when full, and the seconds in it.
    virtual void SetFill(int player, float fill, const std::string&) {}
    virtual void SetTimeoutActive(bool) {}
    virtual void SetTime(int secondsPlayed) {}
    virtual void HideTime() {}
    virtual void TopViewDisable(bool disable) {}
    virtual void ShowMessage(int player, const std::string&) {} // what the player says
};

class PoolScoreBoard : public virtual ScoreBoard {
public:
    virtual void Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
                      const Profile& profile1, const Profile& profile2) {}
    virtual void ShowScore(bool) {}
    virtual void SetBallsType(int playerIndexThatHasStripes) {}
    virtual void Set8BallPottedBallsDisplayActive(bool) {}
    virtual void UpdatePottedBallsDisplay(const PoolBalls& onTheTable, PoolBall& potted,
                                          KoruPhysics::PhysicsBody*) {}
};

class SnookerScoreBoard : public virtual ScoreBoard {
public:
    virtual void Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
                      const Profile& profile1, const Profile& profile2, bool hideRank2) {}
    virtual void SetPlayerBreak(int player, const PlayerBreak&) {}
    virtual void HidePlayerBreak() {}
};

// What a player still needs, in balls.
class SimplifiedScoreDisplay {
public:
    virtual ~SimplifiedScoreDisplay() = default;
    virtual void SetActive(bool) {}
    virtual void SetScores(PoolGameType&) {}
    virtual void SetFill(float) {}
};

class PoolVSScoreBoard {
public:
    virtual ~PoolVSScoreBoard() = default;
    virtual void Show(int numPlayers) {}
    virtual void SetPlayer(int player, const std::string& name, const PoolCueProperties*) {}
    virtual void SetPlayerProfile(int player, const Profile&, bool coinsActive, const std::string& pid,
                                  bool showPlayerStats, bool showLeaderboardRanking) {}
    virtual void SetAvatar(int player, const Avatar&) {}
    virtual void SetActivePlayer(int player) {}
    virtual void SetTimeRemaining(int player, float timeRemaining, float prevTimeRemaining, float normTime,
                                  bool forceLabelChange) {}
    virtual void SetActiveTimeRemaining(int player, bool) {}
    virtual void SendMultiplayerMessage(const std::string&) {}    // of this device's player
    virtual void ReceiveMultiplayerMessage(const std::string&) {} // of the other one
};

// Beside the table; the cue stands with whoever is not playing.
class PlayerSeats {
public:
    virtual ~PlayerSeats() = default;
    virtual void SetActive(bool) {}
    virtual void SetActivePlayer(int player) {}
    virtual void Init(int player, const std::string& name, int flag, const Avatar&) {}
    virtual void SetCue(int player, const PoolCueDefinition*) {}
};

class InGameAvatar {
public:
    virtual ~InGameAvatar() = default;
    virtual void Init(const std::string& spriteName) {}
    virtual void SetActive(bool) {}
    virtual void ShowMessage(const std::string&, float duration) {}
};

// The card that follows the opponent around the table. It tells who plays with what, or only shows a face.
class FloatingPlayerDisplay {
public:
    virtual ~FloatingPlayerDisplay() = default;
    virtual void ShowPlayer(const std::string& name, int flag, const PoolCueProperties&) {}
    virtual void ShowPlayer(const std::string& name, const std::string& avatarSpriteName) {}
    virtual void ShowCareerPlayer(const CareerPoolAIPlayer*) {}
    virtual void ShowRemotePlayer(const MIntro&) {}
    virtual void SetCueContainerActive(bool) {}

    // It follows the cue on the screen if there is one, else the tip of the other. Otherwise its caller says
    // where it is.
    virtual void Show(CueAnimator*, UICue*, Camera*, bool updateWorldPosition) {}
    virtual void SetWorldPosition(Vector3) {}
    virtual void SetRestrictToScreen(bool) {}
    virtual void SetAlpha(float) {}
    virtual void SetScale(float) {}
    virtual void ShowMessage(float duration, const std::string&) {}
    virtual void Hide() {}
};

class UIScoreCounter {
public:
    virtual ~UIScoreCounter() = default;
    virtual void SetScore(int) {}
    virtual void AnimateScore(int) {}
};

// Texts that fly from the table to a player's score.
class UIScoreLabelsControl {
public:
    virtual ~UIScoreLabelsControl() = default;
    virtual void Show(const std::string&, Vector3 worldPosition, int player, Completion<> onComplete) {
        onComplete();
    }
    virtual void StopAll() {}
};

// -- Balls and pockets.

class InGamePottedBallsDisplay {
public:
    virtual ~InGamePottedBallsDisplay() = default;
    virtual void Show(HitInfo&, float maxTime) {} // negative: the whole shot
    virtual void Hide() {}
};

class BallRampUI {
public:
    virtual ~BallRampUI() = default;
    virtual void Init(PoolStarter&) {}
    virtual void Show() {}
    virtual void Hide() {}
    virtual void SetActive(bool) {}
    virtual void OnCollision(const std::vector<CollisionEvent*>&, const SimResult&) {}
    virtual void RemoveBall(PoolBall&) {}
    virtual void AddMissingBallsFromGameType() {}
    virtual void DestroyBalls() {}
};

// What comes of a pocket: stars, goals, or a few words.
class OverPocketDisplay {
public:
    virtual ~OverPocketDisplay() = default;
    virtual void Show(Vector3 worldPosition, Camera*) {}
    virtual void ShowStars() {}
    virtual void ShowAchievements(int count, bool hasStars, const std::string& additionalLabel) {}
    virtual void ShowLabel(const std::string&) {}
    virtual void ShowTaskCompleted(const std::string& task) {}
    virtual void ShowTaskProgressed(const std::string& task, int achieved, int required) {}
    virtual void Clear() {}
    virtual void Hide() {}
};

// The numbers of the balls, while a player aims.
class OverBallsNumberOverlay {
public:
    virtual ~OverBallsNumberOverlay() = default;
    virtual void Init(const PoolBalls& availableBalls) {} // they come into view with Show
    virtual void Show() {}
    virtual void SetActive(bool) {} // for a moment
    virtual void Hide() {}          // and forgets the balls
};

// A cue ball is spent.
class UICueBallAnimation {
public:
    virtual ~UICueBallAnimation() = default;
    virtual void Show(Vector3 worldBallPosition, Completion<> onComplete) { onComplete(); }
};

// -- Messages.

class GameMessages {
public:
    enum class Conotation { Good, Bad };

    virtual ~GameMessages() = default;
    virtual void Show(const std::string& title, const std::string& subtitle, const std::string& foul,
                      Conotation, float duration, Completion<> onShowComplete, Completion<> onComplete) {
        onShowComplete();
        onComplete();
    }
    virtual void Hide() {}
};

class FoulMessageWidget {
public:
    virtual ~FoulMessageWidget() = default;
    virtual void SetFoulLabel(const std::string&) {}
    virtual void SetDescriptionLabel(const std::string&) {}
    virtual void Play() {}
};

// After a lost frame: the last shot can be taken back. Whoever is not asked does not want to.
class RewindRequest {
public:
    virtual ~RewindRequest() = default;
    virtual void Show(PoolGameType&, Completion<bool> onAnswer) { onAnswer(false); }
};

// In the middle of the screen, until it is hidden.
class UIAnimateMessage {
public:
    virtual ~UIAnimateMessage() = default;
    virtual void ShowLabel(const std::string&, Completion<> onComplete) { onComplete(); }
    virtual void ShowAnimation(const std::string& spriteName, int score, Completion<> onComplete) {
        onComplete();
    }
    virtual void ShowStar() {}
    virtual void Hide() {}
};

class AppearingText {
public:
    virtual ~AppearingText() = default;
    virtual void Show(const std::string&, float seconds) {}
    virtual void ShowPermanent(const std::string&) {}
    virtual void Hide() {}
};

// Two lines for some seconds of real time.
class CentreGameMessage {
public:
    virtual ~CentreGameMessage() = default;
    virtual void Show(const std::string& mainText, const std::string& subtext, float seconds) {}
    virtual void Hide() {}
};

// The last seconds of a turn, in large figures.
class BigTimeLabel {
public:
    virtual ~BigTimeLabel() = default;
    virtual void SetTimeRemaining(float seconds, float before) {} // before: at the last call
    virtual void SetActive(bool) {}
};

// Tells that somebody far away is aiming.
class NewsTicker {
public:
    virtual ~NewsTicker() = default;
    virtual void ShowWithAnimationIfNotVisible() {}
    virtual void Hide() {}
};

// Tells that play waits for the network.
class FadeInText {
public:
    virtual ~FadeInText() = default;
    virtual void Show() {}
    virtual void Hide() {}
};

// "Snookered", or the cue ball in hand.
class SnookeredLabel {
public:
    virtual ~SnookeredLabel() = default;
    virtual void Show(const std::string&) {}
    virtual void Hide() {}
};

// Covers the screen: `middle` comes while nothing can be seen.
class TransitionAnimations {
public:
    virtual ~TransitionAnimations() = default;
    virtual void Show(Completion<> middle, Completion<> onComplete) {
        middle();
        onComplete();
    }
    virtual void ShowLabel(const std::string&, const std::string&, Completion<> onComplete) { onComplete(); }
    virtual void Hide() {}
};

// Sells more moves. Whoever is not asked gives up.
class NoMoreMovesDialog {
public:
    struct Settings {
        int movesToBuy = 0;
        SingleCurrencyPrice price;
        Completion<bool> onCompleteDelegate; // true: plays on, and has paid
    };

    virtual ~NoMoreMovesDialog() = default;
    virtual void Show(Settings settings) { settings.onCompleteDelegate(false); }
    virtual void Hide() {} // without an answer
};

class MultiplayerGameDone {
public:
    virtual ~MultiplayerGameDone() = default;
    virtual void DisableButtons() {} // of the shown result: rematch, messages and replay
    virtual void DisableRematchOnly() {}
    virtual void UpdateButtons(RematchStatus) {}
    virtual void RematchSent() {}
    virtual void Hide() {}
    virtual void ShowAnim(const GameDoneParams& params); // without a result to look at, onDone comes at once
};

// -- Controls.

class UICameraButtonInGame {
public:
    virtual ~UICameraButtonInGame() = default;
    virtual void SetText(const std::string& nextView) {}
    virtual void SetActive(bool) {}
};

class UIPowerSlider {
public:
    virtual ~UIPowerSlider() = default;
    virtual void Show(bool) {}
    virtual void SetPower(float power, float normalisedPower, Color) {}
    virtual void SetBars(FloatRange speedRange, UICue&) {}
};

// Asks for the balls to be put back after a miss.
class ReplayShotButton {
public:
    virtual ~ReplayShotButton() = default;
    virtual void SetOnClick(std::function<void()>) {} // in place of the one before
    virtual void Show() {}
    virtual void UpdateFill(float) {}
    virtual void Hide() {}
};

class FwdClicker {
public:
    virtual ~FwdClicker() = default;
    virtual void Show(Completion<> onClick, Completion<> onFill) {}
    virtual void Hide() {}
};

class HandController {
public:
    virtual ~HandController() = default;
    virtual void Show(Vector3 from, Vector3 to, bool repeat) {}
    virtual void Hide() {}
};

class TouchAnimation {
public:
    virtual ~TouchAnimation() = default;
    virtual void SetToWorldPosition(Vector3) {}
    virtual void Show() {}
};

class PauseMenuSimple {
public:
    struct Button {
        std::string label;
        std::function<void()> action;
    };
    struct SpecialButton {
        std::string label;
        std::string spriteName;
        std::function<void()> action;
    };

    virtual ~PauseMenuSimple() = default;
    virtual void SetButtons(std::vector<Button>) {}
    virtual void SetSpecialButtons(std::vector<SpecialButton>) {}
    virtual void SetOnOpen(std::function<void()>) {}
    virtual void HideWithoutAnimation() {}
};

// -- Sounds of the table.

class SnookerSounds {
public:
    enum class HitObject {
        Cue,
        PoolBall,
        Cushion,
        Lip,
        Pocket,
        Great,
        Good,
        Bad,
        Unknown,
        Foul,
        Won,
        Lost,
        ChangeTurn,
        SomethingGood,
        TimeoutStart,
        Clocktick5,
        Clocktick4,
        Clocktick3,
        Clocktick2,
        Clocktick1,
        Timeout,
        FoundOpponent
    };
    friend ENUM_NAMES(HitObject, Cue, PoolBall, Cushion, Lip, Pocket, Great, Good, Bad, Unknown, Foul, Won,
                      Lost, ChangeTurn, SomethingGood, TimeoutStart, Clocktick5, Clocktick4, Clocktick3,
                      Clocktick2, Clocktick1, Timeout, FoundOpponent);

    virtual ~SnookerSounds() = default;
    virtual void StartAmbience() {}
    virtual void StopAllSounds() {}
    virtual void CueHitBall(PoolBall& cueBall) {}
    virtual void CueHitBall(Vector3 cuePos, float velocity) {}
    virtual void OnCollision(const KoruPhysics::Collision&) {}
    virtual void OnBallPottedSound(const CollisionEvent& pot, HitInfo&, float matchProgress) {}
    virtual void PlaySoundType(HitObject, float intensity) {}
    virtual void PlaySoundTypePriority(HitObject, HitObject otherwise, float intensity) {}
};

} // namespace MatchDisplay
