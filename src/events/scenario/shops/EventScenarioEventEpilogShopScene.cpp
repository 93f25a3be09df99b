/*
 * Runs the shop in which the epilogues of the event are sold. Build joins the server's list of
 * offers with the event's own records into _pages and gives the carousel one picture for each
 * page. From then on the carousel's current index decides what Shown returns, and the title,
 * price, buttons, voice and partners all follow from that. When the carousel comes to rest the
 * details are drawn again, and a purchase changes the status of the page in place. After a
 * purchase the server is asked whether the bonus for all epilogues has been won.
 */
#include "assets/sound/Speak.h"
#include "events/scenario/BonusNews.h"
#include "events/scenario/EventBackdrop.h"
#include "events/scenario/PartnerPage.h"
#include "events/scenario/Routes.h"
#include "events/shell/EventBand.h"
#include "events/shell/FamilyScreens.h"
#include "events/state/ActionNames.h"
#include "events/state/Lookup.h"
#include "foundations/LanguageManager.h"
#include "purchase/Offer.h"
#include "records/AvatarMst.h"
#include "records/PictureOf.h"
#include "records/SpecialvoiceMst.h"
#include "records/StorySpecial.h"
#include "rewards/Thumbnail.h"
#include "ui/Ask.h"
#include "ui/SceneArguments.h"
#include "ui/Send.h"
#include "ui/views/Carousel.h"

namespace rosarium::scenario {
namespace {

// The epilogues of the event, one a page, each sold with clothes and a voice.
class ScenarioEventEpilogShopController : public ScenarioEventScene {
  public:
    static void Describe(Description& d) {
        using Self = ScenarioEventEpilogShopController;
        d.Has(MEMBERS(Self, _backdrop, _carousel, _band, _detail, _arrows, _empty, _appeal, _headline, _title,
                      _outline))
            .Has(MEMBERS(Self, _price, _information, _bonus, _bonusImage, _digest, _purchase, _purchased))
            .Has(MEMBERS(Self, TurnLeft, TurnRight, OnClickEpilogBonusButton, OnClickFreeDigestButton))
            .Has(MEMBERS(Self, OnClickPurchaseButton, OnClickPurchasedButton));
    }

  private:
    using Epilog = ScenarioEvent::Epilog;
    using enum EpilogGet::PurchaseStatus;
    // The event's record of an epilogue together with this player's purchase status, which the
    // record itself does not hold.
    struct ScenarioEventEpilogShopGridViewModel : Epilog {
        EpilogGet::PurchaseStatus purchaseStatus;
    };

    void Created() override {
        // The partners stand in the backdrop, not in the carousel, so they have to be moved along
        // with it.
        _carousel->onMove.Subscribe(*this, [this](float way) { _backdrop->MovePartners(way); });
        // Coming to rest without having turned draws the details again but does not repeat the
        // voice. The first voice comes from Opened.
        _carousel->onRest.Subscribe(*this, [this](int, bool hasTurned) {
            ShowDetail();
            if (hasTurned) PlayVoice();
        });
    }

    ScreenPlan Plan() override {
        return EventPlan("SCENARIO_EVENT_EPILOGUE_TITLE", Back::To(MypageRoute))
            .Packages(Reward::Packages(), PackageTextureChara, PackageVoiceEvent)
            .Masters(Reward::Masters())
            .User("user/statusmin")
            .User(ActionNames::EventUserStatus, {{"event_cd", EventCode()}})
            .User(ActionNames::EventEpilogGet, {{"event_cd", EventCode()}})
            .Footer();
    }

