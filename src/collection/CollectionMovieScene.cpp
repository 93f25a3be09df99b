/*
 * Shows a grid of links to videos, read from a JSON file in the collection package. BuildRoutine
 * takes the time from the status reply, drops what isn't published at that time, sorts the rest
 * and gives it to the grid. A cell finds its thumbnail by the movie's id and opens the address in
 * the browser when it is pressed.
 */
#include <fmt/format.h>

#include <algorithm>

#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "collection/album/AlbumScreen.h"
#include "core/net/WWWClientConf.h"
#include "engine/scene/Description.h"
#include "records/UserStatus.h"
#include "ui/services/BasicWebview.h"
#include "ui/views/List.h"

namespace rosarium::collection {
namespace {

struct CollectionMovieViewModel {
    int32_t id = 0;
    std::string title;
    std::string url;
    int32_t order_no = 0;
    int64_t started_at = 0;
    int64_t ended_at = 0;

    // One without a scheme lies on the web-page site, as in the other lists that come in packages.
    std::string Address() const {
        // A colon anywhere counts as a scheme. "movie/1.html" has none, so it is appended to the
        // site's address as it stands, with no slash put between.
        return url.find(':') != url.npos ? url : WWWClientConf::Instance().webviewSiteUrl + url;
    }

    void Read(Fields& fields) { fields.Optional(NAMED(id, title, url, order_no, started_at, ended_at)); }
};

class CollectionMovieCell : public GridViewCell<CollectionMovieViewModel> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CollectionMovieCell, _thumbnailImage, _titleText, OnPress));
    }

    void UpdateContent(const CollectionMovieViewModel& movie) override {
        _thumbnailImage->Show(PackageTextureCollection, fmt::format("movie/thumbnail/{}.png", movie.id));
        _titleText->SetText(movie.title);
    }

  private:
    void OnPress() {
        // An entry without a url stays in the grid but doesn't react. The raw url is tested,
        // because Address would make the bare site out of an empty one.
        if (!Item().url.empty()) BasicWebview::OpenInBrowser(Item().Address());
    }

    Ref<Picture> _thumbnailImage;
    Ref<Label> _titleText;
};
REGISTER_COMPONENT(CollectionMovieCell);

// Links to videos. Their list lies in the package; the server is asked for the time only.
class CollectionMovieSceneController : public Screen {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(CollectionMovieSceneController, _gridView)); }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureCollection)
            .User("user/statusmin")
            .Header("COLLECTION_MOVIE_SCENE_TITLE", Back::To("CollectionScene"))
            .Footer();
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        // Read before the first wait, so nothing after it depends on `replies`. The server's time
        // decides, whatever the device's clock says.
        const int64_t now = UserStatus(replies).Timestamp;
        Json meta = co_await PackageTextureCollection.LoadJsonAsDictionary("movie/meta.json");
        auto movies = SelectSome(meta["youtube"].Elements(),
                                 [](const Json& row) { return row.As<CollectionMovieViewModel>(); });
        std::erase_if(movies,
                      [now](auto& movie) { return !IsPublished(now, movie.started_at, movie.ended_at); });
        // Stable, so that movies with an equal order_no stay in the order in which they were read.
        std::ranges::stable_sort(movies, {}, &CollectionMovieViewModel::order_no);
        _gridView->Show(std::move(movies));
    }

    Ref<Grid> _gridView;
};
REGISTER_COMPONENT(CollectionMovieSceneController);

}  // namespace
}  // namespace rosarium::collection
