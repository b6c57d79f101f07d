/*
 * Turns records into Protocol Buffers bytes and back, guided by a RecordTable that gives the
 * number, kind and offset of each field, so a record type needs no code of its own here. Writing
 * follows the table and puts nested records into the same WireWriter; reading follows the bytes,
 * looks each number up in the table and gives each nested record a reader over its own block. A
 * field that was left out keeps what the target record already held, so the rules for leaving out
 * must agree with how a new record starts. Failures travel up from any depth as RecordError.
 */
#include "records/ProtoSerializer.h"

#include "records/RecordRegistry.h"
#include "records/Wire.h"

#include <algorithm>

namespace {

// Walks the fields of one record and writes what differs from the defaults.
class RecordWriter {
public:
    explicit RecordWriter(WireWriter& wire) : wire(wire) {}

    void Write(const RecordTable& type, const void* record) {
        // Absent nested fields are skipped before they get here, so this stops a null from the
        // caller or an absent element of a list. A list has no way to store a gap, and leaving the
        // element out would move the later ones.
        if (!record) throw RecordError("an absent " + FullName(type.name) + " cannot be written");
        for (const RecordField& field : type.fields) {
            const void* member = static_cast<const std::byte*>(record) + field.offset;
            if (field.isList)
                WriteList(field, member);
            else
                WriteField(field, member, type.IsSchema());
        }
        // Plain records have no unknown fields, so their table gives no offset to follow. For
        // schema records the kept bytes go after the known fields, exactly as they were collected.
        if (!type.IsSchema()) return;
        const auto& unknown =
            *reinterpret_cast<const Bytes*>(static_cast<const std::byte*>(record) + type.unknownFields);
        wire.Raw(unknown.data(), unknown.size());
    }

    void WriteEnum(uint32_t number, const RecordEnum& type, int32_t value) {
        // Tested before the header goes out, so the position in the message is where the field
        // would have begun.
        if (!type.Declares(value))
            throw RecordError("No wire-value is mapped to the enum " + FullName(type.name) + "." +
                              std::to_string(value) + " at position " + std::to_string(wire.Position()));
        WriteInteger(number, value);
    }

private:
    // Nothing checks this cast: the kind and isList of a field must match the C++ type of the
    // member at its offset.
    template<class T> static const T& As(const void* member) { return *static_cast<const T*>(member); }

    void WriteField(const RecordField& field, const void* member, bool isSchema) {
        switch (field.kind) {
        case FieldKind::Bool:
            if (As<bool>(member) || field.isRequired) WriteInteger(field.number, As<bool>(member));
            return;
        case FieldKind::Int32:
            return WriteNumber(field, As<int32_t>(member));
        case FieldKind::Int64:
            return WriteNumber(field, As<int64_t>(member));
        case FieldKind::Float:
            return WriteNumber(field, As<float>(member));
        case FieldKind::Double:
            return WriteNumber(field, As<double>(member));
        case FieldKind::Enum: {
            int32_t value;
            // Each enumeration is a type of its own that is not known here, so its four bytes are
            // copied instead of being read through an int32_t pointer.
            std::memcpy(&value, member, sizeof value);
            // Zero stands for the default and is left out before WriteEnum could test whether it
            // is declared.
            if (value != 0) WriteEnum(field.number, *field.enumeration, value);
            return;
        }
        case FieldKind::Text: {
            const auto& text = As<std::optional<std::string>>(member);
            // In a plain record an empty text is written, because absent and empty are different
            // there. A schema record starts with empty texts, so an empty one can be left out
            // unless the field is required.
            if (text && (!text->empty() || !isSchema || field.isRequired)) WriteText(field.number, *text);
            return;
        }
        case FieldKind::Record:
            if (const void* record = field.record->get(member)) WriteRecord(field, record);
            return;
        }
    }

    // The comparison also leaves out -0.0 and lets NaN pass.
    template<class Number> void WriteNumber(const RecordField& field, Number value) {
        // With a default of 5, a 5 is left out and a 0 is written. A required field is written
        // whatever it holds.
        if (value == static_cast<Number>(field.defaultValue) && !field.isRequired) return;
        if constexpr (std::is_integral_v<Number>)
            WriteInteger(field.number, value);
        else
            WriteReal(field.number, value);
    }

