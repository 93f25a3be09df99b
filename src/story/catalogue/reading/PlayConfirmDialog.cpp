/*
 * Asks the player to confirm a reading and turns her answer into a ConfirmDialogResult. AskToPlay
 * first awaits what the dialog depends on, the item table for a limited ticket and the video
 * offer, and then opens PlayConfirmDialog, whose Fill lays out the question by the PlayConfirmLook
 * of its kind. The dialog itself answers with Cancel or Ok; what these mean for the kind is looked
 * up after it has closed. Tickets from a video travel beside that answer, in an option that dialog
 * and routine share, and go before it.
 */
#include "story/catalogue/reading/PlayConfirmDialog.h"

#include "foundations/LanguageManager.h"
#include "records/ItemMst.h"
#include "story/catalogue/mission/MissionViews.h"
#include "story/catalogue/reading/DialogPlayByAds.h"
#include "story/catalogue/reading/PlayConfirmKinds.h"
#include "story/catalogue/views/LovePointGauge.h"
#include "story/catalogue/views/ProgressionGauge.h"
#include "story/catalogue/views/StoryChapterNumberView.h"
#include "ui/Ask.h"
#include "ui/InputPause.h"
#include "ui/OpenScene.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium {
namespace {

// Used for looks without a message, which are the three kinds that pay with a ticket. A route that
// is neither common nor A is named as B.
std::string StoryNameOf(const UserChapterStatus& chapter) {
    if (RouteType::IsCommon(chapter.RouteType()))
        return Localize("TICKET_CONFIRM_FREE", chapter.Number(), chapter.Progression);
    return Localize(RouteType::IsRouteA(chapter.RouteType()) ? "ROUTE_A_NAME" : "ROUTE_B_NAME",
                    chapter.Progression);
}

// The using enum makes Tickets, Gems and Keys mean the price here, although
// PlayConfirmLook::Balance has the same names. Gems is the price of the ticket in gems,
// GemsForKeys that of the keys. None gives an empty string, and ShowPrice switches the price node
// off for it.
std::string AmountOf(PlayConfirmLook::Price price, const Cost& cost) {
    using enum PlayConfirmLook::Price;
    auto amount = [](const char* name, const char* unit, int64_t count) {
        return Localize(name) + Localize(unit, count);
    };
    switch (price) {
        case Tickets: return amount("STORY_PRICE_TICKETS", "NUM_TICKET_WITH_UNIT", cost.ticket.count);
        case Gems: return amount("STORY_PRICE_GEMS", "NUM_MAGICKSTONE_WITH_UNIT", cost.ticket.point);
        case Keys: return amount("STORY_PRICE_KEYS", "NUM_KEY_WITH_UNIT", cost.key.count);
        case GemsForKeys:
            return amount("STORY_PRICE_GEMS", "NUM_MAGICKSTONE_WITH_UNIT", cost.key.RequiredPoint());
        case None: break;
    }
    return {};
}

// A line that is there only when it says something.
void ShowLine(Label& line, std::string text) {
    line.GetNode().SetActive(!text.empty());
    line.SetText(std::move(text));
}

// One dialog for every PlayConfirmKind; PlayConfirmLook tells them apart.
class PlayConfirmDialog : public Modal {
  public:
    enum Answer { Cancel, Ok };

