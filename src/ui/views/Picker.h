#pragma once

#include <string>
#include <vector>

#include "ui/Ask.h"
#include "ui/views/List.h"

namespace rosarium {

// A dialog to choose one of several texts. It answers with the place of the chosen one, or `dismissed`.
//
//     int month = co_await Ask<Picker>({.title = "RANKING_MONTH", .texts = months, .chosen = 0});
class Picker : public Modal {
  public:
    static void Describe(Description& d);

    struct Content {
        std::string title;
        std::vector<std::string> texts;  // these and the title: keys or texts
        int chosen = -1;
    };
    void Fill(Content content);

    void OnSelectedToggleExclusion(int index);
    int AnswerOf(int button) const override {
        return Buttons[button] == _select ? _content.chosen : dismissed;
    }

  private:
    void ShowRows();

    Content _content;
    Ref<List> _list;
    Ref<Button> _select;
};
using PickerController = Picker;

}  // namespace rosarium
