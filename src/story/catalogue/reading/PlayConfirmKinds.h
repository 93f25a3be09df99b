#pragma once

#include "story/catalogue/reading/PlayConfirmDialog.h"

namespace rosarium {

// What tells one kind of the dialog from the others. The texts are keys.
struct PlayConfirmLook {
    enum class Price { None, Tickets, Gems, Keys, GemsForKeys };
    // Which of the player's balances stand out.
    enum Balance { NoBalance = 0, Tickets = 1, Gems = 2, Keys = 4 };

    PlayConfirmKind kind;
    const char* title;
    const char* message = nullptr;  // takes the number of keys; none: the name of the ticket
    Price price = Price::None;
    int red = NoBalance;
    const char* ok = "STORY_CONFIRM_READ";
    ConfirmDialogResult okResult = ConfirmDialogResult::Play;
    const char* cancel = "STORY_CONFIRM_CANCEL";
    ConfirmDialogResult cancelResult = ConfirmDialogResult::Cancel;
    const char* videoOffer = nullptr;  // takes the tickets that a video brings; none: there are no videos
    bool showsPosition = false;

    static const PlayConfirmLook& Of(PlayConfirmKind kind);
};

}  // namespace rosarium
