#pragma once

#include "play/TestMatch.h"

#include <sstream>
#include <string>

inline PoolBallType NumberedBall(int number) { // 1 to 15
    return static_cast<PoolBallType>(static_cast<int>(PoolBallType::PoolBall1) + number - 1);
}

// Two seats, and the fifteen balls of pool in a line.
inline void SeatTwoAtFifteenBalls(TestMatch& match, PoolGameType& game, TestTable& table) {
    match.seats.assign(2,
                       [](SceneObject& object) -> PoolPlayerBase& { return object.Add<PoolPlayerBase>(); });
    game.Init(match, nullptr);
    match.Init(table.starter, game);
    match.CreatePlayer1();
    match.CreatePlayer2();
    match.cueBall->MoveInGame(match);
    for (int number = 1; number <= 15; number++) {
        PoolBall& ball = match.CreateBall(1);
        ball.Init(NumberedBall(number), &match);
        ball.MoveInGame(match);
        ball.body().currentTransform.position = {0.1f * static_cast<float>(number) - 1, 0, 0};
    }
}

// Writes shots in words, for rules to judge: "c9 9| 5v cv" sends the cue ball to the nine, the nine to a
// cushion, the five down and the cue ball after it. Snooker balls are r for the next red in play, y, g, n
// (the brown), b, p and k.
class HandedShots {
public:
    explicit HandedShots(PoolMatch& match) : match(match) {}

    PoolBall& Ball(const std::string& name) const {
        if (name == "c") return *match.cueBall;
        const PoolBallType type = TypeOf(name);
        PoolBall* found = nullptr;
        for (const Ref<PoolBall>& ball : match.balls)
            if (ball->myType == type && (!found || !found->inGame)) found = ball.Get();
        return found ? *found : throw std::out_of_range("no ball " + name);
    }

    // Into the book of the shot, and out of the game.
    void Write(HitInfo& hit, const std::string& shot) const {
        std::istringstream words(shot);
        for (std::string word; words >> word;) {
            const char last = word.back();
            if (last != '|' && last != 'v') {
                hit.BallHitBall(*match.cueBall, Ball(word.substr(1)), {});
                continue;
            }
            PoolBall& ball = Ball(word.substr(0, word.size() - 1));
            if (last == '|') {
                hit.BallHitSide(ball, cushion);
                continue;
            }
            hit.BallPotted(ball, Pocket(0));
            ball.MoveOutOfGame(match, false);
        }
    }

    const TablePocket& PocketOf(size_t index) const {
        return match.starter->selectedTableConfig->table->pockets[index];
    }
    KoruPhysics::PhysicsBody& Pocket(size_t index) const {
        const PocketDefinition* definition = PocketOf(index).definition.Get();
        for (KoruPhysics::PhysicsBody* body : match.world->physicsBodies())
            if (body->GetUserData<PocketDefinition>() == definition) return *body;
        throw std::out_of_range("no such pocket");
    }

private:
    static PoolBallType TypeOf(const std::string& name) {
        const size_t snooker = std::string("rygnbpk").find(name);
        return snooker != std::string::npos
                   ? static_cast<PoolBallType>(static_cast<size_t>(PoolBallType::RedBall) + snooker)
                   : NumberedBall(std::stoi(name));
    }

    PoolMatch& match;
    mutable KoruPhysics::PhysicsBody cushion;
};
