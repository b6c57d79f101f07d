/*
 * Reads JSON text into a tree of Json values and writes such a tree back. Json::Parse runs a
 * JsonParser that eats its text from the front: Value picks Members, Items, Text or Word by the
 * next character, and the first two call Value again. The parser throws its Error at the first
 * mistake, and Parse turns that into an empty result. Numbers stay as text in the tree and are
 * converted when asked for. In an object, keys and items run in parallel, so an index in one is
 * the index in the other.
 */
#include "engine/data/Json.h"

#include "base/NumberText.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

constexpr int deepest = 200; // nesting, so that no text can exhaust the stack

// Example: 0xE9 takes two bytes, 0xC0 | 3 and 0x80 | 0x29, which gives C3 A9.
void AppendUtf8(std::string& out, uint32_t code) {
    const auto add = [&](uint32_t byte) { out += static_cast<char>(byte); };
    if (code < 0x80) {
        add(code);
    } else if (code < 0x800) {
        add(0xC0 | code >> 6), add(0x80 | (code & 0x3F));
    } else if (code < 0x10000) {
        add(0xE0 | code >> 12), add(0x80 | (code >> 6 & 0x3F)), add(0x80 | (code & 0x3F));
    } else {
        add(0xF0 | code >> 18), add(0x80 | (code >> 12 & 0x3F));
        add(0x80 | (code >> 6 & 0x3F)), add(0x80 | (code & 0x3F));
    }
}

void WriteText(std::string& out, const std::string& text) {
    out += '"';
    for (const char c : text) {
        if (c == '"' || c == '\\') {
            (out += '\\') += c;
        } else if (c == '\n') {
            out += "\\n";
        } else if (static_cast<unsigned char>(c) < 0x20) {
            constexpr char digits[] = "0123456789abcdef";
            ((out += "\\u00") += digits[c >> 4]) += digits[c & 15];
        } else {
            out += c;
        }
    }
    out += '"';
}

} // namespace

class JsonParser {
public:
    explicit JsonParser(std::string_view text) : rest(text) {}

    Json Document() {
        Json value = Value(0);
        // Peek passes over blanks and comments, so those may follow the value.
        if (Peek()) Fail("something follows the end");
        return value;
    }

    struct Error {
        int line;
        std::string reason;
    };

private:
    [[noreturn]] void Fail(std::string reason) const { throw Error{line, std::move(reason)}; }

    char Take() {
        if (rest.empty()) Fail("the text ends too early");
        const char c = rest.front();
        rest.remove_prefix(1);
        // Line breaks have to be eaten here to be counted. The places that shorten `rest` directly
        // skip nothing that holds one.
        if (c == '\n') line++;
        return c;
    }

    // The next character that means something; 0 at the end.
    char Peek() {
        // A comment is cut off just before its line break, which the next round hands to Take for
        // counting.
        while (!rest.empty()) {
            if (std::string_view(" \t\r\n").find(rest.front()) != std::string_view::npos)
                Take();
            else if (rest.starts_with("//"))
                rest.remove_prefix(std::min(rest.find('\n'), rest.size()));
            else
                return rest.front();
        }
        return 0;
    }

    bool Skip(char wanted) {
        if (Peek() != wanted) return false;
        rest.remove_prefix(1);
        return true;
    }
    void Expect(char wanted) {
        if (!Skip(wanted)) Fail(std::string("expected '") + wanted + "' " + Found());
    }
    std::string Found() const {
        return rest.empty() ? "at the end" : std::string("before '") + rest.front() + "'";
    }

    Json Value(int depth) {
        if (depth > deepest) Fail("nested too deeply");
        const char next = Peek();
        Json value;
        // Taken after Peek has passed the blanks, so it is the line the value starts on.
        value.line = line;
        if (next == '{') {
            Members(value, depth);
        } else if (next == '[') {
            Items(value, depth);
        } else if (next == '"') {
            value.kind = Json::Kind::Text;
            value.text = Text();
        } else {
            Word(value);
        }
        return value;
    }

