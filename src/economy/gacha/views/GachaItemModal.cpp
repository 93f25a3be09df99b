/*
 * Shows one prize with a message in a modal, and lends out ShowPrize, which draws a present's
 * reward and its expiry on a given thumbnail.
 */
#include "economy/gacha/views/GachaItemModal.h"

#include "economy/gacha/GachaResult.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "records/ItemMst.h"
#include "records/PresentMst.h"
#include "ui/services/ExpireDateThumbnail.h"

namespace rosarium::gacha {

REGISTER_COMPONENT(GachaItemModal);

void ShowPrize(Thumbnail& thumbnail, const std::string& presentCd) {
    Reward prize = PrizeOf(presentCd);
    thumbnail.Show(prize);
    // The master rows are looked up only for a prize that exists.
    if (!prize) return;
    // Two steps: the present names its item, and the item holds the end of use.
    const ItemMst& item = Masters::Row<ItemMst>(Masters::Row<PresentMst>(presentCd).item_cd);
    ExpireDateThumbnailFactory::Compose(item.use_end, thumbnail.GetPicture().GetNode());
}

void GachaItemModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(GachaItemModal, _image, _message));
}

void GachaItemModal::Fill(const Content& content) {
    ShowPrize(*_image, content.presentCd);
    _message->SetText(content.message);
}

}  // namespace rosarium::gacha
