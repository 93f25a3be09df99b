/*
 * Checks that a draw can be paid, asks the player, sends the request and opens the animation with
 * the result. The rules and the wording come from DrawRules and DrawTexts; the answer travels as a
 * MedalKind until it is turned into the play type for the server. An unpayable or declined draw
 * ends before anything is sent.
 */
#include "economy/gacha/Draw.h"

#include "core/net/Statuses.h"
#include "economy/gacha/DrawRules.h"
#include "economy/gacha/DrawTexts.h"
#include "economy/gacha/Routes.h"
#include "economy/gacha/views/GachaExecModalController.h"
#include "economy/gacha/views/GachaExecModalSelectOver4Controller.h"
#include "engine/base/Log.h"
#include "ui/Ask.h"
#include "ui/Curtain.h"
#include "ui/InputPause.h"
#include "ui/Send.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::gacha {
namespace {

// None when she has thought better of it.
Routine<Option<MedalKind>> ConfirmDraw(Gacha gacha, UserStatus status, PlayCount type) {
    using Chosen = Option<MedalKind>;
    if (IsOpenSelectOver4Modal(gacha, status, type)) {
        // The dialog answers with the number of a kind or with `dismissed`, which has to be sorted
        // out before the cast.
        int kind = co_await Ask<GachaExecModalSelectOver4Controller>({gacha, status, type});
        co_return kind == dismissed ? Chosen() : Chosen(MedalKind(kind));
    }
    int answer = co_await Ask<GachaExecModalController>(
        {DrawTitle(gacha, type), DrawButtonText(gacha, type), PaymentOf(gacha, status, type)});
    // Normal also stands for a discount or free draw, where PlayCountFormat looks at the type
    // before the kind.
    co_return answer == ConfirmDialog::Yes ? Chosen(MedalKind::Normal) : Chosen();
}

Routine<> TellGachaHasEnded() {
    // ExecuteDraw has closed the curtain, which would otherwise still be down when the dialog
    // asks.
    co_await OpenCurtain();
    co_await Ask<MessageDialog>(
        {.title = "GACHA_TOP_TITLE", .message = "GACHA_ERROR_END", .yes = "GACHA_ERROR_BUTTON"});
    OpenScene("TitleScene");
}

Routine<> ExecuteDraw(Gacha gacha, std::string playType) {
    LOG_INFO("gacha_cd: {} gacha_play_type: {}", gacha.Code, playType);
    co_await CloseCurtain();
    Replies replies =
        co_await Send(User("gacha/exec", {{"gacha_cd", gacha.Code}, {"gacha_play_type", playType}}),
                      Expect(Statuses::GachaMstDataError));
    if (!replies) co_return co_await TellGachaHasEnded();

    auto result = replies.As<GachaResult>("gacha/exec");
    // Moved only now, as its code was still needed for the request.
    result.gacha = std::move(gacha);
    OpenScene(AnimationRoute, std::move(result));
}

}  // namespace

Routine<> Draw(Gacha gacha, UserStatus status, PlayCount type) {
    // Lives in the coroutine, so input stays paused through the dialogs and the request.
    InputPause pause;
    if (!CanPlayGacha(gacha, status, type)) {
        co_await Ask<MessageDialog>(
            {.title = DrawTitle(gacha, type), .message = ShortMessage(gacha, status, type)});
        co_return;
    }
    if (auto kind = co_await ConfirmDraw(gacha, status, type))
        co_await ExecuteDraw(gacha, PlayCountFormat(gacha, type, *kind));
}

}  // namespace rosarium::gacha
