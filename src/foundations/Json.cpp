#include "foundations/Json.h"

#include "engine/base/Log.h"
#include "foundations/JsonAccess.h"

namespace rosarium {
namespace {

using simdjson::dom::element_type;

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

Json Json::Parse(std::string_view text) {
    auto document = std::make_shared<simdjson::dom::document>();
    simdjson::dom::parser parser;
    simdjson::dom::element root;
    if (auto error = parser.parse_into_document(*document, text.data(), text.size()).get(root)) {
        LOG_WARNING("not JSON ({} bytes): {}", text.size(), simdjson::error_message(error));
        return {};
    }
    return JsonAccess::Make(std::move(document), root);
}

Json::Kind Json::GetKind() const {
    if (!_document) return Kind::Null;
    switch (JsonAccess::Get(*this).type()) {
        case element_type::ARRAY: return Kind::Array;
        case element_type::OBJECT: return Kind::Object;
        case element_type::INT64: return Kind::Integer;
        case element_type::UINT64:  // too wide for any integer that we read
        case element_type::DOUBLE: return Kind::Double;
        case element_type::STRING: return Kind::String;
        case element_type::BOOL: return Kind::Bool;
        case element_type::NULL_VALUE: break;
    }
    return Kind::Null;
}

Json Json::operator[](std::string_view key) const {
    simdjson::dom::element found;
    if (!IsObject() || JsonAccess::Get(*this)[key].get(found)) return {};
    return JsonAccess::Beside(*this, found);
}

Json Json::operator[](size_t index) const {
    simdjson::dom::element found;
    if (!IsArray() || JsonAccess::Get(*this).at(index).get(found)) return {};
    return JsonAccess::Beside(*this, found);
}

size_t Json::Size() const {
    if (IsArray()) return simdjson::dom::array(JsonAccess::Get(*this)).size();
    return IsObject() ? simdjson::dom::object(JsonAccess::Get(*this)).size() : 0;
}

std::vector<Json> Json::Elements() const {
    std::vector<Json> elements;
    if (!IsArray()) return elements;
    elements.reserve(Size());
    for (auto element : simdjson::dom::array(JsonAccess::Get(*this)))
        elements.push_back(JsonAccess::Beside(*this, element));
    return elements;
}

std::vector<std::pair<std::string, Json>> Json::Members() const {
    std::vector<std::pair<std::string, Json>> members;
    if (!IsObject()) return members;
    members.reserve(Size());
    for (auto [key, value] : simdjson::dom::object(JsonAccess::Get(*this)))
        members.emplace_back(key, JsonAccess::Beside(*this, value));
    return members;
}

Option<bool> Json::Read(bool*) const {
    if (GetKind() != Kind::Bool) return {};
    return JsonAccess::Get(*this).get_bool().value_unsafe();
}

Option<int64_t> Json::Read(int64_t*) const {
    if (GetKind() != Kind::Integer) return {};
    return JsonAccess::Get(*this).get_int64().value_unsafe();
}

Option<int32_t> Json::Read(int32_t*) const {
    return As<int64_t>().Map([](int64_t value) { return static_cast<int32_t>(value); });
}

Option<double> Json::Read(double*) const {
    if (GetKind() != Kind::Integer && GetKind() != Kind::Double) return {};
    return JsonAccess::Get(*this).get_double().value_unsafe();
}

Option<float> Json::Read(float*) const {
    return As<double>().Map([](double value) { return static_cast<float>(value); });
}

Option<std::string> Json::Read(std::string*) const {
    if (GetKind() != Kind::String) return {};
    return std::string(JsonAccess::Get(*this).get_string().value_unsafe());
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
        case Json::Kind::Bool: _value = *value.As<bool>(); break;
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
        std::string digits = fmt::format("{}", *number);
        out += digits;
        if (digits.find_first_of(".e") == std::string::npos)
            out += ".0";  // stays a double when it is read again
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
