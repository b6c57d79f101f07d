/*
 * Lets computer opponents play and keeps statistics of their shots. FrameTable reports shots
 * through onShot, and Count::See then puts the match's current hit to the classifiers and to
 * Tries, which sorts balls sent towards a pocket by the distance they had to go. The loop in main
 * takes one seed after the other until enough shots are counted, and Print writes the tables at
 * the end. The Count has to outlive the playing, as the callback holds a reference to it.
 */
#include "CommandLine.h"
#include "OwnFolder.h"
#include "base/Vector3Ex.h"
#include "frames/FrameTable.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/ShotClassificationParametersDB.h"
#include "rules/framework/TableStateCheck.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <exception>

namespace {

constexpr const char* use =
    R"(shots [--rules eight-ball|nine-ball|snooker] [--shots N] [--seed S] [--players NAME,NAME] [--show KIND,KIND]
Computer opponents play N shots, and each is asked whether it is of one of the kinds that remarks, goals and
replays know. Says how often each was found; "--show" also writes down ten of a kind: who touched what and
where, in hundredths of a metre from the middle. Then, how often a ball went in that was played towards a
pocket, by its way there.)";

// Rests on PotOpponentBalls being the last value of the enum. The loops over kinds start at 1 and
// leave out the value 0.
constexpr int kinds = static_cast<int>(ClassifierType::PotOpponentBalls) + 1;

// A point at x = 0.256 and z = -0.5 reads as 26,-50; the height is left out.
std::string Place(Vector3 point) {
    return std::to_string(std::lround(point.x * 100)) + "," + std::to_string(std::lround(point.z * 100));
}

std::string WayOf(const PoolMatch& match, const HitInfo& hit) {
    std::string way = "from " + Place(hit.hitBallParams.cueBallPosition);
    for (const auto& event : hit.events) {
        // The cue's own hit adds nothing, as the text already begins with where the cue ball
        // stood.
        if (event->type == CollisionEvent::Type::BallHitByCue) continue;
        const auto name = [&](const PoolBall& ball) {
            return &ball == match.cueBall.Get() ? std::string("white") : EnumText(ball.myType);
        };
        // The order of the cases matters: a second ball is asked for first, then a pot, and only
        // what is neither becomes a jaw or a rail.
        way += "; " + name(*event->ball1) +
               (event->ball2 ? " and " + name(*event->ball2)
                : event->pot ? " drops"
                : event->staticBody && event->staticBody->tag == PoolGameType::LipTag ? " jaw"
                                                                                      : " rail") +
               " " + Place(event->collision.collisionPoint);
    }
    return way;
}

// Balls that were played towards a pocket, no thinner than a half ball, by their way there.
struct Tries {
    // One row of the table: balls with at most `to` metres to go, but more than the row before
    // allows.
    struct Way {
        float to; // metres
        int tries = 0, pots = 0;
    };
    // The limits have to ascend, because See takes the first that is large enough: 0.3 m falls
    // into the row of 0.4. The last must exceed any way on a table, since See counts on finding a
    // row.
    Way ways[4] = {{0.15f}, {0.4f}, {0.8f}, {10}};

    void See(const PoolMatch& match, HitInfo& hit) {
        const auto& touches = hit.GetEventsOfType(CollisionEvent::Type::BallHitBall, true);
        // Breaks, fouls and shots that touch no ball are left out. Of the rest only the first ball
        // touched is looked at.
        if (touches.empty() || hit.startTurnParams.isFirstBreak || hit.isFoul) return;
        const CollisionEvent& touch = *touches.front();
        PoolBall* ball = touch.GetOtherBall(match.cueBall.Get());
        const std::optional<float> way = WayToPocket(match, hit, touch, *ball);
        if (!way) return;
        Way& among = *std::ranges::find_if(ways, [&](const Way& known) { return *way <= known.to; });
        among.tries++;
        // A pot counts whichever pocket the ball dropped into, not only the one it was judged to
        // be sent to.
        among.pots += hit.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallPotted, ball) != nullptr;
    }