    void Members(Json& object, int depth) {
        object.kind = Json::Kind::Object;
        Expect('{');
        // The closing bracket is tested before each key, so {"a":1,} passes, while {,} fails for
        // want of a key. A repeated key is stored twice, and Find then returns the first.
        while (!Skip('}')) {
            if (Peek() != '"') Fail("expected a key in quotes " + Found());
            std::string key = Text();
            Expect(':');
            object.keys.push_back(std::move(key));
            object.items.push_back(Value(depth + 1));
            if (!Skip(',') && Peek() != '}') Fail("expected ',' or '}' " + Found());
        }
    }

    void Items(Json& list, int depth) {
        list.kind = Json::Kind::List;
        Expect('[');
        while (!Skip(']')) {
            list.items.push_back(Value(depth + 1));
            if (!Skip(',') && Peek() != ']') Fail("expected ',' or ']' " + Found());
        }
    }

    void Word(Json& value) {
        // A '/' ends a word too, so a comment may follow a number without a space. `rest` moves on
        // only at the end, so that Found can still show the character that did not fit.
        const size_t length = std::min(rest.find_first_of(" \t\r\n,]}/:"), rest.size());
        value.text = rest.substr(0, length);
        if (value.text == "true" || value.text == "false")
            value.kind = Json::Kind::Bool;
        else if (value.text == "null")
            value.text.clear();
        else if (IsNumber(value.text))
            value.kind = Json::Kind::Number;
        else
            Fail(value.text.empty() ? "expected a value " + Found() : "\"" + value.text + "\" is no value");
        rest.remove_prefix(length);
    }

    static bool IsNumber(std::string_view text) {
        const auto digits = [&] {
            const size_t count = std::min(text.find_first_not_of("0123456789"), text.size());
            text.remove_prefix(count);
            return count > 0;
        };
        if (text.starts_with('-')) text.remove_prefix(1);
        // No leading zeros: 01 fails, 0 and 0.5 pass.
        if (text.size() > 1 && text[0] == '0' && text[1] >= '0' && text[1] <= '9') return false;
        if (!digits()) return false;
        if (text.starts_with('.')) {
            text.remove_prefix(1);
            if (!digits()) return false;
        }
        if (text.starts_with('e') || text.starts_with('E')) {
            text.remove_prefix(1);
            if (text.starts_with('-') || text.starts_with('+')) text.remove_prefix(1);
            if (!digits()) return false;
        }
        return text.empty();
    }

    std::string Text() {
        std::string out;
        Expect('"');
        while (true) {
            const char c = Take();
            if (c == '"') return out;
            if (static_cast<unsigned char>(c) < 0x20) Fail("a text must end on its line; write \\n");
            if (c == '\\')
                Escape(out);
            else
                out += c;
        }
    }

    void Escape(std::string& out) {
        const char c = Take();
        // The two strings run in parallel: a letter in the first stands for the character at the
        // same index in the second.
        constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
        if (c != 'u') {
            const size_t which = letters.find(c);
            if (which == letters.npos) Fail(std::string("unknown escape \\") + c);
            out += meanings[which];
            return;
        }
        uint32_t code = Unit();
        // Characters above 0xFFFF come as two units: D83D DE00 gives 0x10000 + (0x3D << 10) +
        // 0x200 = 0x1F600. If the second unit is not a low half, both are used up and one 0xFFFD
        // replaces them.
        if (code >= 0xD800 && code < 0xDC00 && rest.starts_with("\\u")) {
            rest.remove_prefix(2);
            const uint32_t low = Unit();
            code =
                low >= 0xDC00 && low < 0xE000 ? 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00) : 0xFFFD;
        } else if (code >= 0xD800 && code < 0xE000) {
            code = 0xFFFD; // half a character
        }
        AppendUtf8(out, code);
    }

    uint32_t Unit() {
        uint32_t unit = 0;
        const std::string_view digits = rest.substr(0, 4);
        // from_chars stops at the first character that is no hexadecimal digit, so the end pointer
        // shows whether all four were read.
        const auto end = std::from_chars(digits.data(), digits.data() + digits.size(), unit, 16).ptr;
        if (digits.size() < 4 || end != digits.data() + 4) Fail("\\u needs four hexadecimal digits");
        rest.remove_prefix(4);
        return unit;
    }

    std::string_view rest;
    int line = 1;
};

// JSON has no way to write infinity or NaN, so they become null.
Json::Json(double value) : kind(std::isfinite(value) ? Kind::Number : Kind::Null) {
    if (kind == Kind::Number) text = NumberText(value);
}

