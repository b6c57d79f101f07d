#include "physics/WorldCopy.h"
#include "strike/RecordedStrikes.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

static int allocations = 0;

void* operator new(std::size_t size) {
    allocations++;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    allocations++;
    return std::malloc(size);
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

// The computer opponent tries thousands of strikes a turn.
TEST(WorldCopy, AllocatesNothingOnceItHasPlayed) {
    TrialTable table(RecordedStrike{.layout = "break", .speed = 8}.Setup());
    KoruPhysics::WorldCopy copy;
    int before = 0;
    for (int i = 0; i < 2; i++) {
        before = allocations;
        copy.CopyFrom(table.world);
        for (int window = 0; window < 10; window++)
            copy.world.Step(0.5f, 1 / 60.0f, 0);
    }
    EXPECT_EQ(allocations, before);
}
