/*
 * Reads a table and strikes as JSON, plays them one after the other and prints the outcome as
 * JSON. ReadSetup builds the TrialSetup, Play runs a TrialTable made from it and notes collisions
 * through a callback, and Print lays out the result. The `fields` table ties JSON names to members
 * of TrialSetup and serves the check of names, the reading and the example alike. Wrong input
 * throws, through Require or the JSON library, and main turns that into a message and exit code 1
 * before any result is printed.
 */
#include "strike/TrialTable.h"

#include "base/ExactMaths.h"
#include "base/NumberText.h"
#include "base/Quaternion.h"

#include <nlohmann/json.hpp>

#include <iostream>
#include <set>
#include <stdexcept>

using Json = nlohmann::ordered_json;

namespace {

constexpr const char* help = R"(Plays strikes on a table and tells what happens, as JSON.

  strike < table.json        play it
  strike --example           print a table with a break to start from
  strike --example | strike  what comes of that

The input, every field of it optional except "balls" or "rack":

  balls     [{"name": "0", "at": [x, z]}, ...]
  rack      a cue ball "0" and fifteen balls in a triangle with this gap in metres
  strikes   [{"ball": "0", "speed": 5, "angle": 90, "spin": [x, y, z]}, ...], one after the other.
            Angle in degrees from +z towards +x; or a "velocity" [x, z] in place of speed and angle.
            Spin in radians per second about each axis; x of speed / radius rolls a ball along +z.
  cushions  [[[x, z], [x, z], ...], ...], chains of straight pieces; a nine-foot pool table's when left out
  pockets   [{"at": [x, z], "radius": r}, ...], a ball drops once its centre is that near
  subStep   seconds, 1/60 when left out
  limit     seconds after which a strike is given up, 60 when left out
  ballRadius ballMass ballBounciness ballFriction clothSliding clothRolling sideSpinDrag
  railBounciness railFriction railHeight (of the contact above the ball's centre, in radii)
  resolver  0 or 1

Metres, seconds, kilograms. The cloth is the x-z plane.
)";

// Another float of TrialSetup needs just a row in `fields` to be accepted, read and shown by
// --example; the help text has to be changed by hand.
struct Field {
    const char* name;
    float TrialSetup::*value;
};
constexpr Field fields[] = {
    {"ballRadius", &TrialSetup::ballRadius},         {"ballMass", &TrialSetup::ballMass},
    {"ballBounciness", &TrialSetup::ballBounciness}, {"ballFriction", &TrialSetup::ballFriction},
    {"clothSliding", &TrialSetup::clothSliding},     {"clothRolling", &TrialSetup::clothRolling},
    {"sideSpinDrag", &TrialSetup::sideSpinDrag},     {"railBounciness", &TrialSetup::railBounciness},
    {"railFriction", &TrialSetup::railFriction},     {"railHeight", &TrialSetup::railHeight},
};

Json Number(float value) { return std::stod(NumberText(value)); } // 0.1 and not 0.10000000149011612
// The second number of a place is z: a Vector2 holds it in y, while a Vector3 has its own z and
// loses its height.
Json Place(Vector2 p) { return {Number(p.x), Number(p.y)}; }
Json Place(Vector3 p) { return {Number(p.x), Number(p.z)}; }
// Throws on fewer than two numbers; further ones are ignored.
Vector2 ToPlace(const Json& json) { return {json.at(0).get<float>(), json.at(1).get<float>()}; }

// Ends the whole run, as only main catches what this throws.
void Require(bool isRight, const std::string& problem) {
    if (!isRight) throw std::runtime_error(problem);
}

// A misspelt name would silently play another strike.
void AllowOnly(const Json& json, std::set<std::string> names, const char* what) {
    for (const auto& [name, value] : json.items())
        Require(names.contains(name), std::string("unknown field \"") + name + "\" in " + what);
}

TrialSetup ReadSetup(const Json& json) {
    // Play reads subStep and limit, but they have to be listed here, because the names of the
    // whole input are checked in one go.
    std::set<std::string> names{"balls",   "rack",    "strikes", "cushions",
                                "pockets", "subStep", "limit",   "resolver"};
    for (const Field& field : fields)
        names.insert(field.name);
    AllowOnly(json, names, "the table");

    TrialSetup setup = TrialSetup::PoolTable();
    // What the input leaves out keeps its value from PoolTable.
    for (const Field& field : fields)
        setup.*field.value = json.value(field.name, setup.*field.value);
    Require(setup.ballRadius > 0 && setup.ballMass > 0, "balls need a radius and a mass");
    setup.settings.resolverVersion = json.value("resolver", setup.settings.resolverVersion);
    Require(setup.settings.resolverVersion == 0 || setup.settings.resolverVersion == 1, "resolver is 0 or 1");
    // A given list replaces the default one, so an empty list means no cushions at all. The same
    // goes for pockets.
    if (json.contains("cushions")) {
        setup.cushions.clear();
        for (const Json& chain : json["cushions"]) {
            auto& points = setup.cushions.emplace_back().points;
            for (const Json& point : chain)
                points.push_back(ToPlace(point));
        }
    }
    if (json.contains("pockets")) {
        setup.pockets.clear();
        for (const Json& pocket : json["pockets"])
            setup.pockets.push_back({ToPlace(pocket.at("at")), pocket.at("radius").get<float>()});
    }
    // The rack goes in first and "balls" add to it. A ball without a name is called by the number
    // of balls before it, so behind a rack of sixteen the first becomes "16", and on an empty
    // table "0".
    if (json.contains("rack")) setup.Rack(json["rack"].get<float>());
    for (const Json& ball : json.value("balls", Json::array())) {
        AllowOnly(ball, {"name", "at"}, "a ball");
        setup.balls.push_back(
            {ball.value("name", std::to_string(setup.balls.size())), ToPlace(ball.at("at")), {}});
    }
    Require(!setup.balls.empty(), "the table has no balls");
    return setup;
}

KoruPhysics::MotionParams ReadMotion(const Json& strike) {
    AllowOnly(strike, {"ball", "speed", "angle", "velocity", "spin"}, "a strike");
    KoruPhysics::MotionParams motion;
    const float angle = strike.value("angle", 0.0f) * degreesToRadians, speed = strike.value("speed", 0.0f);
    // An angle of 90 and a speed of 5 give about (5, 0, 0), which is towards +x.
    motion.velocity = {Exact::Sin(angle) * speed, 0, Exact::Cos(angle) * speed};
    // A velocity wins over speed and angle when both are given.
    if (strike.contains("velocity")) {
        const Vector2 velocity = ToPlace(strike["velocity"]);
        motion.velocity = {velocity.x, 0, velocity.y};
    }
    if (strike.contains("spin")) {
        const Json& spin = strike["spin"];
        motion.angularVelocity = {spin.at(0).get<float>(), spin.at(1).get<float>(), spin.at(2).get<float>()};
    }
    return motion;
}

Json Balls(const TrialTable& table, const TrialSetup& setup) {
    Json balls = Json::array();
    // The bodies, their pockets and the balls of the setup share one index, so the setup's order
    // must stay as it was when the table was made.
    for (size_t i = 0; i < table.balls.size(); i++) {
        Json ball{{"name", setup.balls[i].name}};
        const KoruPhysics::PhysicsBody& body = *table.balls[i];
        if (table.pocketOf[i] >= 0)
            ball["pocket"] = table.pocketOf[i];
        else
            ball["at"] = Place(body.currentTransform.position);
        // Left out for a ball at rest. It can appear when the limit ends a strike before the balls
        // have stopped.
        if (body.myMotion.isMoving()) ball["velocity"] = Place(body.myMotion.velocity);
        balls.push_back(ball);
    }
    return balls;
}

Json Play(const Json& input) {
    const TrialSetup setup = ReadSetup(input);
    const float subStep = input.value("subStep", 1 / 60.0f), limit = input.value("limit", 60.0f);
    // Refuses zero and negative steps as well.
    Require(subStep >= 1e-5f, "subStep is too small");
    TrialTable table(setup);
    Json collisions;
    // Stays subscribed through all strikes and writes into `collisions` by reference, so that
    // variable lives outside the loop.
    const auto note = [&](KoruPhysics::Collision& collision) {
        collisions.push_back(
            {{"time", Number(collision.currentWorldTimeOfImpact)},
             {"between", {table.NameOf(collision.body1.body), table.NameOf(collision.body2.body)}},
             {"at", Place(collision.collisionPoint)}});
    };
    table.world.onCollision.Add(note);

    Json strikes = Json::array();
    for (const Json& strike : input.value("strikes", Json::array())) {
        const std::string name = strike.value("ball", setup.balls[0].name);
        size_t struck = 0;
        // Of several balls with the same name the first is struck. A search that finds none ends
        // at the size of the list, which the next check catches.
        while (struck < setup.balls.size() && setup.balls[struck].name != name)
            struck++;
        Require(struck < setup.balls.size(), "there is no ball \"" + name + "\"");
        // The table is not set up again between strikes: each starts from where the last one left
        // the balls, and a potted ball stays down.
        Require(table.pocketOf[struck] < 0, "ball \"" + name + "\" is in a pocket");
        table.balls[struck]->ApplyForce(ReadMotion(strike));
        // Keeps the collisions of earlier strikes out of this one. An empty array and not null, so
        // that a strike without any prints [].
        collisions = Json::array();
        const float seconds = table.PlayToRest(subStep, limit);
        strikes.push_back(
            {{"seconds", Number(seconds)}, {"collisions", collisions}, {"balls", Balls(table, setup)}});
    }
    return {{"strikes", strikes}};
}

Json Example() {
    const TrialSetup setup = TrialSetup::PoolTable();
    // The extra braces make "strikes" a list with one object in it.
    Json table{{"rack", 0.00005}, {"strikes", {{{"ball", "0"}, {"speed", 8}, {"angle", 90}}}}};
    for (const Field& field : fields)
        table[field.name] = Number(setup.*field.value);
    for (const auto& cushion : setup.cushions) {
        // Starts as null and becomes an array with the first push_back, as do the lists of
        // cushions and pockets.
        Json chain;
        for (const Vector2 point : cushion.points)
            chain.push_back(Place(point));
        table["cushions"].push_back(chain);
    }
    for (const auto& pocket : setup.pockets)
        table["pockets"].push_back({{"at", Place(pocket.position)}, {"radius", Number(pocket.radius)}});
    return table;
}

// What holds no object stands on one line.
void Print(const Json& json, const std::string& indent) {
    // The search starts behind the value's own first character: {"at":[0,1]} stays on one line,
    // while [{"a":1}] is broken up. A brace inside a string counts too, which changes only the
    // layout.
    const bool isDeep = json.is_structured() && json.dump().find('{', 1) != std::string::npos;
    if (!isDeep) {
        std::cout << json.dump();
        return;
    }
    const std::string deeper = indent + "  ";
    // The first round prints the opening bracket and later ones a comma. That works because a deep
    // value has at least one member; empty ones were printed above.
    const char* separator = json.is_object() ? "{" : "[";
    for (const auto& [name, value] : json.items()) {
        std::cout << separator << '\n' << deeper;
        if (json.is_object()) std::cout << Json(name).dump() << ": ";
        Print(value, deeper);
        separator = ",";
    }
    std::cout << '\n' << indent << (json.is_object() ? '}' : ']');
}

} // namespace

int main(int count, char** arguments) {
    const std::string option = count > 1 ? arguments[1] : "";
    if (option == "--help" || option == "-h") {
        std::cout << help;
        return 0;
    }
    try {
        Require(option.empty() || option == "--example", "unknown option " + option + "; try --help");
        // Without an option the table is awaited on standard input.
        Print(option.empty() ? Play(Json::parse(std::cin)) : Example(), "");
        std::cout << '\n';
    } catch (const std::exception& problem) {
        std::cerr << "strike: " << problem.what() << '\n';
        return 1;
    }
}
