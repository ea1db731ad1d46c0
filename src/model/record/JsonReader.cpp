/*
 * Parses JSON text straight into records, guided by the schema of each record type. Parse prepares
 * the text and hands the document to a Reader. There ReadObject matches fields to members and
 * ReadValue converts each value by the member's kind, calling ReadObject again for nested records.
 * Values of kind Any are kept as compact JSON that CopyJson writes. Failures throw JsonError and
 * name the record and member being read.
 */
#include "core/util/JsonText.h"
#include "engine/text/Ascii.h"
#include "engine/text/Unicode.h"
#include "model/record/Json.h"
#include "model/record/Schema.h"

#include <simdjson.h>

#include <algorithm>
#include <charconv>
#include <cstring>
#include <limits>

namespace Tavro::Model {

namespace Unicode = Engine::Unicode;
namespace {

namespace Json = simdjson::ondemand;

constexpr int MaxDepth = 128; // the deepest real answer has some twenty levels

// These codes are halves of UTF-16 pairs and stand for no character alone.
bool IsSurrogate(unsigned c) {
    return c >= 0xD800 && c < 0xE000;
}

// Reads one record, and all it holds, in one pass over the text.
class Reader {
public:
    // Keeps only the end of the text, which bounds the search for quotation marks in RawString.
    // The text must outlive the reader.
    explicit Reader(std::string_view document) : end(document.data() + document.size()) {}

    void ReadObject(Json::object object, const RecordSchema& schema, void* record) {
        // The outer place is put back at the end, so that later errors name the enclosing record
        // and member again.
        const Place outer = std::exchange(place, Place{&schema, nullptr});
        Descend();
        if (schema.hasDefaults) ClearDefaults(schema, record);

        // One bit for each member by its position, which limits a record to 64 members.
        std::uint64_t seen = 0;
        std::size_t expected = 0;
        for (auto result : object) {
            Json::field& field = Get(result);
            const auto* member = FindMember(schema, Unescape(RawString(field.key()), key), expected);
            // Unknown fields are ignored; the parser passes over their values when the loop goes
            // on.
            if (!member) continue;
            // One past the member found: the next guess for FindMember, and one more than the
            // number of the bit to set.
            expected = member - schema.members.data() + 1;
            seen |= std::uint64_t{1} << (expected - 1);
            place.member = member;
            ReadValue(field.value(), *member->type, member->In(record));
            place.member = nullptr;
        }

        // A required member only has to occur. Whether null will do as its value is decided by
        // ReadNull.
        for (std::size_t i = 0; i < schema.members.size(); ++i) {
            if (schema.members[i].when != When::Required || seen >> i & 1) continue;
            place.member = &schema.members[i];
            Fail("is missing");
        }
        --depth;
        place = outer;
    }

    void ReadAny(Json::value& value, Any& any) {
        std::string json;
        CopyJson(value, json);
        // The text "null" keeps its quotation marks in the copy, so only a real null matches here.
        any = json == "null" ? Any() : Any::FromCheckedJson(std::move(json));
    }

    // A view of the raw text where it has no escapes, else of the buffer. Half a surrogate pair, left where a
    // text was cut inside an emoji, becomes the replacement character: it mustn't cost the whole answer.
    std::string_view Unescape(std::string_view raw, std::string& buffer) {
        auto escape = raw.find('\\');
        if (escape == std::string_view::npos) return raw;

        buffer.clear();
        std::size_t i = 0;
        for (; escape != std::string_view::npos; escape = raw.find('\\', i)) {
            buffer += raw.substr(i, escape - i);
            const char letter = raw[escape + 1]; // a string never ends in a lone backslash
            i = escape + 2;
            if (letter == 'u') {
                unsigned unit = ReadHex(raw.substr(i));
                i += 4;
                // Two escaped halves make one character: D83D and DE00 give 0x10000 + 0xF400 +
                // 0x200 = 0x1F600. If no low half follows, the position stays put and the next
                // escape is read on its own.
                if (unit >= 0xD800 && unit < 0xDC00 && raw.substr(i, 2) == "\\u") {
                    const unsigned low = ReadHex(raw.substr(i + 2));
                    if (low >= 0xDC00 && low < 0xE000) {
                        unit = 0x10000 + ((unit - 0xD800) << 10) + (low - 0xDC00);
                        i += 6;
                    }
                }
                Unicode::Append(buffer, IsSurrogate(unit) ? 0xFFFD : unit);
            } else {
                // The two strings run in parallel: the letter n is at index 5 in the first, the
                // line feed at index 5 in the second.
                constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
                const auto index = letters.find(letter);
                if (index == std::string_view::npos) Fail("unknown escape in a text");
                buffer += meanings[index];
            }
        }
        // The view returned points into the buffer and holds only until the buffer is used again.
        return buffer += raw.substr(i);
    }

