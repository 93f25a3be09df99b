#pragma once

#include <vector>

#include "engine/input/Button.h"

namespace engine {

class ToggleGroup;

// On or off; of a group at most one is on.
class Toggle : public Selectable {
  public:
    static void Describe(Description& d);

    bool IsOn() const { return _on; }
    void SetOn(bool on, bool tell = true);
    void SetGroup(ToggleGroup* group);

    Signal<bool> onChanged;

    void OnClick(const Touch&) override;

  protected:
    void Created() override { SetGroup(_group.Get()); }
    void Start() override;
    bool ShowsSelected() const override { return _on; }

  private:
    void SetOnQuietly(bool on) { _on = on; }

    bool _on = false;
    Ref<Node> _mark;  // shown while it is on
    Ref<ToggleGroup> _group;
};

class ToggleGroup : public Component {
  public:
    static void Describe(Description& d);

    // Whether a tap on the one that is on turns it off.
    bool AllowsNone() const { return _allowsNone; }
    void SetAllowsNone(bool allows) { _allowsNone = allows; }
    void Add(Toggle& toggle);
    void TurnOthersOff(Toggle& on);

  private:
    bool _allowsNone = false;
    Fresh<std::vector<Ref<Toggle>>> _toggles;  // each reports itself
};

}  // namespace engine
