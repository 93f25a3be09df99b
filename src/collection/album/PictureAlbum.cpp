/*
 * Fills the album's shelf with thumbnails and passes a tapped one on to be opened. Show sets the
 * refine choices and the owned counter, then offers the characters, and shelves the records last,
 * because their filter asks for the chosen character. A cell draws its picture and, when tapped,
 * hands it to the PictureAlbum above it, which runs the subclass's Open.
 */
#include "collection/album/PictureAlbum.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "ui/views/List.h"

namespace rosarium::collection {

namespace {

// It holds its picture only as long as it shows that record.
class AlbumPictureCell : public GridViewCell<AlbumPicture> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(AlbumPictureCell, _thumbnail, _missing, _plainFrame, _cardFrame, _newImage, OnClick));
    }

    void UpdateContent(const AlbumPicture& picture) override {
        constexpr Color missing{0.25f, 0.25f, 0.25f, 1};
        _thumbnail->Show(picture.thumbnail);
        _thumbnail->SetColor(picture.isOwned ? Color::White() : missing);
        _missing->SetActive(!picture.isOwned);
        ShowFrame(picture.rarity);
        // The shared mark remembers this stamp, so clearing any copy of the mark later hides it
        // without a redraw.
        picture.mark.ShowOn(*_newImage);
    }

  private:
    void ShowFrame(int rarity) {
        constexpr int mostStars = 5;
        _plainFrame->SetActive(rarity < 1);
        _cardFrame->GetNode().SetActive(rarity >= 1);
        // Held to 1 to 5: a rarity of 7 asks for card_frame_5, and 0 for card_frame_1, on a frame
        // that was hidden just above.
        std::string sprite = fmt::format("card_frame_{}", std::clamp(rarity, 1, mostStars));
        _cardFrame->SetOverrideSprite(GetGame().Keep<Layouts>().FindSprite(sprite));
    }

    void OnClick() { GetNode().GetAbove<PictureAlbum>()->OnThumbnailCellButton(Item()); }

    Ref<Picture> _thumbnail;
    Ref<Node> _missing;  // its violet over the darkened picture
    Ref<Node> _plainFrame;
    Ref<Image> _cardFrame;
    Ref<Node> _newImage;
};
REGISTER_COMPONENT(AlbumPictureCell);

}  // namespace

void PictureAlbum::Describe(Description& d) {
    AlbumScreen::Describe(d);
    d.Has(MEMBERS(PictureAlbum, _shelf));
}

void PictureAlbum::Show(std::vector<AlbumPicture> pictures, const std::string& partner, Refine refine) {
    std::vector<FilterChoice<AlbumPicture>> choices{{"FILTER_ALL"},
                                                    {"FILTER_ONLY_GET", &AlbumPicture::isOwned}};
    if (refine == Refine::ByOwningAndStory) {
        choices.push_back({"FILTER_STORY_MAIN", &AlbumPicture::isOfMainStory});
        choices.push_back({"FILTER_STORY_EVENT", &AlbumPicture::isOfEvent});
    }
    _shelf->RefineBy(std::move(choices));
    _shelf->Pages().CountBy<AlbumPicture>(_shelf->Counter(), &AlbumPicture::isOwned);

    // Gathered before the pictures are moved away below. A character comes up once for each of his
    // pictures.
    std::vector<std::string> charaCodes;
    for (const AlbumPicture& picture : pictures) charaCodes.push_back(picture.chara_cd);
    OfferCharas(std::move(charaCodes), partner);
    Shelve(*_shelf, std::move(pictures));
}

}  // namespace rosarium::collection