    template<class T>
    T Get(simdjson::simdjson_result<T>&& result) {
        // A temporary result dies with the caller's statement, so its value is moved out instead
        // of being returned by reference.
        return std::move(Get(result));
    }
    // Parser values are passed on where they lie: copying each costs a quarter of the time.
    template<class T>
    T& Get(simdjson::simdjson_result<T>& result) {
        if (result.error()) Fail(simdjson::error_message(result.error()));
        T&& value = std::move(result).value_unsafe();
        return value;
    }

    // Gives messages of the form "Unreadable JSON in Name.member: reason", with the name of the
    // member as the backend writes it.
    [[noreturn]] void Fail(std::string_view reason) const {
        std::string message = "Unreadable JSON";
        if (place.schema) message += " in " + std::string(place.schema->name);
        if (place.member) message += "." + std::string(place.member->wire);
        throw JsonError(message + ": " + std::string(reason));
    }

private:
    struct Place {
        const RecordSchema* schema = nullptr;
        const Member* member = nullptr;
    };

    void Descend() {
        // Counts records, lists and copied JSON alike, as all of them recurse and would use up the
        // stack on endless nesting.
        if (++depth > MaxDepth) Fail("nested too deeply");
    }

    // Defaults hold for records built here, not for those read.
    static void ClearDefaults(const RecordSchema& schema, void* record) {
        for (const auto& member : schema.members) {
            if (!member.hasDefault) continue;
            // Anything but an Int is treated as a Text here, so defaults may stand only on members
            // of these two kinds.
            if (member.type->kind == Kind::Int)
                At<int>(member.In(record)) = 0;
            else
                At<Text>(member.In(record)) = Text();
        }
    }

    // Members mostly come in order, so the one after the last found is tried first.
    static const Member* FindMember(const RecordSchema& schema, std::string_view name, std::size_t expected) {
        const auto members = schema.members;
        if (expected < members.size() && members[expected].wire == name) return &members[expected];
        // All members are tried for the exact name before case is ignored, so a member that
        // differs only in case can't win over the exact one.
        auto found = std::ranges::find(members, name, &Member::wire);
        if (found == members.end())
            found = std::ranges::find_if(
                members, [&](const Member& member) { return Unicode::EqualIgnoringCase(member.wire, name); });
        return found == members.end() ? nullptr : &*found;
    }

    void ReadValue(Json::value& value, const Type& type, void* target) {
        // Null is dealt with first, so the conversions below can count on a value.
        if (Get(value.is_null())) return ReadNull(type, target);
        switch (type.kind) {
        case Kind::Int: At<int>(target) = ReadWhole(value); break;
        case Kind::Float: At<float>(target) = ReadFloat(value); break;
        case Kind::Double: At<double>(target) = Get(value.get_double()); break;
        case Kind::Bool: At<bool>(target) = Get(value.get_bool()); break;
        case Kind::Decimal:
            At<Decimal>(target) = Expect(Decimal::Parse(ReadNumber(value)), "number too large");
            break;
        case Kind::Uuid: At<Uuid>(target) = Expect(Uuid::Parse(ReadText(value)), "not an identifier"); break;
        case Kind::Date: At<Date>(target) = Expect(Date::Parse(ReadText(value)), "not a date"); break;
        case Kind::DateTime:
            At<DateTime>(target) = Expect(DateTime::Parse(ReadText(value)), "not a time");
            break;
        case Kind::Text: At<Text>(target) = ReadText(value); break;
        case Kind::Enum: {
            const int number = ReadEnumeration(value, type.values());
            // The enumeration's own type isn't known here, only that it is as large as an int, so
            // the bytes are copied instead of being assigned through a wrong type.
            std::memcpy(target, &number, sizeof number);
            break;
        }
        case Kind::OptEnum: ReadOption(value, type, At<OptBase>(target)); break;
        case Kind::Any: ReadAny(value, At<Any>(target)); break;
        case Kind::Record: {
            auto& record = At<RefBase>(target).object;
            // A field that comes twice starts over with a fresh record, so the last one wins and
            // the two don't mix.
            record = NewRecord(type.record());
            ReadObject(Get(value.get_object()), type.record(), record.get());
            break;
        }
        case Kind::List: ReadList(value, *type.list, target); break;
        // ReadList reads map entries together with their keys, so none arrives here.
        case Kind::MapEntry: break;
        }
    }

