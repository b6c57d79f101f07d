#pragma once

#include <string>
#include <vector>

// The numbers that go into a network, its weights, and what comes out.
class ANNVector {
public:
    std::vector<double> list;

    ANNVector() = default;
    explicit ANNVector(size_t length) : list(length) {}

    double& operator[](size_t i) { return list[i]; }
    double operator[](size_t i) const { return list[i]; }
    size_t Count() const { return list.size(); }

    void Add(double value) { list.push_back(value); }
    void AddRange(const ANNVector& vec);
    void Set(float value); // every element
    void Clear() { list.clear(); }
    void Resize(size_t size, double defaultVal); // at the end
    std::string ToString() const;                // "<1,0.5>"
};
