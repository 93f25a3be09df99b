/*
 * Runs the dialogs for changing the nickname and the self-introduction, which differ only in the
 * TextEdit that each hands to EditText. That loops over typing, checking on the device, confirming
 * and saving until the server accepts the text or the player closes the input. Each problem is
 * told in a dialog and then stands as a caution in the input when it opens again.
 */
#include "core/net/Statuses.h"
#include "core/store/UserConfig.h"
#include "entry/ProfileEdits.h"
#include "foundations/LanguageManager.h"
#include "players/PlayerDialog.h"
#include "players/TypedText.h"
#include "ui/Send.h"

namespace rosarium::entry {
namespace {

struct TextEdit {
    // "NICKNAME" gives "NICKNAME_EDIT_TITLE", "NICKNAME_CONFIRM" and so on; each of these keys
    // must exist for a new kind of edit.
    std::string keyStem;  // of its texts
    // Returns the text key of what is wrong, or an empty view when the text will do.
    std::string_view (*problemOf)(std::string_view);
    const char* action;
    const char* parameter;
    Expect refusals;
    // Null when the device keeps no copy, as with the introduction.
    const UserConfig::Text* keptOnDevice = nullptr;
};

// What the server has against it; none when it is saved.
Routine<Option<std::string>> SaveText(const TextEdit& edit, std::string text) {
    Store keep{[text, setting = edit.keptOnDevice](const Replies&) {
        if (setting) setting->Set(text);
    }};
    Replies replies = co_await Send(User(edit.action, {{edit.parameter, text}}), edit.refusals, keep);
    // None means success here, whereas in EditText none means that she gave up.
    if (replies) co_return {};
    co_return replies.Refusal().Message();
}

// Both parameters are taken by value: the callers return the routine at once, and references to
// their temporaries would not last until it has ended.
Routine<Option<std::string>> EditText(TextEdit edit, std::string before) {
    // Shared with the input dialog, so what she has typed is still there when the loop opens it
    // again.
    auto text = std::make_shared<std::string>(std::move(before));
    const std::string title = edit.keyStem + "_EDIT_TITLE";
    PlayerDialog::Content input{.title = title,
                                .input = text,
                                .note = Localize(edit.keyStem + "_EDIT_NOTE"),
                                .yes = "PROFILE_DECIDE"};

    while (co_await Agrees(input)) {
        input.caution.clear();
        if (std::string_view problem = edit.problemOf(*text); !problem.empty()) {
            if (problem == nicknameHasEmoji) text->clear();
            input.caution = Localize(problem);
        } else {
            bool isSure = co_await Agrees({.title = title,
                                           .sentence = Localize(edit.keyStem + "_CONFIRM"),
                                           .quote = *text,
                                           .yes = "OK2",
                                           .no = "PROFILE_REWRITE",
                                           .needsAnswer = true});
            // Back to the input with her text and without an error dialog; the caution was cleared
            // above.
            if (!isSure) continue;
            Option<std::string> refusal = co_await SaveText(edit, *text);
            if (!refusal) {
                co_await Tell(
                    {.title = title, .sentence = Localize(edit.keyStem + "_FINISH"), .quote = *text});
                co_return *text;
            }
            input.caution = *refusal;
        }
        co_await Tell({.title = "ERROR_TITLE", .sentence = input.caution});
    }
    co_return {};
}

}  // namespace

Routine<Option<std::string>> EditNickname(std::string nickname) {
    using namespace Statuses;
    Expect refusals(TextContainsEmailAddr, TextContainsPhoneNumber, TextContainsEmoji, TextContainsNgWord,
                    TextContainsURL, TextNotInput, MessageTextMaxLengthError);
    return EditText({"NICKNAME", NicknameProblem, "user/savename", "name", refusals, &UserConfig::PlayerName},
                    std::move(nickname));
}

Routine<Option<std::string>> EditSelfIntroduction(std::string introduction) {
    using namespace Statuses;
    // Unlike the nickname's list, this one has no TextNotInput.
    Expect refusals(TextContainsEmailAddr, TextContainsPhoneNumber, TextContainsEmoji, TextContainsNgWord,
                    TextContainsURL, MessageTextMaxLengthError);
    return EditText({"SELF_INTRO", IntroductionProblem, "user/saveintroduction", "introduction", refusals},
                    std::move(introduction));
}

}  // namespace rosarium::entry
