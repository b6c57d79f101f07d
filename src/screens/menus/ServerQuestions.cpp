#include "screens/menus/ServerQuestions.h"

#include "engine/core/Operations.h"
#include "engine/text/Format.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/CompetitionRequests.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/MailRequests.h"
#include "screens/menus/AppMessagesDialog.h"
#include "ui/navigation/BrisaDialog.h"

DESCRIBED(ServerQuestions)

namespace {

void TellOfNoServer() {
    BrisaDialog::instance()->Tell(L10N("no server connection").ToTitle(),
                                  L10N("Couldn't connect to the server"));
}

} // namespace

void ServerQuestions::ListOperations(OperationList& list) {
    list.Add("WriteLetter", &ServerQuestions::WriteLetter);
    list.Add("TellCompetition", &ServerQuestions::TellCompetition);
}

void ServerQuestions::WriteLetter() {
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        std::make_shared<CreateAppMessagesRequest>("Written on the developers' screen."),
        [self = Ref(this)](ServerRequest& request) {
            const auto answer = request.GetResponse<ProtoModels::StatusMessage>();
            if (!self || !self->IsActive()) return;
            answer && answer->success ? AppMessagesDialog::Open() : TellOfNoServer();
        });
}

void ServerQuestions::TellCompetition() {
    const auto question = std::make_shared<ActiveCompetitionRequest>();
    question->cache = ServerRequest::CacheStategy::GetFromCache;
    KoruServerRequestsBackend::instance()->ExecuteRequest(
        question, [self = Ref(this)](ServerRequest& request) {
            const auto& answered = static_cast<const ActiveCompetitionRequest&>(request);
            if (!self || !self->IsActive()) return;
            if (!answered.response()) return TellOfNoServer();
            self->TellPlaces("Competition " + std::to_string(answered.response()->competitionIndex),
                             KoruFormat::FormatTimeSpan(answered.timeSpanTillEndOfCompetition()));
        });
}

void ServerQuestions::TellPlaces(const std::string& competition, const std::string& timeLeft) {
    static constexpr int asked = 20;
    PlayerPositionRequestTest::Send(
        1, asked, [self = Ref(this), competition, timeLeft](const GetPlayerPositionsRequest& request) {
            if (!self || !self->IsActive()) return;
            const auto places = request.response();
            BrisaDialog::instance()->Tell(
                Loc::StrNotLoc(competition),
                Loc::StrNotLoc(Text::Format("It ends in {0}. Of the players 1 to {1} it knows {2}.", timeLeft,
                                            asked, places ? places->players.size() : 0)));
        });
}
