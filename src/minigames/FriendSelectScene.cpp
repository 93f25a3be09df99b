/*
 * Lets the player choose how to spend her stamina on the event's lesson, and sends that choice.
 * Build turns the reply into rows, which hold the ticks; a cell passes a tap up to the scene, and
 * Refresh works out every cover and button afresh from the rows. The three battle buttons meet in
 * Play, which needs the Match handed over by the screen before and starts one request. A reply
 * leads to the show, a shortage of stamina back to the lesson's top.
 */
#include <algorithm>
#include <utility>

#include "core/net/Statuses.h"
#include "core/store/UserConfig.h"
#include "engine/base/Log.h"
#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"
#include "minigames/MinigameContainer.h"
#include "minigames/Panels.h"
#include "minigames/Shells.h"
#include "players/Friend.h"
#include "players/PlayerView.h"
#include "purchase/Price.h"
#include "records/CardMst.h"
#include "ui/Ask.h"
#include "ui/Send.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/List.h"

namespace rosarium::minigames {
namespace {

std::string FriendSelectText(const char* key, const auto&... arguments) {
    return Localize(std::string("SCENARIO_EVENT_MINIGAME_FRIEND_SELECT_") + key, arguments...);
}

// One line of the list. The cover has three states: none leaves the friend free, words cover her
// and say why, and an empty string covers her without a word.
struct FriendSelectViewModel {
    Friend helper;
    bool isSelected = false;
    Option<std::string> cover;  // why she cannot be chosen
};

// How the event's lesson is played: once, for all stamina, or once with each of the friends that she chooses.
class FriendSelectScene : public EventShell {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(FriendSelectScene, _backgroundPatternImage, _list, _noFriends, _descriptionText,
                      _cautionText, _battleFrequencyText, _singleBattleButton, _multipleBattleButton,
                      _multipleBattleText, _takeFriendBattleButton, _takeFriendBattleText));
        d.Has(MEMBERS(FriendSelectScene, OnClickSingleBattleButton, OnClickMultipleBattleButton,
                      OnClickTakeFriendBattleButton, OnClickMakeFriendButton, OnClickAttentionButton));
    }

    // Called by a cell with its friend's code. The cover is tested here as well as on the button,
    // so a covered row keeps its state. A ticked row is not covered by the limit, so it can be
    // unticked when the limit is reached.
    void OnCheckButton(std::string code) {
        for (FriendSelectViewModel& row : _rows)
            if (row.helper.friend_search_code == code && !row.cover) row.isSelected = !row.isSelected;
        Refresh();
    }

  private:
    static constexpr auto friendsAction = "event/friend/list";

    ScreenPlan Plan() override {
        return FramedPlan("SCENARIO_EVENT_MINIGAME_FRIEND_SELECT_SCENE_TITLE", Back::Through())
            .Packages(PackageTextureCard)
            .Masters<CardMst, EffectMst>()
            .User(friendsAction, {{"event_cd", EventCode()}, {"friend_key", 1}});
    }

    void Build(const Replies& replies) override {
        // Without a Match the frequency stays 0, which covers every friend, and Play refuses to
        // start. The division drops what is left over: if a play cost 10, then 35 stamina would
        // pay for 3.
        if (const Option<Match>& match = Given(FriendSelectRoute))
            _battleFrequency =
                match->entrant.status.stamina_point / MinigameConfig::MinimumRequiredStaminaPerPlay;
        auto friends = replies.As<FriendListModel>(friendsAction);
        _friendMinigameEnableCount = friends.friend_minigame_enable_count;
        _timestamp = replies.Timestamp();
        // A new build starts with no ticks, as the rows are made again from the reply.
        _rows.clear();
        for (const Friend& helper : friends.friend_list) _rows.push_back({helper});

        Files().Show(*_backgroundPatternImage, "common/bg_pattern.png");
        _noFriends->SetActive(_rows.empty());
        _cautionText->SetText(FriendSelectText("CAUTION_NOT_HAVE_FRIEND", _friendMinigameEnableCount));
        _descriptionText->SetText(FriendSelectText("FEATURE_DESCRIPTION", _friendMinigameEnableCount));
        _battleFrequencyText->SetText(FriendSelectText("BATTLE_FREQUENCY", _battleFrequency));
        Refresh();
    }

