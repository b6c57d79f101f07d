/*
 * Replays recorded strikes and compares the hash of each outcome with the one in the file, which
 * shows whether this build computes the same bits. With --record the new hashes replace the old
 * ones in the file.
 */
#include "CommandLine.h"
#include "strike/RecordedStrikes.h"

#include <fstream>
#include <iostream>

constexpr const char* use =
    R"(same_bits [FILE [--record]]
Plays the recorded strikes again and compares where the balls end. With --record it writes what it finds
instead: only when the physics is meant to change.)";

// The script beside this file builds it in several ways.
int main(int count, char** arguments) {
    if (TellsUse(count, arguments, use)) return 0;
    const std::string path = count > 1 ? arguments[1] : "tests/physics/strikes.txt";
    const bool isRecording = count > 2 && std::string(arguments[2]) == "--record";
    std::ifstream file(path);
    std::vector<RecordedStrike> strikes = ReadStrikes(file);
    int different = 0;
    for (RecordedStrike& strike : strikes) {
        const uint64_t hash = strike.Play();
        if (hash == strike.hash) continue;
        // The count runs on past five while the messages stop; when recording it stays 0.
        if (!isRecording && ++different <= 5)
            std::cout << "  " << strike.layout << ' ' << strike.seed << " ends differently\n";
        strike.hash = hash;
    }
    if (isRecording) {
        std::ofstream recorded(path);
        WriteStrikes(recorded, strikes);
    }
    std::cout << strikes.size() - static_cast<size_t>(different) << " of " << strikes.size()
              << " strikes the same\n";
    // A file without strikes, or one that cannot be read, fails too.
    return strikes.empty() || different ? 1 : 0;
}