    void Build(const Replies& replies) override {
        _status = rosarium::UserStatus(replies);
        std::vector<PartnerPage> pictures;
        const auto offered = replies.As<EpilogGet>(ActionNames::EventEpilogGet);
        // The server's list decides which epilogues are offered and in what order; the event's
        // record supplies their contents.
        for (const EpilogGet::Epilog& hers : offered.chara_list) {
            auto epilog =
                FirstWith(Event().event_epilog.epilog_list, &Epilog::epilog_item_cd, hers.epilog_item_cd);
            // Skips the page and its picture together. Both lists must keep the same length and
            // order, because the carousel's index is used to look into _pages.
            if (!epilog) continue;
            _pages.push_back({*epilog, hers.purchase_status});
            pictures.push_back(PartnerPage::Of(*this, "scenes/epilog/items/" + hers.epilog_item_cd + ".png"));
        }
        _backdrop->Show(*this, &EventStyle::Logo::epilog, "scenes/epilog/bg.png");
        _band->Show(Event(), Style());
        _headline->ShowWords(Event().Wording("epilog_top_main_text"), Style());
        _information->SetText(Event().Wording("epilog_notice"));
        // With a single page there is nothing to turn to.
        _arrows->SetActive(_pages.size() > 1);
        // The appeal is shown only when the event has a bonus for owning all epilogues.
        if (!FindAllEpilogueItem().empty()) Files().Show(*_appeal, "scenes/epilog/epilog_appeal_item.png");
        // Comes after _pages is filled, since the carousel's events lead to Shown, which reads
        // from it.
        _carousel->Show(std::move(pictures));
        _empty->SetActive(_pages.empty());
        _detail->SetActive(!_pages.empty());
        // Shown uses at, which throws on an empty list, so without pages the details are neither
        // shown nor filled.
        if (!_pages.empty()) ShowDetail();
    }

    void Opened() override {
        if (!_pages.empty()) PlayVoice();
    }

    // Gives a reference into _pages, so that a purchase can change the page itself. Nothing is
    // added to or removed from _pages after Build, which keeps such references valid while a
    // dialog is open.
    ScenarioEventEpilogShopGridViewModel& Shown() { return _pages.at(_carousel->CurrentIndex()); }
    const StorySpecial& Story() { return Masters::Row<StorySpecial>(Shown().special_story_cd); }
    Reward Clothes() {
        const std::string& code = Shown().avatar_item_cd;
        return {.kind = RewardKind::Avatar, .code = code, .expiresAs = code};
    }
    void PlayVoice() { StartRoutine(Speak(Story().voice.ToVoice())); }
    std::vector<ScenarioEvent::Bonus> FindAllEpilogueItem() const {
        return BonusFinder::FindByBonusType(Event(), BonusType::BonusTypeAllEpilogueItem);
    }

    // Redraws everything that depends on the current page. It runs on building, whenever the
    // carousel rests and after a purchase, so each part is set both ways and nothing is left over
    // from the page before.
    void ShowDetail() {
        const ScenarioEventEpilogShopGridViewModel& page = Shown();
        _title->SetText(Story().title);
        _outline->SetText(page.preview);
        _price->SetText(Localize("CONSUME_QT") + Localize("NUM_MAGICKSTONE_WITH_UNIT", page.point_price));
        // An epilogue that can be bought has a price and a live button. A bought one has neither,
        // but shows the purchased mark. In any other status the button stays visible without a
        // price and cannot be pressed.
        _price->GetNode().SetActive(page.purchaseStatus == Enable);
        _bonus->SetActive(!page.avatar_item_cd.empty());
        // The clothes are drawn only if the page has a code for them.
        if (_bonus->IsActive()) _bonusImage->Show(Clothes());
        _digest->SetActive(!page.digest_ticket_cd.empty());
        _purchase->GetNode().SetActive(page.purchaseStatus != Buyed);
        _purchase->SetInteractable(page.purchaseStatus == Enable);
        _purchased->SetActive(page.purchaseStatus == Buyed);
        // Started without waiting, so the texts and buttons do not depend on the partners being
        // ready.
        StartRoutine(_backdrop->ShowPartners(PartnersOf(page.event_chara_cd)));
    }

    // A character may have several epilogues, and stands here as in each of them.
    EventBackdrop::Partners PartnersOf(const std::string& eventCharaCode) const {
        EventBackdrop::Partners partners;
        for (const Epilog& epilog :
             AllWith(Event().event_epilog.epilog_list, &Epilog::event_chara_cd, eventCharaCode))
            partners.push_back({epilog.base_no, epilog.face_type});
        return partners;
    }

    void TurnLeft() { _carousel->Turn(-1); }
    void TurnRight() { _carousel->Turn(1); }
    // Opens the saved stories at the character of the current page.
    void OnClickPurchasedButton() {
        OpenScene("CollectionSavedStoryScene", ScreenPlace{.tab = 0, .code = Shown().chara_cd});
    }

