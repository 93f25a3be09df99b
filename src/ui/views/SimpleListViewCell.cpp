/*
 * Fills a list row from its item, looking the icon up by name in the game's Layouts.
 */
#include "ui/views/SimpleListViewCell.h"

#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(SimpleListViewCell);

void SimpleListViewCell::Describe(Description& d) {
    d.Has(MEMBERS(SimpleListViewCell, _icomImage, _titleLabel, _descriptionLabel, _line, _attention));
}

void SimpleListViewCell::UpdateContent(const SimpleItemData& item) {
    _icomImage->SetSprite(GetGame().Keep<Layouts>().FindSprite(item.IconName));
    _titleLabel->SetText(item.Title);
    _descriptionLabel->SetText(item.Description);
    _attention->SetText(item.Attention);
    // The line and the attention text show or hide together; the text is set either way, so a
    // reused row keeps no old one.
    _line->SetActive(item.VisibleAttention);
    _attention->GetNode().SetActive(item.VisibleAttention);
}

}  // namespace rosarium
