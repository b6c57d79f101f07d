#pragma once

#include "modes/PoolChallengeGameType.h"

// A level where moves count: each strike takes one, and each ball that a foul pots takes another. The level
// is won when the table is clear, and whoever has no move left can buy more. Pickup balls are collected by
// touching them often enough.
class VariantPoolChallengeGameType : public PoolChallengeGameType {
public:
    FIELDS(VariantPoolChallengeGameType, PoolChallengeGameType)

    int movesLeft() const;
    int NumPotsLeftToPassStage() const override; // with the touches that pickup balls still need

    void OnShown(const HitInfo::Events& events, const SimResult& outcome) override;
    void OnShotComplete() override;
    void ReplayWholeGame() override {} // the last look at the table is all

protected:
    void ShowShot(const ShownShot& shot) override;
    void CountShot(const Verdict& verdict) override;
    void OrderTable(bool isFoul) override;
    void GoOn(PoolPlayerBase& striker, const Verdict& verdict) override;
    void OnFailedShot() override;
    void Announce(const NextTurn& next) override;
    MatchDisplay::StageProgress Progress() const override;
    std::string StageName() const override;

private:
    void CollectPickups();
    void Continue(bool isInHand);
    void OfferMoves();

    int additionalMoves = 0, foulPots = 0;
};
