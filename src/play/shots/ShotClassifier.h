#pragma once

#include "engine/data/Fields.h"
#include "play/shots/SimResult.h"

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

// From where on a shot counts as something special. Angles in degrees; lengths are parts of the table's, or
// counted in balls.
struct ShotThresholds {
    float difficultyThreshold = 0;
    int potsInARowThreshold = 0;
    float bankShotAngleThreshold = 0, bankShotLengthThreshold = 0, offBankShotAngleThreshold = 0;
    float longShotLengthThreshold = 0, longShotPathDeviationThreshold = 0;
    float thinShotAngleThreshold = 0, aimingDistanceThreshold = 0;
    float pocketOpeningInBallsThreshold = 0; // in radii
    float almostBankShotAngleThreshold = 0, almostBankShotLengthThreshold = 0,
          almostBankShotDistanceFromPocketThresholdInBalls = 0,
          almostBankShotAngleFromPocketDirectionThreshold = 0;
    int breakLengthThreshold = 0;
    float easyShotThreshold = 0, easyShotDistanceFromPocketInBalls = 0;
    float easyFinalBallThreshold = 0, difficultFinalBallThreshold = 0;
    FIELDS(ShotThresholds, NoBase, difficultyThreshold, potsInARowThreshold, bankShotAngleThreshold,
           bankShotLengthThreshold, offBankShotAngleThreshold, longShotLengthThreshold,
           longShotPathDeviationThreshold, thinShotAngleThreshold, aimingDistanceThreshold,
           pocketOpeningInBallsThreshold, almostBankShotAngleThreshold, almostBankShotLengthThreshold,
           almostBankShotDistanceFromPocketThresholdInBalls, almostBankShotAngleFromPocketDirectionThreshold,
           breakLengthThreshold, easyShotThreshold, easyShotDistanceFromPocketInBalls, easyFinalBallThreshold,
           difficultFinalBallThreshold)
};

struct ShotClassifierParameters : ShotThresholds {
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
// A new one of this kind; none for a kind that there is not. Whoever knows the kinds provides it.
inline std::unique_ptr<ShotClassifier> (*Create)(ClassifierType kind) = [](ClassifierType) {
    return std::unique_ptr<ShotClassifier>();
};
// One of each kind that is asked at every pot that is shown.
std::vector<std::unique_ptr<ShotClassifier>>& allClassifiers();
// Whether the shot in the match's book is of that kind, now that it is known whether its player goes on. Who
// knows the kinds answers; without him, none is. Limits are those of all unless somebody has his own.
inline bool (*IsShotOfKind)(PoolGameType& gameType, ClassifierType kind, bool goesOn,
                            const ShotThresholds* own) = [](PoolGameType&, ClassifierType, bool,
                                                            const ShotThresholds*) { return false; };
} // namespace ShotClassifierFactory
