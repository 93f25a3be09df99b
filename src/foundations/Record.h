#pragma once

#include <algorithm>
#include <array>
#include <limits>
#include <map>
#include <string_view>
#include <type_traits>
#include <utility>

#include "foundations/Json.h"
#include "foundations/TypeName.h"

// Records: structs that fill themselves from JSON.
//
//     struct Letter {
//         bool visible = false;
//         int32_t need_param = 0;
//         std::string letterCode;
//
//         void Read(Fields& fields) {
//             fields.Required(NAMED(visible, need_param));
//             fields.Optional("letter_cd", letterCode);
//         }
//     };
//     auto letter = json.As<Letter>();                    // None when a required field is missing
//     auto letters = reply.GetAsArray<Letter>("letters"); // leaves out such elements
//
// Fields are whatever Json::As takes, and: enums (as integers), other records, lists of records, Option,
// std::map from text, Table. A field that is missing or ill-typed keeps the value that the struct gives it.
//
// A number that is counted or reckoned with gets its range where it is read:
//
//     fields.Within(0, 99).Optional(NAMED(shake_count, loop_count));
namespace rosarium {

// Members under their own names, as Fields takes them.
#define NAMED(...) #__VA_ARGS__, __VA_ARGS__

// The names in "one, two, three", taken apart by the compiler, which refuses a wrong number of them.
template <size_t N>
struct FieldNames {
    std::array<std::string_view, N> names;

    template <size_t Length>
    consteval FieldNames(const char (&list)[Length]) {
        std::string_view rest(list, Length - 1);
        for (size_t i = 0; i < N; ++i) {
            size_t comma = rest.find(',');
            if ((comma == rest.npos) != (i == N - 1)) throw "as many names as members, please";
            names[i] = rest.substr(0, comma);
            rest.remove_prefix(std::min(rest.size(), comma + 1));
            while (rest.starts_with(' ')) rest.remove_prefix(1);
        }
    }
};

class Fields {
  public:
    explicit Fields(JsonPlace object) : _object(object) {}

    template <class... Members>
    void Optional(std::type_identity_t<FieldNames<sizeof...(Members)>> fields, Members&... members) {
        auto name = fields.names.begin();
        (ReadField(*name++, members), ...);
    }
    // Without these there is no record.
    template <class... Members>
    void Required(std::type_identity_t<FieldNames<sizeof...(Members)>> fields, Members&... members) {
        auto name = fields.names.begin();
        ((ReadField(*name, members) || Refuse(*name), ++name), ...);
    }
    // The same for numbers: one beyond the range becomes its nearer end. The struct's own values may lie
    // outside.
    class Ranged;
    Ranged Within(int64_t least, int64_t most);

    bool Refuse(std::string_view field) {
        if (_missing.empty()) _missing = field;
        return false;
    }
    // The first field for which there is no record; empty when all is well.
    std::string_view Missing() const { return _missing; }

  private:
    template <class Member>
    bool ReadField(std::string_view name, Member& member) {
        JsonPlace found = FindMember(_object, name, _last);
        if (!found) return false;
        _last = found;
        return ReadValue(found, member);
    }

    JsonPlace _object;
    JsonPlace _last;
    std::string_view _missing;
};

class [[nodiscard]] Fields::Ranged {
  public:
    Ranged(Fields& fields, int64_t least, int64_t most) : _fields(fields), _least(least), _most(most) {}

    template <class... Numbers>
    void Optional(std::type_identity_t<FieldNames<sizeof...(Numbers)>> fields, Numbers&... numbers) {
        auto name = fields.names.begin();
        (ReadNumber(*name++, numbers), ...);
    }
    template <class... Numbers>
    void Required(std::type_identity_t<FieldNames<sizeof...(Numbers)>> fields, Numbers&... numbers) {
        auto name = fields.names.begin();
        ((ReadNumber(*name, numbers) || _fields.Refuse(*name), ++name), ...);
    }

