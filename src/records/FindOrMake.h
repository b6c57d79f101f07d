#pragma once

#include "records/RecordList.h"

// Parts of a record that are made when they are first asked for.

template<class T> T& FindOrMake(std::shared_ptr<T>& record) {
    if (!record) record = std::make_shared<T>();
    return *record;
}

// The first record of the list with this key; without one a new one at its end, of which `onMade` hears.
template<class T, class Key, class Wanted, class OnMade>
T& FindOrMake(RecordList<T>& list, Key T::*key, const Wanted& wanted, OnMade onMade) {
    for (const auto& element : list)
        if ((*element).*key == wanted) return *element;
    T& made = list.AddNew();
    made.*key = wanted;
    onMade();
    return made;
}
