/*
 * Shows the history of one tab of the present box, chosen by the tab number the scene was opened
 * with. The plan fetches presents and rewards for that type, and Build turns both replies into
 * sorted rows for the pages.
 */
#include "economy/items/presentbox/PresentBoxListCellData.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/views/PagedCollection.h"

namespace rosarium::presents {
namespace {

// What has left one tab of the present box.
class PresentBoxHistorySceneController : public Screen {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(PresentBoxHistorySceneController, _pages)); }

  private:
    ItemType Type() { return ItemTypeOfTab(Given<ScreenPlace>().tab); }

    ScreenPlan Plan() override {
        constexpr const char* titles[] = {"TITLE_PRESENT_HISTORY_ITEM", "TITLE_PRESENT_HISTORY_CARD",
                                          "TITLE_PRESENT_HISTORY_AVATAR"};
        // The type indexes titles, so these keep the order of ItemType. Back gets the corrected
        // number: opened with tab 7, it returns to tab 0.
        int tab = int(Type());
        return PresentRowsPlan()
            .User("present/history", {{"present_type", NameOf(Type())}})
            .User("reward/history")
            .Header(titles[tab], Back::To("PresentBoxScene", ScreenPlace{.tab = tab}))
            .Footer();
    }

    void Build(const Replies& replies) override { _pages->Show(HistoryRows(replies, Type())); }

    Ref<PagedCollection> _pages;
};
REGISTER_COMPONENT(PresentBoxHistorySceneController);

}  // namespace
}  // namespace rosarium::presents
