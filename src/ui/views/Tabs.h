#pragma once

#include <string>
#include <vector>

#include "engine/layout/Template.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// One of the tabs in the row.
class TabView : public Component {
  public:
    static void Describe(Description& d);

    void SetTitle(const std::string& title) { _title->SetText(title); }
    void SwitchTabColor(bool selected);
    void SetBadgeText(const std::string& text) { _badgeText->SetText(text); }
    void VisibilityBadge(bool visible) { _badge->SetActive(visible); }

  private:
    Ref<Label> _title;
    Ref<Node> _on;
    Ref<Node> _badge;
    Ref<Label> _badgeText;
    Color _onColor;
    Color _offColor;
};

// A row of tabs. Each shows its page and hides the others.
//
//     Tabs { dock: top 84 160  titles: "ITEM" "CARD"  pages: _items _cards  on.select: OnSelectTab }
class Tabs : public Component {
  public:
    static void Describe(Description& d);

    // Always tells `onSelect`, also of the tab that is open already; a tap on that one tells nobody. A place
    // beyond the last tab changes nothing.
    void OnSelectTab(int index);
    void SwitchTab(int index) { OnSelectTab(index); }
    int ActiveTabIndex() const { return _active; }
    TabView* Tab(int index) const;
    Signal<int> onSelect;

  protected:
    void Created() override;

  private:
    void Show();

    TemplateRef _tab;
    std::vector<std::string> _titles;  // keys or texts
    std::vector<Ref<Node>> _pages;
    std::vector<Ref<TabView>> _tabs;
    int _active = 0;
};
using TabViewController = Tabs;

}  // namespace rosarium
