#pragma once

#include <string>
#include <vector>

#include "ui/Ask.h"
#include "ui/views/List.h"

namespace rosarium {

struct CharaPickerData {
    int CharaCd = 1;
    std::string CharaName;
    bool IsCharaEnabled = true;
    bool IsSelected = false;
};

// Asks for one of the characters, or all of them. Those whose codes are not given are there, but cannot be
// chosen.
//
//     int chara = co_await Ask<CharaPickerController>({.enabledCharaCds = codes});
//     if (chara == dismissed) co_return;
class CharaPickerController : public Modal {
  public:
    static constexpr int AllIndex = 0;
    static constexpr int None = dismissed;
    static constexpr int Common = 1001;

    static void Describe(Description& d);

    struct Content {
        std::vector<std::string> enabledCharaCds;
        std::string initSelectCharaCd = "0";
        bool isEnableCommon = false;  // offers what belongs to no one character, too
    };
    void Fill(const Content& content);

    void OnSelectedToggleExclusion(int charaCd);
    void OnAllButtonClick() { OnSelectedToggleExclusion(AllIndex); }
    int AnswerOf(int button) const override { return _selectIndex; }

  private:
    Routine<> LoadNames();
    Routine<> LoadPictures();
    void OnChoose(int index) { OnSelectedToggleExclusion(_data[index].CharaCd); }

    std::vector<CharaPickerData> _data;
    int _selectIndex = None;
    Ref<List> _grid;
    Ref<Node> _all;
    Ref<Label> _selectText;
    Ref<Button> _select;
};

}  // namespace rosarium
