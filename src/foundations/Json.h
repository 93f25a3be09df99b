#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "foundations/Option.h"

namespace rosarium {

// Where a value lies in its parsed text. The readers below work on it; everyone else holds a Json.
struct JsonPlace {
    const std::shared_ptr<const void>* text = nullptr;
    size_t index = 0;

    explicit operator bool() const { return index != 0; }
};
// All give no place when there is none. A search for a member begins behind `previous` and goes once around,
// so that reading members in the order of the text takes one step each.
JsonPlace FirstElement(JsonPlace array);
JsonPlace NextElement(JsonPlace element);
JsonPlace FindMember(JsonPlace object, std::string_view key, JsonPlace previous = {});

// A value in a parsed JSON text; cheap to copy, and the text's contents live as long as any value of it.
// What is missing, or of another kind than asked for, reads as null, as None or as the given default: a chain
// such as `reply["header"]["status"].As<std::string>()` never fails. 1 is an integer, 1.0 is not.
class Json {
  public:
    enum class Kind { Null, True, False, Integer, Double, String, Array, Object };

    Json() = default;
    // Null when the text is not JSON; the reason is logged.
    static Json Parse(std::string_view text) { return Parse(text, 0); }
    static Json Parse(const char* text) { return Parse(text, 0); }
    static Json Parse(const std::string& text) { return Parse(text, text.capacity() - text.size()); }

    Kind GetKind() const;
    bool IsNull() const { return GetKind() == Kind::Null; }
    bool IsObject() const { return GetKind() == Kind::Object; }
    bool IsArray() const { return GetKind() == Kind::Array; }

    // The member of an object, the element of an array.
    Json operator[](std::string_view key) const;
    Json operator[](size_t index) const;
    // How many elements or members there are.
    size_t Size() const { return IsObject() ? Members().size() : Elements().size(); }
    // All elements of an array; all members of an object in the order of the text.
    std::vector<Json> Elements() const;
    std::vector<std::pair<std::string, Json>> Members() const;

    // T: int32_t (the low half of a wider number), int64_t, bool (an integer other than 0), float, double,
    // std::string, Json (anything but null), a vector of these (None when one element does not fit); with
    // Record.h also records and lists of them.
    template <class T>
    Option<T> As() const {
        T value{};
        if (!_text || !ReadValue(Place(), value)) return {};
        return value;
    }

    Option<int32_t> GetAsIntOption(std::string_view key) const { return (*this)[key].As<int32_t>(); }
    Option<int64_t> GetAsLongOption(std::string_view key) const { return (*this)[key].As<int64_t>(); }
    Option<float> GetAsFloatOption(std::string_view key) const { return (*this)[key].As<float>(); }
    Option<std::string> GetAsStringOption(std::string_view key) const {
        return (*this)[key].As<std::string>();
    }
    Option<int32_t> GetAsPositiveIntOption(std::string_view key) const;
    template <class T>
    Option<std::vector<T>> GetAsArrayOption(std::string_view key) const {
        return (*this)[key].As<std::vector<T>>();
    }
    Option<Json> GetAsDictionaryOption(std::string_view key) const {
        return (*this)[key].As<Json>().Filter(&Json::IsObject);
    }

    int32_t GetAsInt(std::string_view key, int32_t defaultValue) const {
        return GetAsIntOption(key).GetOrElse(defaultValue);
    }
    int64_t GetAsLong(std::string_view key, int64_t defaultValue) const {
        return GetAsLongOption(key).GetOrElse(defaultValue);
    }
    float GetAsFloat(std::string_view key, float defaultValue) const {
        return GetAsFloatOption(key).GetOrElse(defaultValue);
    }
    std::string GetAsString(std::string_view key, std::string_view defaultValue = {}) const {
        return GetAsStringOption(key).GetOrElse(defaultValue);
    }
    template <class T>
    std::vector<T> GetAsArray(std::string_view key) const {
        return GetAsArrayOption<T>(key).GetOrElse(std::vector<T>());
    }
    // Null, which has no members, when the value is no object.
    Json GetAsDictionary(std::string_view key) const { return GetAsDictionaryOption(key).GetOrElse(Json()); }

    // The same text without spaces.
    std::string Text() const;

  private:
    friend bool ReadValue(JsonPlace place, Json& value);

    // With enough room behind it, the text need not be copied for the parser.
    static Json Parse(std::string_view text, size_t roomBehind);

    Json(JsonPlace place) : _text(place ? *place.text : nullptr), _index(place.index) {}
    JsonPlace Place() const { return {&_text, _index}; }

    std::shared_ptr<const void> _text;
    size_t _index = 0;
};

// What As<T>() takes. False when the place holds something else; then a value is as it was, a list or a
// record empty.
bool ReadValue(JsonPlace place, int32_t& value);
bool ReadValue(JsonPlace place, int64_t& value);
bool ReadValue(JsonPlace place, bool& value);
bool ReadValue(JsonPlace place, float& value);
bool ReadValue(JsonPlace place, double& value);
bool ReadValue(JsonPlace place, std::string& value);
bool ReadValue(JsonPlace place, Json& value);
bool IsObject(JsonPlace place);
bool IsArray(JsonPlace place);

template <class T>
bool ReadValue(JsonPlace place, std::vector<T>& values) {
    values.clear();
    for (JsonPlace element = IsArray(place) ? FirstElement(place) : JsonPlace(); element;
         element = NextElement(element))
        if (!ReadValue(element, values.emplace_back())) {
            values.clear();
            return false;
        }
    return IsArray(place);
}

// A JSON text in the making.
//     JsonValue body{{"uuid", uuid}, {"counts", JsonValue::Array{1, 2}}};
//     body["name"] = name;
//     Send(body.Text());
class JsonValue {
  public:
    using Array = std::vector<JsonValue>;
    using Object = std::vector<std::pair<std::string, JsonValue>>;

    JsonValue() = default;
    JsonValue(bool value) : _value(value) {}
    JsonValue(int value) : _value(int64_t{value}) {}
    JsonValue(int64_t value) : _value(value) {}
    JsonValue(double value) : _value(value) {}
    JsonValue(const char* value) : _value(std::string(value)) {}
    JsonValue(std::string_view value) : _value(std::string(value)) {}
    JsonValue(std::string value) : _value(std::move(value)) {}
    JsonValue(Array value) : _value(std::move(value)) {}
    JsonValue(Object value) : _value(std::move(value)) {}
    JsonValue(std::initializer_list<Object::value_type> members) : _value(Object(members)) {}
    JsonValue(const Json& value);

    // The member with this key, made when there is none; what was no object becomes one.
    JsonValue& operator[](std::string_view key);
    // Appends to an array; what was no array becomes one.
    void Add(JsonValue element);

    std::string Text() const;

  private:
    void Write(std::string& out) const;

    std::variant<std::nullptr_t, bool, int64_t, double, std::string, Array, Object> _value = nullptr;
};

}  // namespace rosarium
