#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <string>

#include "engine/scene/Node.h"

namespace engine {

// A tree that never lives itself: screens, dialogs and rows are copies of it.
class Template {
  public:
    explicit Template(std::string name) : _name(std::move(name)) {}

    const std::string& Name() const { return _name; }
    const Node& Root() const { return *_holder.Children()[0]; }

    Node& Make(Node& parent) const { return parent.AddChild(Root().MakeCopy()); }
    // The component of that kind on the copy's root. Throws when a faulty layout has none.
    template <class T>
    T& Make(Node& parent) const {
        Node& made = Make(parent);
        if (T* found = made.Get<T>()) return *found;
        made.Destroy();
        throw std::invalid_argument("the layout \"" + _name + "\" lacks the component that is wanted");
    }

  private:
    friend class LayoutReader;
    using Ids = std::map<std::string, Ref<Node>, std::less<>>;

    std::string _name;
    Node _holder;
    Ids _ids;                            // the nodes that whoever nests it can reach
    std::map<const Node*, Ids> _nested;  // the same for the templates that are nested in it
};

using TemplateRef = std::shared_ptr<const Template>;

}  // namespace engine