    void WriteInteger(uint32_t number, int64_t value) {
        wire.Header(number, WireType::Varint);
        // A negative int32 is widened with its sign first, so -1 becomes 64 set bits and takes ten
        // bytes, as Protocol Buffers expects. The reader cuts it back to 32 bits and gets -1
        // again.
        wire.Varint(static_cast<uint64_t>(value));
    }
    template<class Real> void WriteReal(uint32_t number, Real value) {
        wire.Header(number, sizeof value == 4 ? WireType::Fixed32 : WireType::Fixed64);
        wire.Fixed(value);
    }
    void WriteText(uint32_t number, std::string_view text) {
        wire.Header(number, WireType::Length);
        wire.Text(text);
    }
    void WriteRecord(const RecordField& field, const void* record) {
        wire.Header(field.number, WireType::Length);
        // The length stands before the content but is known only after it, so Begin and End must
        // enclose the whole nested Write, with the header already out.
        const size_t begin = wire.Begin();
        Write(*field.record, record);
        wire.End(begin);
    }

    void WriteList(const RecordField& field, const void* member) {
        // Each element gets its own header, and zeros and empty texts are written too, since their
        // place in the list matters. An empty list writes nothing and so reads back like an absent
        // one.
        const auto each = [&]<class T>(const RecordList<T>& list, auto write) {
            for (const T& element : list)
                write(field.number, element);
        };
        switch (field.kind) {
        case FieldKind::Int32:
            return each(As<RecordList<int32_t>>(member), [&](auto n, int32_t v) { WriteInteger(n, v); });
        case FieldKind::Enum:
            // Enumeration lists hold plain int32_t values, and here a zero is tested as well.
            return each(As<RecordList<int32_t>>(member),
                        [&](auto n, int32_t v) { WriteEnum(n, *field.enumeration, v); });
        case FieldKind::Double:
            return each(As<RecordList<double>>(member), [&](auto n, double v) { WriteReal(n, v); });
        case FieldKind::Text:
            return each(As<RecordList<std::string>>(member), [&](auto n, const auto& v) { WriteText(n, v); });
        case FieldKind::Record:
            // The element type is unknown here, so the functions in the record's table do the
            // walking: size, at for the element, get for the record in it.
            for (size_t i = 0, size = field.record->size(member); i < size; i++)
                WriteRecord(field, field.record->get(field.record->at(member, i)));
            return;
        default:
            assert(!"no record has such a list");
        }
    }

    WireWriter& wire;
};

// Reads the fields of one record, in whatever order they come.
class RecordReader {
public:
    explicit RecordReader(std::span<const uint8_t> bytes) : wire(bytes) {}

    void Read(const RecordTable& type, void* record) {
        auto expected = type.fields.begin();
        while (wire.Next()) {
            const uint32_t number = wire.Number();
            // Fields nearly always come in order, so the next one is close.
            if (expected == type.fields.end() || expected->number > number) expected = type.fields.begin();
            while (expected != type.fields.end() && expected->number < number)
                ++expected;
            if (expected != type.fields.end() && expected->number == number) {
                void* member = static_cast<std::byte*>(record) + expected->offset;
                if (expected->isList)
                    ReadList(*expected, member);
                else
                    ReadField(*expected, member);
            } else {
                KeepOrDrop(type, record);
            }
        }
    }

    int32_t ReadEnum(const RecordEnum& type) { return Declared(type, ReadInteger()); }

    bool Next() { return wire.Next(); }

private:
    template<class T> static T& As(void* member) { return *static_cast<T*>(member); }

    void KeepOrDrop(const RecordTable& type, void* record) {
        // The skip is needed even when the bytes are dropped, because it takes the reader past the
        // content to the next header.
        const auto field = wire.Skip();
        if (!type.IsSchema()) return;
        auto& unknown = *reinterpret_cast<Bytes*>(static_cast<std::byte*>(record) + type.unknownFields);
        unknown.insert(unknown.end(), field.begin(), field.end());
    }

    void ReadField(const RecordField& field, void* member) {
        switch (field.kind) {
        case FieldKind::Bool:
            As<bool>(member) = ReadBool();
            return;
        case FieldKind::Int32:
            // Only the low 32 bits are kept, which restores a negative number from its 64-bit
            // form.
            As<int32_t>(member) = static_cast<int32_t>(ReadInteger());
            return;
        case FieldKind::Int64:
            As<int64_t>(member) = ReadInteger();
            return;
        case FieldKind::Float:
            wire.Expect(WireType::Fixed32);
            As<float>(member) = wire.Fixed<float>();
            return;
        case FieldKind::Double:
            wire.Expect(WireType::Fixed64);
            As<double>(member) = wire.Fixed<double>();
            return;
        case FieldKind::Enum: {
            // An undeclared value throws here, before the member is touched.
            const int32_t value = ReadEnum(*field.enumeration);
            std::memcpy(member, &value, sizeof value);
            return;
        }
        case FieldKind::Text:
            As<std::optional<std::string>>(member).emplace(ReadText());
            return;
        case FieldKind::Record:
            // The nested reader sees only its own block, so its loop ends with the block while
            // this reader already stands behind it. If the field comes twice, the second is read
            // on top of the first.
            RecordReader(ReadBlock()).Read(*field.record, field.record->getOrMake(member));
            return;
        }
    }

