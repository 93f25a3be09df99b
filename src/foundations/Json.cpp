#include "foundations/Json.h"

#include <simdjson.h>

#include "engine/base/Log.h"

namespace rosarium {
namespace {

using simdjson::dom::document;
using simdjson::internal::tape_ref;
using simdjson::internal::tape_type;

// The parser leaves a flat tape: a list or object is its opening, its contents (of an object: key, value,
// key, value …) and its end.
tape_ref Tape(JsonPlace place) { return {static_cast<const document*>(place.text->get()), place.index}; }
tape_type TypeAt(JsonPlace place) { return place ? Tape(place).tape_ref_type() : tape_type::NULL_VALUE; }

JsonPlace UnlessEnd(JsonPlace place) {
    tape_type type = Tape(place).tape_ref_type();
    return type == tape_type::END_ARRAY || type == tape_type::END_OBJECT ? JsonPlace() : place;
}

void WriteJsonString(std::string& out, std::string_view text) {
    out += '"';
    for (char c : text) {
        if (c == '"' || c == '\\')
            (out += '\\') += c;
        else if (static_cast<unsigned char>(c) < 0x20)
            fmt::format_to(std::back_inserter(out), "\\u{:04x}", c);
        else
            out += c;
    }
    out += '"';
}

}  // namespace

JsonPlace FirstElement(JsonPlace array) {
    tape_type type = TypeAt(array);
    if (type != tape_type::START_ARRAY && type != tape_type::START_OBJECT) return {};
    return UnlessEnd({array.text, array.index + 1});
}

JsonPlace NextElement(JsonPlace element) { return UnlessEnd({element.text, Tape(element).after_element()}); }

JsonPlace FindMember(JsonPlace object, std::string_view key, JsonPlace previous) {
    if (TypeAt(object) != tape_type::START_OBJECT) return {};
    JsonPlace start = previous ? NextElement(previous) : JsonPlace();
    if (!start) start = FirstElement(object);
    for (JsonPlace name = start; name;) {
        JsonPlace value = NextElement(name);
        if (Tape(name).get_string_view() == key) return value;
        name = NextElement(value);
        if (!name) name = FirstElement(object);
        if (name.index == start.index) break;
    }
    return {};
}

bool ReadValue(JsonPlace place, int64_t& value) {
    if (TypeAt(place) != tape_type::INT64) return false;
    value = Tape(place).next_tape_value<int64_t>();
    return true;
}

bool ReadValue(JsonPlace place, int32_t& value) {
    if (TypeAt(place) != tape_type::INT64) return false;
    value = static_cast<int32_t>(Tape(place).next_tape_value<int64_t>());
    return true;
}

bool ReadValue(JsonPlace place, bool& value) {
    if (TypeAt(place) != tape_type::INT64) return false;
    value = Tape(place).next_tape_value<int64_t>() != 0;
    return true;
}

bool ReadValue(JsonPlace place, double& value) {
    switch (TypeAt(place)) {
        case tape_type::DOUBLE: value = Tape(place).next_tape_value<double>(); return true;
        case tape_type::INT64:
            value = static_cast<double>(Tape(place).next_tape_value<int64_t>());
            return true;
        case tape_type::UINT64:
            value = static_cast<double>(Tape(place).next_tape_value<uint64_t>());
            return true;
        default: return false;
    }
}

bool ReadValue(JsonPlace place, float& value) {
    double wide;
    if (!ReadValue(place, wide)) return false;
    value = static_cast<float>(wide);
    return true;
}

bool ReadValue(JsonPlace place, std::string& value) {
    if (TypeAt(place) != tape_type::STRING) return false;
    value = Tape(place).get_string_view();
    return true;
}

bool ReadValue(JsonPlace place, Json& value) {
    if (TypeAt(place) == tape_type::NULL_VALUE) return false;
    value = Json(place);
    return true;
}

bool IsObject(JsonPlace place) { return TypeAt(place) == tape_type::START_OBJECT; }
bool IsArray(JsonPlace place) { return TypeAt(place) == tape_type::START_ARRAY; }

Json Json::Parse(std::string_view text, size_t roomBehind) {
    auto parsed = std::make_shared<document>();
    simdjson::dom::parser parser;
    bool copy = roomBehind < simdjson::SIMDJSON_PADDING;
    if (auto error = parser.parse_into_document(*parsed, text.data(), text.size(), copy).error()) {
        LOG_WARNING("not JSON ({} bytes): {}", text.size(), simdjson::error_message(error));
        return {};
    }
    Json root;
    root._text = std::move(parsed);
    root._index = 1;
    return root;
}

Json::Kind Json::GetKind() const {
    switch (TypeAt(Place())) {
        case tape_type::START_ARRAY: return Kind::Array;
        case tape_type::START_OBJECT: return Kind::Object;
        case tape_type::INT64: return Kind::Integer;
        case tape_type::UINT64:  // too wide for any integer that we read
        case tape_type::DOUBLE: return Kind::Double;
        case tape_type::STRING: return Kind::String;
        case tape_type::TRUE_VALUE: return Kind::True;
        case tape_type::FALSE_VALUE: return Kind::False;
        default: return Kind::Null;
    }
}

Json Json::operator[](std::string_view key) const { return FindMember(Place(), key); }

Json Json::operator[](size_t index) const {
    JsonPlace element = IsArray() ? FirstElement(Place()) : JsonPlace();
    while (element && index-- > 0) element = NextElement(element);
    return element;
}

std::vector<Json> Json::Elements() const {
    std::vector<Json> elements;
    if (!IsArray()) return elements;
    for (JsonPlace element = FirstElement(Place()); element; element = NextElement(element))
        elements.push_back(element);
    return elements;
}

std::vector<std::pair<std::string, Json>> Json::Members() const {
    std::vector<std::pair<std::string, Json>> members;
    if (!IsObject()) return members;
    for (JsonPlace key = FirstElement(Place()); key;) {
        JsonPlace value = NextElement(key);
        members.emplace_back(Tape(key).get_string_view(), Json(value));
        key = NextElement(value);
    }
    return members;
}

Option<int32_t> Json::GetAsPositiveIntOption(std::string_view key) const {
    return GetAsLongOption(key)
        .Filter([](int64_t value) { return value >= 1 && value < INT32_MAX; })
        .Map([](int64_t value) { return static_cast<int32_t>(value); });
}

std::string Json::Text() const { return JsonValue(*this).Text(); }

JsonValue::JsonValue(const Json& value) {
    switch (value.GetKind()) {
        case Json::Kind::Null: break;
        case Json::Kind::True: _value = true; break;
        case Json::Kind::False: _value = false; break;
        case Json::Kind::Integer: _value = *value.As<int64_t>(); break;
        case Json::Kind::Double: _value = *value.As<double>(); break;
        case Json::Kind::String: _value = *value.As<std::string>(); break;
        case Json::Kind::Array: {
            auto elements = value.Elements();
            _value = Array(elements.begin(), elements.end());
            break;
        }
        case Json::Kind::Object: {
            auto members = value.Members();
            _value = Object(members.begin(), members.end());
            break;
        }
    }
}

JsonValue& JsonValue::operator[](std::string_view key) {
    if (!std::holds_alternative<Object>(_value)) _value = Object();
    auto& members = std::get<Object>(_value);
    auto found = std::ranges::find(members, key, &Object::value_type::first);
    return found != members.end() ? found->second : members.emplace_back(key, JsonValue()).second;
}

void JsonValue::Add(JsonValue element) {
    if (!std::holds_alternative<Array>(_value)) _value = Array();
    std::get<Array>(_value).push_back(std::move(element));
}

std::string JsonValue::Text() const {
    std::string out;
    Write(out);
    return out;
}

void JsonValue::Write(std::string& out) const {
    if (auto* flag = std::get_if<bool>(&_value)) {
        out += *flag ? "true" : "false";
    } else if (auto* integer = std::get_if<int64_t>(&_value)) {
        out += std::to_string(*integer);
    } else if (auto* number = std::get_if<double>(&_value); number && std::isfinite(*number)) {
        size_t start = out.size();
        fmt::format_to(std::back_inserter(out), "{}", *number);
        if (out.find_first_of(".e", start) == std::string::npos) out += ".0";  // is read as a double again
    } else if (auto* text = std::get_if<std::string>(&_value)) {
        WriteJsonString(out, *text);
    } else if (auto* elements = std::get_if<Array>(&_value)) {
        out += '[';
        for (const JsonValue& element : *elements) {
            if (&element != elements->data()) out += ',';
            element.Write(out);
        }
        out += ']';
    } else if (auto* members = std::get_if<Object>(&_value)) {
        out += '{';
        for (const auto& member : *members) {
            if (&member != members->data()) out += ',';
            WriteJsonString(out, member.first);
            out += ':';
            member.second.Write(out);
        }
        out += '}';
    } else {
        out += "null";
    }
}

}  // namespace rosarium
