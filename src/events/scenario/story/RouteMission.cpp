/*
 * Asks her which ending to take at the fork, through three dialogs. ChooseEnding is the entry: it
 * lets LookAtEndings go back and forth between the list of endings and the glimpse of one, then
 * checks the love that the chosen ending lacks. If some is lacking it opens the item scene and
 * gives no ending; otherwise a last question decides. The place of an ending in Endings ties
 * together its texts, its button and the answer of the first dialog.
 */
#include "events/scenario/story/RouteMission.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "events/scenario/Routes.h"
#include "events/state/EventFiles.h"
#include "events/state/ScenarioRules.h"
#include "foundations/LanguageManager.h"
#include "ui/Ask.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::scenario {
namespace {

// By `Endings`.
constexpr struct {
    // The first text is filled with the name of the ending, the second also with the love still
    // lacking.
    const char *reached, *notReached;
} endingLines[] = {{"SCENARIO_EVENT_ROUTE_MISSION_CONFIRM_MODAL_CONTENTS_CASE_A_ROUTE_OK",
                    "SCENARIO_EVENT_ROUTE_MISSION_CONFIRM_MODAL_CONTENTS_CASE_A_ROUTE_NG"},
                   {"SCENARIO_EVENT_ROUTE_MISSION_CONFIRM_MODAL_CONTENTS_CASE_B_ROUTE_OK",
                    "SCENARIO_EVENT_ROUTE_MISSION_CONFIRM_MODAL_CONTENTS_CASE_B_ROUTE_NG"},
                   {"SCENARIO_EVENT_ROUTE_MISSION_CONFIRM_MODAL_CONTENTS_CASE_C_ROUTE_OK",
                    "SCENARIO_EVENT_ROUTE_MISSION_CONFIRM_MODAL_CONTENTS_CASE_C_ROUTE_NG"}};

// The endings at the fork. It answers with the place of one among `Endings`.
class RouteMissionConfirmModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(RouteMissionConfirmModal, _contents, _lock));
    }

    void SetUP(const ScenarioEvent& event, const Standing& her) {
        auto name = [&](size_t i) { return GetRouteEndName(event, her.Route(), Endings[i]); };
        // An empty name means that this route has no secret ending. Its button is then hidden and
        // the text has two lines.
        const bool hasSecret = !name(SecretEnding).empty();
        const bool isOpen = IsOpenRouteEndC(event, her.eventStatus, her.storyList);

        std::vector<std::string> lines{LineOf(0, name(0), her), LineOf(1, name(1), her)};
        if (hasSecret && isOpen) lines.push_back(LineOf(SecretEnding, name(SecretEnding), her));
        // A closed secret ending does not show what it lacks. Its line is given the names of the
        // two other endings as well.
        if (hasSecret && !isOpen) {
            lines.push_back(Localize("SCENARIO_EVENT_ROUTE_MISSION_CONFIRM_MODAL_CONTENTS_CASE_C_ROUTE_LOCK",
                                     name(SecretEnding), name(0), name(1)));
        }
        _contents->SetText(fmt::format("{}", fmt::join(lines, "\n")));

        Buttons[SecretEnding]->GetNode().SetActive(hasSecret);
        // There is one line for each ending on show, so their number also bounds the pictures.
        // Without a secret ending there are 2 lines, and only buttons 0 and 1 get one.
        for (size_t i = 0; i < lines.size(); ++i) {
            EventFiles(event).Show(
                *Buttons[i]->Get<Picture>(),
                fmt::format("common/missions/route/branch/{}_{}.png", her.nextticket.mission_cd, Endings[i]));
        }
        if (!isOpen) LockSecretEnd();
    }

  private:
    // A lack of 0 takes the first text, while a lack of 300 takes the second with that number in
    // it.
    static std::string LineOf(size_t ending, const std::string& name, const Standing& her) {
        const int64_t lack = her.LackFor(Endings[ending]);
        if (lack == 0) return Localize(endingLines[ending].reached, name);
        return Localize(endingLines[ending].notReached, name, WithCommas(lack));
    }

    // The button stays in sight but is grey and cannot be pressed, so a closed ending cannot be
    // chosen with it.
    void LockSecretEnd() {
        _lock->SetActive(true);
        Buttons[SecretEnding]->SetInteractable(false);
        Buttons[SecretEnding]->Get<Picture>()->SetEffect(engine::PictureEffect::Grey());
    }

    Ref<Label> _contents;
    Ref<Node> _lock;
};
REGISTER_COMPONENT(RouteMissionConfirmModal);

