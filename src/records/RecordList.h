#pragma once

#include <cassert>
#include <cstddef>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

// Marks a list that is there from the start, though nothing is in it yet.
inline constexpr struct EmptyList {
} emptyList;

// The list of a record. It can be absent, which is not the same as empty; reading an absent list finds
// nothing in it, adding to it makes it. Records in a list are shared: a pointer to one stays good while the
// list changes.
template<class T> class RecordList {
public:
    using Element =
        std::conditional_t<std::is_class_v<T> && !std::is_same_v<T, std::string>, std::shared_ptr<T>, T>;

    RecordList() = default;
    RecordList(EmptyList) : present(true) {}

    bool IsPresent() const { return present; }
    size_t size() const { return elements.size(); }
    bool empty() const { return elements.empty(); }
    auto begin() const { return elements.begin(); }
    auto end() const { return elements.end(); }
    const Element& back() const { return elements.back(); }
    const Element& operator[](size_t index) const {
        assert(index < elements.size());
        return elements[index];
    }

    // To change the list itself; makes it when it is absent.
    std::vector<Element>& Elements() {
        present = true;
        return elements;
    }
    void Add(Element element) { Elements().push_back(std::move(element)); }
    T& AddNew() { return *Elements().emplace_back(std::make_shared<T>()); }
    void MakeAbsent() { *this = {}; }

private:
    std::vector<Element> elements;
    bool present = false;
};
