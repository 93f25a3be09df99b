#pragma once

#include "engine/layout/Template.h"
#include "foundations/Singleton.h"

namespace rosarium {

// Petals and sparks wherever a finger comes down, above everything and in every scene.
class TapEffectManager : public SingletonComponent<TapEffectManager> {
  public:
    static void Describe(Description& d);
    static void Initialize();

    bool IsAvailableTapEffect() const { return _isAvailableTapEffect; }
    // Games with many quick taps do without.
    void SetAvailableTapEffect(bool isAvailable) { _isAvailableTapEffect = isAvailable; }

  protected:
    void Update() override;

  private:
    void AddEffect(Vector2 point);
    void ClearUp();

    bool _isAvailableTapEffect = true;
    TemplateRef _burst;
    Ref<Node> _canvas;
};

}  // namespace rosarium
