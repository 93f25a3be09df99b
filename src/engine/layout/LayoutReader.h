#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"

namespace engine {

// Turns one layout file, or one template written in place, into a tree of nodes.
class LayoutReader : public Reading {
  public:
    LayoutReader(Layouts& layouts, std::string name, const Layouts::SpriteSource& sprites,
                 std::vector<markup::Problem>& problems)
        : _layouts(layouts), _name(std::move(name)), _sprites(sprites), _problems(problems) {}

    std::shared_ptr<Template> Read(const markup::Block& root);

    SpriteRef FindSprite(std::string_view name) override;
    TemplateRef ReadTemplate(const markup::Value& value) override;
    const Color* FindColor(std::string_view name) override { return _layouts.FindColor(name); }
    void WhenBuilt(const markup::Value& id, std::function<void(Node&)> use) override;
    void Problem(markup::Place place, std::string text) override {
        _problems.push_back({place, std::move(text)});
    }

  private:
    using Ids = Template::Ids;

    Node& Build(Node& parent, const markup::Block& block);
    Node& Nest(Node& parent, const Template& nested);
    // What the template that this node is a copy of exposes by that name.
    Node* FindNested(const Node& node, std::string_view id) const;
    void Fill(Node& node, const markup::Block& block, Component* own);
    Component* AddComponent(Node& node, const markup::Block& block);

    // `name` is what is left of the property's name after the dots that led to this node.
    void Apply(Node& node, Component* own, std::string_view name, const markup::Property& property);
    bool ApplyPlace(Node& node, std::string_view name, const markup::Property& property);
    bool ApplyField(Node& node, Component* own, std::string_view name, const markup::Property& property);
    void ApplyStyle(Node& node, Component* own, const markup::Property& property);
    void SetId(Node& node, const markup::Property& property);

    void BindEvent(Node& node, std::string_view event, const markup::Property& property);
    void Connect(Node& node, SignalBase& signal, const markup::Value& value);
    void BindParts();

    Layouts& _layouts;
    std::string _name;
    const Layouts::SpriteSource& _sprites;
    std::vector<markup::Problem>& _problems;
    Ids _ids;
    std::map<const Node*, Ids> _nested;  // what each nested template exposes
    std::vector<std::pair<Component*, markup::Place>> _withParts;
    std::vector<std::function<void()>> _whenBuilt;
};

}  // namespace engine
