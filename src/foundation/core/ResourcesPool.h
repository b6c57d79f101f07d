#pragma once

#include <algorithm>
#include <functional>
#include <vector>

// Keeps things that are dear to make for the next use; what was freed last comes back first.
template<class T> class ResourcesPool {
public:
    using AllocatorDelegate = std::function<T()>;
    using DeallocatedDelegate = std::function<void(T&)>;

    std::vector<T> used; // handed out, in that order
    std::vector<T> pool; // free

    T Next(const AllocatorDelegate& allocator) {
        if (pool.empty()) pool.push_back(allocator());
        used.push_back(std::move(pool.back()));
        pool.pop_back();
        return used.back();
    }

    // Without `recycle` the pool forgets the thing. What is not in use is left alone.
    void Remove(const T& item, bool recycle) {
        const auto found = std::ranges::find(used, item);
        if (found == used.end()) return;
        T taken = std::move(*found); // `item` may be this very entry
        used.erase(found);
        if (recycle) pool.push_back(std::move(taken));
    }

    void Clear() {
        pool.insert(pool.end(), used.begin(), used.end());
        used.clear();
    }

    void ClearAll(const DeallocatedDelegate& deallocator) {
        for (T& item : used)
            deallocator(item);
        for (T& item : pool)
            deallocator(item);
        used.clear();
        pool.clear();
    }
};
