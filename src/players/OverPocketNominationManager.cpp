/*
 * Puts a mark over each pocket of the table and keeps which one is chosen. Init builds the marks
 * in the order of the table's pockets, and this shared order lets an index, a mark and a pocket be
 * turned into one another. Options are worked out by type and shown; a tap or a random pick then
 * sets selectedNomination, from which the selected marks, pockets and index are derived anew at
 * each call. Init has to come first, since the match, the table and the marks are set there.
 */
#include "players/OverPocketNominationManager.h"

#include "base/Log.h"
#include "base/Random.h"
#include "base/Vector3Ex.h"
#include "engine/data/Copy.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "table/BallTable.h"

#include <algorithm>

DESCRIBED(OverPocketNomination)
DESCRIBED(OverPocketNominationManager)

namespace {

// The pockets' middles from end to end.
struct Span {
    FloatRange x, z;
    bool isLongAlongX() const {
        // Adds the distances of both ends from zero, which is the length as long as zero lies
        // between them: x from -1.2 to 1.2 and z from -0.6 to 0.6 give 2.4 against 1.2, so the
        // table is long along x. A tie counts as long along z.
        return std::fabs(x.min) + std::fabs(x.max) > std::fabs(z.min) + std::fabs(z.max);
    }
};

} // namespace

void OverPocketNominationManager::Init(PoolMatch& poolMatch) {
    if (match == &poolMatch) return;
    match = &poolMatch;
    table = match->starter->selectedTableConfig->table;
    if (screenNotificationContainer) screenNotificationContainer->SetActive(false);
    // The marks' objects go before the list is cleared, as they are reached through it.
    for (const Ref<OverPocketNomination>& old : nominations)
        if (old) old->Owner().Destroy();
    nominations.clear();
    for (size_t i = 0; i < table->pockets.size(); i++) {
        // Without a template the mark is the plain component on a new child, which remembers its
        // place and draws nothing.
        OverPocketNomination& mark = markTemplate ? Copy(*markTemplate, markTemplate->Owner().Parent())
                                                  : Owner().AddChild("Pocket").Add<OverPocketNomination>();
        // Equals the mark's place in nominations. PocketPosition and GetSelectedPockets index the
        // table with it unchecked, so the two orders must stay the same.
        mark.pocketIndex = static_cast<int>(i);
        mark.systemScreenOffset = systemScreenOffset;
        nominations.push_back(&mark);
    }
}

// -- What can be called

OverPocketNominationManager::Nominations
OverPocketNominationManager::GetOptions(PocketNominationType type) const {
    if (type == PocketNominationType::LongRail) return GetLongRailOptions();
    Nominations all;
    // Plain pointers are handed out; an Init for another match destroys the marks behind them, so
    // a result should not be kept across it.
    for (const Ref<OverPocketNomination>& nomination : nominations)
        all.push_back(nomination.Get());
    return all;
}

Vector3 OverPocketNominationManager::PocketPosition(const OverPocketNomination& nomination) const {
    const TablePocket& pocket = table->pockets[static_cast<size_t>(nomination.pocketIndex)];
    return pocket.definition->GetTransform().Position();
}

static Span SpanOf(const BallTable& table) {
    // Starts from a real pocket and not from zero, so the span holds nothing but pocket positions.
    // The table needs at least one pocket.
    const Vector3 first = table.pockets.front().definition->GetTransform().Position();
    Span span{{first.x, first.x}, {first.z, first.z}};
    for (const TablePocket& pocket : table.pockets) {
        const Vector3 place = pocket.definition->GetTransform().Position();
        span.x.Encapsulate(place.x);
        span.z.Encapsulate(place.z);
    }
    return span;
}

// The middle pocket of each rail stands for it.
OverPocketNominationManager::Nominations OverPocketNominationManager::GetLongRailOptions() const {
    // With no marks, min_element would give the end of the list, which must not be dereferenced.
    if (nominations.empty()) return {};
    const Span span = SpanOf(*table);
    const FloatRange along = span.isLongAlongX() ? span.x : span.z,
                     across = span.isLongAlongX() ? span.z : span.x;
    // Of two marks equally near, the one with the lower pocket index is taken.
    const auto nearest = [&](Vector3 point) {
        return std::ranges::min_element(nominations, {},
                                        [&](const Ref<OverPocketNomination>& nomination) {
                                            return Vector3Ex::HorizontalDistance(PocketPosition(*nomination),
                                                                                 point);
                                        })
            ->Get();
    };
    // With x from -1.2 to 1.2 and z from -0.6 to 0.6 the points are (0, 0, 0.6) and (0, 0, -0.6),
    // halfway along each long rail, and the nearest marks are those of the middle pockets.
    return {nearest({along.avg(), 0, across.max}), nearest({along.avg(), 0, across.min})};
}

void OverPocketNominationManager::StartOpponentsTurn(const StartTurnParams& turn) {
    // The callback belongs to the seat that asked before, so it is dropped before the opponent's
    // turn begins; the old choice goes with it.
    onNominationSelected = {};
    ResetSelection();
    if (turn.isNominationOfPocketNeeded)
        ShowOptions(GetOptions(static_cast<PocketNominationType>(turn.nominationType)), false);
    else
        DeactivateUI();
}

// -- The choice

void OverPocketNominationManager::NotifyPocketNominationEvent(OverPocketNomination& nomination) {
    // Stored before anyone is told, so that the listener can already read the choice through the
    // getters.
    selectedNomination = &nomination;
    // Calls a copy, because the listener may replace or clear onNominationSelected while it runs,
    // which would destroy the function being executed.
    if (const auto tell = onNominationSelected) tell();
}

