#pragma once

#include <string>

#include "assets/packages/Picture.h"
#include "avatar/rig/ThumbnailLoader.h"
#include "foundations/Option.h"
#include "rankings/ranked/RankMark.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium::rankings {

struct SharedResult {
    int64_t rank = 0;
    bool groupsRank = false;      // as 1,234
    std::string summary, points;  // what was counted, and how much
    std::string sentence;         // on the picture
    std::string message;          // beside it
    Option<PictureFile> logo;     // none: the heading stands there
    std::string heading;
    Option<PictureFile> chara;
};

// Draws the player's result in any ranking, unseen, and hands the picture to the share sheet.
class SNSSharingCanvasController : public Component {
  public:
    static void Describe(Description& d);

    Routine<> Share(SharedResult result);

  private:
    void Fill(const SharedResult& result);

    Ref<TemporaryTextureCapture> _capture;
    Ref<Picture> _logo, _charaImage;
    Ref<Node> _chara;
    Ref<PlayerThumbnail> _avatarThumbnail;
    Ref<RankMark> _rank;
    Ref<Label> _heading, _nickname, _valueSummary, _points, _conclusiveText;
};

}  // namespace rosarium::rankings
