/*
 * Makes faulty replies out of sound ones. A bend either rewrites the data of chosen actions,
 * replaces the whole reply, or marks it as one that never comes. The data changes are built from
 * two walks, one over the direct values of a list or object and one down to the leaves, with small
 * functions that decide what each value becomes.
 */
#include "tests/journeys/BentReplies.h"

#include <algorithm>
#include <limits>

using rosarium::Json;
using rosarium::JsonValue;

namespace {

using Change = std::function<JsonValue(const Json&)>;
using Kind = Json::Kind;

bool IsNumber(const Json& value) {
    return value.GetKind() == Kind::Integer || value.GetKind() == Kind::Double;
}

// The same list or object, with each of its values changed.
JsonValue Within(const Json& value, const Change& change) {
    if (value.IsArray()) {
        JsonValue::Array elements;
        for (const Json& element : value.Elements()) elements.push_back(change(element));
        return elements;
    }
    JsonValue::Object members;
    for (auto& [key, member] : value.Members()) members.emplace_back(key, change(member));
    return members;
}

// A leaf is whatever is neither list nor object. True, false and null are therefore leaves too,
// and since they are not numbers, the changes below treat them like texts.
JsonValue WithLeaves(const Json& value, const Change& change) {
    if (!value.IsArray() && !value.IsObject()) return change(value);
    return Within(value, [&](const Json& inner) { return WithLeaves(inner, change); });
}

// The codes stay, so that the rows are still found and their numbers are used.
Change NumbersBecome(JsonValue number) {
    // The number is copied, as the change is kept long after this call. The inner function may use
    // references, because it runs only while the outer one does.
    return [number](const Json& data) {
        return WithLeaves(data, [&](const Json& leaf) { return IsNumber(leaf) ? number : JsonValue(leaf); });
    };
}

Change TextsBecome(JsonValue text) {
    return [text](const Json& data) {
        return WithLeaves(data, [&](const Json& leaf) { return IsNumber(leaf) ? JsonValue(leaf) : text; });
    };
}

JsonValue WithOtherTypes(const Json& data) {
    return WithLeaves(data,
                      [](const Json& leaf) { return IsNumber(leaf) ? JsonValue("many") : JsonValue(7); });
}

// Below the reply's own list or object, and below its rows: lists become objects, and objects lists.
JsonValue WithOtherShapes(const Json& data) {
    return Within(data, [&](const Json& inner) -> JsonValue {
        // Asks about the outer value: the elements of a list are rows, and the swap happens inside
        // them. So [{"a": [1, 2]}] becomes [{"a": {"0": 1}}], with the row itself still an object.
        if (data.IsArray()) return WithOtherShapes(inner);
        if (inner.IsArray()) return JsonValue{{"0", inner[0]}};
        return inner.IsObject() ? JsonValue(JsonValue::Array{inner}) : JsonValue(inner);
    });
}

}  // namespace

void Bend::Apply(const std::vector<std::string>& actions, engine::HttpReply& reply) const {
    if (whole) whole(reply);
    // A reply that is already a failure has no data to change and stays as it is.
    if (!data || reply.status != 200) return;
    Json sound = Json::Parse(reply.body);
    JsonValue::Array entries;
    for (const Json& entry : sound["response"].Elements()) {
        // Every entry is copied in its place first, and only those of the given actions get other
        // data. The rest of the reply stays sound.
        entries.push_back(entry);
        if (std::ranges::count(actions, entry.GetAsString("action")) > 0)
            entries.back()["data"] = data(entry["data"]);
    }
    reply.body = JsonValue{{"header", sound["header"]}, {"response", std::move(entries)}}.Text();
}

// Gives an empty object even where the data was a list.
Bend Bend::Empty() {
    return {"empty", [](const Json&) { return JsonValue::Object(); }};
}

Bend Bend::Refusal(const std::string& status) {
    // Assigns a whole new reply, so nothing of the sound one is left over.
    auto refuse = [status](engine::HttpReply& reply) {
        reply = {.status = 400, .body = JsonValue{{"header", {{"status", status}}}}.Text()};
    };
    return {.name = "refused with " + status, .whole = refuse};
}

// Built once and kept, so the returned reference stays valid for the whole run. The silent bend
// has neither function, and Apply leaves its reply untouched: whoever carries the replies has to
// hold it back.
const std::vector<Bend>& Bend::All() {
    using Limits = std::numeric_limits<int64_t>;
    static const std::vector<Bend> all{
        Empty(),
        {"texts and numbers swapped", WithOtherTypes},
        {"lists and objects swapped", WithOtherShapes},
        {"the greatest numbers", NumbersBecome(Limits::max())},
        {"the least numbers", NumbersBecome(Limits::min())},
        {"unknown codes", TextsBecome("../{0}%")},
        Refusal("0101"),
        {.name = "a broken line", .whole = [](engine::HttpReply& reply) { reply = {.error = "broken"}; }},
        {.name = "no answer", .isSilent = true}};
    return all;
}