private:
    // At 30 degrees the cue ball's path runs 2r * sin 30 = r beside the other ball's centre, which
    // is the half ball. A smaller cosine means a thinner cut.
    static constexpr float halfBall = 0.866f, roughly = 0.9f; // cosines of 30 and 26 degrees

    // To the pocket that lies nearest to the way on which the cue ball sent the ball.
    static std::optional<float> WayToPocket(const PoolMatch& match, HitInfo& hit, const CollisionEvent& touch,
                                            const PoolBall& ball) {
        const TableConfig& config = *match.starter->selectedTableConfig;
        const Vector3 place = hit.stateAtStart.GetBallState(&ball)->transform.position;
        // The ball is pushed along the line between the two centres at contact, so this needs the
        // cue ball's position at the collision and not the one at the start.
        const Vector3 cue =
            touch.collision.CollidingBodyForBody(&match.cueBall->body()).transformAtCollision.position;
        const Vector3 sent = Vector3Ex::OnGround(place - cue).Normalized();
        std::optional<float> way;
        float nearest = roughly;
        for (const TablePocket& pocket : config.table->pockets) {
            const BallPocketState state = TableStateCheck::CreateBallPocketState(
                config, pocket, hit.hitBallParams.cueBallPosition, place);
            const float along = Dot(sent, state.ballToPocketDirection);
            // `nearest` is a cosine, so larger means closer in direction: of open pockets at 0.93
            // and 0.97 the second wins. A blocked pocket leaves `nearest` alone, so it cannot shut
            // out an open one that lies further off.
            if (!state.hittable || state.dotWithBallDirection < halfBall || along < nearest) continue;
            if (IsBlocked(hit, state, ball, config.ballRadius())) continue;
            nearest = along;
            way = state.ballToPocketDistance;
        }
        return way;
    }

    static bool IsBlocked(const HitInfo& hit, const BallPocketState& pot, const PoolBall& played,
                          float radius) {
        // `along` is how far another ball lies down the line to the pocket; what remains of `from`
        // is its distance beside that line. Two balls cannot pass with less than two radii between
        // their centres: with a radius of 0.03, one that lies 0.05 beside the line blocks.
        return std::ranges::any_of(hit.stateAtStart.state, [&](const BallState& other) {
            if (!other.isInGame || other.ball == &played || other.ball == hit.cueBall()) return false;
            const Vector3 from = Vector3Ex::OnGround(other.transform.position) - pot.ballPos;
            const float along = Dot(from, pot.ballToPocketDirection);
            return along > 0 && along < pot.ballToPocketDistance &&
                   (from - pot.ballToPocketDirection * along).Magnitude() < 2 * radius;
        });
    }
};

struct Count {
    Tries tries;
    int shots = 0, pots = 0;
    int found[kinds] = {}, foundPots[kinds] = {};
    std::vector<std::string> shown[kinds];

    void See(PoolMatch& match, bool playsOn) {
        HitInfo& hit = *match.gameType->currentHit;
        tries.See(match, hit);
        shots++;
        // Without `playsOn` a dropped ball does not count as a pot.
        const bool isPot = playsOn && !hit.GetEventsOfType(CollisionEvent::Type::BallPotted, false).empty();
        pots += isPot;
        for (int i = 1; i < kinds; i++) {
            const auto kind = static_cast<ClassifierType>(i);
            // One shot can be of several kinds, so the counts of the kinds may add up to more than
            // the shots.
            if (!ShotClassifierFactory::IsShotOfKind(*match.gameType, kind, playsOn, nullptr)) continue;
            found[i]++;
            foundPots[i] += isPot;
            if (shown[i].size() < 10) shown[i].push_back(WayOf(match, hit));
        }
    }
};

struct Request {
    FrameOrder order{.players = {"Amateur", "Pro"}};
    int shots = 2000;
    // Print looks for a name with a comma on both sides, so a lone comma matches none.
    std::string show = ",";
};

bool Read(int count, char** words, Request& request) {
    for (int i = 1; i < count; i += 2) {
        // Options come in pairs, so a last word without a value is refused.
        if (i + 1 == count) return false;
        const std::string option = words[i], value = words[i + 1];
        const size_t comma = value.find(',');
        // Without a comma, --players falls through to the last branch, where no option fits, and
        // is refused as well.
        if (option == "--players" && comma != std::string::npos)
            request.order.players = {value.substr(0, comma), value.substr(comma + 1)};
        else if (option == "--show")
            request.show = "," + value + ",";
        else if (!(option == "--rules" && ReadName(value, gameNames, request.order.game)) &&
                 !(option == "--shots" && ReadNumber(value, request.shots)) &&
                 !(option == "--seed" && ReadNumber(value, request.order.seed)))
            return false;
    }
    return true;
}

void Print(const Count& counted, const std::string& show) {
    std::printf("%d shots, %d pots\n", counted.shots, counted.pots);
    for (int i = 1; i < kinds; i++) {
        const std::string name = EnumText(static_cast<ClassifierType>(i));
        std::printf("%-26s %5d %5d\n", name.c_str(), counted.found[i], counted.foundPots[i]);
        // The commas keep a name from matching as a part of a longer one.
        if (show.find("," + name + ",") == std::string::npos) continue;
        for (const std::string& way : counted.shown[i])
            std::printf("    %s\n", way.c_str());
    }
    std::puts("way to the pocket   tries  potted");
    // A row without tries prints 0 % instead of dividing by zero; 3 pots in 12 tries print 25 %.
    for (const Tries::Way& way : counted.tries.ways)
        std::printf("up to %4.1f m         %5d   %3.0f %%\n", way.to, way.tries,
                    100.0 * way.pots / std::max(1, way.tries));
}

} // namespace

int main(int count, char** words) {
    if (TellsUse(count, words, use)) return 0;
    Request request;
    if (!Read(count, words, request)) return std::fprintf(stderr, "%s\n", use), 2;
    Count counted;
    request.order.onShot = [&](PoolMatch& match, bool playsOn) { counted.See(match, playsOn); };
    const OwnFolder storage("shots");
    try {
        FrameTable table(storage.path);
        // The count is looked at only between calls of Play, so the last call may carry it past
        // the number asked for. A new seed each time keeps the games from repeating.
        for (; counted.shots < request.shots; request.order.seed++)
            table.Play(request.order);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    Print(counted, request.show);
    return 0;
}