OverPocketNominationManager::Nominations
OverPocketNominationManager::SelectRandomNominations(PocketNominationType type) {
    const Nominations options = GetOptions(type);
    if (options.empty()) return {};
    // For a long rail the pick is one of two middle marks, and the return below widens it to the
    // marks of that rail. With no options the earlier selection stays untouched.
    selectedNomination =
        options[static_cast<size_t>(Chance::Play().Range(0, static_cast<int>(options.size())))];
    return GetSelectedNominations(type);
}

OverPocketNominationManager::Nominations
OverPocketNominationManager::GetSelectedNominations(PocketNominationType type) const {
    if (!selectedNomination) return {};
    if (type == PocketNominationType::LongRail) return GetSelectedNominationsLongRail();
    return {selectedNomination.Get()};
}

OverPocketNominationManager::Nominations OverPocketNominationManager::GetSelectedNominationsLongRail() const {
    const Span span = SpanOf(*table);
    // A pointer to the coordinate that runs across the table, so one comparison serves both
    // orientations.
    const auto across = span.isLongAlongX() ? &Vector3::z : &Vector3::x;
    const FloatRange width = span.isLongAlongX() ? span.z : span.x;
    // Half the width parts the two rails. With z from -0.6 to 0.6 it is 0.6: for a choice at 0.6,
    // marks at 0.6 differ by 0 and stay, while those at -0.6 differ by 1.2 and drop out.
    const float half = (std::fabs(width.min) + std::fabs(width.max)) / 2;
    const float rail = PocketPosition(*selectedNomination).*across;
    Nominations onRail;
    for (const Ref<OverPocketNomination>& nomination : nominations)
        if (std::fabs(PocketPosition(*nomination).*across - rail) < half) onRail.push_back(nomination.Get());
    return onRail;
}

std::vector<const TablePocket*>
OverPocketNominationManager::GetSelectedPockets(PocketNominationType type) const {
    std::vector<const TablePocket*> pockets;
    // The pointers lead into the table's own list of pockets and hold as long as that list is not
    // changed.
    for (const OverPocketNomination* nomination : GetSelectedNominations(type))
        pockets.push_back(&table->pockets[static_cast<size_t>(nomination->pocketIndex)]);
    return pockets;
}

int OverPocketNominationManager::GetSelectedPocketIndex() const {
    const auto found = std::ranges::find(nominations, selectedNomination);
    if (selectedNomination && found != nominations.end())
        return static_cast<int>(found - nominations.begin());
    // Reached in two cases, which the text tells apart: nothing is selected, or the selected mark
    // is not in the present list.
    Log::Error(std::string("Nomination pocket Index: is null=") + (selectedNomination ? "False" : "True"));
    return -1;
}

OverPocketNomination* OverPocketNominationManager::NominationForPocket(const TablePocket& pocket) const {
    // Compares addresses, not contents: the pocket must be the table's own element, and a copy of
    // it finds no mark.
    const auto found =
        std::ranges::find(table->pockets, &pocket, [](const TablePocket& each) { return &each; });
    return NominationForIndex(
        found == table->pockets.end() ? -1 : static_cast<int>(found - table->pockets.begin()));
}

OverPocketNomination* OverPocketNominationManager::NominationForIndex(int index) const {
    // Any index outside the list gives null, so the -1 for a pocket or choice not found can be
    // passed straight in.
    return index >= 0 && index < static_cast<int>(nominations.size())
               ? nominations[static_cast<size_t>(index)].Get()
               : nullptr;
}

// -- What is shown

void OverPocketNominationManager::SetNominationTableUIActive(NominationState state, const Nominations& shown,
                                                             bool isInteractive) {
    if (state == NominationState::IsNominating)
        ShowOptions(shown, isInteractive);
    else if (state == NominationState::JustNominated)
        ShowSelection(shown);
    else
        DeactivateUI();
}

void OverPocketNominationManager::ShowOptions(const Nominations& options, bool isInteractive) {
    // Hides the earlier marks first, since the new options may be fewer: two for a long rail after
    // one for each pocket.
    DeactivateUI();
    for (OverPocketNomination* option : options) {
        option->SetToOption(isInteractive);
        Show(*option, false, isInteractive);
    }
    // Has to follow DeactivateUI, which switches the notice off. It comes back just for a person
    // who can choose.
    if (screenNotificationContainer) screenNotificationContainer->SetActive(isInteractive);
}

void OverPocketNominationManager::ShowSelection(const Nominations& selection) {
    DeactivateUI();
    for (OverPocketNomination* nomination : selection) {
        nomination->SetToSelection();
        // A selection is passed on as interactive whoever made it, and the notice to choose stays
        // off.
        Show(*nomination, true, true);
    }
}

void OverPocketNominationManager::Show(OverPocketNomination& nomination, bool isSelection,
                                       bool isInteractive) {
    nomination.Show(PocketPosition(nomination), match->ui->perspectiveCamera.Get(), interactiveStyleName,
                    nonInteractiveStyleName, isSelection, isInteractive);
}

void OverPocketNominationManager::DeactivateUI() {
    // Covers shown and hidden marks alike, so callers need not know what was on display.
    for (const Ref<OverPocketNomination>& nomination : nominations)
        nomination->Hide();
    if (screenNotificationContainer) screenNotificationContainer->SetActive(false);
}
