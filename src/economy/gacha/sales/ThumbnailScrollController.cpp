/*
 * Fills a strip with a cell for each entry and a row of markers below it, then lights the markers
 * in LateUpdate according to where the cells have been scrolled. Cells and markers are made in the
 * same loop, so one index stands for both, and LateUpdate relies on that.
 */
#include "economy/gacha/sales/ThumbnailScrollController.h"

#include <algorithm>
#include <cmath>

#include "engine/input/Button.h"
#include "engine/layout/Arrangers.h"
#include "purchase/ShowText.h"

namespace rosarium::sales {
namespace {

class ThumbnailScrollCell : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ThumbnailScrollCell, _picture, _text, _revivalMark));
    }

    void Show(const ThumbnailScrollController::Entry& entry) {
        _picture->Show(entry.picture);
        if (!entry.text.empty()) _picture->SetColor(Color::Hex(0xA0A0A0));
        ShowOrHide(*_text, entry.text);
        _revivalMark->SetActive(entry.isRevival);
        // An entry without an action gets no Button.
        if (entry.action) GetNode().Add<Button>().onClick.Subscribe(*this, entry.action);
    }

  private:
    Ref<Picture> _picture;
    Ref<Label> _text;
    Ref<Node> _revivalMark;
};
REGISTER_COMPONENT(ThumbnailScrollCell);

}  // namespace

REGISTER_COMPONENT(ThumbnailScrollController);

void ThumbnailScrollController::Describe(Description& d) {
    d.Field("cell", &ThumbnailScrollController::_cell)
        .Field("marker", &ThumbnailScrollController::_marker)
        .Has(MEMBERS(ThumbnailScrollController, _view, _cells, _markers));
}

void ThumbnailScrollController::SetThumbails(const std::vector<Entry>& entries) {
    _cells->DestroyChildren();
    _markers->DestroyChildren();
    for (const Entry& entry : entries) {
        _cell->Make<ThumbnailScrollCell>(*_cells).Show(entry);
        _marker->Make(*_markers);
    }
    // A few stand in the middle of a wide screen.
    Row& row = *_cells->Get<Row>();
    // Cleared first, so that padding from an earlier call does not count in the measured width.
    row.SetPadding({});
    // In a view 1000 wide, cells that want 600 get 200 on either side; cells that want 980 would
    // get 10 and are given 35.
    float margin = std::max(35.0f, (_view->Size().x - row.WantedWidth()) / 2);
    row.SetPadding({margin, 0, margin, 0});
}

void ThumbnailScrollController::LateUpdate() {
    for (size_t i = 0; i < _cells->Children().size(); ++i) {
        Node& cell = *_cells->Children()[i];
        // The signed distance between the two centres, both in the view's own space. In a view
        // 1000 wide, a centre 499 away is lit and one 500 away is not.
        float x = _view->ToLocal(cell.ToWorld(cell.LocalRect().Centre())).x - _view->LocalRect().Centre().x;
        _markers->Children()[i]->Find("on")->SetActive(std::abs(x) < _view->Size().x / 2);
    }
}

}  // namespace rosarium::sales
