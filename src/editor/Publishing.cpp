/*
 * Sends a stage to the server, either for other players to see or unproven. Both ways give the
 * stage an id in its record before sending and report through onComplete whether the server
 * answered with success. Upload needs a cleared stage and adds the room's settings, a picture and
 * the maker; UploadUnproven sends the stored challenge as it is.
 */
#include "base/Guid.h"
#include "base/Log.h"
#include "editor/StagePicture.h"
#include "editor/UserChallenge.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/records/SnookerProtoConverter.h"
#include "foundation/requests/ChallengeRequests.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "multiplayer/LocalPlayerMultiplayerProfileData.h"
#include "social/Introduction.h"

// The stage keeps its id from the first try on, so one whose answer was lost is not published twice.
std::shared_ptr<UploadChallengeRequest> UserChallenge::Upload(std::string name,
                                                              std::function<void(bool)> onComplete) {
    // Made before the check, so the caller gets a request even when nothing is sent. In that case
    // onComplete has already run by the time Upload returns.
    const auto request = std::make_shared<UploadChallengeRequest>();
    if (!isCleared()) {
        onComplete(false);
        return request;
    }
    if (stageProto->stageId.value_or("").empty())
        ChangeRecord([](Record& stage) { stage.stageId = NewGuid(); });
    const Introduction maker = Introduction::OfPlayer();
    // The room's settings go into a copy, so the stage being edited keeps its own.
    const auto shown = currentChallenge->Clone(); // in the room as it is today
    room().ApplyTo(*shown);
    request->SetChallenge(*SnookerProtoConverter::ToRecord<ProtoModels::Snooker::Challenge>(shown.get()));
    if (stageProto->highestScoreRecording) request->SetReplay(*stageProto->highestScoreRecording);
    request->SetScreenshot(StagePicture(*currentChallenge, room().cloth).EncodeJpeg());
    request->title = name;
    request->stageId = *stageProto->stageId;
    request->maxPoints = currentChallenge->maxScore().score;
    request->version = room().minClientVersionThatCanPlay;
    request->creatorName = maker.name == "You" ? "Guest" : maker.name; // to all others he is not "you"
    request->creatorCountry = maker.country;
    request->creatorAvatarUrl = LocalPlayerMultiplayerProfileData().avatarImageUrl();
    const ConfigBase& config = *ConfigBase::instance();
    // Has to follow the lines above, since it replaces the name and picture they set; the country
    // stays the player's.
    if (config.debug() && config.KoruOfficialUserEnabled_) { // developers publish in the name of the house
        request->creatorName = config.KoruofficialUserName;
        request->creatorAvatarUrl = config.KoruOfficialImageURL;
    }
    KoruServerRequestsBackend::instance()->ExecuteRequestAllInterfacesRequest(
        request, [self = shared_from_this(), name, id = request->stageId, onComplete](ServerRequest& done) {
            const auto answer = done.GetResponse<ProtoModels::StatusMessage>();
            const bool isPublished =
                done.status == ServerRequest::RequestStatus::Success && answer && answer->success;
            // Balls that were moved meanwhile are not those that others see.
            if (isPublished && self->stageProto->stageId == id) {
                // The new name is stored only now, so a failed upload leaves the old one.
                self->Rename(name);
                self->ChangeRecord([](Record& stage) { stage.isUploadedToServer = true; });
            }
            // Reports what the server said, even if the stage has another id by now and its record
            // was left alone.
            onComplete(isPublished);
        });
    return request;
}

// Does not ask whether the stage is cleared, and leaves its name and isUploadedToServer alone. The
// callback holds only onComplete, so the stage need not live until the answer.
void UserChallenge::UploadUnproven(std::function<void(bool)> onComplete) {
    if (stageProto->stageId.value_or("").empty())
        ChangeRecord([](Record& stage) { stage.stageId = NewGuid(); });
    const auto request = std::make_shared<UploadChallengeRequest>();
    request->SetChallenge(*stageProto->challenge);
    if (stageProto->highestScoreRecording) request->SetReplay(*stageProto->highestScoreRecording);
    request->stageId = *stageProto->stageId;
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(request, [onComplete](ServerRequest& done) {
        const auto answer = done.GetResponse<ProtoModels::StatusMessage>();
        const bool hasAnswer = done.status == ServerRequest::RequestStatus::Success && answer;
        // Without an answer the message is not looked at, since `answer` may be null then.
        Log::Info(!hasAnswer ? "Request failed"
                             : std::string("RESPONSE: ") + (answer->success ? "true" : "false") +
                                   " msc: " + answer->message.value_or(""));
        onComplete(hasAnswer && answer->success);
    });
}