    Routine<> OnClickFreeDigestButton() {
        co_await PlayDigestStory(Shown().digest_ticket_cd);
        // Waits for the digest to end, then speaks the page's line again on the return to the
        // shop.
        PlayVoice();
    }

    Routine<> OnClickEpilogBonusButton() {
        const AvatarMst& item = Masters::Row<AvatarMst>(Shown().avatar_item_cd);
        co_await Ask<CountDialog>({.reward = Clothes(),
                                   .name = item.item_name,
                                   .remark = Localize("CHARM_VALUE") + std::to_string(item.charm_value),
                                   .isSoldOut = true,
                                   .wording = {"SCENARIO_EVENT_EPILOGUE_BONUS"}});
    }

    std::string Contents() {
        const AvatarMst& item = Masters::Row<AvatarMst>(Shown().avatar_item_cd);
        const std::string& voice = Masters::Row<SpecialvoiceMst>(Shown().special_voice_cd).message_text;
        // An item named Dress with a charm value of 50 reads "Dress (", then the localized label,
        // then "50)".
        std::string clothes =
            Format("{0} ({1}{2})", item.item_name, Localize("CHARM_VALUE"), item.charm_value);
        // The clothes come first on the list; the voice gets an entry only if its message has
        // text, so no blank entry appears.
        return Localize("COMBINED_SALE_CONTENTS") + Localize("COMBINED_SALE_CONTENTS_LIST", clothes) +
               (voice.empty() ? "" : Localize("COMBINED_SALE_CONTENTS_LIST", voice));
    }

    Routine<> OnClickPurchaseButton() {
        // Held while the sale dialogs run, so the status is set on the page that was offered.
        ScenarioEventEpilogShopGridViewModel& page = Shown();
        Offer offer{.order = {.shop_item_cd = page.shop_item_cd,
                              .price = {Currency::Gems, page.point_price},
                              .event_cd = EventCode(),
                              .onStatus = Errors()},
                    .goods = {.picture = PictureOf::CharaFace(page.chara_cd),
                              .name = Story().title,
                              .contents = Contents(),
                              .most = 1},
                    .ways = {.gems = "GemShopScene"}};
        // Marks the page as bought and redraws it as soon as the outcome is told, which takes away
        // the price and the button before any bonus is announced. The captured references last
        // because this routine waits for the sale to end.
        offer.tellOutcome = [&](auto&, int, auto&) {
            page.purchaseStatus = Buyed;
            ShowDetail();
        };
        // Any end other than Bought leaves the bonus alone.
        if (co_await OfferForSale(offer, _status) == OfferEnd::Bought) co_await GetUserBonus();
    }

    Routine<> GetUserBonus() {
        Replies replies =
            co_await Send(User(ActionNames::EventBonusSpecialitem, {{"event_cd", EventCode()}}));
        auto bonuses = FindAllEpilogueItem();
        // An event without such a bonus has nothing to announce, and front below needs at least
        // one entry.
        if (bonuses.empty()) co_return;
        auto items = replies.As<BonusSpecialitem>(ActionNames::EventBonusSpecialitem).special_item_list;
        // The first bonus stands for the whole set: if its code is in the reply with get_flg at 1,
        // all the bonuses are announced, otherwise none.
        auto item =
            FirstWith(items, &BonusSpecialitem::Item::special_item_cd, bonuses.front().event_bonus_cd);
        if (item && item->get_flg == 1) co_await AnnounceBonuses(bonuses);
    }

    // The player's general status, which the sale needs. The namespace is spelled out because
    // plain UserStatus means the event's record in this part of the code.
    rosarium::UserStatus _status;
    // In the same order as the pictures in the carousel.
    std::vector<ScenarioEventEpilogShopGridViewModel> _pages;
    Ref<EventBackdrop> _backdrop;
    Ref<Carousel> _carousel;
    Ref<EventBand> _band, _headline;
    Ref<Node> _detail, _arrows, _empty, _bonus, _digest, _purchased;
    Ref<Picture> _appeal;
    Ref<Label> _title, _outline, _price, _information;
    Ref<Thumbnail> _bonusImage;
    Ref<Button> _purchase;
};
REGISTER_COMPONENT(ScenarioEventEpilogShopController);

}  // namespace
}  // namespace rosarium::scenario
