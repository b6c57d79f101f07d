#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A value of a JSON text. Keeps the order of keys and the line of every value, so that whoever reads content
// can say where a mistake is. Comments and a comma after the last value are allowed.
class Json {
public:
    enum class Kind : uint8_t { Null, Bool, Number, Text, List, Object };

    Json() = default;
    Json(bool value) : kind(Kind::Bool), text(value ? "true" : "false") {}
    Json(int value) : Json(static_cast<int64_t>(value)) {}
    Json(int64_t value) : kind(Kind::Number), text(std::to_string(value)) {}
    Json(uint64_t value) : kind(Kind::Number), text(std::to_string(value)) {}
    Json(float value);
    Json(double value);
    Json(const char* value) : Json(std::string(value)) {}
    Json(std::string_view value) : Json(std::string(value)) {}
    Json(std::string value) : kind(Kind::Text), text(std::move(value)) {}
    static Json List(std::vector<Json> items = {});
    static Json Object();

    // None when the text is broken; `error` then says the line and the reason.
    static std::optional<Json> Parse(std::string_view text, std::string* error = nullptr);
    std::string ToText(bool pretty = false) const;

    bool Is(Kind wanted) const { return kind == wanted; }
    int Line() const { return line; }

    // Numbers out of range and values of another kind give none.
    std::optional<bool> AsBool() const;
    std::optional<int64_t> AsInteger() const; // 2.0 is one, 2.5 is not
    std::optional<double> AsNumber() const;
    const std::string& Text() const { return text; } // of a text or number

    // The items of a list, the values of an object.
    const std::vector<Json>& Items() const { return items; }
    const std::vector<std::string>& Keys() const { return keys; }
    const Json* Find(std::string_view key) const;
    const Json& operator[](std::string_view key) const; // a null value when it is missing

    void Add(Json item) { items.push_back(std::move(item)); }
    void Set(std::string key, Json value);
    void Remove(std::string_view key);

private:
    friend class JsonParser;
    void Write(std::string& out, int indent) const;

    Kind kind = Kind::Null;
    int line = 0;
    std::string text;
    std::vector<std::string> keys;
    std::vector<Json> items;
};
