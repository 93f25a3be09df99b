#pragma once

#include "engine/input/Button.h"

namespace engine {

// A value on a line, set by tap or drag.
class Slider : public Selectable, public Dragged {
  public:
    static void Describe(Description& d);

    float Value() const { return _value; }
    void SetValue(float value, bool tell = true);
    void SetRange(float min, float max);
    void SetWhole(bool whole) { _whole = whole; }  // whole numbers only

    Signal<float> onChanged;

    void OnPress(const Touch& touch) override;
    void OnDrag(const Touch& touch) override { Follow(touch); }

  protected:
    void Start() override;

  private:
    void SetDescribedValue(float value) { _value = value; }
    void SetRangeField(Vector2 range) { SetRange(range.x, range.y); }
    void Follow(const Touch& touch);
    void ShowValue();

    float _min = 0;
    float _max = 1;
    float _value = 0;
    bool _whole = false;
    Ref<Node> _knob;  // its anchors follow the value
    Ref<Node> _fill;  // reaches from the left to the value
};

}  // namespace engine
