/*
 * Holds a queue of views and shows them one by one. Add builds a view and counts its pages,
 * Present starts the current one, and Next turns a page or moves on to the next view.
 */
#include "story/catalogue/complete/InformationDialog.h"

#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/scene/Tween.h"

namespace rosarium {

REGISTER_COMPONENT(InformationDialog);

InformationView& InformationDialog::Add(std::string_view layout, std::vector<Information> pages) {
    InformationView& view = GetGame().Keep<Layouts>().Make<InformationView>(layout, GetNode());
    view.Setup(std::move(pages));
    // Has to be asked before the view joins the list: the first is shown, later ones wait hidden.
    view.GetNode().SetActive(_infos.empty());
    _infos.emplace_back(view);
    _numInformations += view.InformationCount();
    return view;
}

void InformationDialog::Present() {
    if (HasAnyInformation()) _infos[_infoIndex]->Present();
}

bool InformationDialog::Next() {
    if (_numInformations == 0) return false;
    if (InformationView& view = *_infos[_infoIndex]; view.Next()) {
        // A view's pages are taken off together when it is finished. With views of 2 and 1 pages
        // the count goes 3, 3, 1, 0 over three taps, and the third returns false.
        _numInformations -= view.InformationCount();
        if (_numInformations == 0) return false;
        view.GetNode().SetActive(false);
        _infos[++_infoIndex]->GetNode().SetActive(true);
        Present();
    }
    GetNode().SetScale(0.96f);
    Tween(GetNode()).Scale(1, 0.24f, Ease::OutBack).Play();
    return true;
}

}  // namespace rosarium
