#pragma once

#include <functional>
#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "purchase/PriceTag.h"
#include "purchase/ValueChanges.h"
#include "rewards/Thumbnail.h"
#include "ui/Ask.h"
#include "ui/views/ChoiceButton.h"
#include "ui/views/ScrollText.h"

namespace rosarium {

// Shows something, asks how many of it are to be bought or used, and says what that would cost and change. It
// answers with the count, or `dismissed`.
//
//     int count = co_await Ask<CountDialog>({.reward = item, .name = name, .most = 5});
//
// What is left empty takes no room. Texts are keys or texts.
class CountDialog : public Modal {
  public:
    static void Describe(Description& d);

    struct Wording {
        const char* title;
        const char* countTitle = "";
        const char* count = "";  // with a place for it
        const char* yes = "";    // where there is no price to say
    };
    static constexpr Wording Buying{"PURCHASE_DIALOG_TITLE", "PURCHASE_NUMBER",
                                    "LABEL_PURCHASE_NUMBER_WITH_UNIT", "PURCHASE"};
    static constexpr Wording Using{"USE_DIALOG_TITLE", "USE_NUMBER", "LABEL_USE_NUMBER_WITH_UNIT",
                                   "USE_ITEM_BUTTON"};

    struct Content {
        Reward reward;                // gives the picture …
        Option<PictureFile> picture;  // … unless it has one of its own
        bool isRevival = false;
        std::string name;
        std::string remark;  // below the name, such as a card's rarity
        std::string description;
        std::string contents;  // of a set: a longer text, which may scroll

        Option<Price> price;
        int64_t balance = 0;    // of the price's currency
        Option<int64_t> most;   // below 2 the count stays 1; without it, no count is shown
        bool picksOne = false;  // the picker opens even when 1 is all that it has
        std::function<std::vector<ValueChange>(int count)> changes;
        std::string holding;  // where something else pays: how much of that she has

        std::string attention;
        std::string question;
        bool isSoldOut = false;  // it only tells, and closes
        Wording wording = Buying;
        std::function<std::string(int count)> yes;  // where the button says something of the count
    };
    void Fill(const Content& content);

    int AnswerOf(int button) const override { return Buttons[button] == _yes ? _count : dismissed; }

  private:
    void ShowGoods();
    void ShowPrice();
    void LeaveRoomForPrice();
    void OfferCounts();
    void ChangeNum(int index);

    Content _content;
    int _count = 1;

    Ref<Thumbnail> _thumbnail;
    Ref<Node> _revival;
    Ref<Label> _name;
    Ref<Label> _remark;
    Ref<PriceTag> _price;
    Ref<Label> _description;
    Ref<ScrollText> _contents;
    Ref<Node> _counting;
    Ref<Label> _countTitle;
    Ref<ChoiceButton> _numButton;
    Ref<Node> _numArrow;
    Ref<ValueChanges> _changes;
    Ref<PriceTag> _balance;
    Ref<Label> _holding;
    Ref<Label> _attention;
    Ref<Label> _question;
    Ref<Image> _no;
    Ref<Label> _noText;
    Ref<Button> _yes;
    Ref<Label> _yesText;
    Ref<PriceTag> _total;
};

}  // namespace rosarium
