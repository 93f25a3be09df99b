#pragma once

#include <string_view>
#include <vector>

#include "story/catalogue/complete/InformationView.h"

namespace rosarium {

// The news after a reading, one view at a time in the order in which they were added.
//
//     _dialog->Add("LetterView", {{.title = Localize("…")}});   // in Build
//     _dialog->Present();                                       // when the curtain has opened
//     if (!_dialog->Next()) Leave();                            // at each tap
class InformationDialog : public Component {
  public:
    InformationView& Add(std::string_view layout, std::vector<Information> pages);

    bool HasAnyInformation() const { return !_infos.empty(); }
    // Whether more than one page was left when the present view came.
    bool HasMore() const { return _numInformations > 1; }
    void Present();
    // False when there is nothing more: the last page stays.
    bool Next();

  private:
    std::vector<Ref<InformationView>> _infos;
    size_t _infoIndex = 0;
    int _numInformations = 0;  // the pages of the present view and of those behind it
};

}  // namespace rosarium
