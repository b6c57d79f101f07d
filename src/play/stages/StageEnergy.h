#pragma once

#include "engine/core/PerGame.h"

class IStage;
class PoolGameParams;

// Stages cost energy. Whoever keeps the player's energy answers for it; while nobody does, they are free.
class StageEnergy {
public:
    static inline PerGame<StageEnergy*> keeper;
    static StageEnergy* For(const PoolGameParams& params); // the keeper, when such a match asks for energy

    virtual ~StageEnergy() = default;
    virtual int CostOf(const IStage& stage) const = 0; // 0 while energy costs nothing
    virtual bool HasEnoughFor(IStage& stage) = 0;
    virtual void SpendFor(IStage& stage, const PoolGameParams& params) = 0; // and shows it
    virtual void ShowDialog(IStage& stage) = 0; // there is too little: ways to get more
};
