/*
 * Shows one page at a time on a sheet that arrows or a sideways drag can turn. Both end in Leaf,
 * which starts LeafTo: the old page slides out, ShowPage fills the sheet for the new one, and the
 * sheet slides in again. _leafing is true only while the sheet moves by itself and blocks clicks,
 * drags and further leafing for that time. Page 0 shows everybody and has no introduction and no
 * voice; the others show one character each.
 */
#include "entry/DownloadPages.h"

#include <algorithm>

#include "assets/packages/Packages.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "engine/base/ParseColor.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "ui/dialogs/DownloadWebViewModal.h"

namespace rosarium {
namespace {

constexpr int pages = 16;  // all together, then fifteen characters
// Indexed by page. Page 0 never reads its entry; each other one must be a colour that ParseColor
// understands, as its result is used directly.
constexpr const char* captionColors[pages] = {
    "",        "#1a1a1a", "#828d8a", "#552626", "#0f2732", "#83683d", "#293952", "#402f4f",
    "#6d3941", "#2f2952", "#6e3b52", "#66482b", "#464646", "#4f1718", "#242d5c", "#67233e"};

}  // namespace

REGISTER_COMPONENT(DownloadPages);

void DownloadPages::Describe(Description& d) {
    d.Has(MEMBERS(DownloadPages, _sheet, _charaImage, _introduce, _introduceImage, _introduceBG, _markRow,
                  _webViewButton, _leftArrow, _rightArrow, OnArrowButton, SetupToShowWebViewModal));
}

Routine<> DownloadPages::Open() {
    TemplateRef mark = GetGame().Keep<Layouts>().Find("DownloadPageMark");
    // One mark for each page, in page order, so that ShowPage can switch them by index.
    for (int i = 0; i < pages; ++i) _marks.push_back(*mark->Make(*_markRow).Find("on"));
    PlayArrows();
    Json digests = (co_await NotPackageTextureDownload.LoadJsonAsDictionary("url.json"))["digests"];
    _webPages = digests.GetAsArray<UrlInfo>("urls");
    co_await ShowPage();
}

void DownloadPages::PlayArrows() {
    for (auto& [arrow, way] : {std::pair(_leftArrow, -10.0f), std::pair(_rightArrow, 10.0f)}) {
        Vector2 place = arrow->AnchoredPosition();
        Tween(*arrow)
            .Move(place + Vector2{way, 0}, 0.6f, Ease::InOutSine)
            .Move(place, 0.6f, Ease::InOutSine)
            .Loop()
            .Play();
    }
}

// Under the finger the picture gives a little.
void DownloadPages::Give(bool isPressed) {
    // Press and release can follow each other faster than the tween runs; the earlier one is
    // stopped so that the two don't pull at the same scale.
    _giving.Stop();
    _giving = Tween(_charaImage->GetNode()).Scale(isPressed ? 0.9f : 1, 0.1f).Play();
}

void DownloadPages::OnClick(const Touch&) {
    if (!_leafing) StayOnPage();
}

void DownloadPages::OnDragBegin(const Touch&) {
    _webViewButton->SetActive(false);
    Give(true);
}

void DownloadPages::OnDrag(const Touch& touch) {
    float way = GetNode().ToLocal(touch.place).x - GetNode().ToLocal(touch.begin).x;
    _sheet->SetAnchoredPosition({way, 0});
}

void DownloadPages::OnDragEnd(const Touch&) {
    Give(false);
    float way = _sheet->AnchoredPosition().x;
    // An eighth of the width is enough to turn the page: at a width of 800, a drag of more than
    // 100 to the right goes one page back, to the left one on. A shorter one lets the sheet slide
    // back.
    if (std::abs(way) > GetNode().Size().x / 8) return Leaf(way > 0 ? -1 : 1);
    Tween(*_sheet).Move({0, 0}, 0.2f).Play();
    StayOnPage();
}

// Brings back the button that OnDragBegin has hidden. A voice that is still speaking goes on;
// otherwise the page's voice starts again.
void DownloadPages::StayOnPage() {
    _webViewButton->SetActive(WebPage() != nullptr);
    if (!CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Voice)) PlayPageVoice();
}

void DownloadPages::Leaf(int step) {
    if (_leafing) return;
    // An earlier LeafTo may still be waiting for its pictures, with _leafing false. Left running,
    // it would slide the sheet in during the new turn.
    _leaf.Stop();
    // Adding pages keeps the remainder from going negative: from page 0, a step of -1 gives 15 %
    // 16 = 15, and from page 15 a step of 1 gives 16 % 16 = 0.
    _leaf = StartRoutine(LeafTo((_page + step + pages) % pages, float(-step)));
}

Routine<> DownloadPages::LeafTo(int page, float way) {
    _leafing = true;
    float width = GetNode().Size().x;
    co_await Played(Tween(*_sheet).Move({way * width, 0}, 0.25f).With().Fade(0, 0.25f).Play());
    _page = page;
    // Nobody has to wait for these pictures to leaf on.
    _leafing = false;
    co_await ShowPage();
    _leafing = true;
    // The new page enters from the side opposite to the one where the old page left. Going on at a
    // width of 1000, the old one leaves towards -1000 and the new one starts at 200.
    _sheet->SetAnchoredPosition({-way * width * 0.2f, 0});
    co_await Played(Tween(*_sheet).Move({0, 0}, 0.3f).With().Fade(1, 0.3f).Play());
    _leafing = false;
}

Routine<> DownloadPages::ShowPage() {
    bool one = _page > 0;
    _charaImage->Show(NotPackageTextureDownload, one ? fmt::format("loading_character_{:02}.png", _page)
                                                     : "loading_character_all02.png");
    // Cleared first, so that page 0 is left without a sprite and the last line hides the
    // introduction.
    _introduceImage->Clear();
    if (one) {
        _introduceImage->Show(NotPackageTextureDownload,
                              fmt::format("ZOR_loading_character_introduce_{:02}.png", _page));
        _introduceBG->SetColor(ParseColor(captionColors[_page])->WithAlpha(0.82f));
    }
    for (int i = 0; i < pages; ++i) _marks[i]->SetActive(i == _page);
    _webViewButton->SetActive(WebPage() != nullptr);
    PlayPageVoice();
    co_await _charaImage->Loading();
    co_await _introduceImage->Loading();
    _introduce->SetActive(_introduceImage->GetSprite() != nullptr);
}

void DownloadPages::PlayPageVoice() {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    sound.Stop(SoundChannelKind::Voice);
    // Page 3 plays "BUILDIN_VOICE/3009". On page 0 the voice of the page before is only stopped.
    if (_page > 0) sound.Play(SoundChannelKind::Voice, fmt::format("BUILDIN_VOICE/{}009", _page), false);
}

const DownloadPages::UrlInfo* DownloadPages::WebPage() const {
    // Compared as text, so page 3 finds "3" but not "03". The pointer leads into _webPages, which
    // Open fills, and is null for a page without an address.
    auto found = std::ranges::find(_webPages, std::to_string(_page), &UrlInfo::characd);
    return found == _webPages.end() ? nullptr : &*found;
}

Routine<> DownloadPages::SetupToShowWebViewModal() {
    if (const UrlInfo* page = WebPage())
        co_await Ask<DownloadWebViewModal>({.path = page->url, .isMovie = true});
}

}  // namespace rosarium
