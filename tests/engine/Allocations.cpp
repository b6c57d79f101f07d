/*
 * Replaces the global new and delete with versions on malloc and free that count requests per
 * thread. Under the address sanitizer they are left out, and the count stays 0.
 */
#include "engine/Allocations.h"

#include <cstdlib>
#include <new>

namespace {
thread_local long count = 0;
}

long Allocations() { return count; }

#ifndef __SANITIZE_ADDRESS__ // which has its own
void* operator new(size_t size) {
    count++;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept { // stable_sort asks this way
    count++;
    return std::malloc(size);
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif
