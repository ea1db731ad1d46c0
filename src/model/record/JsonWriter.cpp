#include "model/record/Json.h"

#include "core/util/JsonText.h"
#include "model/record/Schema.h"

#include <cctype>
#include <charconv>
#include <cmath>

namespace Tavro::Model {
namespace {

bool IsCapital(char c) {
    return std::isupper(static_cast<unsigned char>(c));
}

// "UUID" becomes "uuid", "URLValue" becomes "urlValue".
std::string CamelCase(std::string_view name) {
    std::string result(name);
    for (std::size_t i = 0; i < result.size() && IsCapital(result[i]); ++i) {
        const bool startsWord = i > 0 && i + 1 < name.size() && !IsCapital(name[i + 1]);
        if (startsWord) break;
        result[i] = static_cast<char>(std::tolower(static_cast<unsigned char>(result[i])));
    }
    return result;
}

// Numbers that aren't finite have no JSON; they count as empty.
template<class F>
bool IsEmptyNumber(F number) {
    return number == 0 || !std::isfinite(number);
}

bool IsEmpty(const Type& type, const void* value) {
    switch (type.kind) {
    case Kind::Int: return At<int>(value) == 0;
    case Kind::Float: return IsEmptyNumber(At<float>(value));
    case Kind::Double: return IsEmptyNumber(At<double>(value));
    case Kind::Bool: return !At<bool>(value);
    case Kind::Decimal: return At<Decimal>(value).IsZero();
    case Kind::Uuid: return At<Uuid>(value).IsEmpty();
    case Kind::Date: return At<Date>(value) == Date{};
    case Kind::DateTime: return At<DateTime>(value).date == Date{} && At<DateTime>(value).ticks == 0;
    case Kind::Enum: return EnumAt(value) == 0;
    case Kind::OptEnum: return !At<OptBase>(value).present;
    case Kind::Text: return !At<Text>(value);
    case Kind::Record: return !At<RefBase>(value).object;
    case Kind::Any: return !At<Any>(value);
    case Kind::List: return !type.list->view(value).present;
    case Kind::MapEntry: break;
    }
    return false;
}

class Writer {
public:
    explicit Writer(JsonLayout layout) : layout(layout) {}

    void WriteObject(const RecordSchema& schema, const void* record) {
        Open('{');
        for (const bool enumerations : {true, false})
            for (const auto& member : schema.members)
                if (member.type->IsEnumeration() == enumerations) WriteMember(member, member.In(record));
        Close('}');
    }

    std::string Take() { return std::move(out); }

private:
    void WriteMember(const Member& member, const void* value) {
        if (member.when == When::IfSet && IsEmpty(*member.type, value)) return;
        Next();
        WriteKey(member.wire);
        WriteValue(*member.type, value);
    }

    void WriteKey(std::string_view name) {
        if (layout.camelCase && !name.empty() && IsCapital(name[0]))
            AppendJsonQuoted(out, CamelCase(name));
        else
            AppendJsonQuoted(out, name);
        out += layout.indented ? ": " : ":";
    }

    void WriteValue(const Type& type, const void* value) {
        switch (type.kind) {
        case Kind::Int: return WriteWhole(At<int>(value));
        case Kind::Float: return WriteNumber(At<float>(value));
        case Kind::Double: return WriteNumber(At<double>(value));
        case Kind::Bool: out += At<bool>(value) ? "true" : "false"; return;
        case Kind::Decimal: return WriteWithFraction(At<Decimal>(value).ToString());
        case Kind::Uuid: return AppendJsonQuoted(out, At<Uuid>(value).ToString());
        case Kind::Date: return AppendJsonQuoted(out, At<Date>(value).ToString());
        case Kind::DateTime: return AppendJsonQuoted(out, At<DateTime>(value).ToString());
        case Kind::Enum: return WriteEnumeration(type.values(), EnumAt(value));
        case Kind::OptEnum: {
            const auto& option = At<OptBase>(value);
            return option.present ? WriteEnumeration(type.values(), option.number) : WriteNull();
        }
        case Kind::Text: return At<Text>(value) ? AppendJsonQuoted(out, *At<Text>(value)) : WriteNull();
        case Kind::Record: {
            const auto& record = At<RefBase>(value).object;
            return record ? WriteObject(type.record(), record.get()) : WriteNull();
        }
        case Kind::Any: return WriteAny(At<Any>(value));
        case Kind::List: return WriteList(*type.list, value);
        case Kind::MapEntry: break;
        }
    }

