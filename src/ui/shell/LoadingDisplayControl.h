#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/IUIManager.h"
#include "engine/scene/Component.h"
#include "engine/scene/Tween.h"
#include "engine/view/Group.h"
#include "ui/shell/LoadingTipsTextBoxView.h"

namespace rosarium {

// Hints that the server sends for the time while a screen loads.
struct LoadingTipsMst {
    struct Tips {
        std::string charaCd;
        std::string tipsText;
        int64_t start = 0;
        int64_t end = 0;
        void Read(class Fields& fields);
    };
    // Only those that are shown at this time.
    LoadingTipsMst(std::vector<Tips> all, int64_t timeStamp);

    std::vector<Tips> TipsList;
};

// The curtain between two screens. Closed for a second it shows a hint; a tap shows another one.
class LoadingDisplayControl : public Component {
  public:
    using Action = std::function<void()>;
    static constexpr float fadeTime = 0.5f;

    static void Describe(Description& d);

    // Closes the curtain, or opens it. Requests made inside a callback run at once and move nothing.
    void Show(Action done, bool showLoading, bool withoutFade);
    void Close(Action done, bool withoutFade);
    // It moves, or those who waited for that are being told.
    bool IsShowing() const { return _status != FadeStatus::None; }
    bool IsOpen() const { return !_root->IsActive(); }
    void SetLoadingTipsMst(LoadingTipsMst tips);
    void ShowLoadingTips();

  protected:
    void Update() override;

  private:
    enum class FadeStatus { FadeOut, FadeOutEnded, FadeIn, FadeInEnded, None };

    void Request(FadeStatus status, Action done);
    Routine<> Fade();
    Routine<> HurryBehind();
    Routine<> ShowTipsLater();
    void RunCallbacks(FadeStatus during);
    void MoveTipsAlpha(float by);

    FadeStatus _status = FadeStatus::None;
    std::vector<Action> _callbacks;
    std::vector<LoadingTipsMst::Tips> _tips;
    size_t _tip = 0;
    bool _showLoading = true;
    Fresh<RoutineHandle> _tipsComing;
    Ref<Node> _root;
    Ref<Group> _curtain;
    Ref<LoadingTipsTextBoxView> _tipsBox;
};

// Petals in a ring on which a light goes round, as long as something is on its way.
class LoadingRing : public Component {
  protected:
    void Update() override;
};

// Shows that the server is asked, once that takes longer than a moment, and until all who showed it have
// closed it. Taps go through it: much is asked while the player goes on, and who must not be disturbed has
// turned input off. While that is so, it stands for files too.
class ConnectingDisplayControl : public Component {
  public:
    static void Describe(Description& d);

    void Show(bool showBackground);
    void Close();

  protected:
    void Update() override;

  private:
    int _shown = 0;
    bool _isHeldUp = false;  // taps are off for something that is on its way
    Ref<Node> _root;
    Ref<Node> _background;
    Tween::Handle _appearing;
};

}  // namespace rosarium