// A glimpse of one ending, with the way to it, or to the love that it lacks.
class RouteMissionPeepingModal : public Modal {
  public:
    // LookAtEndings compares the dialog's answer with these values, so their order matters: 0
    // leads back to the endings, 1 goes on.
    enum Answer { GoBack, GoOn };

    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(RouteMissionPeepingModal, _picture, _short, _goText));
    }

    // The lack decides two things together. At 0 the line about missing love is hidden and the
    // button offers to go on; above 0 the line shows and the button offers to raise her love.
    void SetUP(const ScenarioEvent& event, const Standing& her, const std::string& ending) {
        const int64_t lack = her.LackFor(ending);
        EventFiles(event).Show(*_picture, EndingPreview(her.nextticket.mission_cd, ending));
        _short->GetNode().SetActive(lack > 0);
        _short->SetText(
            Localize("SCENARIO_EVENT_ROUTE_MISSION_CONFIRM_MODAL_SHORT_EVENTPARAMETER_TEXT", lack));
        _goText->SetText(
            Localize(lack > 0 ? "SCENARIO_EVENT_ROUTE_MISSION_RAISE" : "SCENARIO_EVENT_ROUTE_MISSION_GO"));
    }

  private:
    Ref<Picture> _picture;
    Ref<Label> _short, _goText;
};
REGISTER_COMPONENT(RouteMissionPeepingModal);

// Back and forth between the two dialogs, until she goes on with an ending or closes one.
Routine<Option<std::string>> LookAtEndings(const ScenarioEvent& event, const Standing& her) {
    using Peeping = RouteMissionPeepingModal;
    for (;;) {
        int chosen = co_await Ask<RouteMissionConfirmModal>(
            [&](RouteMissionConfirmModal& modal) { modal.SetUP(event, her); });
        // Must come before the lookup below, since a closed dialog gives no place among the
        // endings.
        if (chosen == dismissed) co_return {};

        const std::string ending = Endings.at(chosen);
        int answer = co_await Ask<Peeping>([&](Peeping& modal) { modal.SetUP(event, her, ending); });
        if (answer == dismissed) co_return {};
        // Going back matches neither test, so the loop starts over with the list of endings.
        if (answer == Peeping::GoOn) co_return ending;
    }
}

// True only for an explicit yes; closing the dialog counts as a no. The name comes by value, so it
// lasts while the routine waits.
Routine<bool> OpenRouteMissionRequestModal(std::string name) {
    std::string message = Localize("SCENARIO_EVENT_ROUTE_MISSION_REQUEST_MODAL_MESSAGE", name) + "\n" +
                          Localize("SCENARIO_EVENT_ROUTE_MISSION_REQUEST_MODAL_DESCRIPTION", name);
    std::string yes = Localize("SCENARIO_EVENT_ROUTE_MISSION_REQUEST_MODAL_BUTTON", name);
    co_return co_await Ask<ConfirmDialog>({.title = name, .message = message, .yes = yes}) ==
        ConfirmDialog::Yes;
}

}  // namespace

// The standing is a copy that lives as long as the routine. The event is only referred to, so the
// caller must keep it alive until the routine is done.
Routine<Option<std::string>> ChooseEnding(const ScenarioEvent& event, Standing standing) {
    Option<std::string> ending = co_await LookAtEndings(event, standing);
    if (!ending) co_return {};
    // The glimpse also lets her go on with an ending that she cannot reach yet. That choice is not
    // kept: she goes to the items, and from there back to the story list.
    if (standing.LackFor(*ending) > 0) {
        // The callback runs after this routine has ended, so it holds its own copy of the route.
        auto comeBack = [route = standing.Route()] { OpenStoryList(route); };
        OpenScene(LoveItemRoute, {comeBack, Localize("GO_TO_STORY_LIST")});
        co_return {};
    }
    std::string endName = GetRouteEndName(event, standing.Route(), *ending);
    if (!co_await OpenRouteMissionRequestModal(endName)) co_return {};
    co_return ending;
}

}  // namespace rosarium::scenario
