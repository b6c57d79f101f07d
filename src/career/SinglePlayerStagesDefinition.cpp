#include "career/SinglePlayerStagesDefinition.h"

#include "career/PlayerCareer.h"
#include "career/StageParams.h"
#include "economy/EnergyManager.h"
#include "economy/SingleCurrencyPrice.h"
#include "play/PoolMatch.h"
#include "profile/KoruPlayerSettings.h"
#include "records/FindOrMake.h"

#include <algorithm>

DESCRIBED(SinglePlayerStagesDefinition)

using ProtoModels::CareerScoreDAO;

void SinglePlayerStagesDefinition::UpdateData() {
    for (size_t room = 0; room < rooms.size(); room++)
        for (size_t i = 0; i < rooms[room].opponents.size(); i++) {
            rooms[room].opponents[i]->roomIndex = static_cast<int>(room);
            rooms[room].opponents[i]->index = static_cast<int>(i);
        }
}

const SinglePlayerStagesDefinition::Room*
SinglePlayerStagesDefinition::GetRoom(const std::string& roomName) const {
    const auto found = std::ranges::find(rooms, roomName, &Room::name);
    return found == rooms.end() ? nullptr : &*found;
}

CityOpponent* SinglePlayerStagesDefinition::Room::GetActiveOpponent() const {
    const auto next =
        std::ranges::find_if(opponents, [](const auto& opponent) { return !opponent->isPassed(); });
    if (next != opponents.end()) return next->get();
    return opponents.empty() ? nullptr : opponents.back().get();
}

// ---- An opponent ----

namespace {

// There is one city so far, number 0.
template<class T> T& Numbered(RecordList<T>& list, int number) {
    T& entry = FindOrMake(list, &T::idInt, number, [] {});
    entry.idString = std::to_string(number);
    return entry;
}

template<class T> const T* FindNumbered(const RecordList<T>& list, int number) {
    const auto found = std::ranges::find_if(list, [&](const auto& entry) { return entry->idInt == number; });
    return found == list.end() ? nullptr : found->get();
}

} // namespace

bool CityOpponent::isPassed() const {
    const auto* city = FindNumbered(PlayerCareer::instance()->scoreDAO->sections, 0);
    const auto* room = city ? FindNumbered(city->sectionRooms, roomIndex) : nullptr;
    const auto* own = room ? FindNumbered(room->stageData, index) : nullptr;
    return own && own->isPassed;
}

std::shared_ptr<PoolGameParams> CityOpponent::GetPoolGameParams() {
    auto params = PoolGameParams::SnookerGameParams();
    params->rulesName = rulesName;
    params->stageType = PoolGameParams::StageType::EightBallPoolAIPlayer;
    StageParams::SetPerson(*params);
    StageParams::SetFrame(*params);
    StageParams::SetOpponent(*params, playerName, aiPlayer);
    params->opponentIntro.greeting = text;
    params->opponent = shared_from_this();
    params->allowRestartInAIMode = false; // there is a stake
    params->aimingPressure = pressure;
    params->prize = std::make_shared<SingleCurrencyPrice>(SingleCurrencyPrice{prize, CurrencyType::coins});
    params->matchEventsDelegate = this;
    return params;
}

void CityOpponent::PoolMatchStart(PoolMatch&) {
    KoruPlayerSettings::instance()->walletManager->AddCurrency(CurrencyType::coins, -coinsCost);
    if (requiresEnergy()) EnergyManager::instance()->SpendEnergy(static_cast<float>(energyRequired));
}

CityOpponent::MatchContinueOption CityOpponent::PoolMatchEnd(const PoolMatchEndParameters& end) {
    if (!end.isWon) return MatchContinueOption::Continue;
    PlayerCareer::instance()->scoreDAO.Change([&](CareerScoreDAO& scores) {
        CareerScoreDAO::SectionData& city = Numbered(scores.sections, 0);
        Numbered(Numbered(city.sectionRooms, roomIndex).stageData, index).isPassed = true;
    });
    KoruPlayerSettings::instance()->walletManager->AddCurrency(CurrencyType::coins, prize);
    return MatchContinueOption::Continue;
}