    void WriteList(const ListAccess& access, const void* list) {
        const auto elements = access.view(list);
        if (!elements.present) return WriteNull();

        const bool isMap = access.element->kind == Kind::MapEntry;
        Open(isMap ? '{' : '[');
        for (std::size_t i = 0; i < elements.count; ++i) {
            const auto* element = ElementAt(elements, *access.element, i);
            Next();
            if (isMap) {
                WriteKey(At<MapEntry>(element).key);
                WriteAny(At<MapEntry>(element).value);
            } else {
                WriteValue(*access.element, element);
            }
        }
        Close(isMap ? '}' : ']');
    }

    void WriteAny(const Any& any) {
        if (any.Schema()) return WriteObject(*any.Schema(), any.Record());
        if (!any) return WriteNull();
        if (!layout.indented) {
            out += any.Json();
            return;
        }
        LayOut(any.Json());
    }

    // Gives compact JSON the layout of all around it.
    void LayOut(std::string_view json) {
        for (std::size_t i = 0; i < json.size(); ++i) {
            const char c = json[i];
            if (c == '"') {
                const auto start = i++;
                while (json[i] != '"')
                    i += json[i] == '\\' ? 2 : 1;
                BeforeValue();
                out += json.substr(start, i + 1 - start);
            } else if (c == '{' || c == '[') {
                BeforeValue();
                Open(c);
                awaitsElement = true;
            } else if (c == '}' || c == ']') {
                awaitsElement = false;
                Close(c);
            } else if (c == ',') {
                awaitsElement = true;
            } else if (c == ':') {
                out += ": ";
            } else {
                BeforeValue();
                out += c;
            }
        }
    }

    void BeforeValue() {
        if (awaitsElement) Next();
        awaitsElement = false;
    }

    void WriteEnumeration(EnumTable values, int number) {
        const auto* value = FindNumber(values, number);
        value ? AppendJsonQuoted(out, value->wire) : WriteWhole(number);
    }

    void WriteWhole(int number) {
        char text[16];
        out.append(text, std::to_chars(text, text + sizeof text, number).ptr);
    }

    template<class F>
    void WriteNumber(F number) {
        char text[32];
        if (IsEmptyNumber(number)) number = 0;
        WriteWithFraction({text, std::to_chars(text, text + sizeof text, number).ptr});
    }

    void WriteWithFraction(std::string_view number) {
        out += number;
        if (number.find_first_of(".e") == std::string_view::npos) out += ".0";
    }

    void WriteNull() { out += "null"; }

    void Open(char bracket) {
        out += bracket;
        ++depth;
        first = true;
    }

    // Before each member or element.
    void Next() {
        if (!first) out += ',';
        first = false;
        BreakLine();
    }

    void Close(char bracket) {
        --depth;
        if (!first) BreakLine();
        first = false;
        out += bracket;
    }

    void BreakLine() {
        if (!layout.indented) return;
        out += '\n';
        out.append(2 * depth, ' ');
    }

    JsonLayout layout;
    std::string out;
    std::size_t depth = 0;
    bool first = true;
    bool awaitsElement = false;
};

} // namespace

std::string WriteRecord(const RecordSchema& schema, const void* record, JsonLayout layout) {
    Writer writer(layout);
    writer.WriteObject(schema, record);
    return writer.Take();
}

std::string WriteRecord(const RecordSchema& schema, const void* record, bool indented) {
    return WriteRecord(schema, record, JsonLayout{.indented = indented});
}

} // namespace Tavro::Model