    // Who has no friends hears of them once an event.
    Routine<> OpenedRoutine() override {
        const auto& toldIn = UserConfig::ScenarioEventMinigameFriendSelectEventCode;
        if (!_rows.empty() || toldIn.Get() == EventCode()) co_return;
        // Stored before the dialog is shown, so leaving while it is open does not bring it back
        // for the same event.
        toldIn.Set(EventCode());
        co_await Ask<MessageDialog>({.title = "SCENARIO_EVENT_FRIEND_LIST_EMPTY_TITLE",
                                     .message = "SCENARIO_EVENT_FRIEND_LIST_EMPTY_CONTENTS"});
    }

    // --- choosing ---

    int64_t SelectedCount() const {
        return std::ranges::count(_rows, true, &FriendSelectViewModel::isSelected);
    }

    // To be called after each change to a tick, since one tick can cover or free all the other
    // rows.
    void Refresh() {
        int64_t selected = SelectedCount();
        // The smaller of the two limits counts, as each friend takes a lesson. With 3 friends
        // allowed and stamina for 2 lessons, the second tick covers the rest.
        bool isFull = selected >= std::min(_friendMinigameEnableCount, _battleFrequency);
        for (FriendSelectViewModel& row : _rows) row.cover = CoverOf(row, isFull);
        _list->Show(_rows);
        SetBattleButtons(selected);
    }

    Option<std::string> CoverOf(const FriendSelectViewModel& row, bool isFull) const {
        // Seconds until this friend can help again; above 0 she is covered, whatever the limit
        // says.
        int64_t wait = row.helper.next_reset_limit;
        if (_friendMinigameEnableCount < 1 || wait > 0) {
            // A wait that ends after the event, or just as it ends, is not worth telling, so the
            // cover stays without words.
            bool helpsAgain = SafeSum(_timestamp, wait) < Event().ended_at;
            // Hours and whole minutes: a wait of 5430 seconds gives 1 and 30, and the last 30
            // seconds are dropped.
            return helpsAgain ? FriendSelectText("REMAINING_RESET_TIME", wait / 3600, wait % 3600 / 60) : "";
        }
        if (isFull && !row.isSelected) return FriendSelectText("TAKE_FRIEND_LIMIT");
        return {};
    }

    void SetBattleButtons(int64_t selected) {
        // Playing alone and playing with friends shut each other out: the first tick closes the
        // first two buttons and opens the third. Several lessons at once also need stamina for at
        // least two.
        _singleBattleButton->SetInteractable(selected == 0);
        _multipleBattleButton->SetInteractable(selected == 0 && _battleFrequency > 1);
        _takeFriendBattleButton->SetInteractable(selected > 0);
        _multipleBattleText->SetText(FriendSelectText("GO_MINIGAME_MULTIPLE_BATTLE", _battleFrequency));
        _takeFriendBattleText->SetText(FriendSelectText("GO_MINIGAME_TAKE_FRIEND_BATTLE",
                                                        selected > 0 ? std::to_string(selected) : "-"));
    }

    // --- playing ---

    void OnClickSingleBattleButton() { Play(false, "Single battle"); }
    void OnClickMultipleBattleButton() { Play(true, "Multiple battle"); }
    // One friend makes a single lesson; from two on they are played together as a summary.
    void OnClickTakeFriendBattleButton() { Play(SelectedCount() > 1, "Take friend battle"); }

    void Play(bool isSummary, const char* way) {
        const Option<Match>& match = Given(FriendSelectRoute);
        if (!match)
            LOG_WARNING("Minigame execution error. ({})", way);
        else if (!std::exchange(_isPlaying, true))
            StartRoutine(Execute(*match, isSummary));
    }

    // The match is taken by value, because it is needed again after the reply has come.
    Routine<> Execute(Match match, bool isSummary) {
        // A shortage is expected and comes back as a refusal for the lines below; the screen's own
        // handler is given for other errors.
        Replies replies = co_await Send(User(EventLesson.execAction, ParametersOf(match, isSummary)),
                                        OnStatus(Errors()), Expect(Statuses::NotEnoughStaminaError));
        if (replies) co_return ShowPlay(EventLesson, match, replies);
        // The top knows her true stamina, and offers more.
        if (replies.Refusal().Status() == Statuses::NotEnoughStaminaError) OpenScene(EventVenue.lessonScene);
    }

