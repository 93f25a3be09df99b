/*
 * Sorts the player's letters into a tab for the main story and one for events, and opens the
 * letter that is tapped. Build offers the writers to choose from, makes a KeptLetter of each owned
 * letter and fills both tabs. A cell shows one letter and sends its tap up to the scene
 * controller, which clears the mark, reports the reading and opens the popup.
 */
#include <fmt/format.h>

#include "assets/packages/Packages.h"
#include "cards/ModalLetterPopupController.h"
#include "collection/album/AlbumScreen.h"
#include "engine/scene/Description.h"
#include "foundations/UnixTime.h"
#include "records/Letter.h"
#include "records/UserStatus.h"
#include "ui/Ask.h"
#include "ui/SceneArguments.h"

namespace rosarium::collection {
namespace {

struct KeptLetter : Letter {
    // Letter is built before mark, so ReadFlag already has its value here.
    explicit KeptLetter(const OwnedLetter& owned) : Letter(owned), mark(!ReadFlag) {}
    NewMark mark;
};

// The letters of the main story and those of events, in a tab each. A ScreenPlace may name whose.
class CollectionLetterSceneController : public AlbumScreen {
  public:
    CollectionLetterSceneController() : AlbumScreen({.takesSeasons = true}) {}

    static void Describe(Description& d) {
        AlbumScreen::Describe(d);
        d.Has(MEMBERS(CollectionLetterSceneController, _main, _events));
    }

    // Reported each time, also when she has read it before.
    Routine<> OnReadLetterButton(KeptLetter letter) {
        // Comes before the report, so clearing does not wait for the reply; the popup does.
        letter.mark.Clear();
        co_await Send(User("letter/read", {{"user_letter_id", letter.UserLetterID}}));
        co_await Ask<ModalLetterPopupController>({.letter = letter, .name = _playerName, .playsVoice = true});
    }

  private:
    ScreenPlan Plan() override {
        return AlbumPlan("TITLE_COLLECTION_LETTER")
            .Packages(PackageVoiceCommon)
            .Masters<LetterMst>()
            .User("letter/list", {{"letter_type", 0}});
    }

    void Build(const Replies& replies) override {
        const UserStatus status(replies);
        _playerName = status.nickname;
        // An empty code means that no writer was asked for, and the character of the status is
        // taken.
        const std::string& asked = Given<ScreenPlace>().code;
        OfferCharas(Writers(status.Timestamp), asked.empty() ? status.chara_cd : asked);

        std::vector<KeptLetter> ofMainStory, ofEvents;
        for (const OwnedLetter& owned : replies.List<OwnedLetter>("letter/list", "letter_list")) {
            KeptLetter letter(owned);
            (letter.EventFlag() ? ofEvents : ofMainStory).push_back(std::move(letter));
        }
        FillTab(*_main, std::move(ofMainStory));
        FillTab(*_events, std::move(ofEvents));
    }

    // Goes by the published masters and not by the owned letters, so a writer from whom the player
    // has nothing is offered too. A writer with three published letters comes three times.
    static std::vector<std::string> Writers(int64_t now) {
        std::vector<std::string> codes;
        for (const LetterMst& letter : Masters::All<LetterMst>())
            if (IsPublished(now, letter.start, letter.end)) codes.push_back(letter.chara_cd);
        return codes;
    }

    void FillTab(AlbumShelf& shelf, std::vector<KeptLetter> letters) {
        // Asks the mark, which OnReadLetterButton clears, and not ReadFlag, which stays as it was
        // received.
        auto isUnread = [](const KeptLetter& letter) { return letter.mark.IsNew(); };
        shelf.RefineBy<KeptLetter>({{"FILTER_ALL"}, {"FILTER_ONLY_UNREAD", isUnread}});
        Shelve(shelf, std::move(letters));
    }

    std::string _playerName;
    Ref<AlbumShelf> _main;
    Ref<AlbumShelf> _events;
};
REGISTER_COMPONENT(CollectionLetterSceneController);

class LetterListViewinPagingViewCell : public ListViewCell<KeptLetter> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(LetterListViewinPagingViewCell, _titleText, _infoText, _newImage, _voiceIcon,
                      OnReadButton));
    }

    void UpdateContent(const KeptLetter& letter) override {
        _titleText->SetText(letter.title);
        _infoText->SetText(fmt::format("{}\n{}\n{}", letter.CharaName,
                                       UnixTime::GetDayText(letter.ReceiptDate), letter.get_situation));
        _voiceIcon->SetActive(letter.VoiceFlag());
        letter.mark.ShowOn(*_newImage);
    }

  private:
    void OnReadButton() {
        auto* screen = GetNode().GetAbove<CollectionLetterSceneController>();
        // OnReadLetterButton takes the letter by value, so the routine holds its own copy while it
        // waits, whatever the cell shows by then.
        screen->RunAlone(screen->OnReadLetterButton(Item()));
    }

    Ref<Label> _titleText;
    Ref<Label> _infoText;
    Ref<Node> _newImage;
    Ref<Node> _voiceIcon;
};
REGISTER_COMPONENT(LetterListViewinPagingViewCell);

}  // namespace
}  // namespace rosarium::collection