Json::Json(float value) : kind(std::isfinite(value) ? Kind::Number : Kind::Null) {
    if (kind == Kind::Number) text = NumberText(value);
}

Json Json::List(std::vector<Json> items) {
    Json list;
    list.kind = Kind::List;
    list.items = std::move(items);
    return list;
}

Json Json::Object() {
    Json object;
    object.kind = Kind::Object;
    return object;
}

std::optional<Json> Json::Parse(std::string_view text, std::string* error) {
    try {
        return JsonParser(text).Document();
    } catch (const JsonParser::Error& problem) {
        if (error) *error = std::to_string(problem.line) + ": " + problem.reason;
        return std::nullopt;
    }
}

std::optional<bool> Json::AsBool() const {
    return kind == Kind::Bool ? std::optional(text == "true") : std::nullopt;
}

std::optional<int64_t> Json::AsInteger() const {
    if (kind != Kind::Number) return std::nullopt;
    int64_t whole = 0;
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, whole);
    if (read.ec == std::errc() && read.ptr == end) return whole;
    // Reached by 2.0, 1e3 and integers too large for int64_t. A failed reading becomes 0.5, which
    // is not whole and so gives none. The limit lies a little below 2^63, about 9.223e18, which
    // keeps the cast in range.
    const double number = AsNumber().value_or(0.5);
    const bool fits = number == std::floor(number) && std::fabs(number) < 9.2e18;
    return fits ? std::optional(static_cast<int64_t>(number)) : std::nullopt;
}

std::optional<double> Json::AsNumber() const {
    double number = 0;
    if (kind != Kind::Number) return std::nullopt;
    const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    return read.ec == std::errc() ? std::optional(number) : std::nullopt;
}

const Json* Json::Find(std::string_view key) const {
    const auto found = std::ranges::find(keys, key);
    return found == keys.end() ? nullptr : &items[static_cast<size_t>(found - keys.begin())];
}

const Json& Json::operator[](std::string_view key) const {
    // One shared null value, so lookups can be chained: json["a"]["b"] is null as well when "a" is
    // missing.
    static const Json missing;
    const Json* found = Find(key);
    return found ? *found : missing;
}

void Json::Set(std::string key, Json value) {
    kind = Kind::Object;
    const auto found = std::ranges::find(keys, key);
    // A known key keeps its place in the order; its value is replaced.
    if (found != keys.end()) {
        items[static_cast<size_t>(found - keys.begin())] = std::move(value);
        return;
    }
    keys.push_back(std::move(key));
    items.push_back(std::move(value));
}

void Json::Remove(std::string_view key) {
    const auto found = std::ranges::find(keys, key);
    if (found == keys.end()) return;
    // The item goes first: erasing from `keys` would invalidate `found`, which gives the index.
    items.erase(items.begin() + (found - keys.begin()));
    keys.erase(found);
}

std::string Json::ToText(bool pretty) const {
    std::string out;
    Write(out, pretty ? 0 : -1);
    return out;
}

// `indent` is -1 for a text on one line.
void Json::Write(std::string& out, int indent) const {
    if (kind == Kind::Text) return WriteText(out, text);
    if (kind == Kind::Null) {
        out += "null";
        return;
    }
    if (kind != Kind::List && kind != Kind::Object) {
        out += text;
        return;
    }
    const bool object = kind == Kind::Object;
    // Pretty text starts at indent 0, so `inner` is at least 1 there and -1 on one line; `inner >
    // 0` therefore means pretty. For {"a":[1]} the key stands 2 spaces in, the 1 stands 4, and the
    // closing brackets go back to 2 and 0.
    const int inner = indent < 0 ? -1 : indent + 1;
    out += object ? '{' : '[';
    for (size_t i = 0; i < items.size(); i++) {
        if (i > 0) out += ',';
        if (inner > 0) out.append("\n").append(static_cast<size_t>(inner) * 2, ' ');
        if (object) {
            WriteText(out, keys[i]);
            out += inner > 0 ? ": " : ":";
        }
        items[i].Write(out, inner);
    }
    if (inner > 0 && !items.empty()) out.append("\n").append(static_cast<size_t>(indent) * 2, ' ');
    out += object ? '}' : ']';
}