    // Only kinds that can be absent accept null. Numbers, dates, identifiers and plain
    // enumerations fail.
    void ReadNull(const Type& type, void* target) {
        switch (type.kind) {
        case Kind::Text: At<Text>(target) = Text(); break;
        case Kind::OptEnum: At<OptBase>(target) = OptBase(); break;
        case Kind::Record: At<RefBase>(target).object = nullptr; break;
        case Kind::Any: At<Any>(target) = Any(); break;
        // The flag tells a null list from one that was sent, even if empty, for which ReadList
        // passes true.
        case Kind::List: type.list->reset(target, false); break;
        default: Fail("must not be null");
        }
    }

    void ReadList(Json::value& value, const ListAccess& access, void* target) {
        Descend();
        access.reset(target, true);
        // A map is sent as an object. Each field becomes an entry in the order of the text, and
        // repeated keys are kept.
        if (access.element->kind == Kind::MapEntry) {
            for (auto result : Get(value.get_object())) {
                Json::field& field = Get(result);
                auto& entry = At<MapEntry>(access.add(target));
                // The key is copied before the value is read, because ReadAny may reuse the key
                // buffer.
                entry.key = Unescape(RawString(field.key()), key);
                ReadAny(field.value(), entry.value);
            }
        } else {
            for (auto element : Get(value.get_array()))
                ReadValue(Get(element), *access.element, access.add(target));
        }
        --depth;
    }

    int ReadWhole(Json::value& value) {
        const auto number = Get(value.get_int64());
        if (number < std::numeric_limits<int>::min() || number > std::numeric_limits<int>::max())
            Fail("number too large");
        return static_cast<int>(number);
    }

    // The number as it was written. The parser looks at a number only when asked for its value.
    std::string_view ReadNumber(Json::value& value) {
        const auto token = value.raw_json_token();
        // The value is dropped; the call is there to reject a malformed number, which the raw
        // token alone wouldn't show. The token may also carry white space at its end, which is cut
        // off below.
        Get(value.get_double());
        return token.substr(0, token.find_last_not_of(" \t\r\n") + 1);
    }

    float ReadFloat(Json::value& value) {
        // Converted from the text directly, since going through a double could round twice.
        const auto number = Engine::ToNumber<float>(ReadNumber(value));
        if (!number) Fail("number too large");
        return *number;
    }

    // The view may lie in the shared text buffer, so it must be used before the next text is read.
    std::string_view ReadText(Json::value& value) {
        return Unescape(RawString(Get(value.get_raw_json_string())), text);
    }

    void ReadOption(Json::value& value, const Type& type, OptBase& option) {
        // An empty text stands for an absent value here, whereas a plain enumeration looks it up
        // like any other name.
        if (Get(value.type()) == Json::json_type::string && ReadText(value).empty())
            option = OptBase();
        else
            option = {ReadEnumeration(value, type.values()), true};
    }

    int ReadEnumeration(Json::value& value, EnumTable values) {
        // Numbers aren't checked against the table, so values unknown to it are kept as they are.
        if (Get(value.type()) == Json::json_type::number) return ReadWhole(value);
        const auto name = ReadText(value);
        // Tries the exact wire form first, then the wire form and at last the name, both without
        // regard to case.
        auto found = std::ranges::find(values, name, &EnumValue::wire);
        for (const auto spelling : {&EnumValue::wire, &EnumValue::name})
            if (found == values.end())
                found = std::ranges::find_if(values, [&](const EnumValue& each) {
                    return Unicode::EqualIgnoringCase(each.*spelling, name);
                });
        if (found == values.end()) Fail("unknown value");
        return found->number;
    }

