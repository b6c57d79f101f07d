#pragma once

#include "foundation/core/AssetSingleton.h"

#include <string>
#include <vector>

// The layouts of the keyboard on the screen. The first one is where it opens.
class KeyboardAssetDB : public AssetSingleton<KeyboardAssetDB> {
public:
    struct KeyboardKey {
        enum class KeyType { Key, Space, ConnectToOtherKeyboard }; // Space is a gap between keys
        friend ENUM_NAMES(KeyType, Key, Space, ConnectToOtherKeyboard);
        enum class Code { Text, Backspace, Shift };
        friend ENUM_NAMES(Code, Text, Backspace, Shift);

        KeyType keyType = KeyType::Key;
        Code code = Code::Text;
        std::string text;              // what it types
        std::string displayName, icon; // what it shows, unless that is the text
        std::string openKeyboard;      // the layout that it leads to
        float factor = 1;              // of the width of a key
        FIELDS(KeyboardKey, NoBase, keyType, code, text, displayName, icon, openKeyboard, factor)

        std::string GetKeyString(bool isUpper) const;
    };
    struct Row {
        std::string letters; // a key for each; what stands in `keys` follows
        std::vector<KeyboardKey> keys;
        FIELDS(Row, NoBase, letters, keys)
        std::vector<KeyboardKey> AllKeys() const;
    };
    struct KeyboardSet {
        std::string name;
        float paddingBetweenRows = 8, paddingBetweenKeys = 8;
        std::vector<Row> rows;
        FIELDS(KeyboardSet, NoBase, name, paddingBetweenRows, paddingBetweenKeys, rows)
    };
    std::vector<KeyboardSet> keyboards;
    FIELDS(KeyboardAssetDB, DataAsset, keyboards)

    const KeyboardSet* GetKeyboard(const std::string& name) const; // none of that name
};
