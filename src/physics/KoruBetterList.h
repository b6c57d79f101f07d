#pragma once

#include <algorithm>
#include <cstddef>
#include <vector>

namespace KoruPhysics {

// A growable array that keeps its storage when cleared, so that a running simulation stops allocating. Items
// may be added and removed while someone walks it: the walk sees what is there when it arrives.
template<class T> class KoruBetterList {
public:
    int Count() const { return static_cast<int>(items.size()); }
    bool IsEmpty() const { return items.empty(); }
    T& operator[](int i) { return items[static_cast<size_t>(i)]; }
    const T& operator[](int i) const { return items[static_cast<size_t>(i)]; }

    void Add(const T& item) {
        MakeRoom();
        items.push_back(item);
    }
    void AddRange(const KoruBetterList& other) {
        for (int i = 0, count = other.Count(); i < count; i++)
            Add(T{other[i]});
    }
    // Behind the last item when the index is beyond it.
    void Insert(int index, const T& item) {
        MakeRoom();
        items.insert(items.begin() + std::min(index, Count()), item);
    }

    int IndexOf(const T& item) const {
        const auto at = std::find(items.begin(), items.end(), item);
        return at == items.end() ? -1 : static_cast<int>(at - items.begin());
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    // Takes out the first equal item; false when there is none.
    bool Remove(const T& item) {
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    void RemoveAt(int index) {
        if (index >= 0 && index < Count()) items.erase(items.begin() + index);
    }
    // The last item, taken out; a default one when the list is empty.
    T Pop() {
        if (items.empty()) return T{};
        T last = items.back();
        items.pop_back();
        return last;
    }

    void Clear() { items.clear(); }
    void Release() { std::vector<T>().swap(items); }
    void Trim() { std::vector<T>(items).swap(items); }

    // compare(left, right) > 0 puts left behind right; equal items keep their order.
    template<class CompareFunc> void Sort(CompareFunc compare) {
        std::stable_sort(items.begin(), items.end(),
                         [&](const T& a, const T& b) { return compare(a, b) < 0; });
    }

    // Finds its place by index, so the list may grow, shrink or move while it runs.
    template<class List, class Item> class Walk {
    public:
        Walk(List& walked) : list(&walked) {}
        Item& operator*() const { return (*list)[index]; }
        Walk& operator++() {
            index++;
            return *this;
        }
        bool operator!=(std::nullptr_t) const { return index < list->Count(); }

    private:
        List* list;
        int index = 0;
    };
    Walk<KoruBetterList, T> begin() { return *this; }
    Walk<const KoruBetterList, const T> begin() const { return *this; }
    std::nullptr_t end() const { return nullptr; }

private:
    void MakeRoom() {
        if (items.size() == items.capacity()) items.reserve(std::max<size_t>(2 * items.capacity(), 32));
    }

    std::vector<T> items;
};

} // namespace KoruPhysics
