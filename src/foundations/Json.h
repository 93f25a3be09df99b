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

// A value in a parsed JSON text; cheap to copy, and the text's contents live as long as any value of it.
// What is missing, or of another kind than asked for, reads as null, as None or as the given default: a chain
// such as `reply["header"]["status"].As<std::string>()` never fails. 1 is an integer, 1.0 is not.
class Json {
  public:
    enum class Kind { Null, Bool, Integer, Double, String, Array, Object };

    Json() = default;
    // Null when the text is not JSON; the reason is logged.
    static Json Parse(std::string_view text);

    Kind GetKind() const;
    bool IsNull() const { return GetKind() == Kind::Null; }
    bool IsObject() const { return GetKind() == Kind::Object; }
    bool IsArray() const { return GetKind() == Kind::Array; }

    // The member of an object, the element of an array.
    Json operator[](std::string_view key) const;
    Json operator[](size_t index) const;
    // How many elements or members there are.
    size_t Size() const;
    // All elements of an array; all members of an object in the order of the text.
    std::vector<Json> Elements() const;
    std::vector<std::pair<std::string, Json>> Members() const;

    // T: bool, int32_t (the low half of a wider number), int64_t, float, double, std::string, Json (anything
    // but null), or a vector of these (None when one element does not fit).
    template <class T>
    Option<T> As() const {
        return Read(static_cast<T*>(nullptr));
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
    friend struct JsonAccess;

    Option<bool> Read(bool*) const;
    Option<int32_t> Read(int32_t*) const;
    Option<int64_t> Read(int64_t*) const;
    Option<float> Read(float*) const;
    Option<double> Read(double*) const;
    Option<std::string> Read(std::string*) const;
    Option<Json> Read(Json*) const { return IsNull() ? Option<Json>() : *this; }
    template <class T>
    Option<std::vector<T>> Read(std::vector<T>*) const {
        if (!IsArray()) return {};
        std::vector<T> values;
        for (const Json& element : Elements()) {
            Option<T> value = element.As<T>();
            if (!value) return {};
            values.push_back(std::move(*value));
        }
        return values;
    }

    std::shared_ptr<const void> _document;
    size_t _place = 0;
};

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
