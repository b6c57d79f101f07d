/*
 * Declares the layer on which the player picks the number of balls and the format for a match
 * against a stage's opponent. Its choices are lists of small records that pair a value with the
 * object marking it, so a setter only has to compare each record with the new value. The stage
 * comes in through the static Show, and the private methods work from it.
 */
#pragma once

#include "cues/PoolCueConfig.h"
#include "play/PoolGameParams.h"
#include "ui/navigation/UILayer.h"

#include <memory>
#include <vector>

class AvatarDisplay;
class Label;
class UIStyledItem;
struct StageDefinition;

// Snooker against somebody of the career, with as many reds as there is time for.
class PracticePlayerLayer : public UILayer {
public:
    struct BallsDesc {
        int ballsCount = 0;
        Ref<SceneObject> chosen; // shown on the choice that holds
        FIELDS(BallsDesc, NoBase, ballsCount, chosen)
    };
    struct RulesDesc {
        PoolGameParams::Format format = PoolGameParams::Format::ShootOut;
        Ref<SceneObject> chosen;
        FIELDS(RulesDesc, NoBase, format, chosen)
    };
    // Holds the current choice as well as the first one: SetBallCount overwrites it, and it stays
    // for the next time the layer is enabled.
    int ballCount = 6;
    PoolGameParams::Format format = PoolGameParams::Format::ShootOut;
    std::vector<RulesDesc> rulesList;
    std::vector<BallsDesc> ballCountList;
    Ref<AvatarDisplay> avatar;
    Ref<Label> playerNameLabel, playerTypeLabel, ageLabel, descriptionLabel, lessLabel, energyLabel;
    std::vector<Ref<UIStyledItem>> stars; // how strong he is
    Ref<SceneObject> energy;
    FIELDS(PracticePlayerLayer, UILayer, ballCount, format, rulesList, ballCountList, avatar, playerNameLabel,
           playerTypeLabel, ageLabel, descriptionLabel, lessLabel, energyLabel, stars, energy)

    static void Show(std::shared_ptr<StageDefinition> stage);

    void ListOperations(OperationList& list) override;
    void SetBallCount(int count);
    // These two take no argument, so each can be listed as an operation of its own, while
    // SetFormat stays private.
    void SetClassic() { SetFormat(PoolGameParams::Format::Clasic); }
    void SetShootOut() { SetFormat(PoolGameParams::Format::ShootOut); }
    void OnPlay();
    void OnMenu();

private:
    void OnEnabled() override;
    void SetFormat(PoolGameParams::Format format);
    PoolCueConfig::EnergyReduction EnergyNeeded() const;

    // Not among the FIELDS; Show sets it. It is null until then, and EnergyNeeded and OnPlay need
    // it set.
    std::shared_ptr<StageDefinition> stage;
};
