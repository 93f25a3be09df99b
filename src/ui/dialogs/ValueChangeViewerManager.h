/*
 * Writes a title and two values into up to three labels. Each setter makes a text of its value and
 * hands it to Set, which does nothing where the label is missing. No value is kept besides, so the
 * setters can be called in any order.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// What is there before and after: 「所持ジェム 1,250 → 1,200」. Its layout is ValueChangeViewer.ui.
class ValueChangeViewerManager : public Component {
  public:
    static void Describe(Description& d);

    void SetTitle(const std::string& title) { Set(_title, title); }
    void SetBeforeValueString(const std::string& before) { Set(_before, before); }
    void SetAfterValueString(const std::string& after) { Set(_after, after); }
    // Without groups: 1250 reads "1250", where the IntC form gives "1,250".
    void SetBeforeValueInt(int64_t before) { Set(_before, std::to_string(before)); }
    void SetAfterValueInt(int64_t after) { Set(_after, std::to_string(after)); }
    // With thousands in groups.
    void SetBeforeValueIntC(int64_t before);
    void SetAfterValueIntC(int64_t after);
    void SetAllBlank();

  private:
    static void Set(const Ref<Label>& label, const std::string& text) {
        if (label) label->SetText(text);
    }

    // These stay empty where the layout has no such part.
    Ref<Label> _title;
    Ref<Label> _before;
    Ref<Label> _after;
};

}  // namespace rosarium
