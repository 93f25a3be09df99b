/*
 * Builds a row of tabs from a template and a list of titles, and keeps one of them active. Taps
 * and calls from code both go through OnSelectTab, which stores the index, lets Show update
 * colours and pages, and then tells the listeners.
 */
#include "ui/views/Tabs.h"

#include "engine/input/Button.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(TabView);
REGISTER_COMPONENT(Tabs);

void TabView::Describe(Description& d) {
    d.Field("onColor", &TabView::_onColor)
        .Field("offColor", &TabView::_offColor)
        .Part("title", &TabView::_title)
        .Part("on", &TabView::_on)
        .Part("badge", &TabView::_badge)
        .Part("badgeText", &TabView::_badgeText);
}

void TabView::SwitchTabColor(bool selected) {
    _on->SetActive(selected);
    _title->SetColor(selected ? _onColor : _offColor);
}

void Tabs::Describe(Description& d) {
    d.Field("tab", &Tabs::_tab)
        .Field("titles", &Tabs::_titles)
        .Field("pages", &Tabs::_pages)
        .Event("select", &Tabs::onSelect);
}

void Tabs::Created() {
    // Whatever stood in the row goes first, so that child nodes and _tabs match.
    GetNode().DestroyChildren();
    _tabs.clear();
    for (int i = 0; i < int(_titles.size()); ++i) {
        TabView& tab = _tab->Make<TabView>(GetNode());
        tab.SetTitle(LanguageManager::Instance().LocalizeLayout(_titles[i]));
        // The index is captured by value, as each tab needs its own.
        tab.Get<Button>()->onClick.Subscribe(*this, [this, i] {
            if (i != _active) OnSelectTab(i);
        });
        _tabs.push_back(tab);
    }
    // Shows the first state without telling onSelect.
    Show();
}

void Tabs::OnSelectTab(int index) {
    if (index < 0 || index >= int(_tabs.size())) return;
    _active = index;
    Show();
    onSelect(index);
}

void Tabs::Show() {
    for (int i = 0; i < int(_tabs.size()); ++i) {
        _tabs[i]->SwitchTabColor(i == _active);
        // There may be fewer pages than tabs, or empty places among them; such tabs change only
        // their colour.
        if (i < int(_pages.size()) && _pages[i]) _pages[i]->SetActive(i == _active);
    }
}

TabView* Tabs::Tab(int index) const {
    return index >= 0 && index < int(_tabs.size()) ? _tabs[index].Get() : nullptr;
}

}  // namespace rosarium
