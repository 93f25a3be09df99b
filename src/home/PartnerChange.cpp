/*
 * Leads the player through a change of partner: warning, choice, confirmation, saving and
 * greeting. RunPartnerChange awaits each step in turn, and a refusal in any of the dialogs before
 * the saving ends it with false and nothing sent. Whether he begins again is decided in the second
 * dialog and carried on to the server call.
 */
#include "home/PartnerChange.h"

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "core/services/AdUtility.h"
#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"
#include "home/PartnerModals.h"
#include "records/PresentMst.h"
#include "ui/Ask.h"
#include "ui/InputPause.h"
#include "ui/Send.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::home {
namespace {

// A later season tells how the first one ends.
Routine<bool> WarnOfSeason(const Chara& chara) {
    // Any saved or finished route means that she knows him already, and the warning is left out.
    bool hasProgress = chara.hasInterruptionData() || chara.clear_a_flg != 0 || chara.clear_b_flg != 0;
    if (hasProgress || !chara.IsAfterSeason2()) co_return true;

    ConfirmDialog::Content warning{
        .title = "CHANGE_PARTNER_CONFIRM_TITLE", .yes = "GO_TO_NEXT", .no = "CHANGE_PARTNER_CANCEL"};
    // A character of the common story has no single original to name, so his own name is used; for
    // the others the name of the original comes from the masters.
    if (chara.original_chara_cd == CharaMst::COMMON_CHARA_CD) {
        warning.title = Localize("CHANGE_PARTNER_CONFIRM_TITLE2", chara.chara_name);
        warning.message = Localize("CHANGE_PARTNER_SEASON_ATTENTION_MESSAGE2", chara.chara_name);
    } else {
        warning.message = Localize("CHANGE_PARTNER_SEASON_ATTENTION_MESSAGE",
                                   Masters::Row<CharaMst>(chara.original_chara_cd).chara_name);
    }
    co_return co_await Ask<ConfirmDialog>(warning) == ConfirmDialog::Yes;
}

// Without interrupted progress there is nothing to reset or continue, and the general notice is
// enough. Otherwise the question comes first, then the matching warning, then that notice. With a
// current chapter of 5 and no reset, the 5 goes into the question.
std::string AttentionMessage(const Chara& chara, bool resets) {
    std::string always = Localize("CHARA_CHANGE_ATTENTION_FIRST_SELECT");
    if (!chara.hasInterruptionData()) return always;
    std::string question = resets ? Localize("CHARA_CHANGE_CONFIRM_RESET")
                                  : Localize("CHARA_CHANGE_CONFIRM_CONTINUE", chara.currentChapterNo);
    std::string attention =
        Localize(resets ? "CHARA_CHANGE_ATTENTION_RESET" : "CHARA_CHANGE_ATTENTION_CONTINUE");
    return question + "\n\n" + attention + "\n" + always;
}

Routine<bool> ConfirmChangeChara(const Chara& chara, bool resets) {
    int answer = co_await Ask<ConfirmDialog>({.title = "CHANGE_PARTNER_ATTENTION_TITLE",
                                              .message = AttentionMessage(chara, resets),
                                              .no = "CHANGE_PARTNER_CANCEL"});
    co_return answer == ConfirmDialog::Yes;
}

// Tells the card that came with the choice. What shows it is fetched first: nothing fails once she has
// chosen.
Routine<Option<CardMst>> ChangePartnerApi(const Chara& chara, bool resets) {
    // The order is deliberate: the package and the masters are needed to show the card, and a
    // failure to load the masters ends the routine before the choice is sent.
    co_await PackageSet{PackageTextureCard}.Need();
    if (!co_await Masters::Load<CardMst, PresentMst>()) co_await EndRoutine();
    Replies replies =
        co_await Send(User("chara/save", {{"chara_cd", chara.chara_cd}, {"reset_flg", resets ? 1 : 0}}));
    AdUtility::Track(chara.ad_token);
    UserConfig::LastMypageCardIndex.Reset();  // the centre: he greets her

    // The reply names a present, the present names an item, and the card is found by that item. If
    // either row is missing the result is empty, and the change itself still counts.
    auto present = Masters::Find<PresentMst>(replies["chara/save"].GetAsString("present_item_cd"));
    if (!present) co_return std::nullopt;
    auto card = Masters::FindBy<&CardMst::item_cd>(present->item_cd);
    if (!card) co_return std::nullopt;
    co_return *card;
}

}  // namespace

// The character is taken by value, so he lives in this routine's frame and the helpers can hold
// references to him across their waits.
Routine<bool> RunPartnerChange(Chara chara, bool isInTutorial) {
    using Confirm = ChangePartnerConfirmModalController;
    InputPause pause;
    if (!co_await WarnOfSeason(chara)) co_return false;

    int answer = co_await Ask<Confirm>({chara, isInTutorial});
    // Closing the dialog without an answer counts as Cancel.
    if (answer == dismissed || answer == Confirm::Cancel) co_return false;
    bool resets = answer == Confirm::StartOver;
    // During the tutorial this second question is skipped, as the && stops at its first operand.
    if (!isInTutorial && !co_await ConfirmChangeChara(chara, resets)) co_return false;

    // A route that is at its end can only begin again.
    Option<CardMst> card = co_await ChangePartnerApi(chara, resets || chara.isClear);
    co_await Ask<ChangePartnerCompleteModalController>({chara, isInTutorial, card});
    co_return true;
}

Routine<> ShowTutorialChangeCharaComplete(Chara guide) {
    co_await Ask<TutorialChangePartnerCompleteModalController>(guide);
}

}  // namespace rosarium::home