  private:
    template <class Number>
        requires std::is_arithmetic_v<Number>
    bool ReadNumber(std::string_view name, Number& number) {
        using Wide = std::conditional_t<std::is_integral_v<Number>, int64_t, double>;
        using Limits = std::numeric_limits<Number>;
        Wide read;
        if (!_fields.ReadField(name, read)) return false;
        read = std::clamp(read, Wide(_least), Wide(_most));
        number = Number(std::clamp<Wide>(read, Limits::lowest(), Limits::max()));
        return true;
    }

    Fields& _fields;
    int64_t _least;
    int64_t _most;
};

inline Fields::Ranged Fields::Within(int64_t least, int64_t most) { return {*this, least, most}; }

template <class T>
concept Record = requires(T& record, Fields& fields) { record.Read(fields); };

void LogRefusedRecord(std::string_view type, std::string_view missingField);

template <Record T>
bool ReadValue(JsonPlace place, T& record) {
    if (!IsObject(place)) return false;
    Fields fields(place);
    record.Read(fields);
    if (fields.Missing().empty()) return true;
    LogRefusedRecord(TypeName<T>(), fields.Missing());
    record = T();
    return false;
}

template <Record T>
bool ReadValue(JsonPlace place, std::vector<T>& records) {
    records.clear();
    if (!IsArray(place)) return false;
    for (JsonPlace element = FirstElement(place); element; element = NextElement(element)) {
        if (!IsObject(element)) {
            records.clear();
            return false;
        }
        if (!ReadValue(element, records.emplace_back())) records.pop_back();
    }
    return true;
}

template <class T>
    requires std::is_enum_v<T>
bool ReadValue(JsonPlace place, T& value) {
    int32_t number;
    if (!ReadValue(place, number)) return false;
    value = static_cast<T>(number);
    return true;
}

template <class T>
bool ReadValue(JsonPlace place, Option<T>& value) {
    T read{};
    if (!ReadValue(place, read)) return false;
    value = std::move(read);
    return true;
}

template <class T>
bool ReadValue(JsonPlace place, std::map<std::string, T>& values) {
    values.clear();
    if (!IsObject(place)) return false;
    for (JsonPlace key = FirstElement(place); key;) {
        std::string name;
        ReadValue(key, name);
        JsonPlace value = NextElement(key);
        if (T read{}; ReadValue(value, read)) values.try_emplace(std::move(name), std::move(read));
        key = NextElement(value);
    }
    return true;
}

// Rows in their order, and by code; of several rows with one code the first counts.
//     Table<&Card::card_cd> cards(reply.GetAsArray<Card>("list"));
//     if (auto card = cards.Find("c0102")) Show(card->name);
template <auto Code>
class Table;
template <class Row, class Key, Key Row::* Code>
class Table<Code> {
  public:
    Table() = default;
    explicit Table(std::vector<Row> rows) : _rows(std::move(rows)), _byCode(_rows.size()) {
        for (uint32_t i = 0; i < _byCode.size(); ++i) _byCode[i] = i;
        std::ranges::stable_sort(_byCode, std::less(), CodeOf());
    }

    template <class Sought>
    Option<const Row&> Find(const Sought& code) const {
        auto found = std::ranges::lower_bound(_byCode, code, std::less<>(), CodeOf());
        if (found == _byCode.end() || !(_rows[*found].*Code == code)) return {};
        return _rows[*found];
    }
    const std::vector<Row>& Rows() const { return _rows; }
    auto begin() const { return _rows.begin(); }
    auto end() const { return _rows.end(); }

  private:
    auto CodeOf() const {
        return [this](uint32_t i) -> const Key& { return _rows[i].*Code; };
    }

    std::vector<Row> _rows;
    std::vector<uint32_t> _byCode;
};

template <auto Code>
bool ReadValue(JsonPlace place, Table<Code>& table) {
    std::remove_cvref_t<decltype(table.Rows())> rows;
    bool read = ReadValue(place, rows);
    table = Table<Code>(std::move(rows));
    return read;
}

}  // namespace rosarium
