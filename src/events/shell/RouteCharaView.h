#pragma once

#include <string>
#include <vector>

#include "engine/scene/Description.h"
#include "story/view/TouchGameImageLoader.h"

namespace rosarium {

// The partners of a route as standing figures, in the event's light.
//
//     ScenarioEventRouteCharaView { id: _chara }
//
//     if (!co_await _chara->Prepare()) co_return;
//     co_await _chara->CreateChara({{chara.base_no, chara.face_type}}, dodge);
class ScenarioEventRouteCharaView : public Component {
  public:
    struct RouteChara {
        std::string baseNo, faceType;
    };
    // From where the story would put him. Two in the first one stand face to face.
    enum class Layout { Route, CollectMypage, CollectChangePartner };

    static void Describe(Description& d);

    // False also when the view was cleared meanwhile: then somebody else is to stand here.
    Routine<bool> Prepare();
    // They fade in together when all are there. Those that stand here already stay.
    Routine<> CreateChara(std::vector<RouteChara> charas, Color colorDodge, Layout layout = Layout::Route);
    bool IsLoaded(const std::vector<RouteChara>& charas) const;
    void Clear();
    void SetColorDodge(Color colorDodge);

    // To move with a page that is dragged.
    void SetOffsetX(float diffX) { SetPositionX(_charaParent->LocalPosition().x - diffX); }
    void SetPositionX(float x);
    // From now on the figures stand on the screen's lower edge, and shrink where it is narrow.
    void SetupCollectEventChangePartner();

  protected:
    void Update() override;

  private:
    Routine<> FadeIn(std::vector<Ref<CharacterImage2D>> figures);
    void Paint(CharacterImage2D& figure, float opacity) const;

    Ref<TouchGameImageLoader> _imageLoader;
    Ref<Node> _charaParent;
    Color _colorDodge;
    bool _fitsSize = false;
    int _timesCleared = 0;
};

}  // namespace rosarium
