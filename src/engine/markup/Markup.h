#pragma once

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

// Reads the layout language (docs/layout-language.md) into a tree. It knows the form of a file, not the
// components: which blocks, properties and values make sense is for whoever builds nodes from the tree.
namespace engine::markup {

// Both count from 1, columns in characters.
struct Place {
    int line = 0;
    int column = 0;

    friend auto operator<=>(Place, Place) = default;
};

struct Block;

struct Value {
    enum class Kind { Number, Text, Flag, Name, Color, Call, Block };

    Kind kind = Kind::Name;
    Place place;
    double number = 0;             // Number
    bool flag = false;             // Flag
    engine::Color color;           // Color
    std::string_view text;         // Text; Name; Call: what is called
    std::vector<Value> arguments;  // Call
    std::unique_ptr<Block> block;  // Block
};

// `name: value value …`, with at least one value. A dot in the name leads into a nested template or an event.
struct Property {
    std::string_view name;
    Place place;
    std::vector<Value> values;
};

struct Block {
    std::string_view name;
    Place place;
    std::vector<Property> properties;  // in the order of the file, each name once
    std::vector<Block> components;     // written `+ Name { … }`
    std::vector<Block> children;

    const Property* Find(std::string_view property) const;
};

struct Problem {
    Place place;
    std::string text;
};

// The tree's names and texts point into the document: it can be moved, and must outlive them.
struct Document {
    std::unique_ptr<const std::string> source;
    std::deque<std::string> unescaped;
    Block root;
    std::vector<Problem>
        problems;  // in the order of the file; the tree holds what could be read all the same
};

Document Parse(std::string text);

// One line a problem, in the order of the file: `file:line:column: text`.
std::string Report(std::string_view file, std::vector<Problem> problems);

// For messages: "a number", "a text" …
std::string_view Describe(Value::Kind kind);

}  // namespace engine::markup
