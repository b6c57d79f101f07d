/*
 * Gives plain C++ values their reading and writing in JSON. The FieldTypeOf overloads at the end
 * pick a type object by the kind of pointer they get, and that object then works on the value
 * through a void pointer. Readers report text they cannot use and leave the old value alone.
 * Vectors, ranges, rotations and colours given as channels share one routine that gathers a row of
 * numbers, and points of a curve go through it too.
 */
#include "base/Color.h"
#include "base/Quaternion.h"
#include "base/Range.h"
#include "base/Rect.h"
#include "engine/core/Curve.h"
#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <span>
#include <utility>

// How plain values look in JSON, and their short forms.

namespace {

// What all plain types share; Derived reads and writes.
template<class T> class PlainType : public FieldType {
public:
    // Both pointers must point to a T, since the casts check nothing.
    void Copy(void* to, const void* from) const override {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }

protected:
    // Protected, so that a type cannot be destroyed through a pointer to this base.
    ~PlainType() = default;
};

template<class T> class NumberType final : public PlainType<T> {
public:
    // The branches are chosen at compile time, so one template serves bool, floating point and
    // whole numbers. A good value is assigned and the method returns at once; the report is
    // reached only when that did not happen.
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        T& number = *static_cast<T*>(value);
        if constexpr (std::is_same_v<T, bool>) {
            if (const auto read = from.AsBool()) return void(number = *read);
            reader.Report(from, "expected true or false");
        } else if constexpr (std::is_floating_point_v<T>) {
            if (const auto read = from.AsNumber()) return void(number = static_cast<T>(*read));
            reader.Report(from, "expected a number");
        } else {
            const auto read = from.AsInteger();
            // The range check comes before the cast, which would otherwise wrap: 300 for an
            // unsigned char is reported and does not become 44, and -1 is refused for unsigned
            // types.
            if (read && std::in_range<T>(*read)) return void(number = static_cast<T>(*read));
            reader.Report(from, read ? from.Text() + " does not fit here" : "expected a whole number");
        }
    }
    Json Write(const void* value) const override {
        const T number = *static_cast<const T*>(value);
        if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T>)
            return Json(number);
        else if constexpr (std::is_unsigned_v<T>)
            return Json(static_cast<uint64_t>(number));
        else
            return Json(static_cast<int64_t>(number));
    }
};

class TextType final : public PlainType<std::string> {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        if (!from.Is(Json::Kind::Text)) return reader.Report(from, "expected a text in quotes");
        *static_cast<std::string*>(value) = from.Text();
    }
    Json Write(const void* value) const override { return Json(*static_cast<const std::string*>(value)); }
};

class BoolsType final : public PlainType<std::vector<bool>> {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        if (!from.Is(Json::Kind::List)) return reader.Report(from, "expected a list in [ ]");
        // Gathered aside and moved over at the end, so a wrong item halfway leaves the old list
        // whole.
        std::vector<bool> read;
        for (const Json& item : from.Items()) {
            if (!item.AsBool()) return reader.Report(item, "expected true or false");
            read.push_back(*item.AsBool());
        }
        *static_cast<std::vector<bool>*>(value) = std::move(read);
    }
    Json Write(const void* value) const override {
        Json list = Json::List();
        for (const bool item : *static_cast<const std::vector<bool>*>(value))
            list.Add(item);
        return list;
    }
};

using Keys = std::span<const std::string_view>;
constexpr std::string_view xyzw[] = {"x", "y", "z", "w"}, rgba[] = {"r", "g", "b", "a"},
                           ends[] = {"min", "max"}, corner[] = {"x", "y", "width", "height"},
                           curveKey[] = {"time", "value", "inTangent", "outTangent"};

