#include "play/shots/ShotClassificationParametersDB.h"

DESCRIBED(ShotClassificationParametersDB)

std::vector<std::unique_ptr<ShotClassifier>>& ShotClassifierFactory::allClassifiers() {
    using enum ClassifierType;
    static auto all = [] {
        std::vector<std::unique_ptr<ShotClassifier>> made;
        for (const ClassifierType kind :
             {AlmostBankShot, AlwaysTrue, BankShot, BreakUpShot, CannonShot, DifficultShot, GlanceShot,
              HardToAimShot, LongShot, LuckyShot, NarrowPocketOpeningShot, NiceCueShot, OffBankShot,
              PotMultipleShot, ThinShot, Trickshot, XInARowShot})
            if (auto classifier = Create(kind)) made.push_back(std::move(classifier));
        return made;
    }();
    return all;
}
