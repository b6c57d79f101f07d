#include "display/seats/FloatingPlayerDisplay.h"

#include "ai/CareerPoolAIPlayer.h"
#include "aiming/UICue.h"
#include "base/Log.h"
#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "foundation/core/GameConstants.h"
#include "multiplayer/ForeignText.h"
#include "multiplayer/MIntro.h"
#include "multiplayer/MIntroMultiplayerProfileData.h"
#include "people/AvatarDisplay.h"
#include "players/CueAnimator.h"
#include "ui/tools/UITools.h"

#include <cmath>
#include <utility>

DESCRIBED(FloatingPlayerDisplay)

// -- Whom it shows

void FloatingPlayerDisplay::Init() {
    reset.Reset();
    UITools::SetActive(widgetsToHide, false);
}

void FloatingPlayerDisplay::ShowCue(const std::string& name, int flag, const PoolCueDefinition& definition,
                                    int level) {
    UITools::SetActive(cueContainer, true);
    UITools::ChangeText(playerNameLabel, name);
    GameConstants::Instance().SetFlag(flagSprite.Get(), flag);
    UITools::ChangeText(cueNameLabel, L10N(definition.cueName).ToString());
    UITools::ChangeText(cueLevelLabel, level + 1);
    for (const ChangeWithCardType& change : cardTypeSpecific)
        change.Apply(definition.cardDefinition.type);
}

void FloatingPlayerDisplay::ShowPlayer(const std::string& name, int flag,
                                       const PoolCueProperties& cueProperties) {
    cachedPlayer = nullptr;
    Init();
    ShowCue(name, flag, *cueProperties.cue, cueProperties.level);
}

void FloatingPlayerDisplay::ShowPlayer(const std::string& name, const std::string& avatarSpriteName) {
    cachedPlayer = nullptr;
    Init();
    UITools::ChangeText(playerAvatarNameLabel, name);
    UITools::SetActive(avatarContainer, true);
    UITools::ChangeSprite(playerSprite, avatarSpriteName);
}

void FloatingPlayerDisplay::ShowCareerPlayer(const CareerPoolAIPlayer* player) {
    if (player == cachedPlayer) return;
    cachedPlayer = player;
    Init();
    UITools::SetActive(cueContainer, true);
    if (!player) return;
    if (player->usePlayerOnly) {
        ShowPlayer(player->playerName, player->spriteAvatarName);
        cachedPlayer = player;
        return;
    }
    ShowCue(player->playerName, static_cast<int>(player->flag), *player->cue(), player->cueLevel);
    UITools::ChangeTextUpper(playerNameLabel);
    UITools::ChangeTextUpper(cueNameLabel);
    if (avatarDisplay) avatarDisplay->Show(player->avatarSprite);
}

void FloatingPlayerDisplay::SetName(const std::string& name, const std::string& avatarSpriteName) {
    if (name.empty()) return;
    UITools::ChangeText(playerAvatarNameLabel, name);
    UITools::ChangeTextUpper(playerNameLabel, name);
    if (avatarDisplay && !avatarSpriteName.empty()) avatarDisplay->Show(avatarSpriteName);
}

void FloatingPlayerDisplay::ShowRemotePlayer(const MIntro& intro) {
    cachedPlayer = nullptr;
    Init();
    Log::Info(Text::Format("CUELEVEL: cue level is {0} and label is null is {1}", intro.cueLevel(),
                           cueLevelLabel ? "False" : "True"));
    const MIntroMultiplayerProfileData player(std::make_shared<MIntro>(intro), nullptr);
    ShowCue(player.playerName(), intro.myFlag,
            *PoolCueConfig::instance()->GetCueUsedForNameOrDefault(intro.remoteCueId), intro.cueLevel());
    if (avatarDisplay) avatarDisplay->ShowUrl(ForeignPictureUrl(intro.opponentImageUrl));
}

void FloatingPlayerDisplay::SetCueContainerActive(bool active) { UITools::SetActive(cueContainer, active); }

// -- Coming and going

void FloatingPlayerDisplay::Show(CueAnimator* animator, UICue* shownCue, Camera* camera,
                                 bool updateWorldPosition) {
    cueAnimator = animator;
    cue = shownCue;
    mainCamera = camera;
    updatesWorldPosition = updateWorldPosition;
    UITools::SetActive(lineSprite, showLineSprite);
    Owner().SetActive(true);
    SetToPosition();
}