// Numbers in a row, as [1, 2] or {"x": 1, "y": 2}; how many were given, 0 after a report.
size_t ReadRow(const Json& from, std::span<double> row, Keys keys, size_t atLeast, FieldReader& reader) {
    // An object counts as a full row, whatever it holds, while a list counts its items. Callers
    // that tell short forms apart by the count therefore see the short ones from lists only.
    const bool named = from.Is(Json::Kind::Object);
    const size_t count = named ? row.size() : from.Items().size();
    const std::string wanted = std::to_string(row.size()) + " numbers in [ ]";
    // With a row of 4 and at least 3, lists of 3 or 4 numbers pass, and lists of 2 or 5 are
    // reported.
    if ((!named && !from.Is(Json::Kind::List)) || count < atLeast || count > row.size()) {
        reader.Report(from, "expected " + wanted);
        return 0;
    }
    for (size_t i = 0; i < count; i++) {
        const Json& item = named ? from[keys[i]] : from.Items()[i];
        const auto number = item.AsNumber();
        // In an object a null part is let through and becomes 0 below; in a list it is an error.
        if (!number && !(named && item.Is(Json::Kind::Null))) {
            reader.Report(from, "expected " + wanted);
            return 0;
        }
        // Places past the end of a short list are not touched, so the caller's starting values act
        // as defaults.
        row[i] = number.value_or(0);
    }
    return count;
}

// A struct of floats (or ints). One number alone stands for all, where that makes sense.
template<class T, class Part, size_t size> class RowType final : public PlainType<T> {
    // The struct is read and written as an array of Part, so it must consist of exactly that many,
    // without padding or further fields.
    static_assert(sizeof(T) == size * sizeof(Part));

public:
    // The keys need at least as many names as the row has parts; further names are ignored, which
    // lets a Vector2 use the x and y of xyzw.
    RowType(Keys keys, size_t atLeast, bool oneForAll) : keys(keys), atLeast(atLeast), oneForAll(oneForAll) {}
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        double row[size] = {};
        const auto one = from.AsNumber();
        // For a Vector3, 5 becomes 5, 5, 5. Where one number may not stand for the whole, it goes
        // on to ReadRow, which reports it as neither list nor object.
        if (one && oneForAll)
            std::fill(row, row + size, *one);
        else if (ReadRow(from, row, keys, atLeast, reader) == 0)
            return;
        // The row began as zeros, so [1, 2] for a type that accepts two of three numbers gives 1,
        // 2, 0.
        for (size_t i = 0; i < size; i++)
            static_cast<Part*>(value)[i] = static_cast<Part>(row[i]);
    }
    Json Write(const void* value) const override {
        Json row = Json::List();
        for (size_t i = 0; i < size; i++)
            row.Add(static_cast<const Part*>(value)[i]);
        return row;
    }

private:
    const Keys keys;
    const size_t atLeast;
    const bool oneForAll;
};

// Degrees about x, y and z, one number for a turn about z as pictures have it, or the four parts.
class RotationType final : public PlainType<Quaternion> {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        Quaternion& rotation = *static_cast<Quaternion*>(value);
        if (const auto turn = from.AsNumber()) {
            rotation = Quaternion::Euler(0, 0, static_cast<float>(*turn));
            return;
        }
        double row[4] = {};
        // Three numbers in a list are angles, four are the parts of the quaternion. The object
        // form counts as four, so its x, y and z are parts too and not degrees. After a report the
        // count is 0, neither case applies and the rotation stays.
        const size_t count = ReadRow(from, row, xyzw, 3, reader);
        const float x = static_cast<float>(row[0]), y = static_cast<float>(row[1]),
                    z = static_cast<float>(row[2]), w = static_cast<float>(row[3]);
        if (count == 3) rotation = Quaternion::Euler(x, y, z);
        if (count == 4) rotation = {x, y, z, w};
    }
    Json Write(const void* value) const override {
        const Quaternion& rotation = *static_cast<const Quaternion*>(value);
        // Written as four parts, which Read takes over directly, without a detour through angles.
        return Json::List({rotation.x, rotation.y, rotation.z, rotation.w});
    }
};

