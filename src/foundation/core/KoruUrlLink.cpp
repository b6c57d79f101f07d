/*
 * Turns a link into a screen of the game or a page in the browser. SetLink cuts an internal link
 * into a method name and parameters, and Open later picks the action from them. Screens are
 * reached through the functions in `screens`, so this code needs no knowledge of the rooms behind
 * them. Links with missing ids are dropped quietly; an unknown method name is logged.
 */
#include "foundation/core/KoruUrlLink.h"

#include "base/Log.h"
#include "engine/platform/Device.h"
#include "engine/text/Casing.h"
#include "engine/text/Format.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"

#include <algorithm>

namespace {

// The pieces are views into `text`, which must outlive them. Empty pieces are kept: "a&&b" gives
// "a", "" and "b", and an empty text gives one empty piece.
std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (size_t end = text.find(separator); end != text.npos; end = text.find(separator)) {
        pieces.push_back(text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    pieces.push_back(text);
    return pieces;
}

// Does nothing while no room has set the function. The decayed parameter types keep the values out
// of template deduction, so the function's signature alone decides and the arguments convert to
// it.
template<class... Values>
void Call(const std::function<void(Values...)>& open, const std::decay_t<Values>&... values) {
    if (open) open(values...);
}

} // namespace

// The first of several equal names wins. The pointer holds only until `parameters` changes.
const KoruUrlLink::LinkParameters::LinkParameter*
KoruUrlLink::LinkParameters::FindParameter(std::string_view name) const {
    const auto found = std::ranges::find(parameters, name, &LinkParameter::parametrName);
    return found != parameters.end() ? &*found : nullptr;
}

std::string KoruUrlLink::LinkParameters::Get(std::string_view name) const {
    const LinkParameter* parameter = FindParameter(name);
    return parameter ? parameter->parametrValue : std::string();
}

// Text that is no number reads as 0, just like a missing parameter.
int KoruUrlLink::LinkParameters::GetInt(std::string_view name) const {
    return Text::ToInt(Get(name)).value_or(0);
}

void KoruUrlLink::SetLink(std::string newLink) {
    link = std::move(newLink);
    if (!isInternal()) return;
    linkParameters = {};
    const std::string_view rest = std::string_view(link).substr(scheme.size());
    const size_t question = rest.find('?');
    methodName = rest.substr(0, question);
    if (question == rest.npos) return;
    for (const std::string_view piece : Split(rest.substr(question + 1), '&')) {
        const std::vector<std::string_view> sides = Split(piece, '=');
        // A piece needs exactly one '='. "id=" is kept with an empty value, while "id" and
        // "id=a=b" are skipped.
        if (sides.size() == 2) linkParameters.Add(std::string(sides[0]), std::string(sides[1]));
    }
}

void KoruUrlLink::Open() const {
    if (!isValid()) return;
    if (!isInternal()) {
        Device::Current().OpenWebAddress(link);
    } else if (methodName == screenReplayMethodName) {
        OpenReplay();
    } else if (methodName == openStoreMethodName) {
        OpenStore();
    } else if (methodName == onlineEventMethodName) {
        Call(screens->openOnlineEvents);
    } else if (methodName == challengesScreenMethodName) {
        Call(screens->openUserChallenges, linkParameters.Get("tab") == "CreateChallenge");
    } else if (methodName == challengeMethodName) {
        // The id is required; the replay id may be empty, and the screen must cope with that.
        if (const std::string id = linkParameters.Get("id"); !id.empty())
            Call(screens->openChallenge, id, linkParameters.Get("replayId"));
    } else {
        Log::Warning("Unknown method name " + methodName);
    }
}

void KoruUrlLink::OpenReplay() const {
    Screens::Replay replay{linkParameters.Get("replayId"), linkParameters.Get("eventId"),
                           linkParameters.GetInt("show_turn")};
    if (replay.replayId.empty() || replay.eventId.empty()) return;
    replay.replayId = std::string(Text::Trimmed(replay.replayId, "{}"));
    replay.eventId = std::string(Text::Trimmed(replay.eventId, "{}"));
    // With a message behind the link, its promoted player goes along to the replay; otherwise the
    // pointer stays empty.
    if (contextMessage) {
        replay.promotedPlayer = std::make_shared<Ranking>();
        replay.promotedPlayer->name = contextMessage->promoted_player_name;
        replay.promotedPlayer->imageUrl = contextMessage->promoted_player_image;
    }
    Call(screens->openReplay, replay);
}

void KoruUrlLink::OpenStore() const {
    const std::string package = linkParameters.Get(openStoreAndroid);
    if (!package.empty())
        KoruSupportMenu::instance()->OpenStoreUrl(package, ConfigBase::instance()->rateProvider);
}
