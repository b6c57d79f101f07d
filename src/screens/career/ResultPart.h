#pragma once

struct WinScreenParams;

// Something more that the result of a stage tells: any component below it.
class ResultPart {
public:
    virtual ~ResultPart() = default;
    virtual void Show(const WinScreenParams& result) = 0; // or hides itself
    virtual void Begin() {}                               // it is seen from now on
};
