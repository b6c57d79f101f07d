#pragma once

#include "play/KoruISerializableObject.h"

#include <memory>

// A state of a match on its way to a game type, written down when it was handed over.
class StateSerializerBase {
public:
    explicit StateSerializerBase(const KoruISerializableObject& state) : bytes(state.Serialize()) {}
    explicit StateSerializerBase(std::vector<uint8_t> bytes) : bytes(std::move(bytes)) {}

    // None when it cannot be read.
    template<class T> std::shared_ptr<T> DeserializeState() const {
        auto state = std::make_shared<T>();
        return state->Deserialize(bytes) ? state : nullptr;
    }
    const std::vector<uint8_t>& Bytes() const { return bytes; }

private:
    std::vector<uint8_t> bytes;
};