    // Nothing in the class assigns its Refs or calls ShowLetterInfo, ShowNormalInfo, GotoInventory
    // or GotoShop, so they depend on being named here. A new one needs its entry too.
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(PlayConfirmDialog, _normalInfo, _message, _position, _chapterNumberView, _gauge, _price,
                      _costUsage, _ticketsLeft, _cautionText, _routeWarningText, _ticketQt, _pointQt, _keyQt,
                      _playAds, _cancelText, _buttonText))
            .Has(MEMBERS(PlayConfirmDialog, _letterCorner, _requiredLovePointText, _moreButton, _speech,
                         _letterIcon, _secretIcon, _letterInfo, _lovePointGauge, _buttons, ShowLetterInfo,
                         ShowNormalInfo, GotoInventory, GotoShop));
    }

    void Fill(const PlayConfirm& question) {
        const PlayConfirmLook& look = PlayConfirmLook::Of(question.Kind);
        const UserChapterStatus& chapter = question.Chapter;
        // The key is kept because TurnTo puts this title back when the letter page is left. The
        // pointer stays valid, as the titles are literals in the table of looks.
        SetTitle(Localize(_normalTitle = look.title));
        _message->SetText(look.message ? Localize(look.message, chapter.Master.need.key.count)
                                       : StoryNameOf(chapter));
        _buttonText->SetText(Localize(look.ok));
        _cancelText->SetText(Localize(look.cancel));
        _position->SetActive(look.showsPosition);
        _chapterNumberView->Init(chapter.RouteType(), chapter.Number());
        _gauge->SetProgression(chapter.Progression, chapter.Master.ticket_count);
        ShowPrice(look, question);
        ShowBalances(look, question.Progress);
        SetDecidingRouteInfo(question.DecidingRoute);
        SetLetterInfo(question.Letter, question.Progress);
    }

    // The dialog closes when the video has earned them.
    void OfferVideo(RewardAdsGet offer, const char* message, std::shared_ptr<Option<int>> earnedTickets) {
        _playAds->Offer(std::move(offer), message);
        // The lambda holds its own share of the option, so the write is valid whichever of dialog
        // and routine ends first. It comes before Close, because AskToPlay reads the option once
        // Ask has returned.
        _playAds->onEarned.Subscribe(*this, [this, earnedTickets](int tickets) {
            *earnedTickets = tickets;
            Close();
        });
    }

  private:
    void Start() override {
        Modal::Start();
        _speech->PlayVoice();
    }

    void ShowPrice(const PlayConfirmLook& look, const PlayConfirm& question) {
        const UserStoryList& user = question.Progress;
        // When Ok leads to a purchase she cannot pay, so the price is worded as required and not
        // as consumed.
        bool isShort = look.okResult == ConfirmDialogResult::Purchase;
        _price->SetActive(look.price != PlayConfirmLook::Price::None);
        _costUsage->SetText(Localize(isShort ? "TICKET_COST_USAGE_REQUIRED" : "TICKET_COST_USAGE_CONSUME",
                                     AmountOf(look.price, question.Chapter.Master.need)));
        // For kinds other than the two below both stay empty, and ShowLine hides their labels.
        std::string left, caution;
        if (look.kind == PlayConfirmKind::Play) {
            left = fmt::format("{}:{}", Localize("FREE_TICKET"), user.ticket_free);
        } else if (look.kind == PlayConfirmKind::PlayByLimitedTicketItem) {
            left = fmt::format("{}:{}", Localize("LIMITED_TICKET"), user.ticket_limited);
            // The row can be read because AskToPlay loads ItemMst before it opens a dialog of this
            // kind. Another kind that needs it has to join that condition.
            caution = Localize("TICKET_CONFIRM_LIMITED_ITEM",
                               Masters::Row<ItemMst>(user.ticket_limited_item_cd).item_name);
        }
        ShowLine(*_ticketsLeft, left);
        ShowLine(*_cautionText, caution);
    }

    // The field red is a set of bits. For ByPurchasingPov it is 2 | 4 = 6: 6 & 1 is 0, so the
    // tickets stay plain, while 6 & 2 and 6 & 4 are not 0, so gems and keys turn red. The colour
    // is not taken back, which is enough while a dialog is filled once.
    void ShowBalances(const PlayConfirmLook& look, const UserStoryList& user) {
        auto show = [&](Label& label, PlayConfirmLook::Balance balance, int64_t amount) {
            if (!(look.red & balance)) return label.SetText(std::to_string(amount));
            label.SetText(Localize("NUM_WITH_COMMA", amount));
            label.SetColor(Color::Hex(0xBF0202));
        };
        show(*_ticketQt, PlayConfirmLook::Tickets, user.ticket);
        show(*_pointQt, PlayConfirmLook::Gems, user.point);
        show(*_keyQt, PlayConfirmLook::Keys, user.key);
    }

    void SetDecidingRouteInfo(const Option<std::string>& route) {
        auto warning = route.Map([](const std::string& chosen) {
            return Localize(RouteType::IsRouteA(chosen) ? "ROUTE_SELECT_A_WARNING"
                                                        : "ROUTE_SELECT_B_WARNING");
        });
        ShowLine(*_routeWarningText, warning.GetOrElse(""));
    }

    // --- the letter corner ---

    void SetLetterInfo(const Option<DialogLetterInfo>& letter, const UserStoryList& user) {
        _letterCorner->SetActive(letter.NonEmpty());
        if (!letter) return;
        _requiredLovePointText->SetText(Localize(letter->IsSpecialStory
                                                     ? "REQUIRED_LOVE_POINT_FOR_SPECIAL_STORY"
                                                     : "REQUIRED_LOVE_POINT_FOR_LETTER",
                                                 letter->RequiredLovePoint));
        _lovePointGauge->ShowLovePoint(user.love_p1, user.love_p2, user.love_p_max);
        _letterIcon->SetActive(!letter->IsSpecialStory);
        _secretIcon->SetActive(letter->IsSpecialStory);
        _speech->SetVoice(letter->Line);
    }

    void ShowLetterInfo() { TurnTo(true); }
    void ShowNormalInfo() { TurnTo(false); }

    // Whatever is switched here has to be switched both ways, or a part of one page would stay
    // when she turns to the other.
    void TurnTo(bool letterInfo) {
        SetTitle(Localize(letterInfo ? "LETTER_INFO_TITLE" : _normalTitle));
        _letterInfo->SetActive(letterInfo);
        _normalInfo->SetActive(!letterInfo);
        _buttons->SetActive(!letterInfo);
        _moreButton->SetActive(!letterInfo);
    }

    void GotoInventory() { OpenScene("ItemBoxScene"); }

    void GotoShop() {
        AppSceneManager::Instance().SetSceneHistory("ShopScene");
        OpenScene("ItemShopScene");
    }

    const char* _normalTitle = "";
    Ref<Node> _normalInfo;
    Ref<Label> _message;
    Ref<Node> _position;
    Ref<StoryChapterNumberView> _chapterNumberView;
    Ref<ProgressionGauge> _gauge;
    Ref<Node> _price;
    Ref<Label> _costUsage;
    Ref<Label> _ticketsLeft;
    Ref<Label> _cautionText;
    Ref<Label> _routeWarningText;
    Ref<Label> _ticketQt;
    Ref<Label> _pointQt;
    Ref<Label> _keyQt;
    Ref<DialogPlayByAds> _playAds;
    Ref<Node> _buttons;
    Ref<Label> _cancelText;
    Ref<Label> _buttonText;

    Ref<Node> _letterCorner;
    Ref<Label> _requiredLovePointText;
    Ref<Node> _moreButton;
    Ref<Node> _letterIcon, _secretIcon;
    Ref<BalloonView> _speech;
    Ref<Node> _letterInfo;
    Ref<LovePointGauge> _lovePointGauge;
};
REGISTER_COMPONENT(PlayConfirmDialog);

}  // namespace

