#pragma once

#include "assets/packages/Picture.h"
#include "collection/album/AlbumScreen.h"

namespace rosarium::collection {

// What the grid knows of a card, a still or a frame.
struct AlbumPicture {
    size_t index = 0;  // among the screen's own records
    std::string chara_cd;
    PictureFile thumbnail;
    int rarity = 0;  // cards only
    bool isOwned = false;
    bool isOfMainStory = false;
    bool isOfEvent = false;
    NewMark mark;
};

// A collection of thumbnails, sixteen a page, of which those that she lacks are dark. Its layout is
//
//     PictureAlbum { + CollectionStillSceneController { } }
class PictureAlbum : public AlbumScreen {
  public:
    static void Describe(Description& d);

    void OnThumbnailCellButton(const AlbumPicture& picture) { RunAlone(Open(picture)); }

  protected:
    using AlbumScreen::AlbumScreen;

    enum class Refine { ByOwning, ByOwningAndStory };
    void Show(std::vector<AlbumPicture> pictures, const std::string& partner, Refine refine);
    virtual Routine<> Open(AlbumPicture picture) = 0;

  private:
    Ref<AlbumShelf> _shelf;
};

}  // namespace rosarium::collection
