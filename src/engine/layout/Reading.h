#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/markup/Markup.h"
#include "engine/scene/Node.h"

namespace engine {

class Template;

using SpriteRef = std::shared_ptr<const Sprite>;
using TemplateRef = std::shared_ptr<const Template>;
using Values = std::span<const markup::Value>;

// What the fields of a layout file are read with: names become things, and mistakes become problems with a
// place.
class Reading {
  public:
    virtual ~Reading() = default;

    virtual SpriteRef FindSprite(std::string_view name) = 0;
    // A layout by name, or one written in place.
    virtual TemplateRef ReadTemplate(const markup::Value& value) = 0;
    virtual const Color* FindColor(std::string_view name) = 0;
    // Once the file's tree stands: the node with that id.
    virtual void WhenBuilt(const markup::Value& id, std::function<void(Node&)> use) = 0;
    virtual void Problem(markup::Place place, std::string text) = 0;

    // The values as numbers; a problem, and false, unless they are numbers and `count` of them.
    bool Numbers(Values values, size_t count, float* out);
    bool Expect(Values values, markup::Value::Kind kind);
};

// How a value of this type is written in a layout. Enumerations tell their words in a specialisation of
// Words.
template <class T>
struct FieldReader;

template <class T>
struct Words;  // static constexpr std::pair<std::string_view, T> all[]

template <class T>
    requires std::is_arithmetic_v<T>
struct FieldReader<T> {
    static bool Read(Reading& reading, Values values, T& out) {
        if (!reading.Expect(values, markup::Value::Kind::Number)) return false;
        out = static_cast<T>(values[0].number);
        return true;
    }
};
template <>
struct FieldReader<bool> {
    static bool Read(Reading& reading, Values values, bool& out);
};
template <>
struct FieldReader<std::string> {
    static bool Read(Reading& reading, Values values, std::string& out);
};
template <>
struct FieldReader<Vector2> {
    static bool Read(Reading& reading, Values values, Vector2& out);
};
template <>
struct FieldReader<Vector3> {
    static bool Read(Reading& reading, Values values, Vector3& out);
};
// One number for all sides, two for left/right and top/bottom, or left top right bottom.
template <>
struct FieldReader<Insets> {
    static bool Read(Reading& reading, Values values, Insets& out);
};
// `#RRGGBB`, `#RRGGBBAA`, or a name of the theme.
template <>
struct FieldReader<Color> {
    static bool Read(Reading& reading, Values values, Color& out);
};
template <>
struct FieldReader<SpriteRef> {
    static bool Read(Reading& reading, Values values, SpriteRef& out);
};
template <>
struct FieldReader<TemplateRef> {
    static bool Read(Reading& reading, Values values, TemplateRef& out);
};

template <class T>
    requires std::is_enum_v<T>
struct FieldReader<T> {
    static bool Read(Reading& reading, Values values, T& out) {
        if (!reading.Expect(values, markup::Value::Kind::Name)) return false;
        std::string known;
        for (auto& [word, value] : Words<T>::all) {
            if (word == values[0].text) {
                out = value;
                return true;
            }
            known += (known.empty() ? "" : ", ") + std::string(word);
        }
        reading.Problem(values[0].place, "\"" + std::string(values[0].text) + "\" is none of: " + known);
        return false;
    }
};

inline bool Point(Ref<Node>& ref, Node& node) {
    ref = node;
    return true;
}
// The component may also stand further down, as the label of a button does.
template <class T>
bool Point(Ref<T>& ref, Node& node) {
    ref = Ref<T>(node.GetBelow<T>(true));
    return bool(ref);
}

// A node of the same file by its id, or a component on it.
template <class T>
struct FieldReader<Ref<T>> {
    static bool Read(Reading& reading, Values values, Ref<T>& out) {
        if (!reading.Expect(values, markup::Value::Kind::Name)) return false;
        reading.WhenBuilt(values[0], [&out, &reading, place = values[0].place](Node& node) {
            if (!Point(out, node)) reading.Problem(place, "that node has no such component");
        });
        return true;
    }
};

// They are filled in when the whole file has been read, so they must stay where they are until then.
template <class T>
constexpr bool IsReference = false;
template <class T>
constexpr bool IsReference<Ref<T>> = true;
template <class T>
constexpr bool IsReference<std::vector<Ref<T>>> = true;

template <class T>
struct FieldReader<std::vector<T>> {
    static bool Read(Reading& reading, Values values, std::vector<T>& out) {
        // References are filled in later, so the list must not move any more.
        out = std::vector<T>(values.size());
        bool good = true;
        for (size_t i = 0; i < values.size(); ++i) {
            good = FieldReader<T>::Read(reading, values.subspan(i, 1), out[i]) && good;
        }
        return good;
    }
};

}  // namespace engine