    // Every part is read, so that nothing unchecked is kept and sent on.
    void CopyJson(Json::value& value, std::string& out) {
        switch (Get(value.type())) {
        case Json::json_type::object: {
            Descend();
            char separator = '{';
            for (auto result : Get(value.get_object())) {
                Json::field& field = Get(result);
                // The first turn writes the opening brace, later ones a comma. A separator that is
                // still a brace after the loop means that there were no fields, so both braces are
                // written at once.
                out += std::exchange(separator, ',');
                // The key must be written out before the nested call, which uses the same buffer
                // for its own keys.
                AppendJsonQuoted(out, Unescape(RawString(field.key()), key));
                out += ':';
                CopyJson(field.value(), out);
            }
            out += separator == '{' ? "{}" : "}";
            --depth;
            break;
        }
        case Json::json_type::array: {
            Descend();
            char separator = '[';
            for (auto element : Get(value.get_array())) {
                out += std::exchange(separator, ',');
                CopyJson(Get(element), out);
            }
            out += separator == '[' ? "[]" : "]";
            --depth;
            break;
        }
        case Json::json_type::string: AppendJsonQuoted(out, ReadText(value)); break;
        case Json::json_type::number: out += ReadNumber(value); break;
        case Json::json_type::boolean: out += Get(value.get_bool()) ? "true" : "false"; break;
        case Json::json_type::null:
            // The type alone doesn't prove that the word null is complete, so the value is checked
            // as well.
            if (!Get(value.is_null())) Fail("not a value");
            out += "null";
            break;
        }
    }

    // A string between its quotation marks, escapes and all. The parser has made sure that it ends.
    std::string_view RawString(Json::raw_json_string string) const {
        const char* const start = string.raw();
        const char* quote = start;
        while (true) {
            quote = static_cast<const char*>(std::memchr(quote, '"', end - quote));
            const char* escape = quote;
            while (escape > start && escape[-1] == '\\')
                --escape;
            // Backslashes in front of the mark pair up. An even number leaves the mark unescaped
            // and ends the string; an odd one makes it part of the text, and the search goes on
            // behind it.
            if ((quote - escape) % 2 == 0) return {start, quote};
            ++quote;
        }
    }

    template<class T>
    T Expect(std::optional<T> value, std::string_view reason) {
        if (!value) Fail(reason);
        return *value;
    }

    unsigned ReadHex(std::string_view text) {
        unsigned unit = 0;
        const auto digits = text.substr(0, 4);
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), unit, 16);
        // from_chars stops without an error at the first character that is no hex digit, so 12G4
        // is caught only by comparing the end.
        if (digits.size() < 4 || error != std::errc() || end != digits.data() + 4)
            Fail("unknown escape in a text");
        return unit;
    }

    const char* end; // of the document
    Place place;
    int depth = 0;
    std::string key, text; // buffers for unescaped texts
};

// Gives the parsed document to the function, then makes sure that nothing follows it.
template<class F>
void Parse(std::string_view json, F read) {
    // One parser for each thread: its memory is worth keeping.
    thread_local Json::parser parser;
    // Views taken by the reader point into this buffer. The function passed in must not call Parse
    // again on the same thread, as that would replace both the buffer and the parser's state.
    thread_local std::string padded;
    // The parser reads some bytes past the end of the text. Reserving them first means that the
    // assignment needs no new memory and the capacity covers the padding.
    padded.reserve(json.size() + simdjson::SIMDJSON_PADDING);
    padded = json;

    Reader reader(padded);
    Json::document document = reader.Get(parser.iterate(padded.data(), padded.size(), padded.capacity()));
    read(reader, document);
    // The parser is out of bounds once all is consumed, so the function passed in has to read the
    // document to its end.
    if (document.current_location().error() != simdjson::OUT_OF_BOUNDS) reader.Fail("text after the end");
}

} // namespace

std::shared_ptr<void> ReadRecord(const RecordSchema& schema, std::string_view json) {
    std::shared_ptr<void> record;
    Parse(json, [&](Reader& reader, Json::document& document) {
        // A document that is just null gives a null record, not an empty one.
        if (reader.Get(document.is_null())) return;
        record = NewRecord(schema);
        reader.ReadObject(reader.Get(document.get_object()), schema, record.get());
    });
    return record;
}

std::string ReadText(std::string_view json) {
    std::string buffer;
    // Cuts off the first and last character unseen, so the JSON must be a sound string with
    // nothing around its quotation marks.
    return std::string(Reader(json).Unescape(json.substr(1, json.size() - 2), buffer));
}

Any Any::FromJson(std::string_view json) {
    // In brackets, since the parser gives a lone text or number no value of its own.
    Any any;
    Parse('[' + std::string(json) + ']', [&](Reader& reader, Json::document& document) {
        int count = 0;
        for (auto element : reader.Get(document.get_array())) {
            reader.ReadAny(reader.Get(element), any);
            ++count;
        }
        // Catches texts that only the brackets make valid: an empty one becomes [] and 1,2 becomes
        // [1,2]. A text such as 1],[2 fails in Parse, since something follows the first array.
        if (count != 1) reader.Fail("not one value");
    });
    return any;
}

} // namespace Tavro::Model
