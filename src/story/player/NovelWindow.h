#pragma once

#include "engine/scene/Node.h"
#include "story/driver/Layers.h"

namespace rosarium {

// The message window as stories see it: something that can be shaken.
class NovelWindow : public IRelocatableLayer {
  public:
    explicit NovelWindow(Node& node) : _node(node) {}

    const std::string& Name() const override { return _name; }
    engine::Rect Rect() const override { return _node.LocalRect(); }
    Vector3 GetPosition() const override { return _node.LocalPosition(); }
    void SetPosition(Vector3 position) override { _node.SetLocalPosition(position); }
    void Show() override { _node.SetActive(true); }
    void Hide() override { _node.SetActive(false); }

  private:
    Node& _node;
    std::string _name = "Window";
};

}  // namespace rosarium
