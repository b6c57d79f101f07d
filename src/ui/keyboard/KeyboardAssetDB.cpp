/*
 * Looks up layouts by name and turns their rows into single keys. A row's letters become plain
 * text keys, followed by the keys described one by one.
 */
#include "ui/keyboard/KeyboardAssetDB.h"

#include "engine/text/Casing.h"
#include "engine/text/Utf8.h"

#include <algorithm>

DESCRIBED(KeyboardAssetDB)

std::string KeyboardAssetDB::KeyboardKey::GetKeyString(bool isUpper) const {
    return isUpper ? Text::Upper(text) : text;
}

std::vector<KeyboardAssetDB::KeyboardKey> KeyboardAssetDB::Row::AllKeys() const {
    std::vector<KeyboardKey> all;
    for (size_t place = 0; place < letters.size();) {
        // The new key keeps its defaults, so it is a text key of factor 1.
        KeyboardKey& key = all.emplace_back();
        Text::Append(key.text, Text::Next(letters, place));
    }
    all.insert(all.end(), keys.begin(), keys.end());
    return all;
}

const KeyboardAssetDB::KeyboardSet* KeyboardAssetDB::GetKeyboard(const std::string& name) const {
    // Of two layouts with the same name, the first is found.
    const auto found = std::ranges::find(keyboards, name, &KeyboardSet::name);
    return found == keyboards.end() ? nullptr : &*found;
}
