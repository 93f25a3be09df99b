#pragma once

#include <simdjson.h>

#include <bit>

#include "foundations/Json.h"

// How a Json lies on the parser's tape. Only for the few files that read it: Json.h stays light to include.
namespace rosarium {

struct JsonAccess {
    using Element = simdjson::dom::element;
    struct Place {
        const simdjson::dom::document* document;
        size_t index;
    };
    static_assert(sizeof(Place) == sizeof(Element) && std::is_trivially_copyable_v<Element>);

    static Element Get(const Json& json) {
        return std::bit_cast<Element>(
            Place{static_cast<const simdjson::dom::document*>(json._document.get()), json._place});
    }
    static Json Make(std::shared_ptr<const void> document, Element element) {
        Json json;
        json._document = std::move(document);
        json._place = std::bit_cast<Place>(element).index;
        return json;
    }
    static Json Beside(const Json& json, Element element) { return Make(json._document, element); }
};

}  // namespace rosarium
