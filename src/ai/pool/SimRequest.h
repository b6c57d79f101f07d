#pragma once

#include "play/BallPocketState.h"

#include <vector>

struct TableConfig;

// The strikes that one step of an opponent's thinking tries, in order.
class SimRequest {
public:
    struct SymParams {
        float angle = 0; // degrees: 0 is +z, 90 is -x
        Vector3 spin;
        float power = 0;               // 0 to 1
        BestPoolBallResult ballResult; // the pot that it is made for, if any
    };
    std::vector<SymParams> symParams;

    void Clear() { symParams.clear(); }
    void Add(Vector3 direction, float power, Vector3 spin, const BestPoolBallResult& ballResult);
    // Powers in even steps up to the full one.
    void AddPowerRange(float angle, int powerCount, Vector3 spin, const BestPoolBallResult& ballResult = {});
    void AddPowerRange(Vector3 direction, int powerCount, Vector3 spin,
                       const BestPoolBallResult& ballResult = {});

    // Where to strike so that the ball runs beside the pocket: so many balls outside a jaw, or inside below
    // 0. Chance picks the jaw.
    static Vector3 GetMissDirectionInBalls(const BallPocketState& state, TableConfig& tableConfig,
                                           float distanceFromThePocketLipInBalls);
};
