// shots [--rules eight-ball|nine-ball|snooker] [--shots N] [--players NAME,NAME] [--show KIND,KIND]
// Computer opponents play N shots, and each is asked whether it is of one of the kinds that remarks, goals
// and replays know. Says how often each was found; "--show" also writes down ten of a kind: who touched what
// and where, in hundredths of a metre from the middle.

#include "CommandLine.h"
#include "frames/FrameTable.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/ShotClassificationParametersDB.h"
#include "table/PoolBall.h"

#include <cmath>
#include <cstdio>
#include <filesystem>
#include <unistd.h>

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
            if (!ShotClassifierFactory::IsShotOfKind(*match.gameType, kind, playsOn)) continue;
            found[i]++;
            foundPots[i] += isPot;
            if (shown[i].size() < 10) shown[i].push_back(WayOf(match, hit));
        }
    }
};

} // namespace

int main(int count, char** words) {
    FrameOrder order{.players = {"Amateur", "Pro"}};
    int wanted = 2000;
    std::string show;
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string option = words[i], value = words[i + 1];
        if (option == "--rules") ReadName(value, gameNames, order.game);
        if (option == "--shots") ReadNumber(value, wanted);
        if (option == "--players")
            order.players = {value.substr(0, value.find(',')), value.substr(value.find(',') + 1)};
        if (option == "--show") show = "," + value + ",";
    }
    Count counted;
    order.onShot = [&](PoolMatch& match, bool playsOn) { counted.See(match, playsOn); };
    const Files::Path storage =
        std::filesystem::temp_directory_path() / ("pool-shots-" + std::to_string(::getpid()));
    {
        FrameTable table(storage);
        for (; counted.shots < wanted; order.seed++)
            table.Play(order);
    }
    std::filesystem::remove_all(storage);
    std::printf("%d shots, %d pots\n", counted.shots, counted.pots);
    for (int i = 1; i < kinds; i++) {
        const std::string name = EnumText(static_cast<ClassifierType>(i));
        std::printf("%-26s %5d %5d\n", name.c_str(), counted.found[i], counted.foundPots[i]);
        if (show.find("," + name + ",") == std::string::npos) continue;
        for (const std::string& way : counted.shown[i])
            std::printf("    %s\n", way.c_str());
    }
}
