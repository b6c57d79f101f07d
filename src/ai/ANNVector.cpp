/*
 * Stores a list of numbers that can be extended, resized and written as text.
 */
#include "ai/ANNVector.h"

#include "base/Log.h"
#include "base/NumberText.h"

#include <algorithm>

void ANNVector::AddRange(const ANNVector& vec) {
    // Fixed before the loop: <1,2> added to itself gives <1,2,1,2>, while a growing count would
    // have no end.
    const size_t count = vec.Count(); // of a vector that may be this one
    list.reserve(list.size() + count);
    for (size_t i = 0; i < count; i++)
        list.push_back(vec[i]);
}

void ANNVector::Set(float value) { std::ranges::fill(list, static_cast<double>(value)); }

void ANNVector::Resize(size_t size, double defaultVal) {
    // Taken before the resize, which changes Count.
    const bool isCut = size < Count();
    if (isCut) Log::Info("ANNVector: cutting " + std::to_string(Count()) + " values");
    list.resize(size, defaultVal);
    if (isCut) Log::Info("ANNVector: " + std::to_string(size) + " values left");
}

std::string ANNVector::ToString() const {
    std::string text;
    for (const double value : list)
        text += (text.empty() ? "" : ",") + NumberText(value);
    return "<" + text + ">";
}