Routine<ConfirmDialogResult> AskToPlay(PlayConfirm question) {
    if (question.Kind == PlayConfirmKind::PlayByLimitedTicketItem) {
        // Lives until the end of this block, so it covers the load and is gone before the dialog
        // opens.
        InputPause pause;
        Replies loaded = co_await Masters::Load<ItemMst>();  // for the ticket's name
        if (loaded.HasNotice()) co_await EndRoutine();
    }
    const PlayConfirmLook& look = PlayConfirmLook::Of(question.Kind);
    RewardAdsGet offer;
    // Awaited before Ask, so that Fill and OfferVideo can run together without waiting. For kinds
    // without videos the offer stays empty and is not handed on.
    if (look.videoOffer) offer = co_await RewardAdsUtil::ApiRewardAdsGet(AdsType::Story);

    auto earnedTickets = std::make_shared<Option<int>>();
    int answer = co_await Ask<PlayConfirmDialog>([&](PlayConfirmDialog& dialog) {
        dialog.Fill(question);
        if (look.videoOffer) dialog.OfferVideo(offer, look.videoOffer, earnedTickets);
    });
    // Looked at before the answer, since a dialog that OfferVideo has closed gives back a number
    // too, which says nothing about the tickets.
    if (*earnedTickets) {
        co_await Ask<MessageDialog>({.title = "STORY_GET_BONUS_MODAL_TITLE",
                                     .message = Localize("GET_FREE_TICKET", **earnedTickets)});
        co_return ConfirmDialogResult::FinishedRewardAds;
    }
    if (answer == PlayConfirmDialog::Ok) co_return look.okResult;
    // The cancel button and closing the dialog are different answers. For Resume the button gives
    // ResumeFromTop, which starts a reading, while closing gives Cancel and starts none.
    co_return answer == PlayConfirmDialog::Cancel ? look.cancelResult : ConfirmDialogResult::Cancel;
}

}  // namespace rosarium
