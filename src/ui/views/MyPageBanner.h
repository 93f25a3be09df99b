#pragma once

#include <string>

#include "assets/packages/Picture.h"
#include "engine/view/Label.h"
#include "foundations/Option.h"
#include "ui/actions/ActionRunner.h"
#include "ui/views/Rows.h"

namespace rosarium {

// What a banner shows, and where it leads.
struct BannerInfo {
    std::string code;
    bool isImportant = false;
    bool isRevival = false;
    ActionRunner::Parameter scene;
    // Those of events tell how long they last, and which avatar item is to be won.
    std::string limitText;
    Option<Color> limitColor;
    std::string avatarItemCode;
    std::string avatarName;
};

// A cell of a BannerRow.
class MyPageBanner : public ListViewCell<BannerInfo> {
  public:
    static void Describe(Description& d);

    void UpdateContent(const BannerInfo& banner) override;
    void OnClick();

  protected:
    void Created() override { _plainColor = _limitTimeText->GetColor(); }

  private:
    Ref<Picture> _bonusImage;
    Ref<Label> _avatarName;
    Ref<Label> _limitTimeText;
    Ref<Node> _foot;
    Color _plainColor;
};

// Beside a BannerRow: what draws the eye to the banner in front.
class MyPageBannerAppealControl : public Component {
  public:
    static void Describe(Description& d);

    void SetActiveBannerAppeal(const BannerInfo& banner);
    // The mark of a revival stays.
    void SetInactiveBannerAppeal() { ShowImportant(false); }

  private:
    void ShowImportant(bool isImportant);

    Ref<Node> _bannerAppealAnim01;
    Ref<Node> _bannerAppealAnim02;
    Ref<Node> _bannerAppealAnim03;
};

}  // namespace rosarium
