#pragma once

#include "play/display/StageProgressControl.h"
#include "ui/widgets/UISprite.h"

#include <vector>

struct Challenge;

// The way through a position: a bar that fills with the score, and on it each star where its score lies.
class StarBar : public Component {
public:
    Ref<UISprite> fill;
    std::vector<Ref<UISprite>> stars;
    FIELDS(StarBar, Component, fill, stars)

    // The stars belong to the leaders of the position, unless the stage has scores of its own for them.
    void Init(const Challenge& challenge, MatchDisplay::StageStars kind,
              const StarScoreDescriptor* ownScores);
    void Show(const MatchDisplay::StageProgress& progress);

protected:
    void OnFrame(float seconds) override;

private:
    float PartOfScore(int points) const;

    MatchDisplay::StageStars starKind = MatchDisplay::StageStars::None;
    int highestScore = 0;
    float shown = 0, target = 0;
};
