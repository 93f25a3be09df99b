/*
 * Shows what a draw has given, offers another draw and can share a picture of the hits. Build
 * looks up the current state of the gacha, binds the hits to their cells, and derives the notes,
 * the retry buttons and the sharing picture from there. The list of shown hits is shared by nearly
 * all of these steps, so BindHits has to come before the others that read it. Once the screen has
 * opened, the cells of traded hits turn over.
 */
#include <algorithm>

#include "assets/packages/Packages.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "core/services/AppShareSheet.h"
#include "economy/gacha/Routes.h"
#include "economy/gacha/SharingImageOrganizer.h"
#include "economy/gacha/screens/GachaHitItem.h"
#include "economy/gacha/screens/GachaTopCell.h"
#include "economy/gacha/views/GachaStatusController.h"
#include "engine/scene/Arranger.h"
#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"
#include "ui/Ask.h"
#include "ui/Screen.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium::gacha {
namespace {

// The picture of a draw that goes to the share sheet.
class GachaResultSharingOrganizeController : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(GachaResultSharingOrganizeController, _hits, _picture));
    }

    // Of at most ten.
    void CreateGachaImage(const std::vector<GachaResult::Present>& hits) {
        constexpr float singleSize = 300, size = 190;
        const SharingImageOrganizer organizer{.StartingPosOnSingleTime = {0, -90},
                                              .StartingPosOnTenTimes = {-210, -540},
                                              .Width = size,
                                              .Height = size};
        // Any count but one uses the layout for ten: three hits take its first three places, at
        // 190 each instead of the 300 of a single one.
        bool isTen = hits.size() != 1;
        std::vector<Vector2> positions = organizer.GetPositions(isTen);
        for (size_t i = 0; i < hits.size(); ++i) {
            Node& picture = _picture->Copy(*_hits);
            // Switched on here, so the node that is copied may itself stay hidden.
            picture.SetActive(true);
            picture.SetAnchoredPosition(positions.at(i));
            picture.SetSizeDelta(isTen ? Vector2{size, size} : Vector2{singleSize, singleSize});
            picture.Get<Thumbnail>()->Show(hits[i].Prize());
        }
    }

  private:
    Ref<Node> _hits;
    Ref<Node> _picture;
};
REGISTER_COMPONENT(GachaResultSharingOrganizeController);

// Ten hits in two rows, or in three where a high screen has room for larger ones.
class TenHits : public Arranger {
  public:
    static void Describe(Description&) {}

    void Arrange() override {
        constexpr float gap = 14;
        Vector2 room = GetNode().Size();
        // The largest square cell that fits. With n cells there are n - 1 gaps, hence one gap is
        // added to the room and one taken off each share. A room of 1000 by 500 gives min(1014 /
        // 5, 514 / 2) - 14 = 188.8 for five columns in two rows, and min(1014 / 4, 514 / 3) - 14 =
        // about 157.3 for four in three, so two rows win.
        auto side = [&](float columns, float rows) {
            return std::min((room.x + gap) / columns, (room.y + gap) / rows) - gap;
        };
        const float inTwo = side(5, 2), inThree = side(4, 3), cell = std::max(inTwo, inThree);
        // Three rows hold 3, 4 and 3, so the widest has four columns, as measured above. On a tie
        // it stays at two rows.
        const std::vector<int> rows = inTwo < inThree ? std::vector{3, 4, 3} : std::vector{5, 5};

        // Moves on ten times without looking for the end, so this node needs at least ten
        // children, in the order of the hits.
        auto hit = GetNode().Children().begin();
        // Places count from the middle of the block, in steps of a cell and a gap. A row of five
        // runs from -2 to 2, a row of four from -1.5 to 1.5, so shorter rows are centred under
        // longer ones. The first row gets the highest y.
        for (size_t row = 0; row < rows.size(); ++row)
            for (int column = 0; column < rows[row]; ++column, ++hit) {
                (*hit)->SetSizeDelta({cell, cell});
                (*hit)->SetAnchoredPosition({(cell + gap) * (column - (rows[row] - 1) / 2.0f),
                                             (cell + gap) * ((rows.size() - 1) / 2.0f - row)});
            }
    }
};
REGISTER_COMPONENT(TenHits);

