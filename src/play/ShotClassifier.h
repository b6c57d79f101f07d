#pragma once

#include "play/SimResult.h"

struct CollisionEvent;
struct TableConfig;
class PoolGameType;
class TableSituationPreviewCreator;

// Kinds of shot worth a word, a replay or a reward. Content holds the numbers.
enum class ClassifierType : int32_t {
    Default,
    BreakUpShot,
    NiceCueShot,
    DifficultShot,
    OffBankShot,
    BankShot,
    CannonShot,
    PotMultipleShot,
    XInARowShot,
    GlanceShot,
    AlwaysTrue,
    LongShot,
    ThinShot,
    HardToAimShot,
    NarrowPocketOpeningShot,
    AlmostBankShot,
    Trickshot,
    LuckyShot,
    PocketRattle,
    PocketRattleAndOut,
    PocketRattleAndNoPot,
    ScratchUnintended,
    MissedEasyShot,
    MissedAfterLongBreak,
    SelfSnookered,
    NoPottableBalls,
    EasyFinalBall,
    DifficultFinalBall,
    PotOpponentBalls,
};
ENUM_NAMES(ClassifierType, Default, BreakUpShot, NiceCueShot, DifficultShot, OffBankShot, BankShot,
           CannonShot, PotMultipleShot, XInARowShot, GlanceShot, AlwaysTrue, LongShot, ThinShot,
           HardToAimShot, NarrowPocketOpeningShot, AlmostBankShot, Trickshot, LuckyShot, PocketRattle,
           PocketRattleAndOut, PocketRattleAndNoPot, ScratchUnintended, MissedEasyShot, MissedAfterLongBreak,
           SelfSnookered, NoPottableBalls, EasyFinalBall, DifficultFinalBall, PotOpponentBalls)

struct ShotClassifierResult {
    bool isClassified = false;
    Ref<PoolBall> pottedBall;
    ClassifierType type = ClassifierType::Default;
};

// A pot that came of such a shot.
struct TrickShotResult {
    const CollisionEvent* evnt = nullptr;
    ShotClassifierResult res;
};

struct ShotClassifierParameters {
    SimResult simRes;
    std::shared_ptr<HitInfo> currentHit;
    Ref<TableSituationPreviewCreator> previewCreator;
    const TableConfig* tableConfig = nullptr;
};

// Looks at one shot, played or simulated, and tells whether it is of its kind.
class ShotClassifier {
public:
    virtual ~ShotClassifier() = default;
    virtual ShotClassifierResult IsClassified(const ShotClassifierParameters&) { return {}; }
    virtual bool IsClassifiedSpecificBall(const CollisionEvent&, const ShotClassifierParameters&) {
        return false;
    }
};

namespace ShotClassifierFactory {
// Asked at every pot that is shown; empty until there are kinds to ask.
inline std::vector<std::unique_ptr<ShotClassifier>> allClassifiers;
// Whether the shot in the match's book is of that kind. Who knows the kinds answers; without him, none is.
inline bool (*IsShotOfKind)(PoolGameType& gameType, ClassifierType kind) = nullptr;
} // namespace ShotClassifierFactory
