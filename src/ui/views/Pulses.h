#pragma once

#include "engine/view/Graphic.h"
#include "foundations/Using.h"

namespace rosarium {

// Swells twice in a cycle of `frequency` seconds, by itself and without end.
class Pulse : public Component {
  public:
    static void Describe(Description& d);

  protected:
    void Update() override;
    virtual void Show(float swell) = 0;  // from 0 to 1

  private:
    float _frequency = 1;
    float _progress = 0;
};

// Beside an image: it fades and comes back.
class AlphaUpDown : public Pulse {
  public:
    static constexpr float MinimumAlpha = 0.3f;  // of the alpha that it begins with

  protected:
    void Start() override;
    void Show(float swell) override;

  private:
    Ref<Graphic> _image;
    float _originalAlpha = 1;
};

// Its node grows by the part `height`, and comes back.
class ScaleUpDown : public Pulse {
  public:
    static void Describe(Description& d);

  protected:
    void Start() override;
    void Show(float swell) override;

  private:
    float _height = 0.5f;
    Vector3 _originalScale;
};

}  // namespace rosarium
