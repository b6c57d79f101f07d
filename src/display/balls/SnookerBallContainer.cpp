/*
 * Lays out a row of snooker balls from a list of types and counts. Show copies the list, has
 * SpellOut break it into single balls where asked, and then places one display for each entry.
 * Displays are kept between calls: the row grows by copying the template, and spare ones are
 * hidden.
 */
#include "display/balls/SnookerBallContainer.h"

#include "engine/data/Copy.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(SnookerBallDisplay)
DESCRIBED(SnookerBallContainer)

void SnookerBallDisplay::Init(const BallSetting& setting, bool active) const {
    UITools::SetColor(bck, GetColorForBall(setting.ballType));
    UITools::ChangeText(label, setting.count);
    UITools::SetActive(spriteOver, active);
}

Color SnookerBallDisplay::GetColorForBall(PoolBallType type) const {
    const auto found = std::ranges::find(ballColors, type, &ColorForBall::ballType);
    return found == ballColors.end() ? Color{1, 1, 1, 1} : found->color;
}

float SnookerBallDisplay::Width() const {
    const Widget* own = Get<Widget>();
    return static_cast<float>((own ? own : bck.Get())->Width());
}

// Needs at least two entries, which Show checks first. Counts of 2 and 2 become four single balls
// in turn, and the entries from the third on follow unchanged.
void SnookerBallContainer::SpellOut(std::vector<BallSetting>& settings) {
    shown.clear();
    while (settings[0].count > 0 && settings[1].count > 0)
        for (const size_t i : {0, 1}) {
            shown.push_back({settings[i].ballType, 1});
            settings[i].count--;
        }
    shown.insert(shown.end(), settings.begin() + 2, settings.end());
}

void SnookerBallContainer::Show(std::vector<BallSetting>& settings) {
    shown = settings;
    count = static_cast<int>(settings.size());
    UITools::SetActive(ballTemplate, false);
    UITools::SetActive(caption, count > 0);
    // Counts of 1 and 1 need no spelling out, because the copied list already reads that way.
    if (allBalls && count >= 2 && (settings[0].count > 1 || settings[1].count > 1)) SpellOut(settings);

    const float ball = ballTemplate->Width(), pivot = container->PivotOffset().x,
                width = static_cast<float>(container->Width());
    // Positions are relative to the pivot, so the left edge lies at -pivot * width. With a width
    // of 400, a pivot of 0.5 and four balls of 50, a centred row starts at -100 and its first ball
    // stands at -75.
    const float start =
        center ? (0.5f - pivot) * width - ball * static_cast<float>(shown.size()) / 2 : -pivot * width;
    for (size_t i = 0; i < shown.size(); i++) {
        if (i == balls.size())
            balls.push_back(
                Copy(ballTemplate->Owner(), &container->Owner()).template Get<SnookerBallDisplay>());
        float x = start + ball * (static_cast<float>(i) + 0.5f);
        if (invertFill) x = (1 - pivot) * width - x;
        Transform& place = balls[i]->GetTransform();
        place.SetLocalPosition({x, 0, place.LocalPosition().z});
        balls[i]->Owner().SetActive(true);
        balls[i]->Init(shown[i], i == 0);
    }
    // Balls left from a longer row are hidden for later use, not destroyed.
    for (size_t i = shown.size(); i < balls.size(); i++)
        UITools::SetActive(balls[i], false);
}