// What a draw has given, and the buttons to draw again.
class GachaResultController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(GachaResultController, _title, _pickupText, _resultOne, _resultTen, _itemLabel,
                      _resultObject, _tradeObject, _storyObject, _storyBtnObject, _counterText, _playButtons,
                      _status, _sharing));
        d.Has(MEMBERS(GachaResultController, OnPressPresentButton, OnPressStoryButton, OnPressAnnounceBtn,
                      OnPressShareToSns));
    }

  private:
    using Hit = GachaResult::Present;

    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureCard, PackageTextureAvatar, PackageTextureItem, PackageVoiceGacha)
            .Masters(GachaMasters())
            .User("gacha/list")
            .User("user/statusmin")
            .Header("GACHA_RESULT_TITLE", Back::To(GachaRoute.name))
            .Footer();
    }

    void Build(const Replies& replies) override {
        // The draw has moved its counters, and may have been the day's free one.
        const Gacha& drawn = Given(ResultRoute).gacha;
        std::vector<Gacha> running = RunningGachas(replies);
        // If the gacha is no longer among the running ones, the copy that came with the draw is
        // used instead.
        Gacha gacha =
            FirstOption(running, [&](const Gacha& each) { return each.Code == drawn.Code; }).GetOrElse(drawn);

        _title->SetText(Localize("GACHA_RESULT_CONTENTS_TITLE", gacha.Name));
        _pickupText->SetText(gacha.GetPickupDateFormat());
        // Fills the list of shown hits, which the notes and the sharing picture below read.
        BindHits(gacha);
        BindNotes();
        BindRetry(gacha, UserStatus::Of(replies));
        _sharing->CreateGachaImage(_hits);
    }

    void Opening() override {
        // One hit above Normal is enough for the second sound.
        bool hasRare =
            std::ranges::any_of(_hits, [](const Hit& hit) { return ToRarity(hit) != Rarity::Normal; });
        CoreManager::Instance().Sound().Play(
            SoundChannelKind::Se, hasRare ? BuildinSeSheet::GACHA_RESULT_02 : BuildinSeSheet::GACHA_RESULT_01,
            false);
    }

    void Opened() override {
        // Cells whose hit was kept return at once, so this needs no check for trades.
        for (GachaHitItem* cell : GetNode().GetAllBelow<GachaHitItem>()) cell->ShowTradeImage();
    }

    void BindHits(const Gacha& gacha) {
        _hits = Given(ResultRoute).Presents;
        // A view is chosen by count: one hit has its own, anything else takes the view for ten.
        Node& view = _hits.size() == 1 ? *_resultOne : *_resultTen;
        view.SetActive(true);
        std::vector<GachaHitItem*> cells = view.GetAllBelow<GachaHitItem>();
        // Hits beyond the number of cells are dropped from the list itself, so the notes, the
        // sound, the sharing picture and the count in the shared text agree with what is on
        // screen.
        if (_hits.size() > cells.size()) _hits.resize(cells.size());
        // Cells left over are hidden: three hits in a view of ten cells hide the last seven.
        for (size_t i = 0; i < cells.size(); ++i)
            i < _hits.size() ? cells[i]->Bind(gacha, _hits[i]) : cells[i]->GetNode().SetActive(false);
        // The label describes the first cell, so the view must have one at least.
        _itemLabel->SetText(cells.front()->DetailText());
    }

    void BindNotes() {
        bool hasTrade = std::ranges::any_of(_hits, &Hit::RequiredTrade);
        bool hasStory = std::ranges::any_of(_hits, &Hit::RequiredStory);
        _resultObject->SetActive(hasTrade || hasStory);
        _tradeObject->SetActive(hasTrade);
        _storyObject->SetActive(hasStory);
        _storyBtnObject->SetActive(hasStory);
    }

    // Takes the gacha as Build found it after the draw, so the counter and the buttons do not go
    // by the state from before it.
    void BindRetry(const Gacha& gacha, const UserStatus& status) {
        std::string counter = RetryText(gacha);
        _counterText->GetNode().SetActive(!counter.empty());
        _counterText->SetText(counter);
        _playButtons->Bind(gacha, status);
        _status->SetGachaStatusText(status);
    }

    void OnPressPresentButton() {
        OpenScene("PresentBoxScene", ScreenPlace{.tab = Given(ResultRoute).PresentBoxTab()});
    }
    void OnPressStoryButton() { OpenScene("CollectionSavedStoryScene"); }
    Routine<> OnPressAnnounceBtn() { return ShowAnnouncement(); }

    Routine<> OnPressShareToSns() {
        // The sheet is given a path and not the picture, so the capture has to succeed first.
        // Success ends the routine here; the dialog below appears after a failed capture.
        if (_sharing->Get<TemporaryTextureCapture>()->Capture())
            co_return AppShareSheet::ShareImage(Localize("SNS_SHARING_GACHA_CONTENT", _hits.size()),
                                                TemporaryTextureCapture::DefaultTexturePath());
        co_await Ask<MessageDialog>({.title = "GACHA_RESULT_SHARE", .message = "GACHA_RESULT_SHARE_FAILED"});
    }

    std::vector<Hit> _hits;  // those that are shown
    Ref<Label> _title;
    Ref<Label> _pickupText;
    Ref<Node> _resultOne;
    Ref<Node> _resultTen;
    Ref<Label> _itemLabel;
    Ref<Node> _resultObject;
    Ref<Node> _tradeObject;
    Ref<Node> _storyObject;
    Ref<Node> _storyBtnObject;
    Ref<Label> _counterText;
    Ref<GachaPlayButtons> _playButtons;
    Ref<GachaStatusController> _status;
    Ref<GachaResultSharingOrganizeController> _sharing;
};
REGISTER_COMPONENT(GachaResultController);

}  // namespace
}  // namespace rosarium::gacha
