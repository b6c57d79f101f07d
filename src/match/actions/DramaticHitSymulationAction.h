#pragma once

#include "engine/core/Event.h"
#include "match/StrikeSteps.h"
#include "match/actions/RecordedCollisions.h"
#include "match/actions/ShotDirector.h"
#include "match/actions/ShotEffects.h"
#include "match/actions/ShotPresimulation.h"
#include "play/ActionManager.h"

class SponsorshipTask;
struct TrickShotResult;

namespace MatchDisplay {
class OverPocketDisplay;
}

// Shows one strike of a pool game, from the touch of the cue to the rest of the last ball. First it plays the
// strike through in silence, to know what will happen. Then it strikes again: it steps the world itself and
// records it, while playback follows on a clock of its own, as cameras want it, and hands out what happened
// as it comes along. At the end the match hears that the shot is complete.
//
// A game type keeps one for the whole match, and calls Init and queues it for every strike.
class DramaticHitSymulationAction : public ActionBase {
public:
    void Init(TableSituationPreviewCreator& preview, std::shared_ptr<HitInfo> hitInfo,
              const HitBallParams& strike, PoolPlayerBase& striker, PoolGameType& rules,
              CameraType cameraType);

    float startSoundIntensity = 0; // of the sound of a good pot
    bool canUseSounds = false;     // that judge; set anew by Init
    bool canPlayEscapeSounds = true;
    std::function<void()> onBeginSimulation, onComplete;
    // Every frame: what happened in it, and what will come of the shot.
    Event<const HitInfo::Events&, const SimResult&> onCollisionEvents;

    float symTime = 0; // seconds of the shot that have been shown
    const SimResult& preSimResult() const { return outcome; }
    float totalSeconds() const { return static_cast<float>(presimulation.subSteps) * steps.subStep; }

    void Start(ActionManager& startedBy) override;
    void OnDestroy() override;

private:
    Routine InSymulation();
    void Begin();
    void ShowFrame();
    void Finish();
    void TakeTable();
    void GiveTableBack();
    void StepWorld(float seconds, float playbackSeconds);

    void SetTimeForPlayback(float previous, float now); // Playback.cpp has it, with what it needs
    void PlayEvent(const CollisionEvent& event, bool isAfterEscape);
    void ShowPotOnBoard(const CollisionEvent& event);
    bool IsBallOkToPot(const PoolBall* ball) const;
    void UpdatePlayerPots();
    void CheckForTrickshots();
    void CountForSponsor(const std::vector<TrickShotResult>& results);
    void ShowWinForSponsor(const SponsorshipTask& task);
    MatchDisplay::OverPocketDisplay& DisplayOver(const CollisionEvent& pot); // shown over its pocket

    Ref<PoolMatch> match;
    Ref<PoolGameType> gameType;
    Ref<PoolPlayerBase> player;
    Ref<TableSituationPreviewCreator> previewCreator;
    std::shared_ptr<HitInfo> currentHit;
    HitBallParams hitParams;
    CameraType gameCamera = CameraType::SportTVAdvanced;

    ShotPresimulation presimulation;
    SimResult outcome;
    RecordedCollisions collisions;
    ShotDirector director;
    ShotEffects effects;
    StrikeSteps steps;
    int stepsTaken = 0;
    float maxTime = 0; // how far the recording reaches
    bool hasTable = false;

    PoolBalls availableBalls, nextAvailableBalls, onTheTable;
    HitInfo::Events events; // of this frame
};
