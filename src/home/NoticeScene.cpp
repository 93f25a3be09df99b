/*
 * Lists the news under tabs and opens a post in a modal. Plan loads one list per tab into the
 * matching place of _news, and ShownPosts picks the list of the active tab for every redraw. A
 * post can be in several lists, so reading it has to be recorded in all of them.
 */
#include <array>

#include "home/NewsModal.h"
#include "ui/Ask.h"
#include "ui/Screen.h"
#include "ui/views/List.h"
#include "ui/views/Tabs.h"

namespace rosarium::home {
namespace {

class InfoListViewCell : public ListViewCell<News::Post> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(InfoListViewCell, _heading)); }
    void UpdateContent(const News::Post& post) override { _heading->Show(post); }

  private:
    Ref<NewsHeading> _heading;
};
REGISTER_COMPONENT(InfoListViewCell);

// The news: all of them, and by their kinds.
class NoticeScene : public Screen {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(NoticeScene, _tabs, _list, OnSelectTab, OpenPost)); }

  private:
    static constexpr int Page = 1, Limit = 50;
    // The position in this array is the tab's index, and it also sizes _news. The order must
    // follow that of the tabs on the screen.
    static constexpr std::array categories{"", "eve", "imp", "inf"};  // of the tabs

    ScreenPlan Plan() override {
        ScreenPlan plan;
        // The tab is captured by value, since the routine runs after the loop has moved on.
        for (size_t tab = 0; tab < categories.size(); ++tab) plan.Also([this, tab] { return LoadTab(tab); });
        return plan.Header("TITLE_INFORMATION", Back::None()).Footer();
    }

    // Each in a request of its own: replies are told apart by their action alone.
    Routine<> LoadTab(size_t tab) {
        Replies replies = co_await Call(
            User("news/list", {{"category", categories[tab]}, {"page", Page}, {"limit", Limit}}));
        if (!replies) co_await EndRoutine();
        _news[tab] = News(replies["news/list"]);
    }

    void Build(const Replies&) override { _list->Show(ShownPosts()); }

    void OnSelectTab(int) {
        _list->Show(ShownPosts());
        _list->GoToTop();
    }

    Routine<> OpenPost(int index) {
        // A copy of the post, which stays whole in the routine while the modal is open.
        News::Post opened = ShownPosts().at(index);
        co_await Ask<NewsModal>(opened);
        for (News& news : _news) {
            // Only the lists in memory are changed; the server was told by NewsModal::Fill. The |=
            // leaves posts that were already read as they are.
            for (News::Post& post : news.posts) post.Readed |= post.IsSameAs(opened);
        }
        _list->Show(ShownPosts());
    }

    // Gives a reference into _news, and at() throws if the tab has no list.
    const std::vector<News::Post>& ShownPosts() const { return _news.at(_tabs->ActiveTabIndex()).posts; }

    Ref<Tabs> _tabs;
    Ref<List> _list;
    std::array<News, categories.size()> _news;
};
REGISTER_COMPONENT(NoticeScene);

}  // namespace
}  // namespace rosarium::home
