/*
 * Parses a text with RapidJSON and counts its outermost array's elements, 0 for anything else.
 */
#include "benches/RapidJson.h"

#include <rapidjson/document.h>

size_t rosarium::benches::RapidJsonParse(const std::string& text) {
    rapidjson::Document document;
    document.Parse(text.data(), text.size());
    return document.IsArray() ? document.Size() : 0;
}
