/*
 * Turns a parsed layout into a template: a tree of nodes with components, plus the ids by which
 * others reach into it. Read first builds the whole tree and only notes down events, parts and
 * other uses of ids, since an id may stand further down than its use. Then the parts are bound and
 * the noted actions run. Mistakes go to Problem and reading goes on, so one pass can report
 * several. A reader serves one layout, because Read moves its ids into the result.
 */
#include "engine/layout/LayoutReader.h"

#include <fmt/format.h>

#include <array>

namespace engine {

using markup::Block;
using markup::Property;
using markup::Value;

namespace {

struct Spot {
    std::string_view name;
    Vector2 point;
};
// Fractions of a box with y upwards, so {0, 1} is the upper left corner.
constexpr std::array<Spot, 9> spots{{{"top-left", {0, 1}},
                                     {"top", {0.5f, 1}},
                                     {"top-right", {1, 1}},
                                     {"left", {0, 0.5f}},
                                     {"centre", {0.5f, 0.5f}},
                                     {"right", {1, 0.5f}},
                                     {"bottom-left", {0, 0}},
                                     {"bottom", {0.5f, 0}},
                                     {"bottom-right", {1, 0}}}};

bool ReadSpot(Reading& reading, Values values, Vector2& out) {
    if (values[0].kind != Value::Kind::Name) return FieldReader<Vector2>::Read(reading, values, out);
    for (const Spot& spot : spots) {
        if (spot.name == values[0].text) {
            out = spot.point;
            return true;
        }
    }
    reading.Problem(values[0].place,
                    fmt::format("\"{}\" is no spot: use top-left, top, centre …", values[0].text));
    return false;
}

// `dock: top 124`, or `dock: top 124 20` for a gap of 20 to that side.
void Dock(Reading& reading, Node& node, Values values) {
    constexpr std::array<std::string_view, 4> sides{"left", "top", "right", "bottom"};
    auto side = std::ranges::find(sides, values[0].text);
    float numbers[2] = {0, 0};
    if (side == sides.end() || values.size() < 2) {
        return reading.Problem(values[0].place, "a side (left, top, right, bottom) and a thickness wanted");
    }
    if (!reading.Numbers(values.subspan(1), std::min<size_t>(2, values.size() - 1), numbers)) return;
    // Goes by the order of the list: left and right are upright strips, while top and right lie at
    // coordinate 1, where a gap must be negative to lead inwards. So top 124 20 gives anchors (0,
    // 1) to (1, 1), a size delta of (0, 124) and a position of (0, -20).
    bool upright = side == sides.begin() || side == sides.begin() + 2;
    bool farSide = side == sides.begin() + 1 || side == sides.begin() + 2;
    float end = farSide ? 1 : 0, gap = farSide ? -numbers[1] : numbers[1];
    if (upright) {
        node.SetAnchors({end, 0}, {end, 1});
        node.SetPivot({end, 0.5f});
        node.SetSizeDelta({numbers[0], 0});
        node.SetAnchoredPosition({gap, 0});
    } else {
        node.SetAnchors({0, end}, {1, end});
        node.SetPivot({0.5f, end});
        node.SetSizeDelta({0, numbers[0]});
        node.SetAnchoredPosition({0, gap});
    }
}

// Properties are read in three rounds, wherever they stand: styles, which all others overrule, then what
// decides the meaning of the rest.
constexpr int rounds = 3;
// Judges by what follows the last dot, so title.anchor is read in the round of anchor; without a
// dot, npos + 1 wraps to 0 and the whole name counts. Within a round the written order stands: an
// anchor after a pivot sets the pivot again.
int RoundOf(std::string_view property) {
    std::string_view name = property.substr(property.rfind('.') + 1);
    if (name == "style") return 0;
    return name == "anchor" || name == "anchors" || name == "pivot" ? 1 : 2;
}

}  // namespace

std::shared_ptr<Template> LayoutReader::Read(const Block& root) {
    auto made = std::make_shared<Template>(_name);
    Node& built = Build(made->_holder, root);
    // Needs the ids of the finished tree, and goes before the loop because it may queue the
    // removal of incomplete components behind the actions noted so far. The loop reads the size
    // anew each time, so actions that another one adds run, too.
    BindParts();
    for (size_t i = 0; i < _whenBuilt.size(); ++i) _whenBuilt[i]();
    // Moved only now, as the actions above still look ids up here. In the merge below, an id of
    // this layout wins over the same one of the template.
    made->_ids = std::move(_ids);
    // A layout that begins with a template has all that this one has.
    made->_ids.merge(_nested[&built]);
    made->_nested = std::move(_nested);
    return made;
}

SpriteRef LayoutReader::FindSprite(std::string_view name) {
    SpriteRef own = _sprites ? _sprites(name) : nullptr;
    return own ? own : _layouts.FindSprite(name);
}

// A block written in place goes to a new reader, which keeps its ids apart from those of this
// layout. Any other value names a layout; an unknown one is reported and replaced by a single
// plain node.
TemplateRef LayoutReader::ReadTemplate(const Value& value) {
    if (value.kind == Value::Kind::Block) {
        return LayoutReader(_layouts, _name, _sprites, _problems).Read(*value.block);
    }
    if (TemplateRef found = _layouts.Find(value.text)) return found;
    Problem(value.place, fmt::format("there is no layout \"{}\"", value.text));
    // Whoever makes copies of it goes on with empty ones.
    Block nothing{.name = "Node"};
    return LayoutReader(_layouts, std::string(value.text), _sprites, _problems).Read(nothing);
}

// Puts off the use of an id until the tree is built. Name and place are copied into the action. If
// no node has the id, that is reported and use is not called.
void LayoutReader::WhenBuilt(const Value& id, std::function<void(Node&)> use) {
    _whenBuilt.push_back([this, name = std::string(id.text), place = id.place, use = std::move(use)] {
        auto found = _ids.find(name);
        if (found == _ids.end()) return Problem(place, fmt::format("no node has the id \"{}\"", name));
        use(*found->second);
    });
}

// --- nodes ---

Node& LayoutReader::Build(Node& parent, const Block& block) {
    // A layout goes before a component of the same name. The layout being read is left out, so one
    // called Button can begin with the component Button instead of nesting itself.
    TemplateRef nested =
        block.name != _name && _layouts.Has(block.name) ? _layouts.Find(block.name) : nullptr;
    Node& node = nested ? Nest(parent, *nested) : parent.AddChild();
    // Handed down before Fill, so that the node's own layer property overrules it.
    if (parent.Layer()) node.SetLayer(parent.Layer());
    // Null for a nested template, a plain Node or an unknown component; fields are then looked for
    // in all components of the node.
    Component* own = nested || block.name == "Node" ? nullptr : AddComponent(node, block);
    Fill(node, block, own);
    return node;
}

// Copies a template below the parent and records its ids anew, since those in the template lead to
// the originals; counterparts tells which copy stands for which original. Ids are kept under the
// copied root, and those of templates nested deeper under the copy of their own root. So in
// panel.title.text, panel is looked up at the outer node, title at the panel, and text is set on
// the title.
Node& LayoutReader::Nest(Node& parent, const Template& nested) {
    ObjectTable::Counterparts counterparts;
    Node& node = parent.AddChild(nested.Root().MakeCopy(&counterparts));
    auto counterpart = [&](const Node& original) {
        auto copy = counterparts.find(original.Id().slot);
        return copy == counterparts.end() ? nullptr
                                          : static_cast<Node*>(ObjectTable::Current().Find(copy->second));
    };
    auto expose = [&](const Node& place, const Ids& ids) {
        for (auto& [id, original] : ids) _nested[&place][id] = counterpart(*original);
    };
    for (auto& [place, ids] : nested._nested) expose(*counterpart(*place), ids);
    expose(node, nested._ids);
    return node;
}

void LayoutReader::Fill(Node& node, const Block& block, Component* own) {
    for (int round = 0; round < rounds; ++round) {
        for (const Property& property : block.properties) {
            if (RoundOf(property.name) == round) Apply(node, own, property.name, property);
        }
    }
    for (const Block& more : block.components) {
        Component* component = AddComponent(node, more);
        // Its properties are skipped as well, since each would only bring a further problem.
        if (!component) continue;
        // Two rounds do here, styles and then the rest. Apart from styles and events, names are
        // looked up in this component alone, so size would set a field of it and not the size of
        // the node.
        for (const Property& property : more.properties) {
            if (property.name == "style") ApplyStyle(node, component, property);
        }
        for (const Property& property : more.properties) {
            if (property.name == "style") continue;
            if (property.name.starts_with("on.")) {
                BindEvent(node, property.name.substr(3), property);
            } else if (!ApplyField(node, component, property.name, property)) {
                Problem(property.place, fmt::format("{} has no property \"{}\"", more.name, property.name));
            }
        }
    }
    // Children written below a nested template go into its node with the id content, if it has
    // one, else directly below its root.
    Node* content = FindNested(node, "content");
    for (const Block& child : block.children) Build(content ? *content : node, child);
}

Node* LayoutReader::FindNested(const Node& node, std::string_view id) const {
    auto nested = _nested.find(&node);
    if (nested == _nested.end()) return nullptr;
    auto found = nested->second.find(id);
    return found == nested->second.end() ? nullptr : found->second.Get();
}

Component* LayoutReader::AddComponent(Node& node, const Block& block) {
    const ComponentType* type = ComponentTypes::Find(block.name);
    if (!type) {
        Problem(block.place, fmt::format("there is no component or layout \"{}\"", block.name));
        return nullptr;
    }
    Component& added = node.Add(type->make());
    if (!type->parts.empty()) _withParts.push_back({&added, block.place});
    return &added;
}

// --- properties ---

void LayoutReader::Apply(Node& node, Component* own, std::string_view name, const Property& property) {
    size_t dot = name.find('.');
    if (dot != name.npos) {
        std::string_view first = name.substr(0, dot), rest = name.substr(dot + 1);
        if (first == "on") return BindEvent(node, rest, property);
        if (Node* nested = FindNested(node, first)) return Apply(*nested, nullptr, rest, property);
        return Problem(property.place, fmt::format("\"{}\" is no id of a template nested here", first));
    }
    if (name == "id") return SetId(node, property);
    if (name == "style") return ApplyStyle(node, own, property);
    if (ApplyPlace(node, name, property) || ApplyField(node, own, name, property)) return;
    std::string what = own ? own->Type().name : "a node like this";
    Problem(property.place, fmt::format("{} has no property \"{}\"", what, name));
}

void LayoutReader::SetId(Node& node, const Property& property) {
    std::string id;
    if (!FieldReader<std::string>::Read(*this, property.values, id)) return;
    // The first node keeps the id; the second is reported and not renamed.
    if (!_ids.emplace(id, node).second) {
        return Problem(property.place, fmt::format("the id \"{}\" is there twice", id));
    }
    node.SetName(std::move(id));
}

// Returns true once the name is known here, even if its values were bad, so that the caller does
// not also report the property as unknown. False lets the caller try the components.
bool LayoutReader::ApplyPlace(Node& node, std::string_view name, const Property& property) {
    Values values = property.values;
    Vector2 point;
    Vector3 three;
    float numbers[4];
    if (name == "name") {
        std::string text;
        if (FieldReader<std::string>::Read(*this, values, text)) node.SetName(text);
    } else if (name == "active") {
        bool active;
        if (FieldReader<bool>::Read(*this, values, active)) node.SetActive(active);
    } else if (name == "anchor") {
        if (!ReadSpot(*this, values, point)) return true;
        // The pivot follows, so top-right at position 0 puts the node's own upper right corner
        // into that of the parent.
        node.SetAnchors(point, point);
        node.SetPivot(point);
    } else if (name == "anchors") {
        if (Numbers(values, 4, numbers)) node.SetAnchors({numbers[0], numbers[1]}, {numbers[2], numbers[3]});
    } else if (name == "pivot") {
        if (ReadSpot(*this, values, point)) node.SetPivot(point);
    } else if (name == "size") {
        if (Numbers(values, 2, &point.x)) node.SetSizeDelta(point);
    } else if (name == "at") {
        if (Numbers(values, 2, &point.x)) node.SetAnchoredPosition(point);
    } else if (name == "stretch") {
        Insets sides;
        if (FieldReader<Insets>::Read(*this, values, sides)) {
            node.Stretch(sides.left, sides.top, sides.right, sides.bottom);
        }
    } else if (name == "dock") {
        Dock(*this, node, values);
    } else if (name == "z") {
        if (Numbers(values, 1, numbers)) {
            Vector3 place = node.LocalPosition();
            node.SetLocalPosition({place.x, place.y, numbers[0]});
        }
    } else if (name == "scale") {
        if (values.size() == 1) {
            if (Numbers(values, 1, numbers)) node.SetScale(numbers[0]);
        } else if (FieldReader<Vector3>::Read(*this, values, three)) {
            // Two values leave z open, so it becomes 1: 2 3 gives (2, 3, 1).
            node.SetScale({three.x, three.y, values.size() == 2 ? 1 : three.z});
        }
    } else if (name == "rotation") {
        if (values.size() == 1) {
            if (Numbers(values, 1, numbers)) node.SetRotation(numbers[0]);
        } else if (FieldReader<Vector3>::Read(*this, values, three)) {
            node.SetRotation(three);
        }
    } else if (name == "layer") {
        if (!Numbers(values, 1, numbers)) return true;
        // Checked before the cast, which cuts off fractions: 3.7 becomes layer 3, while 31.5 is
        // refused.
        if (numbers[0] < 0 || numbers[0] > 31) {
            Problem(values[0].place, "a layer is a number from 0 to 31");
        } else {
            node.SetLayer(static_cast<int>(numbers[0]));
        }
    } else if (name == "sort") {
        if (values[0].text == "depth") {
            node.SetSortsByDepth(true);
        } else {
            Problem(values[0].place, "only `sort: depth` is known");
        }
    } else {
        return false;
    }
    return true;
}

// With own given only that component counts, else the first on the node that has the field. True
// says that the field was found, not that its values were good.
bool LayoutReader::ApplyField(Node& node, Component* own, std::string_view name, const Property& property) {
    for (auto& component : node.Components()) {
        if (own && component.get() != own) continue;
        if (const ComponentType::Field* field = component->Type().FindField(name)) {
            field->read(*component, property.values, *this);
            return true;
        }
    }
    return false;
}

// Styles apply in the order named, so a later one overrules an earlier one. Their properties do
// not pass through Apply, so an id, an event or a path into a nested template has no effect in a
// style.
void LayoutReader::ApplyStyle(Node& node, Component* own, const Property& property) {
    for (const Value& value : property.values) {
        const Block* style = _layouts.FindStyle(value.text);
        if (!style) {
            Problem(value.place, fmt::format("the theme has no style \"{}\"", value.text));
            continue;
        }
        size_t known = _problems.size();
        for (const Property& set : style->properties) {
            if (!ApplyPlace(node, set.name, set) && !ApplyField(node, own, set.name, set)) {
                Problem(set.place, fmt::format("\"{}\" is unknown here", set.name));
            }
        }
        // Their places are those in the theme.
        for (auto problem = _problems.begin() + known; problem != _problems.end(); ++problem) {
            *problem = {value.place, fmt::format("style \"{}\": {}", value.text, problem->text)};
        }
    }
}

// --- what refers to other nodes ---

void LayoutReader::BindEvent(Node& node, std::string_view event, const Property& property) {
    for (auto& component : node.Components()) {
        const ComponentType::Event* found = component->Type().FindEvent(event);
        if (!found) continue;
        SignalBase& signal = found->signal(*component);
        _whenBuilt.push_back(
            [this, &node, &signal, &value = property.values[0]] { Connect(node, signal, value); });
        return;
    }
    Problem(property.place, fmt::format("there is no event \"{}\" here", event));
}

void LayoutReader::Connect(Node& node, SignalBase& signal, const Value& value) {
    BoundHandler handler;
    for (const Value& argument : value.arguments) {
        switch (argument.kind) {
            case Value::Kind::Number:
                // Whole numbers are passed as integers, others as they are: 3 and 3.0 become the
                // integer 3, 2.5 stays a fraction.
                if (argument.number == int64_t(argument.number)) {
                    handler.fixed.push_back(int64_t(argument.number));
                } else {
                    handler.fixed.push_back(argument.number);
                }
                break;
            case Value::Kind::Text: handler.fixed.push_back(std::string(argument.text)); break;
            case Value::Kind::Flag: handler.fixed.push_back(argument.flag); break;
            case Value::Kind::Name: {
                auto found = _ids.find(argument.text);
                if (found == _ids.end())
                    Problem(argument.place, fmt::format("no node has the id \"{}\"", argument.text));
                // An unknown id still adds an empty reference, so the arguments behind it do not
                // move up.
                handler.fixed.push_back(found == _ids.end() ? Ref<Object>()
                                                            : Ref<Object>(found->second.Get()));
                break;
            }
            default: Problem(argument.place, "a number, a text, true, false or an id wanted");
        }
    }
    // The nearest component that knows the method: on the node itself, or above it.
    for (Node* place = &node; place; place = place->Parent()) {
        for (auto& component : place->Components()) {
            if ((handler.method = component->Type().FindMethod(value.text))) {
                handler.target = *component;
                return signal.Bind(std::move(handler));
            }
        }
    }
    Problem(value.place, fmt::format("no component here or above has a method \"{}\"", value.text));
}

// Looks for each part among the ids of this layout, then in a template nested at the component's
// node; set returns false for a node that does not fit. A missing optional part goes unmentioned,
// and one that does not fit is reported while the component stays. A required part that is missing
// or does not fit is reported and has the component destroyed.
void LayoutReader::BindParts() {
    for (auto& [component, place] : _withParts) {
        bool isComplete = true;
        for (const ComponentType::Part& part : component->Type().parts) {
            auto found = _ids.find(part.name);
            // A component that is added to a template has its parts, too.
            Node* node =
                found == _ids.end() ? FindNested(component->GetNode(), part.name) : found->second.Get();
            if (node && part.set(*component, *node)) continue;
            if (part.required) isComplete = false;
            if (node) {
                Problem(place, fmt::format("the node \"{}\" has no {}, as {} needs", part.name, part.wanted,
                                           component->Type().name));
            } else if (part.required) {
                Problem(place,
                        fmt::format("{} needs a node with `id: {}`", component->Type().name, part.name));
            }
        }
        // It counts on its parts. It goes last, so that what speaks to it is not called a mistake, too.
        if (!isComplete) _whenBuilt.push_back([component] { component->Destroy(); });
    }
}

}  // namespace engine
