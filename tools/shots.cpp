// shots [--rules eight-ball|nine-ball|snooker] [--shots N] [--players NAME,NAME] [--show KIND,KIND]
// Computer opponents play N shots, and each is asked whether it is of one of the kinds that remarks, goals
// and replays know. Says how often each was found; "--show" also writes down ten of a kind: who touched what
// and where, in hundredths of a metre from the middle.

#include "CommandLine.h"
#include "OwnFolder.h"
#include "frames/FrameTable.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/ShotClassificationParametersDB.h"
#include "table/PoolBall.h"

#include <cmath>
#include <cstdio>
#include <exception>

namespace {

constexpr int kinds = static_cast<int>(ClassifierType::PotOpponentBalls) + 1;

std::string Place(Vector3 point) {
    return std::to_string(std::lround(point.x * 100)) + "," + std::to_string(std::lround(point.z * 100));
}

std::string WayOf(const PoolMatch& match, const HitInfo& hit) {
    std::string way = "from " + Place(hit.hitBallParams.cueBallPosition);
    for (const auto& event : hit.events) {
        if (event->type == CollisionEvent::Type::BallHitByCue) continue;
        const auto name = [&](const PoolBall& ball) {
            return &ball == match.cueBall.Get() ? std::string("white") : EnumText(ball.myType);
        };
        way += "; " + name(*event->ball1) +
               (event->ball2 ? " and " + name(*event->ball2)
                : event->pot ? " drops"
                : event->staticBody && event->staticBody->tag == PoolGameType::LipTag ? " jaw"
                                                                                      : " rail") +
               " " + Place(event->collision.collisionPoint);
    }
    return way;
}

struct Count {
    int shots = 0, pots = 0;
    int found[kinds] = {}, foundPots[kinds] = {};
    std::vector<std::string> shown[kinds];

    void See(PoolMatch& match, bool playsOn) {
        HitInfo& hit = *match.gameType->currentHit;
        shots++;
        const bool isPot = playsOn && !hit.GetEventsOfType(CollisionEvent::Type::BallPotted, false).empty();
        pots += isPot;
        for (int i = 1; i < kinds; i++) {
            const auto kind = static_cast<ClassifierType>(i);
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
    std::string show = ",";
};

bool Read(int count, char** words, Request& request) {
    for (int i = 1; i < count; i += 2) {
        if (i + 1 == count) return false;
        const std::string option = words[i], value = words[i + 1];
        const size_t comma = value.find(',');
        if (option == "--players" && comma != std::string::npos)
            request.order.players = {value.substr(0, comma), value.substr(comma + 1)};
        else if (option == "--show")
            request.show = "," + value + ",";
        else if (!(option == "--rules" && ReadName(value, gameNames, request.order.game)) &&
                 !(option == "--shots" && ReadNumber(value, request.shots)))
            return false;
    }
    return true;
}

void Print(const Count& counted, const std::string& show) {
    std::printf("%d shots, %d pots\n", counted.shots, counted.pots);
    for (int i = 1; i < kinds; i++) {
        const std::string name = EnumText(static_cast<ClassifierType>(i));
        std::printf("%-26s %5d %5d\n", name.c_str(), counted.found[i], counted.foundPots[i]);
        if (show.find("," + name + ",") == std::string::npos) continue;
        for (const std::string& way : counted.shown[i])
            std::printf("    %s\n", way.c_str());
    }
}

} // namespace

int main(int count, char** words) {
    Request request;
    if (!Read(count, words, request))
        return std::fputs("shots [--rules eight-ball|nine-ball|snooker] [--shots N] [--players NAME,NAME] "
                          "[--show KIND,KIND]\n",
                          stderr),
               2;
    Count counted;
    request.order.onShot = [&](PoolMatch& match, bool playsOn) { counted.See(match, playsOn); };
    const OwnFolder storage("shots");
    try {
        FrameTable table(storage.path);
        for (; counted.shots < request.shots; request.order.seed++)
            table.Play(request.order);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    Print(counted, request.show);
    return 0;
}
