#pragma once

// A component that moves its object for ever, gently, to call for attention. The game rests in spite of it.
class Ornament {
public:
    virtual ~Ornament() = default;
};
