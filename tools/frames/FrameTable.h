#pragma once

#include "engine/core/Application.h"
#include "frames/FrameWitness.h"

class PoolStarter;

struct FrameOrder {
    // Written turns pass as states, and snooker has its official rules. Carried ones are also taken up by
    // another match after each shot, and so are told ones, which keep the plain rules.
    enum class Turns { Live, Written, Carried, Told };

    OfferedGame game = OfferedGame::Snooker;
    std::array<std::string, 2> players;
    int reds = 15;
    Turns turns = Turns::Live;
    uint64_t seed = 0;
    FrameWitness::OnShot onShot; // for whoever wants to look at each
};

// How a frame went.
struct PlayedFrame {
    std::shared_ptr<FrameWitness> witness;
    std::optional<int> winner; // none when it did not end
    int seconds = 0;           // that it would have taken in the window
    uint64_t board = 0;        // hash of where all balls ended
};

// The game without a window, with a clock that runs as fast as the machine can.
class FrameTable {
public:
    explicit FrameTable(Files::Path storage);
    ~FrameTable();

    // Depends on the order alone, not on frames that were played before or on the machine.
    PlayedFrame Play(const FrameOrder& order);

private:
    // Budgets of work never run out, so all searches end alike.
    class StillTime : public TimeSource {
        double SteadySeconds() override { return 0; }
        Ticks UtcNow() override { return unixEpochTicks; }
        Ticks LocalNow() override { return unixEpochTicks; }
    };

    void Carry(); // the match to another one, as soon as there is something new to go on from

    StillTime time;
    Application application;
    Ref<PoolStarter> starter;
};
