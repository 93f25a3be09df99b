/*
 * Places nodes along a line by their anchors and switches them on by the step reached. Show stores
 * the count that PlaceOf and Mark rely on, so it comes before Mark.
 */
#include "story/catalogue/views/ProgressionGauge.h"

#include <algorithm>

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(ProgressionGauge);

void ProgressionGauge::Describe(Description& d) {
    d.Field("buds", &ProgressionGauge::_buds)
        .Field("flowers", &ProgressionGauge::_flowers)
        .Has(MEMBERS(ProgressionGauge, _read, _rose, _currentPosition));
}

void ProgressionGauge::Start() {
    Tween(*_rose).Scale(1.06f, 0.6f, Ease::InOutSine).Scale(1, 0.6f, Ease::InOutSine).Loop().Play();
}

void ProgressionGauge::Show(int step, int count) {
    const int most = int(std::min(_buds.size(), _flowers.size()));
    _count = std::clamp(count, 1, most);
    for (int each = 1; each <= most; ++each) {
        Node &bud = *_buds[each - 1], &flower = *_flowers[each - 1];
        bud.SetActive(each <= _count && each > step);
        flower.SetActive(each <= _count && each < step);
        Put(bud, each);
        Put(flower, each);
    }
    _rose->SetActive(step >= 1 && step <= _count);
    Put(*_rose, step);
    // With several tickets the line starts at step 2, since step 1 lies at its very beginning.
    _read->SetActive(step > 1 || (step == 1 && _count == 1));
    // The explicit 1 matters for a single ticket, where PlaceOf would stop at 0.5.
    _read->SetAnchors({0, 0.5f}, {step > _count ? 1 : PlaceOf(step), 0.5f});
}

void ProgressionGauge::Mark(Node& mark, int step) const {
    mark.SetActive(step >= 1 && step <= _count);
    Put(mark, step);
}

// From 0 to 1 along the line.
float ProgressionGauge::PlaceOf(int step) const {
    // Of 5 tickets the third stands at 2 / 4 = 0.5. A single one stands in the middle, which also
    // avoids dividing by 0.
    return _count == 1 ? 0.5f : float(std::clamp(step, 1, _count) - 1) / float(_count - 1);
}

void ProgressionGauge::Put(Node& node, int step) const {
    Vector2 place{PlaceOf(step), 0.5f};
    node.SetAnchors(place, place);
}

}  // namespace rosarium