// "#rrggbb", "#rrggbbaa" or channels of 0 to 1.
std::optional<Color> ReadColor(const Json& from, FieldReader& reader) {
    if (from.Is(Json::Kind::Text)) {
        const auto color = Color::FromHex(from.Text());
        if (!color) reader.Report(from, "\"" + from.Text() + "\" is no colour; write \"#rrggbb\"");
        return color;
    }
    // Alpha starts at 1, so a list of three channels gives an opaque colour.
    double row[4] = {0, 0, 0, 1};
    if (ReadRow(from, row, rgba, 3, reader) == 0) return std::nullopt;
    return Color{static_cast<float>(row[0]), static_cast<float>(row[1]), static_cast<float>(row[2]),
                 static_cast<float>(row[3])};
}

std::string Hex(Color32 color) {
    constexpr char digits[] = "0123456789abcdef";
    std::string text = "#";
    // The upper and lower four bits of a channel make one digit each: 171 is 10 * 16 + 11 and
    // becomes "ab".
    for (const uint8_t channel : {color.r, color.g, color.b, color.a})
        (text += digits[channel >> 4]) += digits[channel & 15];
    // An opaque colour drops its alpha: "#ff0000ff" is cut to the 7 characters "#ff0000", which
    // reads back as the same colour.
    if (color.a == 255) text.resize(7);
    return text;
}

class ColorType final : public PlainType<Color> {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        if (const auto color = ReadColor(from, reader)) *static_cast<Color*>(value) = *color;
    }
    Json Write(const void* value) const override {
        // The text holds 8 bits for a channel, so finer differences between two colours are lost
        // in writing.
        return Json(Hex(static_cast<const Color*>(value)->ToBytes()));
    }
};

class Color32Type final : public PlainType<Color32> {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        if (const auto color = ReadColor(from, reader)) *static_cast<Color32*>(value) = color->ToBytes();
    }
    Json Write(const void* value) const override { return Json(Hex(*static_cast<const Color32*>(value))); }
};

// Points [time, value], joined by straight lines; a third number is the slope there, a fourth another slope
// on the way out. One number alone is a constant; "Linear" and "EaseInOut" run from 0 to 1.
class CurveType final : public PlainType<Curve> {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        Curve& curve = *static_cast<Curve*>(value);
        // The short forms are tried first, so that the last branch is left with lists.
        if (from.AsNumber()) {
            curve = Curve::Constant(static_cast<float>(*from.AsNumber()));
        } else if (from.Text() == "Linear") {
            curve = Curve::Linear(0, 0, 1, 1);
        } else if (from.Text() == "EaseInOut") {
            curve = Curve::EaseInOut(0, 0, 1, 1);
        } else if (!from.Is(Json::Kind::List)) {
            reader.Report(from,
                          "expected points [[time, value], ...], a number, \"Linear\" or \"EaseInOut\"");
        } else {
            ReadPoints(curve, from, reader);
        }
    }

    static void ReadPoints(Curve& curve, const Json& from, FieldReader& reader) {
        std::vector<Curve::Key> keys;
        // How many numbers each point had, index by index with the keys; the second loop needs it
        // to know which slopes are still open.
        std::vector<size_t> given;
        for (const Json& item : from.Items()) {
            double row[4] = {};
            given.push_back(ReadRow(item, row, curveKey, 2, reader));
            if (given.back() == 0) return;
            // With three numbers the slope on the way in also serves on the way out. With two,
            // both slopes are 0 for now.
            keys.push_back({static_cast<float>(row[0]), static_cast<float>(row[1]),
                            static_cast<float>(row[2]), static_cast<float>(row[given.back() == 3 ? 2 : 3])});
            // Equal times are refused as well as falling ones, since the slope below divides by
            // the difference in time.
            if (keys.size() > 1 && keys.back().time <= keys[keys.size() - 2].time)
                return reader.Report(item, "the points of a curve go up in time");
        }
        // Runs after the points are read, because a straight line needs both its ends. For [[0,
        // 0], [2, 1]] the slope is 0.5, which becomes the way out of the first point and the way
        // into the second. Slopes that were given stay. The outer sides of the first and last
        // point have no neighbour and keep what they have.
        for (size_t i = 1; i < keys.size(); i++) {
            Curve::Key &left = keys[i - 1], &right = keys[i];
            const float slope = (right.value - left.value) / (right.time - left.time);
            if (given[i - 1] == 2) left.outTangent = slope;
            if (given[i] == 2) right.inTangent = slope;
        }
        // Reached only when the whole list was good; the returns above leave the old curve in
        // place.
        curve = Curve(std::move(keys));
    }

    Json Write(const void* value) const override {
        Json points = Json::List();
        // Written with both slopes, so that reading takes them as given and does not work out
        // straight lines.
        for (const Curve::Key& key : static_cast<const Curve*>(value)->keys)
            points.Add(Json::List({key.time, key.value, key.inTangent, key.outTangent}));
        return points;
    }
};

} // namespace