    static int32_t Declared(const RecordEnum& type, int64_t value) {
        if (!type.Declares(value))
            throw RecordError("No " + FullName(type.name) + " enum is mapped to the wire-value " +
                              std::to_string(value));
        return static_cast<int32_t>(value);
    }
    int64_t ReadInteger() {
        wire.Expect(WireType::Varint);
        return static_cast<int64_t>(wire.Varint());
    }
    bool ReadBool() {
        const int64_t value = ReadInteger();
        // Stricter than Protocol Buffers in general, where any number but zero counts as true: a 2
        // makes the whole record unreadable.
        if (value != 0 && value != 1) throw RecordError("a flag of " + std::to_string(value));
        return value == 1;
    }
    std::span<const uint8_t> ReadBlock() {
        wire.Expect(WireType::Length);
        return wire.Block();
    }
    std::string_view ReadText() {
        const auto block = ReadBlock();
        // Only a view into the input, so callers copy it into a string that the record owns.
        return {reinterpret_cast<const char*>(block.data()), block.size()};
    }

    void ReadList(const RecordField& field, void* member) {
        switch (field.kind) {
        case FieldKind::Int32:
            return ReadNumbers(As<RecordList<int32_t>>(member), WireType::Varint,
                               [](WireReader& from) { return static_cast<int32_t>(from.Varint()); });
        case FieldKind::Enum:
            return ReadNumbers(As<RecordList<int32_t>>(member), WireType::Varint,
                               [&](WireReader& from) { return Declared(*field.enumeration, from.Varint()); });
        case FieldKind::Double:
            return ReadNumbers(As<RecordList<double>>(member), WireType::Fixed64,
                               [](WireReader& from) { return from.Fixed<double>(); });
        case FieldKind::Text:
            As<RecordList<std::string>>(member).Add(std::string(ReadText()));
            return;
        case FieldKind::Record: {
            // Read before the list grows, so a field of the wrong wire type throws without leaving
            // an empty element behind.
            const auto block = ReadBlock();
            RecordReader(block).Read(*field.record, field.record->getOrMake(field.record->append(member)));
            return;
        }
        default:
            assert(!"no record has such a list");
        }
    }

    // One field for each number is what we write; others may pack them all into one.
    template<class Number, class ReadOne>
    void ReadNumbers(RecordList<Number>& list, WireType type, ReadOne readOne) {
        // For field 1 holding 1 and 2, the separate form is 08 01 08 02 and the packed one 0A 02
        // 01 02. Both give the same list, and a message may mix them, since each adds to the end.
        if (wire.Type() != WireType::Length) {
            wire.Expect(type);
            list.Add(readOne(wire));
            return;
        }
        WireReader packed(wire.Block());
        // Makes the list present even when the packed block is empty.
        list.Elements();
        while (!packed.AtEnd())
            list.Add(readOne(packed));
    }

    WireReader wire;
};

} // namespace

namespace ProtoSerializer {

Bytes Serialize(const RecordTable& type, const void* record) {
    WireWriter wire;
    RecordWriter(wire).Write(type, record);
    return wire.Take();
}

void Deserialize(const RecordTable& type, void* record, std::span<const uint8_t> bytes) {
    RecordReader(bytes).Read(type, record);
}

Bytes Serialize(const RecordEnum& type, int32_t value) {
    WireWriter wire;
    // Written as field 1 of a message without a record, so 3 becomes 08 03. Zero is written too,
    // unlike in a record.
    RecordWriter(wire).WriteEnum(1, type, value);
    return wire.Take();
}

int32_t Deserialize(const RecordEnum& type, std::span<const uint8_t> bytes) {
    RecordReader reader(bytes);
    // Next has to come first, because it reads the header that ReadEnum checks. The number of the
    // field is not compared.
    if (!reader.Next()) throw RecordError("no value");
    return reader.ReadEnum(type);
}

} // namespace ProtoSerializer