    JsonValue::Object ParametersOf(const Match& match, bool isSummary) const {
        using namespace MinigameConfig;
        // The shell's own parameters come first, and the lesson's are added to them.
        JsonValue::Object asked = Parameters();
        asked.emplace_back("friend_search_code", match.rival.FriendSearchCode);
        asked.emplace_back("summary_flg", isSummary ? MINIGAME_EXEC_SUMMARY : MINIGAME_EXEC_ONCE);

        // The list is left out altogether when nobody is ticked, rather than sent empty.
        if (SelectedCount() > 0) asked.emplace_back("help_friend_list", GetSelectFriendList());
        return asked;
    }

    JsonValue::Array GetSelectFriendList() const {
        JsonValue::Array helpers;
        for (const FriendSelectViewModel& row : _rows) {
            if (row.isSelected)
                helpers.push_back(JsonValue::Object{{"friend_search_code", row.helper.friend_search_code}});
        }
        return helpers;
    }

    void OnClickMakeFriendButton() { OpenScene("EventScenarioEventFriendTopScene"); }

    Routine<> OnClickAttentionButton() {
        co_await Ask<MessageDialog>({.title = FriendSelectText("DETAIL_DESCRIPTION_TITLE"),
                                     .message = FriendSelectText("DETAIL_DESCRIPTION"),
                                     .align = TextAlign::Left});
    }

    // The ticks live here and not in the cells, which show whichever row they are given.
    std::vector<FriendSelectViewModel> _rows;
    int64_t _battleFrequency = 0;            // lessons that her stamina pays for
    int64_t _friendMinigameEnableCount = 0;  // friends that she may still take today
    int64_t _timestamp = 0;
    bool _isPlaying = false;

    Ref<Picture> _backgroundPatternImage;
    Ref<List> _list;
    Ref<Node> _noFriends;
    Ref<Label> _descriptionText, _cautionText, _battleFrequencyText, _multipleBattleText,
        _takeFriendBattleText;
    Ref<Button> _singleBattleButton, _multipleBattleButton, _takeFriendBattleButton;
};
REGISTER_COMPONENT(FriendSelectScene);

class FriendSelectListCell : public ListViewCell<FriendSelectViewModel> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(FriendSelectListCell, _statusLabel, _statusValue, _mainPartnerImage, _check,
                      _checkButton, _cover, _reason, _coverText, Toggle));
    }

    // Called for whichever friend the cell is to show now, so everything that differs between rows
    // has to be set each time; only the picture is spared when the card is the same.
    void UpdateContent(const FriendSelectViewModel& row) override {
        const Friend& helper = row.helper;
        GetNode().Get<PlayerView>()->Show(helper.friend_search_code, helper.nickname);
        // The exchange stores the new code and compares the old one with it. The field begins
        // empty, so a first friend with an empty code asks for no picture.
        if (std::exchange(_shownCard, helper.partner_card_cd) != helper.partner_card_cd)
            SetPartnerImage(*_mainPartnerImage, {.CardCode = Masters::Row<CardMst>(_shownCard).card_cd});
        _statusValue->SetText(FriendSelectText("EVENT_PARAMETER_UP_WITH_UNIT", helper.friend_card_parameter));
        _check->SetActive(row.isSelected);
        ShowCover(row.cover);
    }

  private:
    // Its words stand in place of what she would bring.
    void ShowCover(const Option<std::string>& cover) {
        // No cover and a cover without words both become an empty reason here. The button and the
        // cover therefore go by the option itself, and only the labels go by the text.
        std::string reason = cover.GetOrElse("");
        _checkButton->SetInteractable(!cover);
        _cover->SetActive(cover.NonEmpty());
        _coverText->SetText(reason);
        _reason->SetActive(!reason.empty());
        _statusLabel->GetNode().SetActive(reason.empty());
        _statusValue->GetNode().SetActive(reason.empty());
    }

    // The scene is asked to change the tick, as the limit concerns the other rows too.
    void Toggle() {
        GetNode().GetAbove<FriendSelectScene>()->OnCheckButton(Item().helper.friend_search_code);
    }

    std::string _shownCard;  // so that a tick does not load it again
    Ref<Label> _statusLabel, _statusValue, _coverText;
    Ref<Thumbnail> _mainPartnerImage;
    Ref<Node> _check, _cover, _reason;
    Ref<Button> _checkButton;
};
REGISTER_COMPONENT(FriendSelectListCell);

}  // namespace
}  // namespace rosarium::minigames
