#pragma once

#include "play/TestMatch.h"

#include <sstream>
#include <string>

// Writes shots in words, for rules to judge: "c9 9| 5v cv" sends the cue ball to the nine, the nine to a
// cushion, the five down and the cue ball after it.
class HandedShots {
public:
    explicit HandedShots(PoolMatch& match) : match(match) {}

    PoolBall& Ball(const std::string& name) const {
        if (name == "c") return *match.cueBall;
        const int number = std::stoi(name);
        for (const Ref<PoolBall>& ball : match.balls)
            if (GetBallNumber(ball->myType) == number) return *ball;
        throw std::out_of_range("no ball " + name);
    }

    // Into the book of the shot, and out of the game.
    void Write(HitInfo& hit, const std::string& shot) const {
        std::istringstream words(shot);
        for (std::string word; words >> word;) {
            if (word.front() == 'c' && word.size() > 1 && std::isdigit(word[1])) {
                hit.BallHitBall(*match.cueBall, Ball(word.substr(1)), {});
                continue;
            }
            PoolBall& ball = Ball(word.substr(0, word.size() - 1));
            if (word.back() == '|') {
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
    PoolMatch& match;
    mutable KoruPhysics::PhysicsBody cushion;
};
