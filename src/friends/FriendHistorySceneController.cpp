/*
 * Keeps two message lists, received and all, and redraws both together from _messages. AddTo has
 * them fetched, Build shows them, and the cells send their clicks back to the controller above
 * them. Deleting is a mode: DeleteStyleSet clears the ticks and starts it, CheckToggle sets ticks,
 * DoDelete sends the ticked ids, and CancelList ends it. A row is a copy that carries its list and
 * the mode, so a change in _messages or _isDeleting is seen only after UpdateContents.
 */
#include "foundations/LanguageManager.h"
#include "friends/Errand.h"
#include "friends/FriendBadgeManager.h"
#include "friends/FriendPage.h"
#include "friends/Writing.h"
#include "players/PlayerView.h"
#include "ui/views/List.h"
#include "ui/views/Tabs.h"

namespace rosarium::friends {
namespace {

struct HistoryRow {
    FriendMessage message;
    FriendMessage::Key list;
    bool isDeleting;

    bool IsMine() const { return message.sender_type == FriendMessage::SenderType::Me; }
    // A friend's message can be answered in the Received list only; the same message in the All
    // list has no button.
    bool CanReply() const {
        return list == FriendMessage::Key::Received &&
               message.sender_type == FriendMessage::SenderType::Friend;
    }
};

// The messages that she has got, and all of them; to answer and to delete.
class FriendHistorySceneController : public FriendPage {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(FriendHistorySceneController, _tabs, _received, _all, _deleteButton, _deleteLayer,
                      _deleteConfirmButton, DeleteStyleSet, CancelList, DoDelete));
    }

    // Takes the code by value, since the routine goes on after the fetch, when the cell may show
    // another row.
    Routine<> ReplyTo(std::string code) {
        Json status = co_await Variant().Fetch("friend/status", Variant().StatusOf(code, false));
        co_await WriteTo(Variant(), status.As<Friend>().GetOrElse(Friend()));
    }

    // The index is the message's place in its own list. It fits because UpdateContents makes one
    // row per message in the same order; sorting or filtering the rows there would tick the wrong
    // message.
    void CheckToggle(FriendMessage::Key list, int index) {
        bool& isTicked = _messages[int(list)].at(index).checkDelete;
        isTicked = !isTicked;
        UpdateContents();
    }

  private:
    using enum FriendMessage::Key;

    Page Place() const override { return Page::History; }
    void Start() override {
        // Changing the tab ends deleting. The ticks stay in _messages until DeleteStyleSet clears
        // them at the next start, so ticks from two tabs do not mix.
        _tabs->onSelect.Subscribe(*this, [this](int) { CancelList(); });
    }

    void AddTo(ScreenPlan& plan) override {
        plan.Also([this] { return ReloadMessages(Received); }).Also([this] { return ReloadMessages(All); });
    }

    Routine<> ReloadMessages(FriendMessage::Key list) {
        Json reply = co_await Variant().Fetch("friendmessage/list", FriendMessage::ListOf(list));
        _messages[int(list)] = reply.GetAsArray<FriendMessage>("message_list");
    }

    Routine<> Build(const Replies&) override {
        // Once the page is built, the latest received message counts as seen, so
        // ExistNewFriendMessage is false for this same list.
        if (!Variant().Event()) FriendBadgeManager::SetFriendmessage(_messages[int(Received)]);
        // Besides leaving the mode, this is what fills both lists here, so it stands before the
        // jumps to the top.
        CancelList();
        _received->GoToTop();
        _all->GoToTop();
        co_return;
    }

    void UpdateContents() {
        for (FriendMessage::Key list : {Received, All}) {
            std::vector<HistoryRow> rows;
            for (const FriendMessage& message : _messages[int(list)])
                rows.push_back({message, list, _isDeleting});
            (list == Received ? _received : _all)->Show(std::move(rows));
        }
        _deleteButton->SetActive(!_isDeleting);
        _deleteLayer->SetActive(_isDeleting);
        _deleteConfirmButton->SetInteractable(!TickedIds().empty());
    }

    // --- deleting ---

    void DeleteStyleSet() {
        for (auto& list : _messages) {
            for (FriendMessage& message : list) message.checkDelete = false;
        }
        _isDeleting = true;
        UpdateContents();
    }

