/*
 * Runs the page of a single story sale, chosen by the code the screen was opened with.
 * BuildRoutine finds the sale among those running, shows its pictures, loads its style file and
 * then sets the texts and the period, which take their colours from that style. Items are offered
 * from a strip of thumbnails, and a purchase rebuilds the page behind a closed curtain. The digest
 * story interrupts the page's music, which is started again afterwards.
 */
#include "assets/packages/Packages.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "economy/gacha/sales/ScenariosaleStyle.h"
#include "economy/gacha/sales/ThumbnailScrollController.h"
#include "engine/layout/Scenes.h"
#include "events/shell/EventBand.h"
#include "events/state/Formatter.h"
#include "foundations/LanguageManager.h"
#include "purchase/sales/SaleOffer.h"
#include "records/Banner.h"
#include "records/CardMst.h"
#include "records/PresentMst.h"
#include "story/player/PlayStory.h"
#include "ui/Curtain.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/SetCanvasBounds.h"

namespace rosarium::sales {
namespace {

// Text and colour both come from the caller, so the help matches the style of the sale it
// explains.
class ScenariosaleHelpModalController : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(ScenariosaleHelpModalController, _description));
    }

    struct Content {
        std::string text;
        Color color;
    };
    void Fill(const Content& content) {
        _description->SetText(content.text);
        _description->SetColor(content.color);
    }

  private:
    Ref<Label> _description;
};
REGISTER_COMPONENT(ScenariosaleHelpModalController);

