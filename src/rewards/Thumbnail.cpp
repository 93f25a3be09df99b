/*
 * Draws a reward as a small picture with frame and end date. Both Show methods first set the
 * picture and then call Decorate, which renews everything around it, so one thumbnail can be used
 * for reward after reward. ThumbnailFileOf decides whether there is a picture file; without one, a
 * sprite of the component stands in.
 */
#include "rewards/Thumbnail.h"

#include <algorithm>

#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "records/ItemMst.h"
#include "records/PictureOf.h"
#include "records/StorySpecial.h"
#include "rewards/RewardLine.h"
#include "ui/services/ExpireDateThumbnail.h"

namespace rosarium {

REGISTER_COMPONENT(Thumbnail);

Option<PictureFile> ThumbnailFileOf(const Reward& reward) {
    switch (reward.kind) {
        case RewardKind::Item: return PictureOf::Item(reward.code);
        case RewardKind::Card: return PictureOf::CardThumbnail(reward.code);
        case RewardKind::Avatar: return PictureOf::Avatar(reward.code);
        case RewardKind::Still: return PictureOf::StillThumbnail(reward.code);
        case RewardKind::SpecialStory:
            // A story is shown by the picture of its character, so one without a row in the master
            // yields no file and Show falls back to _story.
            return Masters::Find<StorySpecial>(reward.code)
                .Map(&StorySpecial::chara_cd)
                .Map(PictureOf::CharaStory);
        default: return {};
    }
}

void Thumbnail::Describe(Description& d) {
    d.Field("framed", &Thumbnail::SetFramed)
        .Field("letter", &Thumbnail::_letter)
        .Field("voice", &Thumbnail::_voice)
        .Field("story", &Thumbnail::_story)
        .Has(MEMBERS(Thumbnail, _picture, _ground, _frame));
}

void Thumbnail::Show(const Reward& reward) {
    if (auto file = ThumbnailFileOf(reward)) return Show(reward, *file);
    // Takes the former picture away, since an Unknown reward sets no sprite below. Clear() relies
    // on this.
    _picture->Clear();
    if (reward.kind == RewardKind::Letter) _picture->SetSprite(_letter);
    if (reward.kind == RewardKind::SpecialVoice) _picture->SetSprite(_voice);
    if (reward.kind == RewardKind::SpecialStory) _picture->SetSprite(_story);
    Decorate(reward);
}

void Thumbnail::Show(const Reward& reward, const PictureFile& picture) {
    _picture->Show(picture);
    Decorate(reward);
}

// Decorate does not look at this setting, so a hidden frame still gets its sprite and is right
// when switched on again.
void Thumbnail::SetFramed(bool framed) {
    _ground->SetActive(framed);
    _frame->GetNode().SetActive(framed);
}

void Thumbnail::Decorate(const Reward& reward) {
    constexpr int mostStars = 5;
    // The frame is chosen by 1 to 5 stars: a rarity of 7 uses "card_frame_5". At 0, as for items,
    // the override is taken off again.
    int stars = std::min(RewardLine(reward).rarity, mostStars);
    Layouts& layouts = GetGame().Keep<Layouts>();
    _frame->SetOverrideSprite(stars > 0 ? layouts.FindSprite(fmt::format("card_frame_{}", stars)) : nullptr);

    // Comes before the check for an item code, so that a date left by the previous reward also
    // goes when the new one has none.
    ExpireDateThumbnailFactory::RemoveExistingThumbnail(_picture->GetNode());
    // An item is looked up by its own code, a card or piece of clothing by the item_cd in
    // expiresAs, because use_end is in the item master.
    const std::string& itemCd = reward.kind == RewardKind::Item ? reward.code : reward.expiresAs;
    if (!itemCd.empty())
        ExpireDateThumbnailFactory::Compose(Masters::Row<ItemMst>(itemCd).use_end, _picture->GetNode());
}

}  // namespace rosarium
