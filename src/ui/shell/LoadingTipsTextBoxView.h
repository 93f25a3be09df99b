#pragma once

#include <string>

#include "engine/view/Graphic.h"
#include "engine/view/Group.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// A hint on the closed curtain, and who gives it: a partner in the moonlight, or the moon rabbit.
class LoadingTipsTextBoxView : public Component {
  public:
    static void Describe(Description& d);

    void SetTip(const std::string& charaCode, const std::string& text);
    float GetAlpha() const { return _group->Alpha(); }
    void SetAlpha(float alpha);

  private:
    void ShowChara();

    std::string _charaCode;
    Ref<Group> _group;
    Ref<Image> _chara;
    Ref<Node> _namePlate;
    Ref<Label> _name;
    Ref<Label> _tipsText;
};

}  // namespace rosarium
