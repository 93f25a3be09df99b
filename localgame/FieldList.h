#pragma once

#include <map>
#include <set>
#include <string>
#include <type_traits>
#include <vector>

#include "foundations/Record.h"

// What the server keeps lists its fields once, for loading, saving and replies:
//
//     struct Draws {
//         int64_t count = 0;
//         std::vector<std::string> hits;
//         void List(FieldList& fields) { fields(NAMED(count, hits)); }
//     };
//     Draws draws = FromJson<Draws>(json);
//     return ToJson(draws);
//
// A field is a number, a text, a bool (0 or 1 in JSON), a Json, another such struct, a vector or set of
// these, or a map from text to one. A field that the JSON lacks keeps the value that the struct gives it.
namespace localgame {

using rosarium::Json;
using rosarium::JsonValue;

class FieldList;

template <class T>
concept Listed = requires(T& value, FieldList& fields) { value.List(fields); };
template <class T>
concept TextMap = std::is_same_v<T, std::map<std::string, typename T::mapped_type>>;
template <class T>
concept Sequence = std::is_same_v<T, std::vector<typename T::value_type>> ||
                   std::is_same_v<T, std::set<typename T::value_type>>;

template <class T>
JsonValue ToJson(const T& value);
template <class T>
void Load(const Json& json, T& value);

class FieldList {
  public:
    explicit FieldList(const Json& from) : _from(&from) {}
    explicit FieldList(JsonValue& to) : _to(&to) {}

    template <class... Members>
    void operator()(std::type_identity_t<rosarium::FieldNames<sizeof...(Members)>> fields,
                    Members&... members) {
        auto name = fields.names.begin();
        (Pass(*name++, members), ...);
    }

  private:
    template <class Member>
    void Pass(std::string_view name, Member& member) {
        if (_from) return Load((*_from)[name], member);
        (*_to)[name] = ToJson(member);
    }

    const Json* _from = nullptr;
    JsonValue* _to = nullptr;
};

template <class T>
JsonValue ToJson(const T& value) {
    if constexpr (Listed<T>) {
        JsonValue object = JsonValue::Object();
        FieldList fields(object);
        const_cast<T&>(value).List(fields);  // a list that writes only looks at its members
        return object;
    } else if constexpr (TextMap<T>) {
        JsonValue::Object members;
        for (auto& [key, member] : value) members.emplace_back(key, ToJson(member));
        return members;
    } else if constexpr (Sequence<T>) {
        JsonValue::Array elements;
        for (auto& element : value) elements.push_back(ToJson(element));
        return elements;
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        return static_cast<int64_t>(value);
    } else {
        return JsonValue(value);
    }
}

template <class T>
T FromJson(const Json& json) {
    T value{};
    Load(json, value);
    return value;
}

template <class T>
void Load(const Json& json, T& value) {
    if (json.IsNull()) return;
    if constexpr (Listed<T>) {
        FieldList fields(json);
        value.List(fields);
    } else if constexpr (TextMap<T>) {
        value.clear();
        for (auto& [key, member] : json.Members()) Load(member, value[key]);
    } else if constexpr (Sequence<T>) {
        value.clear();
        for (const Json& element : json.Elements())
            value.insert(value.end(), FromJson<typename T::value_type>(element));
    } else if constexpr (std::is_enum_v<T>) {
        if (auto number = json.As<int64_t>()) value = static_cast<T>(*number);
    } else {
        if (auto read = json.As<T>()) value = *read;
    }
}

// The members of `more` are added to the object, or take the place of its own.
inline JsonValue With(JsonValue object, const JsonValue::Object& more) {
    for (auto& [key, value] : more) object[key] = value;
    return object;
}

}  // namespace localgame
