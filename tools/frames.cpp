// Computer opponents play whole frames against each other, without a window.

#include "CommandLine.h"
#include "OwnFolder.h"
#include "engine/data/Json.h"
#include "frames/FrameTable.h"

#include <cstdio>
#include <exception>

namespace {

constexpr const char* help =
    "frames --rules eight-ball|nine-ball|snooker|free-pyramid [--frames N] [--seed S] [--players NAME,NAME] "
    "[--reds N]\n"
    "       [--turns live|written|carried|told]\n"
    "Two computer opponents (Beginner, Amateur, Pro, Master) play N frames, the first with seed S, the next\n"
    "with S + 1. Written turns pass as states that are read back after every shot, and snooker then has its\n"
    "official rules; carried ones are also taken up by another match after each shot. Told ones too, but\n"
    "only at snooker, which keeps its plain rules. Each frame is a line of JSON; what went against the laws\n"
    "of the game stands under \"problems\".\n"
    "Exit code 1: a frame had problems or did not end.\n";

constexpr const char* turns[] = {"live", "written", "carried", "told"}; // in the order of FrameOrder::Turns

// What the command line asks for; whatever it leaves out keeps the value given here or in
// FrameOrder.
struct Request {
    FrameOrder order{.players = {"Pro", "Pro"}};
    int frames = 1;
};

// Cuts at the first comma, so "A,B,C" becomes "A" and "B,C". Whether somebody has that name is
// found out only by FrameTable::Play, which throws if not.
bool ReadPlayers(const std::string& text, std::array<std::string, 2>& players) {
    const size_t comma = text.find(',');
    if (comma == std::string::npos) return false;
    players = {text.substr(0, comma), text.substr(comma + 1)};
    return true;
}

// Options come in pairs of name and value, in any order, and a repeated one overwrites the
// earlier. False for an unknown option, a value that can't be read, or a last option without a
// value.
bool Read(int count, char** words, Request& request) {
    bool hasRules = false;
    for (int i = 1; i < count; i += 2) {
        if (i + 1 == count) return false;
        const std::string option = words[i], value = words[i + 1];
        FrameOrder& order = request.order;
        // Kept outside the loop's own result, because the rules are the one option that must be
        // given.
        if (option == "--rules") hasRules = ReadName(value, gameNames, order.game);
        const bool isRead = option == "--rules"     ? hasRules
                            : option == "--frames"  ? ReadNumber(value, request.frames)
                            : option == "--seed"    ? ReadNumber(value, order.seed)
                            : option == "--players" ? ReadPlayers(value, order.players)
                            : option == "--reds"    ? ReadNumber(value, order.reds)
                            : option == "--turns"   ? ReadName(value, turns, order.turns)
                                                    : false;
        if (!isRead) return false;
    }
    // Can only be checked after the loop, as --turns may stand before --rules.
    if (request.order.turns == FrameOrder::Turns::Told && request.order.game != OfferedGame::Snooker)
        return false;
    // The reds must be from 1 to 15 for every game, though Play hands them on only at snooker.
    return hasRules && request.frames > 0 && request.order.reds > 0 && request.order.reds <= 15;
}

Json Line(const FrameOrder& order, const PlayedFrame& frame) {
    const FrameWitness& witness = *frame.witness;
    // Sixteen hexadecimal digits and the closing zero. Short values are filled up, so 2a has
    // fourteen zeros before it, and all boards have the same length.
    char board[17];
    std::snprintf(board, sizeof board, "%016lx", frame.board);
    Json fouls = Json::Object();
    for (const auto& [name, times] : witness.fouls)
        fouls.Set(name, times);

    Json line = Json::Object();
    line.Set("rules", gameNames[static_cast<size_t>(order.game)]);
    line.Set("seed", order.seed);
    line.Set("players", Json::List({order.players[0], order.players[1]}));
    // Asks whether there is a winner, not which: seat 0 is a winner like seat 1.
    line.Set("winner", frame.winner ? Json(*frame.winner) : Json());
    line.Set("shots", witness.shots);
    line.Set("fouls", std::move(fouls));
    line.Set("points", Json::List({witness.points()[0], witness.points()[1]}));
    line.Set("longestBreak", witness.longestBreak);
    line.Set("seconds", frame.seconds);
    line.Set("board", board);
    // The key is there only if something was found, so its presence alone marks a bad frame.
    if (!witness.problems.empty()) {
        Json problems = Json::List();
        for (const std::string& problem : witness.problems)
            problems.Add(problem);
        line.Set("problems", std::move(problems));
    }
    return line;
}

int PlayAll(Request request) {
    const OwnFolder storage("frames");
    FrameTable table(storage.path);
    bool isFine = true;
    // The seed moves on in the order itself, so each line names the seed of its own frame: three
    // frames from seed 7 are 7, 8 and 9, and any of them can be played again alone.
    for (int i = 0; i < request.frames; i++, request.order.seed++) {
        const PlayedFrame frame = table.Play(request.order);
        std::puts(Line(request.order, frame).ToText().c_str());
        // Each line is out before the next frame starts, and is not lost if that one breaks off.
        std::fflush(stdout);
        // A problem doesn't stop the remaining frames. One that did not end counts here too,
        // because Play reports it as a problem.
        isFine = isFine && frame.witness->problems.empty();
    }
    return isFine ? 0 : 1;
}

} // namespace

int main(int count, char** words) {
    Request request;
    if (count == 2 && std::string(words[1]) == "--help") return std::fputs(help, stdout), 0;
    // Words that can't be read give 2, to be told from the 1 of a frame with problems.
    if (!Read(count, words, request)) return std::fputs(help, stderr), 2;
    // An unknown player or a missing hall arrives here as an exception and ends the whole run,
    // also with 1.
    try {
        return PlayAll(request);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
