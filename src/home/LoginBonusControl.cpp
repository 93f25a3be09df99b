/*
 * Shows the card of a login sheet: a cell for each day, the present of today and a partner who
 * speaks. ShowLoginStamp opens the dialog, InitAndShow fills it, and Greet then runs by itself to
 * press the stamp and say the line. On a real visit there is a sound and a stamp; from the menu
 * the same card is only shown, though the partner still speaks. What counts as stamped is decided
 * by Day of the sheet.
 */
#include "home/LoginBonusControl.h"

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Speak.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "foundations/LanguageManager.h"
#include "rewards/RewardLine.h"
#include "rewards/Thumbnail.h"
#include "ui/Ask.h"
#include "ui/views/List.h"

namespace rosarium::home {
namespace {

struct StampDay {
    int no = 0;
    std::string presentCode;
    bool isStamped = false;
    bool isNext = false;
};

// A single present gets no number; three give "+3".
std::string CounterMessage(const Reward& present) {
    return present.count > 1 ? "+" + std::to_string(present.count) : "";
}

class LoginBunusItemControl : public ListViewCell<StampDay> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(LoginBunusItemControl, _day, _itemImage, _counterText, _nextImage, _clearImage));
    }

    void UpdateContent(const StampDay& day) override {
        Reward present = Reward::OfPresent(day.presentCode);
        _day->SetText(Localize("DAY_COUNT", day.no));
        _itemImage->Show(present);
        _counterText->SetText(CounterMessage(present));
        _nextImage->SetActive(day.isNext);
        _clearImage->SetActive(day.isStamped);
    }

    // The stamp comes down from above.
    Tween::Handle Press() {
        // UpdateContent has already switched the stamp on, so it is first made unseen and 2.6
        // times as large. After 0.2 seconds it shrinks to its size and fades in, the fade being
        // the shorter of the two.
        _clearImage->GetOrAdd<Group>().SetAlpha(0);
        _clearImage->SetScale(2.6f);
        return Tween(*_clearImage).Wait(0.2f).Scale(1, 0.22f, Ease::InCubic).With().Fade(1, 0.12f).Play();
    }

  private:
    Ref<Label> _day;
    Ref<Thumbnail> _itemImage;
    Ref<Label> _counterText;
    Ref<Node> _nextImage;
    Ref<Node> _clearImage;
};
REGISTER_COMPONENT(LoginBunusItemControl);

class LoginBonusControl : public AppModal {
  public:
    static void Describe(Description& d) {
        AppModal::Describe(d);
        d.Has(MEMBERS(LoginBonusControl, _panelImage, _partnerImage, _partnerText, _today, _todayItem,
                      _todayCounter, _todayItemText, _countText, _loginBonusItems, _guideImage,
                      _receivePresentboxText));
    }

    void InitAndShow(const LoginStamp& sheet, bool isMenu) {
        _panelImage->Show(PackageTextureLoginstamp, "bg/" + sheet.Code + ".png");
        _countText->SetText(Localize("DAY_COUNT", sheet.Day()));
        _guideImage->SetActive(sheet.LoopFlg);
        _receivePresentboxText->SetActive(!isMenu);
        // The cells are filled here even from the menu; only the use of the returned place depends
        // on isMenu.
        int todaysCell = BindPanels(sheet);
        if (!isMenu) PlayStampSound();

        auto today = sheet.GetLoginStampPanelData(sheet.Day());
        _today->SetActive(bool(today));
        // No panel bears the number of the day, as on a sheet without a stamp yet. The part for
        // today is hidden, and there is no present, line or stamp to show.
        if (!today) return;
        BindToday(*today);
        (void)StartRoutine(Greet(today->Line(), isMenu ? -1 : todaysCell));
    }

  private:
    // Tells the place of today's cell.
    int BindPanels(const LoginStamp& sheet) {
        std::vector<StampDay> days;
        for (int no = 1; no <= std::ssize(sheet.Panels); ++no) {
            // Numbers without a panel are skipped, so the place of a cell can be lower than its
            // number less one.
            auto panel = sheet.GetLoginStampPanelData(no);
            // On day 3 the cells 1 to 3 are stamped and 4 is the next. On the last day no cell is
            // next.
            if (panel) days.push_back({no, panel->PresentItemCode, no <= sheet.Day(), no == sheet.Day() + 1});
        }
        _loginBonusItems->Show(days);
        // The days run upwards, so the stamped cells stand first and their count less one is the
        // place of the last. If number 2 has no panel, day 3 gives two stamped cells and place 1.
        // With none stamped it is -1, which Greet takes as nothing to press.
        return int(std::ranges::count(days, true, &StampDay::isStamped)) - 1;
    }

    void BindToday(const LoginStamp::Panel& panel) {
        Reward present = Reward::OfPresent(panel.PresentItemCode);
        _todayItem->Show(present);
        _todayCounter->SetText(CounterMessage(present));
        _todayItemText->SetText(RewardLine(present).name);
        _partnerText->SetText(panel.Line().MessageText);
        _partnerImage->Show(panel.StandPicture());
    }

    // The voice is taken by value, because the routine runs on after InitAndShow has returned. The
    // stamp is awaited before the line, so they do not overlap.
    Routine<> Greet(Voice line, int cellToPress) {
        co_await EndOfFrame();  // the cells are there
        if (cellToPress >= 0) co_await PressStamp(cellToPress);
        if (!line.Code.empty()) co_await Speak(line);
    }

    Routine<> PressStamp(int index) {
        // The cell is brought to the middle before it is looked up. If there is none at that
        // place, the press is left out and the greeting goes on.
        _loginBonusItems->Centering(index);
        if (Node* cell = _loginBonusItems->CellAt(index))
            co_await Played(cell->Get<LoginBunusItemControl>()->Press());
    }

    static void PlayStampSound() {
        auto& sound = CoreManager::Instance().Sound();
        // Whatever the effect channel still plays is cut off first, so the stamp is heard alone
        // there.
        sound.Stop(SoundChannelKind::Se);
        sound.Play(SoundChannelKind::Se, BuildinSeSheet::LOGINSTAMP_GET, false);
    }

    Ref<Picture> _panelImage;
    Ref<Picture> _partnerImage;
    Ref<Label> _partnerText;
    Ref<Node> _today;
    Ref<Thumbnail> _todayItem;
    Ref<Label> _todayCounter;
    Ref<Label> _todayItemText;
    Ref<Label> _countText;
    Ref<List> _loginBonusItems;
    Ref<Node> _guideImage;
    Ref<Node> _receivePresentboxText;
};
REGISTER_COMPONENT(LoginBonusControl);

}  // namespace

Routine<> ShowLoginStamp(LoginStamp sheet, bool isMenu) {
    // Leaves before the dialog is opened, so the caller need not check for an empty sheet.
    if (sheet.Panels.empty()) co_return;
    // The sheet is this routine's own copy and lives until the dialog is answered, so the lambda
    // may hold it by reference.
    co_await Ask<LoginBonusControl>([&](LoginBonusControl& card) { card.InitAndShow(sheet, isMenu); });
}

}  // namespace rosarium::home
