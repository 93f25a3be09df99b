// Pointers that swing to and fro, to be noticed.
#include <cmath>
#include <numbers>

#include "engine/input/Button.h"
#include "engine/input/ScrollView.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "foundations/Using.h"

namespace rosarium::home {
namespace {

// Its node goes out by `reach` and as far to the other side, `perSecond` times.
class Swing : public Component {
  public:
    static void Describe(Description& d) {
        d.Field("reach", &Swing::_reach).Field("perSecond", &Swing::_perSecond);
    }

  protected:
    void Start() override { _origin = GetNode().AnchoredPosition(); }

    void Update() override {
        GetNode().SetAnchoredPosition(_origin + _reach * std::sin(_progress * 2 * std::numbers::pi_v<float>));
        _progress = std::fmod(_progress + GetGame().Time().Delta() * _perSecond, 1.0f);
    }

  private:
    Vector2 _reach;
    float _perSecond = 5.0f / 6;
    Vector2 _origin;
    float _progress = 0;
};
REGISTER_COMPONENT(Swing);

// Points down a strip of pictures, until the player has scrolled through half of it.
class ArrowImageForCartoonController : public Swing {
  public:
    static void Describe(Description& d) {
        Swing::Describe(d);
        d.Field("view", &ArrowImageForCartoonController::_view)
            .Field("strip", &ArrowImageForCartoonController::_strip);
    }

  protected:
    void Update() override {
        Swing::Update();
        float wholeWay = _strip->Size().y - _view->GetNode().Size().y;
        if (_view->Offset().y > wholeWay / 2) GetNode().SetActive(false);
    }

  private:
    Ref<ScrollView> _view;
    Ref<Node> _strip;
};
REGISTER_COMPONENT(ArrowImageForCartoonController);

}  // namespace
}  // namespace rosarium::home
