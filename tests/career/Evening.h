#pragma once

#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "foundation/core/RecordFolder.h"
#include "play/TestMatch.h"
#include "play/stages/WinScreenParams.h"

#include <gtest/gtest.h>

// A match that ends as the test says.
class ToldGame : public PoolGameType {
public:
    FIELDS(ToldGame, Component)

    ChallengeScore score;
    ChallengeScore GetChallengeScore() const override { return score; }
    int GetScoreForPlayer(int) const override { return score.points; }
    int totalScore() const override { return score.points; }
};

// The saves of a device, in place before anything of the game asks for them.
struct BroughtSaves {
    BroughtSaves(TestGame& game, const TestFolder& device) {
        game.BringFiles(device.path);
        RecordFolder::Open();
    }
};

// The game on one device, started again and again, without a window.
class Evening : public TestGame, private BroughtSaves {
public:
    explicit Evening(const TestFolder& device) : BroughtSaves(*this, device), device(device) {
        StageResults::Show.Set([this](auto, auto shown) {
            result = std::move(shown);
            results++;
        });
    }
    ~Evening() {
        CloseWindow(device.path);
        StageResults::Show.Set({}); // a match that is still on ends after this object
    }

    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();

    // What the result screen would have shown last.
    std::shared_ptr<WinScreenParams> result;
    int results = 0;

    using Option = PoolMatchEventsDelegate::MatchContinueOption;
    // Reports the end twice, as a match may do whose player leaves at once.
    Option Tell(const std::shared_ptr<PoolGameParams>& params, bool isWon, ChallengeScore score = {}) {
        result = nullptr;
        starter.gameParams = params;
        SceneObject& object = GetScene().Make("Told match");
        auto& match = object.Add<TestMatch>();
        auto& game = object.Add<ToldGame>();
        match.starter = &starter;
        match.gameType = &game;
        game.match = &match;
        game.score = score;
        match.lastHitBallParams.newVelocity = {1, 0, 0};
        match.TellOwnerOfStart();
        const Option option = match.TellOwnerOfEnd(isWon) ? Option::Continue : Option::StopExecution;
        if (isWon && !match.TellOwnerOfEnd(false, true)) ADD_FAILURE() << "it was told twice";
        Frame();
        object.Destroy();
        return option;
    }

private:
    const TestFolder& device;
};
