/*
 * Shows texts as rows with the chosen one marked. Fill translates the texts and builds the rows; a
 * tap changes _content.chosen and builds them again, and AnswerOf reads that same field when a
 * button is pressed.
 */
#include "ui/views/Picker.h"

#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(Picker);

namespace {

struct PickerListData {
    std::string text;
    // Part of the record, so moving the mark takes new rows.
    bool isSelected = false;
};

class PickerListViewCell : public ListViewCell<PickerListData> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(PickerListViewCell, _label, _on)); }
    void UpdateContent(const PickerListData& row) override {
        _label->SetText(row.text);
        _on->SetActive(row.isSelected);
    }

  private:
    Ref<Label> _label;
    Ref<Node> _on;
};
REGISTER_COMPONENT(PickerListViewCell);

}  // namespace

void Picker::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(Picker, _list, _select, OnSelectedToggleExclusion));
}

void Picker::Fill(Content content) {
    _content = std::move(content);
    auto localize = [](std::string& text) { text = LanguageManager::Instance().LocalizeLayout(text); };
    localize(_content.title);
    for (std::string& text : _content.texts) localize(text);
    SetTitle(_content.title);
    ShowRows();
    // After ShowRows, since the list needs its rows before it can centre one.
    _list->Centering(_content.chosen);
}

void Picker::OnSelectedToggleExclusion(int index) {
    _content.chosen = index;
    ShowRows();
}

void Picker::ShowRows() {
    std::vector<PickerListData> rows;
    // The size before the row is added is that row's index.
    for (std::string& text : _content.texts) rows.push_back({text, int(rows.size()) == _content.chosen});
    _list->Show(std::move(rows));
    // With -1 nothing is chosen yet, and the button stays off until a row is tapped.
    _select->SetInteractable(_content.chosen >= 0);
}

}  // namespace rosarium
