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

// Its node goes out by `reachPos` and as far to the other side, `perSecond` times.
class ArrowImageController : public Component {
  public:
    static void Describe(Description& d) {
        d.Field("reachPos", &ArrowImageController::_reachPos)
            .Field("perSecond", &ArrowImageController::_perSecond);
    }

  protected:
    void Start() override { _origin = GetNode().AnchoredPosition(); }

    void Update() override {
        GetNode().SetAnchoredPosition(_origin +
                                      _reachPos * std::sin(_progress * 2 * std::numbers::pi_v<float>));
        _progress = std::fmod(_progress + GetGame().Time().Delta() * _perSecond, 1.0f);
    }

  private:
    Vector2 _reachPos;
    float _perSecond = 5.0f / 6;
    Vector2 _origin;
    float _progress = 0;
};
REGISTER_COMPONENT(ArrowImageController);

// Points down a strip of pictures, until the player has scrolled through half of it.
class ArrowImageForCartoonController : public ArrowImageController {
  public:
    static void Describe(Description& d) {
        ArrowImageController::Describe(d);
        d.Field("view", &ArrowImageForCartoonController::_view)
            .Field("strip", &ArrowImageForCartoonController::_strip);
    }

  protected:
    void Update() override {
        ArrowImageController::Update();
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
