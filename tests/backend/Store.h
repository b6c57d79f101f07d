/*
 * Offers a persistent map from kind and key to text, with a layer of templates above it for
 * records. Write turns a record into text and hands it to Put; Read and ReadAll fetch text through
 * Get and All and parse it back.
 */
#pragma once

#include "base/Files.h"
#include "records/ProtoIO.h"

#include <map>

struct sqlite3;

// What the server remembers: texts by kind and key, in one file that outlives it.
class Store {
public:
    explicit Store(const Files::Path& file);
    ~Store();
    // The destructor closes the handle, so a copy would close it twice.
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    std::optional<std::string> Get(const std::string& kind, const std::string& key);
    std::map<std::string, std::string> All(const std::string& kind);
    void Put(const std::string& kind, const std::string& key, const std::string& value);
    bool Remove(const std::string& kind, const std::string& key); // false when it was not there
    int64_t NextNumber(const std::string& kind);                  // 1, 2, 3 ...

    template<class T> std::shared_ptr<T> Read(const std::string& kind, const std::string& key) {
        // An absent key gives a null pointer, so callers must check before use.
        const auto text = Get(kind, key);
        return text ? Parse<T>(*text) : nullptr;
    }
    template<class T> std::map<std::string, std::shared_ptr<T>> ReadAll(const std::string& kind) {
        std::map<std::string, std::shared_ptr<T>> all;
        for (const auto& [key, text] : All(kind))
            all[key] = Parse<T>(text);
        return all;
    }
    template<class T> void Write(const std::string& kind, const std::string& key, const T& record) {
        Put(kind, key, ToText(record));
    }

    template<class T> static std::string ToText(const T& record) {
        // `value()` throws when serializing gave no bytes; Write then never reaches Put, and the
        // old entry stays.
        const Bytes bytes = ProtoIO::SerializeToByteArray(&record).value();
        return {bytes.begin(), bytes.end()};
    }

private:
    template<class T> static std::shared_ptr<T> Parse(const std::string& text) {
        return ProtoIO::LoadFromByteStream<T>(
            std::span(reinterpret_cast<const uint8_t*>(text.data()), text.size()));
    }

    // Owned: opened in the constructor, closed in the destructor.
    sqlite3* database = nullptr;
};
