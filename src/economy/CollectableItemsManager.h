#pragma once

#include "foundation/core/Singleton.h"
#include "profile/KoruPlayerSettings.h"

#include <string>

// What the player has collected: cues and cards by their names, chalk, and the deck; and what the shop of the
// day has put out for him. It lives in the player's record; an entry is made when first asked for, and
// changed by Change. Ask anew each time: the record may be replaced.
class CollectableItemsManager : public Singleton<CollectableItemsManager> {
public:
    using Item = ProtoModels::CollectableItemsModel::Item;
    using ConsumableChalk = ProtoModels::CollectableItemsModel::ConsumableChalk;

    const Item& GetItem(const std::string& name);
    const ConsumableChalk& GetChalk(const std::string& name);
    const ProtoModels::CollectableItemsModel::TimeLimitedCards& TimeLimitedCards();
    const ProtoModels::CollectableItemsModel::TimeLimitedCard& GetTimeLimitedCard(int place);

    bool IsCardInDeck(const std::string& name);
    void AddCardToDeck(const std::string& name);
    void RemoveCardFromDeck(const std::string& name);

    void Clear(); // everything
    // Edits what one of these has answered, and saves.
    template<class Part, class Edit> void Change(const Part& part, Edit&& edit) {
        KoruPlayerSettings::instance()->model.Change(part, std::forward<Edit>(edit));
    }
    // What was looked at and what the shop puts out: no progress that another device would have to ask about.
    template<class Part, class Edit> void Note(const Part& part, Edit&& edit) {
        KoruPlayerSettings::instance()->model.Note(part, std::forward<Edit>(edit));
    }
};