// One sale of stories, in the colours and pictures of its own folder.
class ScenariosaleController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ScenariosaleController, _backgroundImage, _digestButton, _ribbonImage, _ribbonText,
                      _band, _strip, OnDigestButtonClicked, OpenHelpModal));
    }

  private:
    ScreenPlan Plan() override {
        using enum RewardKind;  // of which the bonus for a complete sale may be any
        // The kind of sale asked for here has to match the one that BuildRoutine passes to
        // Sale::Running, or the sale wouldn't be found.
        return ScreenPlan()
            .Packages(NotPackageTextureShopScenariosale, PackageTextureItem, PackageTextureAvatar,
                      PackageTextureCard)
            .Masters<CombinedsaleMst, PresentMst>(Reward::Masters({Item, Avatar, Card}))
            .User("shop/listcombinedsale", {{"sale_mst_type", int(SaleKind::Story)}})
            .User("user/statusmin")
            .User("banner/list")
            .Footer();
    }

    // The order matters: PutTextures reads `_sale`, while PutTexts and SetPeriod read `_style`,
    // which is there only once the file has been loaded.
    Routine<> BuildRoutine(const Replies& replies) override {
        _status = UserStatus(replies);
        std::vector<Sale> sales = Sale::Running(SaleKind::Story, replies);
        auto sale = FirstOption(sales, [&](const Sale& one) { return one.master.combinedsale_cd == Code(); });
        // A sale that is no longer running has no page, so the routine leaves for another scene
        // and skips the rest.
        if (!sale) co_return AppSceneManager::Instance().LoadPreviousScene("MyPageScene");
        _sale = *sale;
        // The pictures need the sale and its code but nothing from the style, so they don't wait
        // for it.
        PutTextures();
        _style = ScenariosaleStyle::Of(
            co_await NotPackageTextureShopScenariosale.LoadJsonAsDictionary(Code() + "/style.json"));
        PutTexts();
        SetPeriod(Banner::OfSale(replies["banner/list"], Code()));
    }

    void Opened() override { StartBGM(); }

    const std::string& Code() { return Given<ScreenPlace>().code; }
    // Each sale has a folder named by its code, so a code of "abc" gives "abc/background.png".
    PictureFile FileOf(const std::string& name) {
        return {NotPackageTextureShopScenariosale, Code() + "/" + name};
    }

    void PutTextures() {
        _backgroundImage->Show(FileOf("background.png"));
        // Without a ticket the button is hidden and its picture isn't asked for, so such a sale
        // needs no digest.png.
        bool hasDigest = !_sale.master.digest_ticket_cd.empty();
        _digestButton->GetNode().SetActive(hasDigest);
        if (hasDigest) _digestButton->Show(FileOf("digest.png"));

        std::vector<ThumbnailScrollController::Entry> entries;
        for (const SaleItem& item : _sale.items) {
            // The item is copied into the action, because `_sale` is replaced on a reload. A sold
            // out item is labelled but keeps its action.
            entries.push_back({.picture = item.ThumbnailFile(),
                               .action = [this, item] { StartRoutine(OnThumbnailClicked(item)); },
                               .text = item.IsSoldOut() ? "PURCHASED" : "",
                               .isRevival = item.IsRevival()});
        }
        while (entries.size() < 2) entries.push_back({.picture = FileOf("thumbnails/DUMMY.png")});
        // Holds at least two entries by now: a sale of one item gets one dummy, an empty sale two.
        // Dummies have no action.
        _strip->SetThumbails(entries);
    }

    void PutTexts() {
        _ribbonText->SetText(_style.appealText);
        _ribbonText->SetColor(_style.appealTextColor);
        _ribbonImage->SetColor(_style.appealTextBgColor);
        // Without a text the ribbon would be an empty strip of colour, so it is hidden.
        _ribbonImage->GetNode().SetActive(!_style.appealText.empty());
    }

    // That of the sale's banner, not its own.
    void SetPeriod(const Option<Banner>& banner) {
        // Needs both the style's consent and a banner. Without a banner there are no dates to
        // format, hence the return below.
        _band->GetNode().SetActive(_style.isDispPeriod && banner);
        if (!banner) return;
        _band->ShowWords(Localize("EVENT_PERIOD_FORMAT", Formatter::FormatSimpleDatetime(banner->Start),
                                  Formatter::FormatSimpleDatetime(banner->End)),
                         {});
        _band->SetColors(_style.periodBandColor, _style.periodFontColor);
        // A style without a position leaves the band where the layout has it.
        if (_style.periodPos) {
            // The style's position is scaled to the height of the screen: at a ratio of 1.5, (10,
            // -200) becomes (15, -300).
            float ratio = SetCanvasBounds::HeightRatio(GetNode().Size());
            _band->GetNode().SetAnchoredPosition(*_style.periodPos * ratio);
        }
    }

    void StartBGM() {
        SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
        const std::string& cue = _sale.master.bgm_cd;
        // A sale without a cue gets silence; otherwise the music of the screen before would play
        // on.
        if (cue.empty()) return sound.Stop(SoundChannelKind::Bgm);
        sound.Play(SoundChannelKind::Bgm, BuildinBgmSheet::GetString(cue), true,
                   SoundFadeSetting{SoundFadeKind::FadeInOut});
    }

    Routine<> OnDigestButtonClicked() {
        // Waits for the story to end, so that the sale's music doesn't start over it.
        co_await PlayStory(GetNode(), {.TicketCode = _sale.master.digest_ticket_cd});
        StartBGM();
        co_await ComeBack();
    }

    Routine<> OpenHelpModal() {
        co_await Ask<ScenariosaleHelpModalController>(
            {.text = _sale.master.description, .color = _style.descriptionColor});
    }

    // Takes the item by value, since the reload below replaces `_sale` while this routine is still
    // running.
    Routine<> OnThumbnailClicked(SaleItem item) {
        OfferEnd end = co_await OfferForSale(OfferOf(item, _status), _status);
        if (end == OfferEnd::BoughtAndGoesOn) OpenScene("PresentBoxScene");
        // BoughtAndGoesOn ends here too, after the scene change has been asked for, so the page
        // isn't rebuilt on the way out.
        if (end != OfferEnd::Bought) co_return;
        // Held until the routine ends, so no press gets through while the page is rebuilt.
        InputPause pause;
        // The curtain closes before the reload, to hide the pictures and texts while they change.
        co_await CloseCurtain();
        co_await Reload();
        // PutTextures doesn't wait for the background, so this does; otherwise the curtain could
        // open on a page without it.
        co_await _backgroundImage->Loading();
        // After the reload the sale may have ended, and BuildRoutine is then already leaving;
        // opening the curtain would show the page being left.
        if (!GetGame().Keep<engine::Scenes>().IsChanging()) co_await OpenCurtain();
    }

    // As of the last build; offers are made against it, which is one more reason to reload after a
    // purchase.
    UserStatus _status;
    Sale _sale;
    ScenariosaleStyle _style;
    Ref<Picture> _backgroundImage;
    Ref<Picture> _digestButton;
    Ref<Graphic> _ribbonImage;
    Ref<Label> _ribbonText;
    Ref<EventBand> _band;
    Ref<ThumbnailScrollController> _strip;
};
REGISTER_COMPONENT(ScenariosaleController);

}  // namespace
}  // namespace rosarium::sales