    void CancelList() {
        _isDeleting = false;
        UpdateContents();
    }

    JsonValue::Array TickedIds() const {
        // FriendMessage::Read puts either id into user_social_id, so only the name sent back
        // differs between the main game and an event.
        const char* key = Variant().Event() ? "scenario_event_user_social_id" : "user_social_id";
        JsonValue::Array ids;
        for (auto& list : _messages) {
            for (const FriendMessage& message : list) {
                if (message.checkDelete) ids.push_back({{key, message.user_social_id}});
            }
        }
        return ids;
    }

    Routine<> DoDelete() {
        // The ids are gathered here, before the question is asked, so the request names what was
        // ticked when the button was pressed.
        Errand errand{.question = {{.title = "FRIEND_HISTORY_DELETE_TITLE",
                                    .sentence = Localize("FRIEND_HISTORY_DELETE_ASK"),
                                    .yes = "FRIEND_HISTORY_DELETE_YES",
                                    .destroys = true}},
                      .deed = Deed::Delete,
                      .action = "friendmessage/delete",
                      .parameters = {{"message_list", TickedIds()}},
                      .change = [this] { RemoveTicked(); },
                      .report = {.title = "FRIEND_HISTORY_DELETE_TITLE",
                                 .sentence = Localize("FRIEND_HISTORY_DELETED")}};
        co_await RunErrand(Variant(), errand);
    }

    // A message of both lists may be ticked in one of them: the server tells what is left.
    void RemoveTicked() {
        for (auto& list : _messages) std::erase_if(list, [](auto& message) { return message.checkDelete; });
        CancelList();
        Host().Reload();
    }

    std::array<std::vector<FriendMessage>, 2> _messages;  // by their key
    bool _isDeleting = false;
    Ref<Tabs> _tabs;
    Ref<List> _received, _all;
    Ref<Node> _deleteButton, _deleteLayer;
    Ref<Button> _deleteConfirmButton;
};
REGISTER_COMPONENT(FriendHistorySceneController);

class FriendHistoryViewCell : public ListViewCell<HistoryRow> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(FriendHistoryViewCell, _face, _text, _date, _mine, _replyButton, _checkMark,
                      _checkEnableMark, Reply, CheckToggle));
    }

    void UpdateContent(const HistoryRow& row) override {
        const FriendMessage& message = row.message;
        // The view gets the writer's code, but the nickname is the other player's either way: her
        // own message reads "To: " and that name, any other "From: " and that name.
        std::string writer = row.IsMine() ? UserConfig::FriendSearchCode.Get() : message.friend_search_code;
        Get<PlayerView>()->Show(writer, Format(row.IsMine() ? "To: {0}" : "From: {0}", message.nickname));
        _text->SetText(message.message_text);
        _date->SetText(DateTimeFormat(message.send_date));
        _mine->SetActive(row.IsMine());
        _replyButton->SetActive(row.CanReply() && !row.isDeleting);
        _checkMark->SetActive(row.isDeleting);
        _checkEnableMark->SetActive(message.checkDelete);
    }

    float WantedHeight(const HistoryRow& row) override {
        constexpr float withButton = 290;
        // Deleting hides the reply button but is left out here, so a row's wanted height stays the
        // same when the mode changes.
        return row.CanReply() ? withButton : 0;
    }

  private:
    void Created() override {
        _face->onClick.Subscribe(*this, [this] {
            History().Variant().ShowProfile(Item().message.friend_search_code, Page::History);
        });
    }

    void Reply() { History().Host().RunAlone(History().ReplyTo(Item().message.friend_search_code)); }
    void CheckToggle() { History().CheckToggle(Item().list, DataIndex); }
    // The cell has to sit below the controller's node, because the result is used without a check.
    FriendHistorySceneController& History() const {
        return *GetNode().GetAbove<FriendHistorySceneController>();
    }

    Ref<Button> _face;
    Ref<Label> _text, _date;
    Ref<Node> _mine, _replyButton, _checkMark, _checkEnableMark;
};
REGISTER_COMPONENT(FriendHistoryViewCell);

}  // namespace
}  // namespace rosarium::friends
