#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "ui/dialogs/CharaPickerController.h"

namespace rosarium {

// Shows whose things a list holds, and lets the player choose somebody else, or all.
//
//     CharaFilter { id: _chara  offersCommon: true  on.choose: OnChooseChara }
//
//     _chara->Offer(codes, partnerCode);
//     _cards->Filter<Card>("chara", [this](const Card& card) { return _chara->Keeps(card.CharaCode); });
class CharaFilter : public Component {
  public:
    static constexpr const char* SelectAll = "0";

    static void Describe(Description& d);

    // Those who can be chosen, and who is at first; nobody is told of that one.
    void Offer(std::vector<std::string> charaCodes, std::string chosen = SelectAll);
    // For Offer: those to whom the records belong, each once, and all.
    template <class Record, class Code>
    static std::vector<std::string> CodesOf(const std::vector<Record>& records, Code codeOf) {
        std::vector<std::string> codes;
        for (const Record& record : records) {
            std::string code = std::invoke(codeOf, record);
            if (!code.empty() && std::ranges::count(codes, code) == 0) codes.push_back(std::move(code));
        }
        codes.push_back(SelectAll);
        return codes;
    }
    // The picker then opens on "all", whoever is chosen.
    void PreselectAll(bool preselects) { _preselectsAll = preselects; }
    void Choose(const std::string& charaCode);
    const std::string& Chosen() const { return _picker.initSelectCharaCd; }
    bool Keeps(const std::string& charaCode) const { return Chosen() == SelectAll || Chosen() == charaCode; }
    Signal<const std::string&> onChoose;

    void OnClick() { (void)StartRoutine(AskPlayer()); }

  private:
    void SetOffersCommon(bool offers) { _picker.isEnableCommon = offers; }
    Routine<> AskPlayer();
    Routine<> ShowChosen();

    CharaPickerController::Content _picker;
    bool _preselectsAll = false;
    Ref<Picture> _face;
};

}  // namespace rosarium
