/*
 * Lets the player choose a birthday, asks for confirmation, sends it to the server and returns it
 * as four digits, month first. The window and the routine that opens it share one date object,
 * which the window changes in place and the routine reads after the window is answered. Choosing
 * again starts over with an empty date, and leaving either dialog gives back nothing.
 */
#include <algorithm>

#include "entry/ProfileEdits.h"
#include "foundations/LanguageManager.h"
#include "players/PlayerDialog.h"
#include "ui/Send.h"
#include "ui/views/Picker.h"

namespace rosarium::entry {
namespace {

// 0 stands for none chosen.
struct MonthDay {
    int month = 0;
    int day = 0;

    // Entry 0 lets a day up to 31 be picked before the month. February has 29 days, as no year is
    // asked for.
    int DaysOfMonth() const {
        constexpr int days[] = {31, 31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
        return days[month];
    }
};

class BirthDayEditWindowControl : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(BirthDayEditWindowControl, _monthText, _dayText, _okButton, OpenMonthWindow,
                      OpenDayWindow));
    }

    enum Answer { Cancel, Ok };
    using Content = std::shared_ptr<MonthDay>;
    void Fill(Content date) {
        _date = std::move(date);
        ShowDate();
    }

  private:
    Routine<> OpenMonthWindow() { return Pick("MONTH_LABEL", 12, _date->month); }
    Routine<> OpenDayWindow() { return Pick("DAY_LABEL", _date->DaysOfMonth(), _date->day); }

    // The reference points into the shared date, which the window holds while the picker is open.
    // The title is taken by value, so the coroutine owns it across the wait.
    Routine<> Pick(std::string title, int count, int& number) {
        // The picker counts from 0 and the date from 1: month 5 preselects entry 4, and none
        // chosen preselects the first.
        Picker::Content picker{.title = std::move(title), .chosen = std::max(number - 1, 0)};
        for (int i = 1; i <= count; ++i) picker.texts.push_back(std::to_string(i));
        int chosen = co_await Ask<Picker>(picker);
        if (chosen == dismissed) co_return;
        number = chosen + 1;
        // A change of month can make the day too large: 31 becomes 30 when April is picked. An
        // unchosen day stays 0.
        _date->day = std::min(_date->day, _date->DaysOfMonth());
        ShowDate();
    }

    void ShowDate() {
        auto shown = [](int number) { return number == 0 ? "--" : std::to_string(number); };
        _monthText->SetText(shown(_date->month));
        _dayText->SetText(shown(_date->day));
        // Both parts are needed, so a confirmed date has no zero in it.
        _okButton->SetInteractable(_date->month != 0 && _date->day != 0);
    }

    Content _date;
    Ref<Label> _monthText, _dayText;
    Ref<Button> _okButton;
};
REGISTER_COMPONENT(BirthDayEditWindowControl);

}  // namespace

Routine<Option<std::string>> EditBirthday() {
    while (true) {
        auto date = std::make_shared<MonthDay>();
        if (co_await Ask<BirthDayEditWindowControl>(date) != BirthDayEditWindowControl::Ok) co_return {};

        // Padded to two digits each, so March 7 becomes "0307", the form that ToBirthdayLocale
        // splits.
        std::string birthday = Format("{0:D2}{1:D2}", date->month, date->day);
        std::string shown = ToBirthdayLocale(birthday);
        int answer = co_await Ask<PlayerDialog>({.title = "BIRTHDAY_TITLE",
                                                 .sentence = Localize("BIRTHDAY_CONFIRM"),
                                                 .quote = Localize("BIRTHDAY_LABEL") + "\u3000" + shown,
                                                 .yes = "OK2",
                                                 .no = "BIRTHDAY_RECHOOSE",
                                                 .ignoresTapsBeside = true});
        // Dismissing ends the routine without saving, while No leads back to an empty window.
        if (answer == dismissed) co_return {};
        if (answer == PlayerDialog::No) continue;

        co_await Send(User("user/savebirthday", {{"birthday", birthday}}).And("birthday/bonus"));
        co_await Tell({.title = "BIRTHDAY_TITLE", .sentence = Localize("BIRTHDAY_FINISH"), .quote = shown});
        co_return birthday;
    }
}

// Cuts by position and keeps leading zeros: "0307" gives 03 and 07, each followed by its label.
// Text shorter than four characters gives an empty result.
std::string ToBirthdayLocale(const std::string& birthday) {
    if (birthday.size() < 4) return "";
    return birthday.substr(0, 2) + Localize("MONTH_LABEL") + birthday.substr(2, 2) + Localize("DAY_LABEL");
}

}  // namespace rosarium::entry
