#pragma once

#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "engine/input/Input.h"
#include "foundations/Json.h"

namespace rosarium {

// What there is to see during the download: the game's people, one a page, to leaf through.
class DownloadPages : public Component, public Touched, public Dragged {
  public:
    static void Describe(Description& d);

    // Ends when the first page is there. Needs NotPackageTextureDownload.
    Routine<> Open();

    void OnPress(const Touch&) override { Give(!_leafing); }
    void OnRelease(const Touch&) override { Give(false); }
    void OnClick(const Touch&) override;
    bool TakesDrag(Vector2 way) const override { return !_leafing && std::abs(way.x) > std::abs(way.y); }
    void OnDragBegin(const Touch&) override;
    void OnDrag(const Touch& touch) override;
    void OnDragEnd(const Touch&) override;

  private:
    // Where more is told of a character, on the web-page site.
    struct UrlInfo {
        std::string characd;
        std::string url;

        void Read(Fields& fields) { fields.Optional(NAMED(characd, url)); }
    };

    void OnArrowButton(int direction) { Leaf(direction == 0 ? -1 : 1); }
    Routine<> SetupToShowWebViewModal();

    void PlayArrows();
    void Give(bool isPressed);
    void StayOnPage();
    void Leaf(int step);
    Routine<> LeafTo(int page, float way);
    Routine<> ShowPage();
    void PlayPageVoice();
    const UrlInfo* WebPage() const;

    int _page = 0;
    bool _leafing = false;
    RoutineHandle _leaf;
    Tween::Handle _giving;
    std::vector<UrlInfo> _webPages;
    std::vector<Ref<Node>> _marks;

    Ref<Node> _sheet;
    Ref<Picture> _charaImage;
    Ref<Node> _introduce;
    Ref<Picture> _introduceImage;
    Ref<Fill> _introduceBG;
    Ref<Node> _markRow;
    Ref<Node> _webViewButton;
    Ref<Node> _leftArrow;
    Ref<Node> _rightArrow;
};

}  // namespace rosarium
