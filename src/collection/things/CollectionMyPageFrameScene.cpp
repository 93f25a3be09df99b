/*
 * Shows the home screen frames as an album and lets the player put up one that she owns. Build
 * makes _frames, with the default frame in front, and then one picture for each entry in the same
 * order. Open finds the frame by the picture's index, shows its details and calls SetHomeFrame if
 * the answer is Save.
 */
#include "cards/UserMyPageFrame.h"
#include "collection/album/PictureAlbum.h"
#include "collection/things/AlbumSummary.h"
#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "records/PictureOf.h"
#include "records/UserStatus.h"
#include "ui/Ask.h"

namespace rosarium::collection {
namespace {

class MyPageFrameDetailModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(MyPageFrameDetailModal, _summary, _setMyPageButton));
    }

    enum Answer { Save };
    using Content = UserMyPageFrame;
    void Fill(const UserMyPageFrame& frame) {
        _summary->Show(PictureOf::Item(frame.item_cd), frame.name, frame.get_situation);
        // Without the frame there is no button; with the frame in use it is there but cannot be
        // pressed.
        _setMyPageButton->GetNode().SetActive(frame.HasItem);
        _setMyPageButton->SetInteractable(!frame.IsInUse());
    }

  private:
    Ref<AlbumSummary> _summary;
    Ref<Button> _setMyPageButton;
};
REGISTER_COMPONENT(MyPageFrameDetailModal);

class CollectionMyPageFrameSceneController : public PictureAlbum {
  public:
    CollectionMyPageFrameSceneController() : PictureAlbum(CharaRule()) {}

  private:
    ScreenPlan Plan() override {
        return AlbumPlan("TITLE_COLLECTION_MYPAGE_FRAME", Back::To("CollectionScene"))
            .Packages(PackageTextureItem)
            .Masters<MyPageFrameMst>()
            .User("mypageframe/list");
    }

    void Build(const Replies& replies) override {
        const UserStatus status(replies);
        const auto owned = replies.List<OwnedMyPageFrame>("mypageframe/list", "mypageframe_list");
        // The default frame gets index 0 and is not subject to the publication check. Assigning
        // also drops what an earlier Build left.
        _frames = {UserMyPageFrame::Default()};
        for (const MyPageFrameMst& master : Masters::All<MyPageFrameMst>()) {
            if (!IsPublished(status.Timestamp, master.start, master.end)) continue;
            auto isThis = [&](const OwnedMyPageFrame& frame) {
                return frame.mypageframe_cd == master.Code();
            };
            // A master without an owned record is kept as well, so that the album also lists
            // frames still to be won.
            _frames.emplace_back(master, FirstOption(owned, isThis));
        }

        std::vector<AlbumPicture> pictures;
        for (const UserMyPageFrame& frame : _frames) {
            // The size is read before the push, so it equals the position in _frames: 0 for the
            // default frame, 1 for the first published one.
            pictures.push_back({.index = pictures.size(),
                                .chara_cd = frame.chara_cd,
                                .thumbnail = PictureOf::Item(frame.item_cd),
                                .isOwned = frame.HasItem,
                                .mark = NewMark(!frame.IsRead)});
        }
        Show(std::move(pictures), status.chara_cd, Refine::ByOwning);
    }

    Routine<> Open(AlbumPicture picture) override {
        const UserMyPageFrame frame = _frames[picture.index];
        // A frame's details do not wait for the report.
        StartRoutine(FirstView(picture.mark, User("mypageframe/read", {{"mypageframe_cd", frame.Code()}})));
        picture.mark.Clear();
        if (co_await Ask<MyPageFrameDetailModal>(frame) == MyPageFrameDetailModal::Save)
            co_await SetHomeFrame(frame);
    }

    std::vector<UserMyPageFrame> _frames;
};
REGISTER_COMPONENT(CollectionMyPageFrameSceneController);

}  // namespace
}  // namespace rosarium::collection
