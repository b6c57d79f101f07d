#pragma once

#include "ai/ANN.h"
#include "ai/DifficultyEstimation.h"

// As hard as people find the shot: a network's word, and more where the ball barely fits into the pocket.
// This is how the computer opponents judge. Keeps its network, so make one and ask it often.
class HumanRatingDifficultyEstimation : public DifficultyEstimationBase {
public:
    static constexpr const char* SidePocketNetworkTag = "UsersRatingZuvo";
    static constexpr const char* MiddlePocketNetworkTag = "SidePocketZuvo";
    static constexpr const char* NaiveDistanceNetworkTag = "NaiveDistanceRating";

    HumanRatingDifficultyEstimation() { ChangeNet(SidePocketNetworkTag); }

    void ChangeNet(const std::string& tag); // to another one that comes with the game

    // Also tells in `parms` which pocket the shot goes to.
    float GetDifficulty(DifficultyEstimationParameters& parms) override;

    // What a pocket adds, by how near the ball's way is to the most slanting one.
    static float EstimatePocketOpeningDifficultyAngle(const DifficultyEstimationParameters& p);

private:
    ANN network;
    ANNShotInput shotInput;
};
