/*
 * Turns the parsed values of one property into the C++ type of a field. Numbers and Expect hold
 * the shared checks, and the FieldReader specialisations build on them and return false when a
 * value does not fit. Names of colours, pictures and templates are looked up through the Reading
 * object. The values must not be empty, since values[0] is read without asking.
 */
#include "engine/layout/Reading.h"

#include <fmt/format.h>

#include "engine/scene/Node.h"

namespace engine {

using Kind = markup::Value::Kind;

bool Reading::Numbers(Values values, size_t count, float* out) {
    // A wrong count leaves `out` untouched, but a wrong kind further on leaves the numbers before
    // it already written.
    if (values.size() != count) {
        Problem(values[0].place,
                fmt::format("{} number{} wanted, not {}", count, count == 1 ? "" : "s", values.size()));
        return false;
    }
    for (size_t i = 0; i < count; ++i) {
        // One value at a time, so that Expect checks only its kind and a problem points at the
        // very value.
        if (!Expect(values.subspan(i, 1), Kind::Number)) return false;
        out[i] = static_cast<float>(values[i].number);
    }
    return true;
}

bool Reading::Expect(Values values, Kind kind) {
    if (values.size() > 1) {
        Problem(values[1].place, "one value is enough here");
        return false;
    }
    if (values[0].kind == kind) return true;
    Problem(values[0].place,
            fmt::format("{} wanted, not {}", markup::Describe(kind), markup::Describe(values[0].kind)));
    return false;
}

bool FieldReader<bool>::Read(Reading& reading, Values values, bool& out) {
    if (!reading.Expect(values, Kind::Flag)) return false;
    out = values[0].flag;
    return true;
}

bool FieldReader<std::string>::Read(Reading& reading, Values values, std::string& out) {
    // A single bare word counts as text too, so quotes are needed only for what the lexer would
    // not take as one name.
    if (values.size() == 1 && values[0].kind == Kind::Name) {
        out = values[0].text;
        return true;
    }
    if (!reading.Expect(values, Kind::Text)) return false;
    out = values[0].text;
    return true;
}

bool FieldReader<Vector2>::Read(Reading& reading, Values values, Vector2& out) {
    // Fills y through the pointer to x, so the two must be floats that lie next to each other.
    return reading.Numbers(values, 2, &out.x);
}

bool FieldReader<Vector3>::Read(Reading& reading, Values values, Vector3& out) {
    // Two numbers leave z as it was; any count other than two is held against three.
    return reading.Numbers(values, values.size() == 2 ? 2 : 3, &out.x);
}

bool FieldReader<Insets>::Read(Reading& reading, Values values, Insets& out) {
    float sides[4];
    if (!reading.Numbers(values, values.size() == 1 || values.size() == 2 ? values.size() : 4, sides))
        return false;
    if (values.size() == 1) sides[1] = sides[0];
    // `8` gives 8 8 8 8, and `10 20` gives 10 20 10 20. Three numbers never get here, as four were
    // asked for.
    if (values.size() <= 2) sides[2] = sides[0], sides[3] = sides[1];
    out = {sides[0], sides[1], sides[2], sides[3]};
    return true;
}

bool FieldReader<Color>::Read(Reading& reading, Values values, Color& out) {
    if (values.size() == 1 && values[0].kind == Kind::Name) {
        const Color* named = reading.FindColor(values[0].text);
        if (named) {
            out = *named;
            return true;
        }
        reading.Problem(values[0].place, fmt::format("the theme has no colour \"{}\"", values[0].text));
        return false;
    }
    if (!reading.Expect(values, Kind::Color)) return false;
    out = values[0].color;
    return true;
}

bool FieldReader<SpriteRef>::Read(Reading& reading, Values values, SpriteRef& out) {
    // Quoted or bare, both will do: Expect is asked for the kind that is there, and anything else
    // is reported as not being a name.
    if (!reading.Expect(values, values[0].kind == Kind::Text ? Kind::Text : Kind::Name)) return false;
    // Clearing the picture is a success, unlike the null that an unknown name leaves below.
    if (values[0].text == "none") {
        out = nullptr;
        return true;
    }
    out = reading.FindSprite(values[0].text);
    if (!out) reading.Problem(values[0].place, fmt::format("no picture is called \"{}\"", values[0].text));
    return out != nullptr;
}

bool FieldReader<TemplateRef>::Read(Reading& reading, Values values, TemplateRef& out) {
    if (values.size() > 1) {
        reading.Problem(values[1].place, "one template is enough here");
        return false;
    }
    out = reading.ReadTemplate(values[0]);
    return out != nullptr;
}

}  // namespace engine
