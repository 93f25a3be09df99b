/*
 * Lists the messages meant for this player and opens the chosen one in a dialog. Plan asks for the
 * list, Build turns the replies into _notices and shows them, and a tap comes back as an index
 * into that same vector. The order of _notices must therefore stay as it was shown.
 */
#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"
#include "home/NewsModal.h"
#include "ui/Ask.h"
#include "ui/Screen.h"
#include "ui/views/List.h"

namespace rosarium::home {
namespace {

class PrivateNoticeListViewCell : public ListViewCell<PrivateNotice> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(PrivateNoticeListViewCell, _heading)); }
    void UpdateContent(const PrivateNotice& notice) override { _heading->Show(notice); }

  private:
    Ref<NewsHeading> _heading;
};
REGISTER_COMPONENT(PrivateNoticeListViewCell);

class PrivateNoticeController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(PrivateNoticeController, _messageText, _list, OnNoticeSelected));
    }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan().User("privatenews/list").Header("TITLE_INFORMATION", Back::None()).Footer();
    }

    void Build(const Replies& replies) override {
        _notices = PrivateNotice::ListOf(replies);
        _list->Show(_notices);
        _messageText->SetText(Localize("PRIVATE_NOTICE_MESSAGE", UserConfig::PlayerName.Get()));
    }

    Routine<> OnNoticeSelected(int index) {
        // The lambda refers to this routine's own index, which stays alive while the dialog is
        // awaited. An index outside the list makes at() throw.
        co_await Ask<NewsModal>([&](NewsModal& modal) { modal.Fill(_notices.at(index)); });
    }

    Ref<Label> _messageText;
    Ref<List> _list;
    std::vector<PrivateNotice> _notices;
};
REGISTER_COMPONENT(PrivateNoticeController);

}  // namespace
}  // namespace rosarium::home
