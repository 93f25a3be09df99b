#pragma once

#include <string>

#include "assets/sound/Voice.h"
#include "engine/scene/Routine.h"
#include "story/catalogue/chapters/UserChapterStatus.h"
#include "story/catalogue/chapters/VerifyStoryCostService.h"

namespace rosarium {

enum class ConfirmDialogResult {
    Play,
    PlayByPoint,
    PlayByKey,
    Purchase,
    Cancel,  // also when the dialog is closed
    ResumeFromTop,
    Resume,
    ConfirmMission,
    FinishedRewardAds,  // a video has brought tickets: the balances are out of date
};

enum class PlayConfirmKind {
    Play,  // with a free ticket
    PlayByLimitedTicketItem,
    PlayByTicketItem,
    PlayByPoint,
    ByPurchasing,
    PlayByKey,
    PlayByPointPov,
    ByPurchasingPov,
    ReplayPov,
    PlayPremium,
    PlaySecret,
    Resume,
    ResumePremium,
    AvatarMission,
    ParameterMission,
};
PlayConfirmKind PlayConfirmKindOf(VerifyStoryCostService::Result price);

// How far the player is from the chapter's letter, or from its secret story.
struct DialogLetterInfo {
    int RequiredLovePoint = 0;
    Option<Voice> Line;
    bool IsSpecialStory = false;
};

struct PlayConfirm {
    PlayConfirmKind Kind = PlayConfirmKind::Play;
    UserChapterStatus Chapter;
    UserStoryList Progress;  // for her balances and her love
    Option<DialogLetterInfo> Letter;
    Option<std::string> DecidingRoute;  // the branch that she takes by reading this
};

// Shows what a reading costs and what the player has, and waits for her answer.
Routine<ConfirmDialogResult> AskToPlay(PlayConfirm question);

}  // namespace rosarium