void FloatingPlayerDisplay::Hide() {
    UITools::StopAnimations(messageIn, messageOut);
    StopRoutines();
    UITools::SetActive(messageContainer, false);
    Owner().SetActive(false);
}

void FloatingPlayerDisplay::SetAlpha(float alpha) { UITools::SetAlpha(enclosingWidget, alpha); }
void FloatingPlayerDisplay::SetScale(float scale) { UITools::SetScale(enclosingWidget, scale); }

// -- What he says

void FloatingPlayerDisplay::ShowMessage(float duration, const std::string& message) {
    UITools::ChangeText(messageLabel, message);
    if (!Owner().IsActive()) return;
    UITools::StopAnimations(messageIn, messageOut);
    UITools::SetActive(messageContainer, true);
    if (messageContainer && messageLabel)
        messageContainer->SetWidth(static_cast<int>(std::round(messageLabel->PrintedSize().x)) + padding);
    StopRoutines();
    Start(DoShowMessage(duration));
}

Routine FloatingPlayerDisplay::DoShowMessage(float duration) {
    if (messageIn) co_await messageIn->PlayAndWaitTillOver();
    co_await Seconds{duration};
    if (messageOut) co_await messageOut->PlayAndWaitTillOver();
    UITools::SetActive(messageContainer, false);
}

// -- Its place

Vector3 FloatingPlayerDisplay::FollowedPoint() const {
    const bool isCueOnScreen = cue && cue->innerCue && cue->innerCue->IsActive();
    const Ref<SceneObject>& followed = isCueOnScreen ? cue->cue
                                       : cueAnimator ? cueAnimator->cueTipTransform
                                                     : Ref<SceneObject>();
    return followed ? followed->transform.PointToWorld(cueOffset) : lastWorldPosition;
}

// The nearer to the edge or the farther from the camera, the smaller.
float FloatingPlayerDisplay::SizeFor(Rect room) const {
    if (!boundaryWidget || !changeScaleWithDistance) return 1;
    const FloatRange& distances = distanceRangeForScaleChange;
    if (scalingType == ScalingType::MinCartesian) {
        const Vector3 place = enclosingWidget->GetTransform().LocalPosition();
        const float halfWidth = static_cast<float>(enclosingWidget->Width()) / 2,
                    halfHeight = static_cast<float>(enclosingWidget->Height()) / 2;
        const float nearest = MathEx::Min(
            MathEx::Min(std::fabs(room.xMin() - place.x), std::fabs(room.xMax() - place.x)) - halfWidth,
            MathEx::Min(std::fabs(room.yMin() - place.y), std::fabs(room.yMax() - place.y)) - halfHeight);
        return scaleRangeWithDistance.Lerp(distances.InverseLerp(nearest));
    }
    if (!cueAnimator) return 1;
    const Transform& eye = mainCamera->GetTransform();
    const float depth =
        std::fabs(Dot(cueAnimator->GetTransform().Position() - eye.Position(), eye.Forward()));
    return scaleRangeWithDistance.Lerp(1 - distances.InverseLerp(depth));
}

void FloatingPlayerDisplay::SetToPosition() {
    if (!mainCamera) return;
    if (updatesWorldPosition) lastWorldPosition = FollowedPoint();
    const Vector3 point = TableMarker::ScreenPoint(*mainCamera, lastWorldPosition, systemScreenOffset);
    Vector3 place = TableMarker::LocalPoint(*enclosingWidget, point) + screenOffset * scale();
    const Rect room = TableMarker::Room(*enclosingWidget, boundaryWidget.Get());
    const float size = SizeFor(room);
    UITools::SetScale(innerScaleWidget, size);
    // One that is free to leave the view goes before an edge or the boards would cut it; none comes fading.
    const bool isInside = restrictWidgetToScreen || room.Contains({place.x, place.y});
    const bool isFading = alpha() < std::exchange(lastAlpha, alpha());
    if (!isInside || !isFading) UITools::SetActive(innerScaleWidget, isInside);
    if (restrictWidgetToScreen)
        place = TableMarker::KeepInside(room, TableMarker::HalfSize(*enclosingWidget) * size, place);
    enclosingWidget->GetTransform().SetLocalPosition(place);
    if (lineSprite && showLineSprite)
        UITools::LineLocalSpace(lineSprite, lineSprite->GetTransform().LocalPosition(),
                                TableMarker::LocalPoint(*lineSprite, point), 5000);
}
