/*
 * Joins the master records of home screen frames with what the player owns, and lets her switch to
 * one. SetHomeFrame sets the order: packages, a dialog with a preview, the save on the server, the
 * reload of the frame's textures, a closing dialog. The code that it stores on the device is the
 * one that IsInUse compares with.
 */
#include "cards/UserMyPageFrame.h"

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "core/Const.h"
#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"
#include "rewards/Thumbnail.h"
#include "ui/Ask.h"
#include "ui/Send.h"
#include "ui/shell/FramePicture.h"

namespace rosarium {
namespace {

// The home screen in small, with the buttons of a frame.
class MyPageFrameSaveController : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(MyPageFrameSaveController, _mockUp, _card, _question));
    }

    enum Answer { No, Yes };
    using Content = UserMyPageFrame;
    void Fill(const UserMyPageFrame& frame) {
        _question->SetText(Localize("MYPAGE_FRAME_SAVE_MESSAGE", frame.name));
        (void)StartRoutine(LoadPictures(frame.mypageframe_cd));
    }

  private:
    Routine<> LoadPictures(std::string frame) {
        InputPause pause;
        // The preview has one fixed card picture. It is started before the frame's pictures and
        // awaited after them, so both load side by side, and the mock-up fades in once they are
        // complete.
        _card->Show(NotPackageTextureCard, "card_default_02.jpg");
        co_await FramePicture::LoadAll(*_mockUp, frame);
        co_await _card->Loading();
        Tween(*_mockUp).Fade(1, 0.2f).Play();
    }

    Ref<Node> _mockUp;
    Ref<Picture> _card;
    Ref<Label> _question;
};
REGISTER_COMPONENT(MyPageFrameSaveController);

class MyPageFrameSaveFinishController : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(MyPageFrameSaveFinishController, _thumbnail, _name, _situation));
    }

    using Content = UserMyPageFrame;
    void Fill(const UserMyPageFrame& frame) {
        _thumbnail->Show({RewardKind::Item, frame.item_cd});
        _name->SetText(frame.name);
        _situation->SetText(frame.get_situation);
    }

  private:
    Ref<Thumbnail> _thumbnail;
    Ref<Label> _name;
    Ref<Label> _situation;
};
REGISTER_COMPONENT(MyPageFrameSaveFinishController);

}  // namespace

// Only values are copied out of `owned`, so a local record will do, as in Default.
UserMyPageFrame::UserMyPageFrame(const MyPageFrameMst& master, Option<const OwnedMyPageFrame&> owned)
    : MyPageFrameMst(master) {
    // A frame that isn't owned keeps the defaults: HasItem is false, but IsRead is true, so it
    // doesn't pass for unread.
    if (!owned) return;
    GetTime = owned->get_time;
    IsRead = owned->read_flg;
    HasItem = true;
}

UserMyPageFrame UserMyPageFrame::Default() {
    // Far enough ahead to lie after the times at which frames are really won.
    constexpr int64_t year2050 = 2524575600;
    const OwnedMyPageFrame always{.get_time = year2050, .read_flg = true};
    return {{.item_cd = Const::MYPAGE_FRAME_DEFAULT_ITEM_CD,
             .name = Localize("MYPAGE_FRAME_DEFAULT_NAME"),
             .chara_cd = CharaMst::COMMON_CHARA_CD},
            always};
}

std::vector<UserMyPageFrame> UserMyPageFrame::Owned(const std::vector<OwnedMyPageFrame>& list) {
    std::vector frames{Default()};
    for (const OwnedMyPageFrame& owned : list) {
        // A code that the master doesn't know is skipped. With three owned frames, one of them
        // unknown, the result has 1 + 2 = 3 entries; with none it still has the plain one.
        if (auto master = Masters::Find<MyPageFrameMst>(owned.mypageframe_cd))
            frames.emplace_back(*master, owned);
    }
    return frames;
}

bool UserMyPageFrame::IsInUse() const { return mypageframe_cd == UserConfig::MyPageFrameCode.Get(); }

Routine<bool> SetHomeFrame(UserMyPageFrame frame) {
    InputPause pause;
    co_await PackageSet{NotPackageTextureCard, PackageTextureMypageFrame}.Need();
    // Any other answer ends here, before something is sent or stored.
    if (co_await Ask<MyPageFrameSaveController>(frame) != MyPageFrameSaveController::Yes) co_return false;

    // The device's code is set in a callback that takes the replies, not ahead of the request. The
    // callback holds its own copy of the code.
    Store keep{[code = frame.mypageframe_cd](const Replies&) { UserConfig::MyPageFrameCode.Set(code); }};
    co_await Send(User("mypageframe/save", {{"mypageframe_cd", frame.mypageframe_cd}}), keep);
    co_await UIManager::Instance().ReloadFrameTexture();
    co_await Ask<MyPageFrameSaveFinishController>(frame);
    co_return true;
}

}  // namespace rosarium
