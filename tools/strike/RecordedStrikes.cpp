/*
 * Rebuilds recorded strikes from a layout name, a seed and a few numbers, plays them and sums up
 * the end in a hash; it also reads and writes the list of them as text. Setup draws its positions
 * from one seeded Random, so the number and order of the draws belong to the record: changing them
 * moves the balls and with them the hashes.
 */
#include "strike/RecordedStrikes.h"

#include "base/ExactMaths.h"
#include "base/NumberText.h"
#include "base/Random.h"

#include <iomanip>
#include <iostream>
#include <sstream>

namespace {

bool IsFree(const TrialSetup& setup, Vector2 place) {
    for (const TrialBall& ball : setup.balls)
        if (Distance(ball.position, place) < 2 * setup.ballRadius) return false;
    return true;
}

// Draws again until no ball is nearer than a diameter, so how many numbers it uses up depends on
// the balls already placed.
Vector2 FreePlace(const TrialSetup& setup, Random& random) {
    for (;;) {
        const float x = random.Range(-1.2f, 1.2f), z = random.Range(-0.6f, 0.6f);
        if (IsFree(setup, {x, z})) return {x, z};
    }
}

} // namespace

TrialSetup RecordedStrike::Setup() const {
    TrialSetup setup = TrialSetup::PoolTable();
    setup.settings.resolverVersion = resolver;
    Random random(seed);
    const auto add = [&](Vector2 place) {
        setup.balls.push_back({std::to_string(setup.balls.size()), place, {}});
    };
    if (layout == "break") {
        setup.Rack(random.Range(0.0f, 0.0001f));
    } else if (layout == "cluster") {
        setup.Rack(random.Range(0.0f, 0.0001f));
        // Starts at 2 to keep the cue ball and the ball it is aimed at. Range has to leave out its
        // upper end, or erase would reach past the last ball.
        for (int gone = random.Range(4, 10); gone > 0; gone--)
            setup.balls.erase(setup.balls.begin() + random.Range(2, static_cast<int>(setup.balls.size())));
    } else if (layout == "jaws") {
        const int pocket = random.Range(0, 6);
        // Moves the pocket's position 7 % towards the middle of the table: 1.00 becomes 0.93.
        const Vector2 mouth = setup.pockets[static_cast<size_t>(pocket)].position * 0.93f;
        add(FreePlace(setup, random));
        // Braces evaluate from left to right, so x is drawn before z with every compiler; for
        // arguments in parentheses the order is open.
        add(mouth + Vector2{random.Range(-0.01f, 0.01f), random.Range(-0.01f, 0.01f)});
    } else {
        // Any layout not named above lands here: "cut" gets two balls, another name sixteen.
        for (int balls = layout == "cut" ? 2 : 16; balls > 0; balls--)
            add(FreePlace(setup, random));
    }
    const Vector2 aim = (setup.balls[1].position - setup.balls[0].position).Normalized();
    const float cosine = Exact::Cos(angle), sine = Exact::Sin(angle);
    // Turns the aim by `angle` in the x-z plane, where y of a Vector2 stands for z. An aim of (1,
    // 0) turned by 0.1 radians gives about (0.995, 0, 0.0998) times the speed.
    setup.balls[0].motion = {Vector3{aim.x * cosine - aim.y * sine, 0, aim.x * sine + aim.y * cosine} * speed,
                             spin};
    return setup;
}

uint64_t RecordedStrike::Play() const {
    TrialTable table(Setup());
    table.PlayToRest(subStep);
    return table.Hash();
}

std::vector<RecordedStrike> ReadStrikes(std::istream& file) {
    std::vector<RecordedStrike> strikes;
    for (std::string line; std::getline(file, line);) {
        if (line.empty() || line[0] == '#') continue;
        std::istringstream text(line);
        RecordedStrike s;
        // A line with a missing or unreadable field is skipped without a message. Only the hash is
        // hexadecimal, so std::hex comes just before it.
        if (text >> s.layout >> s.seed >> s.speed >> s.angle >> s.spin.x >> s.spin.y >> s.spin.z >>
            s.subStep >> s.resolver >> std::hex >> s.hash)
            strikes.push_back(s);
    }
    return strikes;
}

void WriteStrikes(std::ostream& file, const std::vector<RecordedStrike>& strikes) {
    file << "# layout seed speed angle spin-x spin-y spin-z sub-step resolver hash\n";
    for (const RecordedStrike& s : strikes) {
        file << s.layout << ' ' << s.seed;
        for (const float value : {s.speed, s.angle, s.spin.x, s.spin.y, s.spin.z, s.subStep})
            file << ' ' << NumberText(value);
        // std::hex sticks to the stream, so without std::dec the next line's seed would be written
        // in hexadecimal.
        file << ' ' << s.resolver << ' ' << std::hex << std::setw(16) << std::setfill('0') << s.hash
             << std::dec << '\n';
    }
}
