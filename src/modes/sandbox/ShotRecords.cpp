#include "modes/sandbox/ShotRecords.h"

#include "ai/ShotGeometry.h"
#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "engine/text/Format.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

using Vector3Ex::OnGround;
using StoredShot = ProtoModels::PlayerSkillDataDB::Shot;

namespace {

std::shared_ptr<ProtoModels::PlayerSkillDataDB::Vector3> Convert(Vector3 v) {
    return std::make_shared<ProtoModels::PlayerSkillDataDB::Vector3>(v.x, v.y, v.z);
}

std::shared_ptr<StoredShot> Convert(const SandboxShots::ShotDescription& shot, const TableConfig& table,
                                    const std::string& layout) {
    auto stored = std::make_shared<StoredShot>();
    stored->cuePosition = Convert(shot.cueBallPosition);
    stored->objectPosition = Convert(shot.objectBallPosition);
    stored->pocketOpeningPosition = Convert(shot.GetPocket(table).definition->GetOpeningPosFromPosition(
        shot.objectBallPosition, table.ballRadius()));
    stored->id = layout + shot.idOfPosition;
    return stored;
}

// How far beside its opening the ball crosses the pocket's own line, and the line across the player's sight.
void Measure(StoredShot& stored, const SandboxShots::ShotDescription& shot, Vector3 way,
             const PocketDefinition& pocket) {
    const Vector3 from = OnGround(shot.objectBallPosition), right = pocket.GetTransform().Right(),
                  opening = OnGround({stored.pocketOpeningPosition->x, 0, stored.pocketOpeningPosition->z}),
                  across = Cross(Axis::up, opening - OnGround(shot.cueBallPosition)).Normalized();
    const auto atPocket = SandboxShots::LineLineIntersection(from, way, opening, right);
    const auto inSight = SandboxShots::LineLineIntersection(from, way, opening, across);
    const double side = atPocket && Dot(way, right) > 0 ? -1 : 1;
    stored.pocketOrthoDistance = atPocket ? side * Distance(*atPocket, opening) : 0;
    stored.visualPocketOrthoDistance = inSight ? side * Distance(*inSight, opening) : 0;
    stored.pocketFwd = Convert(pocket.GetTransform().Forward());
}

} // namespace

void SandboxShots::RegisterShot(HitInfo& hit, const ShotDescription& shot, const std::string& layout,
                                int rating) {
    const TableConfig& table = *hit.game->match->starter->selectedTableConfig;
    const std::shared_ptr<StoredShot> described = Convert(shot, table, layout);
    UserDifficultyRatingsDB::instance()->model.Change([&](ProtoModels::UserShotReviews& reviews) {
        auto review = std::make_shared<ProtoModels::UserShotReviews::UserShotReview>();
        review->shot = described;
        review->userRating = rating;
        reviews.shotReviews.Add(review);
    });
    Log::Info(Text::Format("Rated {0} with {1}", *described->id, rating));

    const HitInfo::Events& ofCueBall = hit.GetEventsInvolvingBall(hit.cueBall(), true);
    if (ofCueBall.empty() || ofCueBall.front()->type != CollisionEvent::Type::BallHitBall) return;
    KoruPhysics::Collision contact = ofCueBall.front()->collision;
    contact.ResolveCollision(); // live games write it down before
    const PoolBall* ball = ofCueBall.front()->GetOtherBall(hit.cueBall());
    const auto& side = contact.body1.body->GetUserData<PoolBall>() == ball ? contact.body1 : contact.body2;
    auto measured = std::make_shared<StoredShot>(*described);
    measured->id = layout + ":" + shot.idOfPosition;
    Measure(*measured, shot, OnGround(side.motionResolution.velocity).Normalized(),
            *shot.GetPocket(table).definition);
    PlayerSkillDataDB::instance()->model.Change(
        [&](ProtoModels::PlayerSkillDataDB& data) { data.shots.Add(measured); });
}

std::optional<Vector3> SandboxShots::LineLineIntersection(Vector3 linePoint1, Vector3 lineVec1,
                                                          Vector3 linePoint2, Vector3 lineVec2) {
    constexpr float tiny = 0.0001f;
    const Vector3 normal = Cross(lineVec1, lineVec2), between = linePoint2 - linePoint1;
    if (std::fabs(Dot(between, normal)) >= tiny || normal.SqrMagnitude() <= tiny) return std::nullopt;
    return linePoint1 + lineVec1 * (Dot(Cross(between, lineVec2), normal) / normal.SqrMagnitude());
}
