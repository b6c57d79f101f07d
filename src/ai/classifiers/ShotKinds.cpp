#include "ai/classifiers/ShotView.h"

#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolStarter.h"
#include "play/shots/ShotClassificationParametersDB.h"
#include "table/PoolBall.h"

#include <algorithm>

// What the opponents know about shots, for everybody who wants to know.

namespace {

// A shot that was told rather than played has no motions to judge.
bool HasMotions(const ShotClassifierParameters& shot) {
    return shot.currentHit && std::ranges::all_of(shot.currentHit->events, [](const auto& event) {
               return event->collision.body1.body || event->type == CollisionEvent::Type::BallHitByCue;
           });
}

// Where balls roll live, their contacts were noted before the world had worked out how the balls leave.
void Resolve(HitInfo& hit) {
    for (const auto& event : hit.events) {
        KoruPhysics::Collision& contact = event->collision;
        const bool isResolved = contact.body1.motionResolution.velocity != Vector3{} ||
                                contact.body2.motionResolution.velocity != Vector3{};
        if (event->type != CollisionEvent::Type::BallPotted && !isResolved) contact.ResolveCollision();
    }
}

class KindClassifier : public ShotClassifier {
public:
    explicit KindClassifier(const ShotKind& kind) : kind(kind) {}

    ShotClassifierResult IsClassified(const ShotClassifierParameters& parameters) override {
        if (!HasMotions(parameters)) return {};
        Resolve(*parameters.currentHit);
        const ShotKind::Answer found = kind.find(ShotView(parameters));
        return {found.has_value(), found.value_or(nullptr), kind.type};
    }
    bool IsClassifiedSpecificBall(const CollisionEvent& pot,
                                  const ShotClassifierParameters& parameters) override {
        if (pot.type != CollisionEvent::Type::BallPotted || !HasMotions(parameters)) return false;
        Resolve(*parameters.currentHit);
        return kind.isPot(ShotView(parameters), pot);
    }

private:
    const ShotKind& kind;
};

std::unique_ptr<ShotClassifier> CreateKind(ClassifierType type) {
    for (const auto* kinds : {&potKinds, &turnKinds})
        if (const auto kind = std::ranges::find(*kinds, type, &ShotKind::type); kind != kinds->end())
            return std::make_unique<KindClassifier>(*kind);
    return nullptr;
}

bool IsKind(PoolGameType& game, ClassifierType type, bool goesOn, const ShotThresholds* own) {
    const auto classifier = CreateKind(type);
    const bool isSnooker = GameRecord::Of(*game.match->starter->gameParams).isSnooker();
    ShotClassifierParameters shot{own ? *own
                                      : ShotClassificationParametersDB::instance()->LimitsFor(isSnooker)};
    shot.currentHit = game.currentHit;
    shot.simRes.isFoul = !goesOn;
    shot.simRes.continueOption =
        goesOn ? ContinueFromPointOption::ContinueTurn : ContinueFromPointOption::StartTurn;
    shot.tableConfig = game.match->starter->selectedTableConfig.get();
    return classifier && classifier->IsClassified(shot).isClassified;
}

[[maybe_unused]] const bool isProvided = [] {
    ShotClassifierFactory::Create = CreateKind;
    ShotClassifierFactory::IsShotOfKind = IsKind;
    return true;
}();

} // namespace