// The pointer only selects the overload and is not looked at. The body is visible in this file
// alone, so another number type needs its own line in the list below, or its users fail to link.
// The static object is made at the first call and shared from then on.
template<class T>
requires std::is_arithmetic_v<T>
const FieldType& FieldTypeOf(T*) {
    static const NumberType<T> type;
    return type;
}
template const FieldType& FieldTypeOf(bool*);
template const FieldType& FieldTypeOf(signed char*);
template const FieldType& FieldTypeOf(unsigned char*);
template const FieldType& FieldTypeOf(short*);
template const FieldType& FieldTypeOf(unsigned short*);
template const FieldType& FieldTypeOf(int*);
template const FieldType& FieldTypeOf(unsigned*);
// long and long long are different types even where they have the same size, and platforms differ
// in which one int64_t is, so both are listed.
template const FieldType& FieldTypeOf(long*);
template const FieldType& FieldTypeOf(unsigned long*);
template const FieldType& FieldTypeOf(long long*);
template const FieldType& FieldTypeOf(unsigned long long*);
template const FieldType& FieldTypeOf(float*);
template const FieldType& FieldTypeOf(double*);

const FieldType& FieldTypeOf(std::string*) {
    static const TextType type;
    return type;
}
const FieldType& FieldTypeOf(std::vector<bool>*) {
    static const BoolsType type;
    return type;
}
const FieldType& FieldTypeOf(Color*) {
    static const ColorType type;
    return type;
}
const FieldType& FieldTypeOf(Color32*) {
    static const Color32Type type;
    return type;
}
const FieldType& FieldTypeOf(Curve*) {
    static const CurveType type;
    return type;
}
const FieldType& FieldTypeOf(Quaternion*) {
    static const RotationType type;
    return type;
}
const FieldType& FieldTypeOf(FloatRange*) {
    // One number sets both ends: 3 is the range from 3 to 3.
    static const RowType<FloatRange, float, 2> type(ends, 2, true);
    return type;
}
const FieldType& FieldTypeOf(MathEx::Range*) {
    static const RowType<MathEx::Range, float, 2> type(ends, 2, true);
    return type;
}
const FieldType& FieldTypeOf(IntRange*) {
    static const RowType<IntRange, int, 2> type(ends, 2, true);
    return type;
}
const FieldType& FieldTypeOf(Rect*) {
    // Needs four numbers in a list, and a single number is reported, not spread over position and
    // size.
    static const RowType<Rect, float, 4> type(corner, 4, false);
    return type;
}
const FieldType& FieldTypeOf(Vector2*) {
    static const RowType<Vector2, float, 2> type(xyzw, 2, true);
    return type;
}
const FieldType& FieldTypeOf(Vector3*) {
    // Two numbers are enough and leave z at 0, so flat positions can be written as [x, y].
    static const RowType<Vector3, float, 3> type(xyzw, 2, true);
    return type;
}
const FieldType& FieldTypeOf(Vector4*) {
    // Unlike a Vector3, a list must give every part here.
    static const RowType<Vector4, float, 4> type(xyzw, 4, true);
    return type;
}
const FieldType& FieldTypeOf(Vector3Range*) {
    // Described as a record with two named fields and not as a row of numbers; the names stand in
    // the same order as the members.
    static constexpr RecordType type([](void* value, FieldList& list) {
        auto& range = *static_cast<Vector3Range*>(value);
        list.Add("min, max", {range.min, range.max});
    });
    return type;
}
