/*
 * Shows the published stills as an album. Build keeps the joined stills in _stills, and each
 * picture carries the index of its own. Open then splits: a still that the player lacks gets a
 * dialog on how to win it, while an owned one is reported as read, loaded in full size and shown
 * over the whole screen. Whether the words are shown is passed back from that view into
 * _showDetails.
 */
#include "collection/album/PictureAlbum.h"
#include "collection/things/AlbumSummary.h"
#include "engine/scene/Description.h"
#include "foundations/AddressedTo.h"
#include "records/PictureOf.h"
#include "records/Still.h"
#include "records/UserStatus.h"
#include "ui/Ask.h"
#include "ui/InputPause.h"

namespace rosarium::collection {
namespace {

// Says how a still that she lacks is won.
class ModalUnacquiredController : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(ModalUnacquiredController, _summary, _deadlineText));
    }

    struct Content {
        StillMst still;
        int64_t now = 0;
    };
    void Fill(const Content& content) {
        const StillMst& still = content.still;
        _summary->Show(PictureOf::StillThumbnail(still.still_cd), still.still_name, still.get_situation);
        _deadlineText->SetActive(still.ShortDeadline(content.now));
    }

  private:
    Ref<AlbumSummary> _summary;
    Ref<Node> _deadlineText;
};
REGISTER_COMPONENT(ModalUnacquiredController);

// A still over the whole screen. A tap hides its words, or brings them back.
class ModalDetailsStillController : public AppModal {
  public:
    static void Describe(Description& d) {
        AppModal::Describe(d);
        d.Has(MEMBERS(ModalDetailsStillController, _imageStill, _detailsStill, _textStillName, _textDetails,
                      OnShowDetailsButton));
    }

    Signal<bool> onShowDetails;

    // The picture comes in already loaded, and showDetails from the scene, which remembers it from
    // one still to the next.
    void ShowModalDetailsStill(const StillMst& still, SpriteRef picture, const std::string& name,
                               bool showDetails) {
        _imageStill->SetSprite(std::move(picture));
        _textStillName->SetText(still.still_name);
        _textDetails->SetText(AddressedTo(still.description, name));
        _detailsStill->SetActive(showDetails);
    }

  private:
    void OnShowDetailsButton() {
        _detailsStill->SetActive(!_detailsStill->IsActive());
        // Sent after the flip, so it carries the new state: words that were visible are now hidden
        // and false goes out.
        onShowDetails(_detailsStill->IsActive());
    }

    Ref<Image> _imageStill;
    Ref<Node> _detailsStill;
    Ref<Label> _textStillName;
    Ref<Label> _textDetails;
};
REGISTER_COMPONENT(ModalDetailsStillController);

class CollectionStillSceneController : public PictureAlbum {
  public:
    CollectionStillSceneController() : PictureAlbum({.takesSeasons = true, .aloneOpensOnAll = true}) {}

  private:
    ScreenPlan Plan() override {
        return AlbumPlan("TITLE_COLLECTION_STILL")
            .Packages(PackageTextureStill, NotPackageTextureStill)
            .Masters<StillMst>()
            .User("still/list");
    }

    void Build(const Replies& replies) override {
        _status = UserStatus(replies);
        const auto owned = replies.List<OwnedStill>("still/list", "still_list");
        std::vector<AlbumPicture> pictures;
        for (const StillMst& master : Masters::All<StillMst>()) {
            if (!IsPublished(_status.Timestamp, master.started_at, master.ended_at)) continue;
            const Still& still = _stills.emplace_back(master, owned);
            // Points to the entry just added; an index stays right when _stills grows and moves
            // its entries, as a pointer would not.
            pictures.push_back({.index = _stills.size() - 1,
                                .chara_cd = still.chara_cd,
                                .thumbnail = PictureOf::StillThumbnail(still.still_cd),
                                .isOwned = still.ShowStillFlag,
                                .isOfMainStory = !still.EventFlag(),
                                .isOfEvent = still.EventFlag(),
                                .mark = NewMark(still.UnreadFlag)});
        }
        Show(std::move(pictures), _status.chara_cd, Refine::ByOwningAndStory);
    }

    Routine<> Open(AlbumPicture picture) override {
        const Still still = _stills[picture.index];
        // Leaves before FirstView, so looking at a still that the player lacks sends no report
        // from here.
        if (!still.ShowStillFlag) {
            co_await Ask<ModalUnacquiredController>({.still = still, .now = _status.Timestamp});
            co_return;
        }
        co_await FirstView(picture.mark, User("still/read", {{"still_cd", still.still_cd}}));
        // Loaded before the dialog is asked for, so it opens with its picture in place.
        SpriteRef large = co_await LoadLarge(PictureOf::FullSizeStill(still.still_image_1));
        // The locals may be captured by reference, as they live in this routine, which waits until
        // the dialog is over.
        co_await Ask<ModalDetailsStillController>([&](ModalDetailsStillController& view) {
            view.ShowModalDetailsStill(still, large, _status.nickname, _showDetails);
            // The next still then opens with its words shown or hidden as they were left here.
            view.onShowDetails.Subscribe(*this, [this](bool shows) { _showDetails = shows; });
        });
    }

    static Routine<SpriteRef> LoadLarge(PictureFile file) {
        // A local of the routine: the pause lasts until the load has ended, also if that ends with
        // an exception.
        InputPause pause;
        co_return co_await file.Load();
    }

    UserStatus _status;
    std::vector<Still> _stills;
    bool _showDetails = true;
};
REGISTER_COMPONENT(CollectionStillSceneController);

}  // namespace
}  // namespace rosarium::collection
